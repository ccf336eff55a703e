/*
 * Plays whole red-packet rains against a local server, through the same screens a player sees.
 * Each test moves the server's clock to shortly before a rain, arrives in the lobby or a room, and
 * then steps the game until a screen, a packet or a text appears. The server is the measure of
 * time, so a remainder of `server.now` by the rain's period tells how long ago a rain began.
 * Replies, files and connections are altered on the way to cover late, lost and outdated answers.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { type Node, stage } from '#engine';
import { gx, Popup } from '#framework';
import { rain } from '#server/tables/red-packet-rain.ts';
import { screens } from '#src/framework/screens.ts';
import { after, altered, envelope, LocalServer } from '../../../../test/local-server.ts';
import { loseFile } from '../../../../test/lost-file.ts';
import type { Game } from '../../../../test/play.ts';
import { countRequests } from '../../../../test/prizes.ts';
import { arriveInLobby, arriveInRoom, expectInSync } from '../../../../test/session.ts';
import { RedPacket } from './RedPacket.tsx';
import { RedPacketCountDown } from './RedPacketCountDown.tsx';
import { RedPacketLayer } from './RedPacketLayer.tsx';

/**
 * The server's rains begin at whole multiples of this, in milliseconds, which is why the tests can
 * take remainders by it.
 */
const RAIN_PERIOD = rain.everyMinutes * 60_000;

/** A server whose first rain starts `seconds` after the login. */
function rainIn(seconds: number) {
  const server = new LocalServer();
  server.game.options.hasRain = true;
  // Aims at the rain after the next one. The extra period keeps the shift forward as long as
  // `seconds` is shorter than a period; without it, a login just before a rain would have to turn
  // the clock back.
  const prepare = () => {
    server.clockOffset +=
      (Math.ceil(server.now / RAIN_PERIOD) + 1) * RAIN_PERIOD - server.now - seconds * 1000;
  };
  return { server, prepare };
}

const packets = () => Popup.getScript().node.getComponentsBelow(RedPacket);
/**
 * Leaves out the outer 100 units at the top and bottom: with a stage 750 high, a packet counts
 * while its `y` is between -275 and 275.
 */
const isInReach = (node: Node) => node.active && Math.abs(node.y) < stage.root.height / 2 - 100;
/**
 * Waits for a packet that is still closed and whose closed face is at full size, so an opened one
 * is not picked twice.
 */
const nextPacket = (game: Game) =>
  game.until(() =>
    packets().find(({ node, closed }) => isInReach(node) && closed.active && closed.scale === 1),
  );

test('a rain counts down over a room, pays what its packets show and sums it up', async () => {
  const session = await arriveInRoom(2, { ...rainIn(30), as: 'veteran' });
  const { game, server, player } = session;
  const { coins } = player;
  const snatches = countRequests({ server }, 'SnatchRedPacket');
  await game.see('红包雨来啦');
  await game.until(() => packets().length);
  // The remainder is the time since the rain began, so the first packets have to be there within
  // 1.5 seconds.
  expect(server.now % RAIN_PERIOD).toBeLessThan(1500);
  for (let taps = 0; taps < 15; taps++) {
    const packet = await nextPacket(game);
    // Opened twice on purpose: 15 rounds make 30 calls, but the count below must be 15, one
    // request per packet.
    packet.onOpenClick();
    packet.onOpenClick();
    await game.until(() => packet.opened.active);
  }
  await game.see('恭喜您抢到');
  expect(snatches.count).toBe(15);
  expect(game.texts('RedPacketResultPop')).toContain(`X${player.coins - coins}`);
  await game.step(6);
  expect(Popup.getScript().node.children).toEqual([]);
  expectInSync(session);
  // The cannon in the room keeps a balance of its own, which has to follow the winnings too.
  expect(gx.scene.CannonManager.own!.coins).toBe(player.coins);
});

test('awards that come during the rain wait until its summary has closed, and then show one by one', async () => {
  const { game } = await arriveInLobby(rainIn(12));
  const packet = await nextPacket(game);
  const award = { propId: 2, awardDesc: '2:5000' };
  // Both awards are asked for while the rain's curtain is up, so they have to queue behind it.
  gx.PopupManager.showAwardItems('2:700');
  Popup('SharePotAwardPop').show((pop) => pop.init(award as never));
  await game.step(0.5);
  // The back key must neither close the rain nor let a waiting award through.
  Popup.getScript().onGameBack();
  game.tap(packet.closed);
  await game.until(() => packet.opened.active, 2);
  // A set keeps the order of insertion, so comparing it with `titles` checks the order as well.
  // Two titles on screen together would be joined by " over " into an entry of their own and fail
  // the comparison.
  const shown = new Set<string>();
  const titles = ['红包雨', '恭喜获得', '恭喜您瓜分到'];
  await game.until(() => {
    const now = titles.filter((title) => game.texts().includes(title)).join(' over ');
    if (now) shown.add(now);
    return shown.size > 2 && !now;
  });
  expect([...shown]).toEqual(titles);
});

test('the summary, which all other popups wait for, shows also without a connection', async () => {
  const { game } = await arriveInLobby(rainIn(12));
  await nextPacket(game);
  // From here on no screen can be loaded, so the summary shows only if it was fetched while the
  // rain was still falling.
  const load = vi.spyOn(screens, 'load').mockReturnValue();
  onTestFinished(() => load.mockRestore());
  await game.until(() => !packets().length);
  await game.step(1);
  expect(game.texts()).toContain('红包雨');
});

test('a rain comes although the first request for its file is lost', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const { game } = await arriveInLobby(rainIn(20));
  const bringBack = loseFile('RedPacketLayer');
  // The curtain is set before the layer is requested, so its presence tells that the lost file has
  // been asked for.
  await game.until(() => Popup.getScript().curtain);
  await game.step(0.5);
  bringBack();
  await nextPacket(game);
});

// The player leaves 9 seconds before the start for 20 seconds, and so returns 11 seconds into the
// rain; or leaves 5 seconds before it for 60, and returns 55 seconds after the start.
test.each([
  ['begins during', 9, 20],
  ['ends during', 5, 60],
])('a rain that %s an absence ends on time', async (_, secondsBefore, secondsAway) => {
  const { game, server } = await arriveInLobby(rainIn(40));
  const left = () => RAIN_PERIOD - (server.now % RAIN_PERIOD);
  await game.until(() => left() < secondsBefore * 1000);
  // Time passes in one leap, without the ticks that a running game would have had.
  game.world.advance(secondsAway * 1000);
  await game.step(1);
  const isRaining = server.now % RAIN_PERIOD < rain.seconds * 1000;
  expect(packets().some(({ node }) => node.active)).toBe(isRaining);
  await game.see('很遗憾，您没有抢到奖品，下次努力哦！');
  expect((server.now % RAIN_PERIOD) / 1000).toBeLessThan(Math.max(rain.seconds + 5, secondsAway));
});

// The two cases lie on either side of the manager's limit of 1000 ms.
test.each([
  [900, true],
  [1100, false],
])('a rain that began %s ms ago: does it still open? %s', async (since, opens) => {
  const options = rainIn(12);
  options.server.intercept('GetRedPacketInfo', altered({ startTime: -since, endTime: 20_000 }));
  const { game } = await arriveInLobby(options);
  await game.step(10);
  expect(packets().some(({ node }) => node.active)).toBe(opens);
});

// The fractions make the timer fire slightly off the full second. With 10.02 seconds left, plain
// rounding up would give 11; the manager first takes off 0.1, and gets 10.
test.each([20.3185, 20.637])('a rain that begins in %s s is counted down from 10', async (seconds) => {
  const { game } = await arriveInLobby(rainIn(seconds));
  const { time1 } = await game.until(() => Popup.getScript().node.getComponentsBelow(RedPacketCountDown)[0]);
  expect(time1.string).toBe('10');
});

test('a reply that comes after its packet has fallen still counts, and opens no other packet', async () => {
  const { game, server } = await arriveInLobby(rainIn(12));
  const cash = envelope({ code: 200, data: { propInfos: [{ propId: 58, propNum: 150 }] } });
  // The reply takes 4.5 seconds and the check comes after 5, when the tapped packet is gone.
  server.intercept('SnatchRedPacket', () => after(4.5, () => cash));
  const packet = await nextPacket(game);
  game.tap(packet.closed);
  await game.step(5);
  expect(packets().filter(({ opened }) => opened.active)).toEqual([]);
  await game.see('X1.50');
});

test('a scene change just before the rain leaves a single rain', async () => {
  const { game, server } = await arriveInRoom(2, { ...rainIn(30), as: 'veteran' });
  await game.until(() => RAIN_PERIOD - (server.now % RAIN_PERIOD) < 11_000);
  // The server doesn't confirm that the player has left, so the room is still there when the countdown begins.
  vi.spyOn(gx.scene.WSLinkManager, 'send').mockReturnValue();
  gx.SceneManager.loadScene('HomeScene');
  // Both scenes' managers may want to open this rain. The second finds a valid curtain and stops,
  // so one layer is expected.
  await game.until(() => packets().length);
  expect(stage.scene?.name).toBe('HomeScene');
  expect(Popup.getScript().node.getComponentsBelow(RedPacketLayer)).toHaveLength(1);
});

test('the server pays only during a rain, and for no more packets than fall', async () => {
  const { game, server, player } = await arriveInLobby(rainIn(20));
  const headers = { Authorization: server.tokenOf(player) };
  // Asks the server directly, past the game's own screens, so that only the server's limits are
  // tested.
  const snatch = () =>
    JSON.parse(server.game.answer({ url: '/app/fish/api/redpacket/snatch', headers }).body).code;
  expect(snatch()).not.toBe(200);
  await game.until(() => packets().length);
  // Five requests more than there are packets; exactly those five must be refused.
  const paid = Array.from({ length: rain.packets + 5 }, snatch).filter((code) => code === 200);
  expect(paid).toHaveLength(rain.packets);
  await game.see('很遗憾，您没有抢到奖品，下次努力哦！');
});

test('a server that keeps answering with an ended window is asked less and less often, but at least every 30 s', async () => {
  const server = new LocalServer();
  const ended = altered({ redpacket: { startTime: 1000, endTime: 2000 } });
  let requests = 0;
  server.intercept('GetUserConfig', ended);
  server.intercept('GetRedPacketConfig', (answer) => {
    requests++;
    return ended(answer);
  });
  const { game } = await arriveInLobby({ server });
  await game.step(60);
  // The manager asks at once, and then after pauses of 5, 10, 20 and from then on 30 seconds: at
  // about 0, 5, 15 and 35 seconds, which makes 4 within a minute. Requests at about 65, 95, 125,
  // 155 and 185 bring it to 9 by second 210.
  expect(requests).toBe(4);
  await game.step(150);
  expect(requests).toBe(9);
});

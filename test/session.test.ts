/*
 * Plays sessions of the client against a local server and checks where both end up. The tests with
 * a client first arrive in the lobby or a room, then drive scenes, touches or payments, and let
 * the game run before they compare. The two tests of the development page use a bare `GameServer`
 * and start no client.
 */
import { expect, test } from 'vitest';
import { stage, touches, world } from '#engine';
import { gx, Popup, Transfer } from '#framework';
import { GameServer } from '#server/game-server.ts';
import { dayOf, daysLater } from '#server/kit/days.ts';
import { rooms } from '#server/tables/rooms.ts';
import { goToRoom } from '#src/dev/shortcuts.ts';
import { game as handle } from '../src/dev/handle.ts';
import { arriveInLobby, arriveInRoom, expectInSync, payOrder } from './session.ts';

test('a veteran may enter every room that needs no sign-up', async () => {
  const session = await arriveInRoom(1, { as: 'veteran' });
  const { game, account } = session;
  for (const roomId of Object.keys(rooms)
    .map(Number)
    .filter((id) => !rooms[id]!.match)) {
    gx.SceneManager.loadScene('HomeScene');
    // The old room has to be gone first. Otherwise its `CannonManager` could satisfy the wait
    // below before the next room has opened.
    await game.until(() => !gx.CannonManager && game.find('HomeLayer'));
    goToRoom(roomId);
    await game.until(() => gx.CannonManager?.own?.data && !Transfer.transfer);
    expect(account.roomConfig.enterRoomId).toBe(roomId);
  }
  expectInSync(session);
});

test("the lobby shows the server's coins to a player who left the room with bullets in flight", async () => {
  const session = await arriveInRoom(1, { as: 'veteran' });
  const { game } = session;
  touches.start(1, { x: 0, y: 100 });
  await game.step(5);
  // The touch is still held when the scene changes, so the shooting goes on until the player
  // leaves.
  gx.SceneManager.loadScene('HomeScene');
  touches.cancel(1);
  await game.until(() => game.find('HomeLayer'));
  await game.step(1);
  expectInSync(session);
});

test('an account that changes on the way into the duel is logged in', async () => {
  const { game, server } = await arriveInLobby({ as: 'veteran' });
  const next = server.game.players.add();
  gx.SceneManager.enterAbyssDuelRoom();
  // A twentieth of a second leaves the way into the duel unfinished when the account changes.
  await game.step(0.05);
  gx.GameManager.onAccountSwitch({ accessToken: server.tokenOf(next) });
  await game.step(30);
  expect([stage.scene?.name, gx.AccountManager?.userId]).toEqual(['HomeScene', next.id]);
});

test('only a development server creates veterans', () => {
  const post = (isDevelopment: boolean) =>
    new GameServer({ world, isDevelopment }).showPage('/api/dev/veteran', true);
  expect(post(true)).toContain('<output>');
  expect(post(false)).toBeUndefined();
});

test("the development page's veteran logs in like any other player", () => {
  const server = new GameServer({ world, isDevelopment: true });
  let logins = 0;
  // The listener has to be there before the page is shown, since the login is emitted during that
  // call.
  server.events.on('login', () => {
    logins++;
  });
  server.showPage('/api/dev/veteran', true);
  expect(logins).toBe(1);
});

test('a player pays twice, weeks apart, and stays in sync with the server', async () => {
  const session = await arriveInLobby();
  const { game, server, player, account } = session;
  const { coins } = player;
  for (const purchases of [1, 2]) {
    const award = { awardsType: 2, awardsNum: 60_000, awardsName: '金币', awardsImage: 'coin', propId: 2 };
    account.openPay({ bizId: 'coins-6', name: '6万金币', price: 6, awardsList: [award] });
    await payOrder(session);
    // `coins` is the balance from before both purchases, so the expected gain is 60,000 after the
    // first round and 120,000 after the second.
    expect(account.coins).toBe(coins + purchases * 60_000);
    expectInSync(session);
    await game.closePopups();
    server.advanceDays(10);
  }
  // Two rounds of 10 days put the server 20 days ahead of the client's clock, which `advanceDays`
  // leaves alone.
  expect(dayOf(server.game.world.now())).toBe(dayOf(daysLater(game.world.now, 20)));
  // Only the server's record changes here, which proves that `expectInSync` can fail at all.
  player.change({ freeze: 1 });
  expect(() => expectInSync(session)).toThrow();
});

test('a popup and a transition screen block touches on the lobby, but a fading transition screen does not', async () => {
  const { game } = await arriveInLobby();
  Popup('HomeSettingPop').show();
  await game.see('退出登录');
  expect(game.texts('HomeSettingPop')).not.toContain('快速开始');
  expect(handle.findTouchable('快速开始')).toBeUndefined();
  await game.closePopups();
  Transfer.show();
  await game.step(0.1);
  expect(handle.findTouchable('快速开始')).toBeUndefined();
  Transfer.hide();
  // No step comes after `hide`, so this looks at the screen while it is still fading.
  expect(handle.findTouchable('快速开始')).toBeDefined();
});

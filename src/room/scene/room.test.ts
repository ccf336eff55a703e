/*
 * Plays sessions in the fishing room against a test server that can be cut off, restarted or put
 * out of reach. The tests start with `enterRoom`, or with `goFishing` where something has to
 * happen before the entry is complete, and move time on with `step` and `until`. Several end in
 * `fish`, which proves that shooting still works and that both sides agree on the coins. The scene
 * and its managers are read from `stage` and `gx` again after a re-entry or scene change, because
 * earlier references may be outdated.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { bus, GAME_HIDE, GAME_SHOW, stage } from '#engine';
import { gx, Transfer } from '#framework';
import { makeVeteran } from '#server/kit/veteran.ts';
import { enterRoom, goFishing, RoomServer } from '../../../test/room.ts';
import { FishInfo } from '../fish/tables.ts';
import { ErrorCodeMsg } from '../messages/entry.ts';
import { RECONNECTED } from './GameScene.tsx';

// Keeps `log` and `warn` out of the test output; `console.error` is left as it is.
beforeEach(() => {
  for (const method of ['log', 'warn'] as const) vi.spyOn(console, method).mockReturnValue();
});

type Room = Awaited<ReturnType<typeof goFishing>>;

/** Fires until the player's coins have changed, and checks that client and server agree. */
async function fish({ game, player, account }: Room) {
  // The first hits in a room don't count.
  await game.step(2.1);
  const { coins } = player;
  // The condition has a side effect: each check taps the field again until the coins differ,
  // whether they rose or fell.
  await game.until(() => {
    game.tap({ x: 0, y: 100 });
    return player.coins !== coins;
  });
  // A fish is identified by its id and order together: 7.0 and 7.1 are two fish, but a second 7.0
  // would make the set smaller than the list. The minimum count keeps an almost empty sea from
  // passing.
  const ids = gx.scene.FishManager.fishLayer.fishes.map(({ data, order }) => `${data?.id}.${order}`);
  expect(ids.length).toBeGreaterThan(5);
  expect(new Set(ids).size).toBe(ids.length);
  // Leaves time for shots still under way to be settled before the three totals are compared.
  await game.step(5);
  expect(account.coins).toBe(player.coins);
  expect(gx.scene.CannonManager.own!.coins).toBe(player.coins);
}

/** Counts how often the room is resumed or re-entered. */
function countReturns() {
  // Returns the live list of calls, not a number: its length is 0 now and turns truthy at the
  // first event. It listens on the current scene, so call it before the connection is cut.
  const returned = vi.fn();
  stage.scene!.on(RECONNECTED, returned);
  return returned.mock.calls;
}

test('a player enters a room and fishes', async () => {
  const room = await enterRoom();
  expect(stage.scene!.name).toBe('GameScene');
  expect(gx.SceneManager.roomData.enterRoomData).toMatchObject({ playerId: room.player.id });
  expect(FishInfo.fish_shayu!.value).toBeGreaterThan(0);
  await fish(room);
});

test('a lost connection is resumed on the same seat', async () => {
  const room = await enterRoom();
  const returns = countReturns();
  const seat = gx.scene.CannonManager.own!;
  room.server.cut();
  await room.game.until(() => returns.length);
  // Resuming keeps the very same seat object, whereas a re-entry replaces it.
  expect(gx.scene.CannonManager.own).toBe(seat);
  await fish(room);
});

test('a player whose seat is gone re-enters, with the same level', async () => {
  const room = await enterRoom();
  const returns = countReturns();
  const seat = gx.scene.CannonManager.own!;
  room.game.tap(seat.assets.btnAdd.node);
  await room.game.until(() => seat.level === 10);
  room.server.cut();
  room.server.restart();
  let charged = 0;
  // Subscribed after the restart, so it counts just the shots that reach the restarted game.
  room.server.game.events.on('shot', () => charged++);
  // Keeps tapping while the connection is down, so that there are shots which could wrongly be
  // charged later.
  await room.game.until(() => {
    room.game.tap({ x: 0, y: 100 });
    return returns.length;
  });
  expect(gx.scene.CannonManager.own).not.toBe(seat);
  await room.game.step(1);
  // The bullets of those shots went with the old seat.
  expect(charged).toBe(0);
  expect(gx.scene.CannonManager.own!.level).toBe(10);
  // The set drops repeated names, so a menu loaded a second time by the re-entry would make the
  // two lists differ.
  const menus = room.game.find('GameScene/ControlManager')!.children.map(({ name }) => name);
  expect(menus).toEqual([...new Set(menus)]);
  expect(gx.scene.CannonManager.own!.menu?.isValid).toBe(true);
  // The restarted server has its own player objects, so the one in `room` would no longer show the
  // current coins.
  await fish({ ...room, player: room.server.game.players.byId(room.player.id)! });
});

test('an unreachable room can be retried or left', async () => {
  const room = await enterRoom();
  room.server.isOutOfReach = true;
  room.server.cut();
  await room.game.until(() => room.game.texts().includes('再试一下'));
  room.server.isOutOfReach = false;
  const scene = stage.scene;
  await room.game.press('再试一下', 0);
  // The retry loads the scene anew. Without the comparison, the old scene's seat could end the
  // wait at once.
  await room.game.until(() => stage.scene !== scene && gx.CannonManager?.own?.data && !Transfer.transfer);
  await fish(room);

  room.server.isOutOfReach = true;
  room.server.cut();
  await room.game.until(() => room.game.texts().includes('直接退出'));
  await room.game.press('直接退出', 0);
  await room.game.until(() => stage.scene?.name === 'HomeScene');
  expect([gx.FishManager, gx.CannonManager, gx.AwardManager, gx.WSLinkManager]).toEqual([
    undefined,
    undefined,
    undefined,
    undefined,
  ]);
});

test('a player without a connection enters as soon as there is one', async () => {
  const server = new RoomServer();
  // Set before fishing starts, so that the very first connection fails.
  server.isOutOfReach = true;
  const room = await goFishing(server);
  await room.game.until(() => room.game.texts().includes('您与系统失去了联系，请稍后再试！'));
  server.isOutOfReach = false;
  await room.game.press('再试一下', 0);
  await room.game.until(() => gx.CannonManager?.own?.data && !Transfer.transfer);
  await fish(room);
});

test.each([5, 60])(
  'the game may be in the background for %i s while the room is entered',
  async (seconds) => {
    // Doesn't wait for the entry to finish, since the game has to be hidden in the middle of it.
    const room = await goFishing();
    bus.emits(GAME_HIDE);
    // A hidden page runs no frames, but its timers and connections go on.
    room.game.world.advance(seconds * 1000);
    bus.emits(GAME_SHOW);
    await room.game.until(() => gx.CannonManager?.own?.data && !Transfer.transfer);
    expect(gx.SceneManager.roomData.enterRoomData).toBeTruthy();
    await fish(room);
  },
);

test.each([
  ["a match's start", true, 'playFightStart', '比赛开始'],
  ["the player's own entry", false, 'onVipEnter', '进场'],
] as const)('%s is announced when the room is uncovered', async (_, isFightRoom, announcement, text) => {
  const { game } = await goFishing(undefined, undefined, makeVeteran);
  gx.SceneManager.roomData.isFightRoom = isFightRoom;
  await game.until(() => gx.EffectManager);
  // Placed once the manager exists but before the seat does, so no announcement is missed. The spy
  // still calls the real method, which the text check at the end needs.
  const announced = vi.spyOn(gx.scene.EffectManager, announcement);
  await game.until(() => gx.CannonManager?.own);
  expect(Transfer.transfer).toBeDefined();
  // Stops at whichever comes first. An announcement made while the transition still covers the
  // room ends the wait early, and the next line then fails.
  await game.until(() => !Transfer.transfer || announced.mock.calls.length);
  expect(Transfer.transfer).toBeUndefined();
  await game.until(() => game.texts().some((shown) => shown.includes(text)));
});

test('an idle player is sent to the lobby, once', async () => {
  const { game } = await enterRoom();
  // One second short of the limit of 300. The tap resets the count to 0, so two seconds later it
  // is about 2; without the tap it would be 301 and the link would be closed.
  gx.scene.ControlManager.sendPeriod = 299;
  game.tap({ x: 0, y: 100 });
  await game.step(2);
  expect(gx.scene.WSLinkManager.connected).toBe(true);
  gx.scene.ControlManager.sendPeriod = 299;
  await game.until(() => game.texts().includes('您已经5分钟没有秀操作，休息一下吧！'));
  // At -1 the count stands still, so the player isn't sent away a second time.
  expect([gx.scene.WSLinkManager.connected, gx.scene.ControlManager.sendPeriod]).toEqual([false, -1]);
  await game.press('确认', 0);
  await game.until(() => stage.scene?.name === 'HomeScene');
});

test('the server’s error codes are handled', async () => {
  const { game, account } = await enterRoom();
  const refuse = (code: number) => gx.scene.WSLinkManager.deliver(ErrorCodeMsg, { code });
  account.isSprout = true;
  for (const code of [94, 12]) refuse(code);
  expect(account.isSprout).toBe(false);
  refuse(7);
  await game.until(() => game.texts().includes('钻石不足'));
  // Both codes end the session, yet the second must not open another dialog: just one confirm
  // button may be on screen.
  for (const code of [11, 48]) refuse(code);
  await game.until(() => game.texts().includes('不能使用该等级炮'));
  expect(game.texts().filter((text) => text === '确认')).toHaveLength(1);
  await game.press('确认', 0);
  await game.until(() => !gx.AccountManager);
});

test("the surface's ripples follow the quality setting", async () => {
  const { game } = await enterRoom();
  const ripples = game.find('waterwave')!;
  expect(ripples.isRunning).toBe(true);
  gx.scene.FishManager.fishLayer.onQualityChange(false);
  // The quality mode is read in a component's `update`, so a frame has to pass before the ripples
  // stop.
  await game.step();
  expect(ripples.isRunning).toBe(false);
});

/*
 * Checks how the scene manager moves a player between login, lobby, rooms, matches and the duel,
 * also when requests, downloads or the room's server fail. Each test starts with a logged-in
 * player in the lobby, on a local server whose replies `intercept` can replace, and with empty
 * scenes in place of the real ones. The tests ask for a scene, let the game's clock run with
 * `step` or `until`, and compare the current scene and the state that travels with it:
 * `roomConfig`, `roomData` and `CCGlobal.websocketUrl`.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { type Socket, stage } from '#engine';
import {
  CCGlobal,
  ExitRoomMsg,
  gx,
  messageIdOf,
  packages,
  SceneCanvas,
  type SceneName,
  screens,
  Toast,
  Transfer,
  WebSocketLink,
  writeFrame,
} from '#framework';
import { screenFiles } from '#src/screens.gen.ts';
import { useEmptyScenes } from '../../../test/empty-scenes.tsx';
import { envelope, LocalServer } from '../../../test/local-server.ts';
import { play } from '../../../test/play.ts';
import { countRequests } from '../../../test/prizes.ts';
import type { SceneManager } from './scene-manager.ts';

const ROOMS = ['GuideScene', 'GameScene', 'AbyssDuelScene'] as const;
const SCENES = ['LoginScene', 'HomeScene', ...ROOMS, 'HomeLayer', 'ArenaLayer'];

let game: Awaited<ReturnType<typeof play>>;
let server: LocalServer;
let scenes: SceneManager;
/** How the room server handles an exit request. */
let onExit: (room: Socket) => void;

beforeEach(async () => {
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  server = new LocalServer();
  // On a room's socket only the exit request is handled, and its answer is left to `onExit`. That
  // has no default, so a test that leaves a room over a live connection must set it first.
  server.accept = (_, room) => {
    room.onmessage = (frame) => {
      if (messageIdOf(frame) === ExitRoomMsg.id) onExit(room);
    };
  };
  game = await play({ servers: server });
  useEmptyScenes(SCENES);
  scenes = gx.SceneManager;
  const player = server.game.players.add();
  player.change({ coin: 1e7 }, { cannonLevel: 5000 });
  gx.GameManager.onGetToken({ accessToken: server.tokenOf(player) });
  await game.until(isIn('HomeScene'));
  // Later checks expect `Transfer.transfer` to be undefined, so the transition left over from
  // logging in has to go first.
  Transfer.hide();
});

const isIn = (name: SceneName) => () => stage.scene?.name === name;

async function enter(name: SceneName) {
  scenes.loadScene(name);
  await game.until(isIn(name));
}

test('entering a room', async () => {
  const requested = vi.fn((answer) => answer());
  server.intercept('GetWebSocketUrl', requested);
  // The player taps its card again and again.
  await game.until(() => {
    scenes.enterGameRoom(3);
    return isIn('GameScene')();
  });
  // `until` runs its function again and again, so `enterGameRoom` is called repeatedly, yet the
  // calls made while the first is pending send no request of their own.
  expect(requested).toHaveBeenCalledOnce();
  expect(gx.account.roomConfig).toMatchObject({ enterRoomId: 3, selectRoomId: 0 });
  expect(CCGlobal.websocketUrl).toBe('/ws/room');
  expect(scenes.fishValues).toContainEqual({ name: 'fish_hetun', score: expect.any(Number) });

  await enter('HomeScene');
  // The fish values are cached by now, and the URL came with the list of tables.
  for (const key of ['GetFishConfig', 'GetWebSocketUrl'] as const) server.intercept(key, () => 'offline');
  scenes.enterGameRoom(5, 2);
  await game.until(isIn('GameScene'));
  expect(gx.account.roomConfig).toMatchObject({ enterRoomId: 5, selectRoomId: 2 });
});

test.each(['GetWebSocketUrl', 'GetFishConfig'] as const)(
  'without %s the player stays and can try again',
  async (key) => {
    server.intercept(key, () => 'timeout');
    gx.account.taskConfig.openGameRoom = true;
    scenes.autoOpenLayer = 'PokerLuckScore';
    scenes.enterGameRoom(3);
    await game.step(12);
    expect([stage.scene?.name, Transfer.transfer]).toEqual(['HomeScene', undefined]);
    // The next room must not open what this one was entered for.
    expect([gx.account.taskConfig.openGameRoom, scenes.autoOpenLayer]).toEqual([false, undefined]);
    server.intercept(key);
    scenes.enterGameRoom(3);
    await game.until(isIn('GameScene'));
  },
);

// The replies have code 200, so only their content is wrong: no list, an array in place of the
// object, and a list with a null entry. The next try must get the good list, so a bad one may not
// be cached.
test.each([{}, [null], { fish: [null] }])(
  'fish values like %j keep the player in the lobby',
  async (data) => {
    server.intercept('GetFishConfig', () => envelope({ code: 200, data }));
    scenes.enterGameRoom(3);
    await game.see('获取房间入口失败');
    await game.step(2);
    expect([stage.scene?.name, Transfer.transfer]).toEqual(['HomeScene', undefined]);
    server.intercept('GetFishConfig');
    scenes.enterGameRoom(3);
    await game.until(isIn('GameScene'));
    expect(scenes.fishValues).toContainEqual({ name: 'fish_hetun', score: expect.any(Number) });
  },
);

test('an arena match’s data is kept until the player is back in the lobby', async () => {
  const match = { roomId: 201, matchType: 2 };
  server.intercept('GetArenaSingUp', () => envelope({ code: 200, data: {} }));
  scenes.enterFightRoom(7, match);
  await game.until(() => game.texts().includes('获取房间入口失败'));
  server.intercept('GetArenaSingUp', () => envelope({ code: 200, data: { ws: '/match' } }));
  scenes.enterFightRoom(7, match);
  await game.until(isIn('GameScene'));
  expect(CCGlobal.websocketUrl).toBe('/match');
  // The manager keeps the caller's object and writes to it: `isFightRoom` and `type` weren't in
  // `match` before.
  expect(scenes.roomData).toBe(match);
  expect(scenes.roomData).toMatchObject({ isFightRoom: true, type: 'award' });
  await enter('HomeScene');
  expect(scenes.roomData).toEqual({});
});

test('the next player starts without the match in which another has logged out', async () => {
  Object.assign(scenes.roomData, { isFightRoom: true, type: 'daily' });
  gx.GameManager.onUserLogout();
  await game.until(() => !gx.AccountManager);
  expect(scenes.roomData).toEqual({});
});

test('whoever leaves a room, the duel or the tutorial finds the balance that the server has then', async () => {
  const requests = countRequests({ server }, 'GetUserStatusNew');
  const seen: number[] = [];
  // Only the first change starts in the lobby, so it expects no status request. The other six
  // leave a room, the duel or the tutorial and expect one each.
  for (const name of [...ROOMS, ...ROOMS, 'HomeScene'] as const) {
    const scene = stage.scene;
    requests.count = 0;
    scenes.loadScene(name);
    await game.until(() => stage.scene !== scene);
    await game.step(1);
    seen.push(requests.count);
  }
  expect(seen).toEqual([0, 1, 1, 1, 1, 1, 1]);
});

// A server that hangs up sends no farewell either, so leaving takes the same three seconds as with
// a silent one.
test.each<[string, (room: Socket) => void, number]>([
  ['says farewell', (room) => room.send(writeFrame(ExitRoomMsg, 'receive', { code: 0 })), 0.4],
  ['is silent', () => {}, 3],
  ['hangs up', (room) => room.close(), 3],
])('a room is left when its server %s', async (_, exit, seconds) => {
  onExit = exit;
  scenes.enterGameRoom(3);
  await game.until(isIn('GameScene'));
  const link = stage.scene!.addComponent(WebSocketLink);
  gx.WSLinkManager = link;
  link.init('/room');
  await game.until(() => link.connected);
  const left = game.world.now;
  await enter('HomeScene');
  // With 0 digits, `toBeCloseTo` allows a difference below 0.5, so 3 accepts times between 2.5 and
  // 3.5 seconds.
  expect((game.world.now - left) / 1000).toBeCloseTo(seconds, 0);
  // Waits beyond the three-second limit, so that a leftover timer would show itself by changing
  // the scene.
  await game.step(4);
  expect(stage.scene?.name).toBe('HomeScene');
});

test('only the most recently requested scene is launched', async () => {
  const launched: string[] = [];
  // None of these loads is awaited, so each request replaces the one before it, and the callbacks
  // of the first two never run.
  for (const name of ['GameScene', 'AbyssDuelScene', 'LoginScene'] as const) {
    scenes.loadScene(name, () => launched.push(name));
  }
  await game.step(1);
  expect([launched, stage.scene?.name, Transfer.transfer]).toEqual([['LoginScene'], 'LoginScene', undefined]);
});

test('a scene that fails to load can be retried any number of times', async () => {
  const confirm = async (text: string) => {
    await game.until(() => game.texts().includes(text));
    await game.step(0.5);
    game.tap('确认');
  };
  screens.setFiles({ ...screenFiles, AbyssDuelScene: () => Promise.reject(new Error('offline')) });
  // An unrelated dialog is already requested when the load fails. The failure's own dialog must
  // still appear and be answered.
  Toast('别的问题').dialogStyle().show();
  await game.step(0.1);
  scenes.loadScene('AbyssDuelScene');
  await confirm('别的问题');
  await confirm('加载失败，请检查网络后重试！');
  // Lets the first retry meet the rejecting loader before the scene becomes loadable, so that two
  // failures in a row are covered.
  await game.step(0.5);
  useEmptyScenes(SCENES);
  await confirm('加载失败，请检查网络后重试！');
  await game.until(isIn('AbyssDuelScene'));
});

// The entries are functions because the table is built before `beforeEach` has set `scenes`.
describe.each<[string, number, () => void]>([
  ['room', 101, () => scenes.enterGameRoom(101, 1)],
  ['match', 4, () => scenes.enterFightRoom(7, { roomId: 4, matchType: 2 })],
])('changing from a room to another %s', (_, roomId, enterNext) => {
  const state = () => [gx.account.roomConfig.enterRoomId, scenes.roomData, CCGlobal.websocketUrl];

  beforeEach(async () => {
    gx.account.vipLevel = 3;
    server.intercept('GetArenaSingUp', () => envelope({ code: 200, data: { ws: '/match' } }));
    scenes.enterGameRoom(3);
    await game.until(isIn('GameScene'));
  });

  test('changes nothing when the package download is declined, and can be tried again', async () => {
    const before = state();
    const requested: string[] = [];
    packages.setPackagesConfig({ room4: { prefabs: ['GameScene4'] } });
    packages.download = (name, _done, failed) => {
      requested.push(name);
      failed(true);
    };
    // The second round shows that a declined download doesn't block the next request for the same
    // package.
    for (let time = 0; time < 2; time++) {
      enterNext();
      await game.step(1);
    }
    // Resets the package list before the assertions, so that a failing one can't carry the setting
    // into later tests.
    packages.setPackagesConfig({});
    expect(requested).toEqual(['room4', 'room4']);
    expect(state()).toEqual(before);
  });

  test('keeps the old room’s state until that room has been left', async () => {
    onExit = () => {};
    const link = stage.scene!.addComponent(WebSocketLink);
    gx.WSLinkManager = link;
    link.init('/room');
    await game.until(() => link.connected);
    enterNext();
    // The silent server holds up the exit for about three seconds: after two the old room's state
    // still stands, and after four the new room's id is in place. The URL is left out of the first
    // comparison.
    await game.step(2);
    expect(state().slice(0, 2)).toEqual([3, {}]);
    await game.step(2);
    expect(state()[0]).toBe(roomId);
  });
});

test('the lobby opens on the requested layer, but only the next time', async () => {
  const layer = () => stage.scene!.getComponent(SceneCanvas)?.currLayer?.name;
  await enter('LoginScene');
  scenes.setHomeShowLayer('ArenaLayer').loadScene('HomeScene');
  await game.until(layer);
  expect(layer()).toBe('ArenaLayer');
  await enter('LoginScene');
  await enter('HomeScene');
  await game.until(layer);
  expect(layer()).toBe('HomeLayer');
});

test.each([
  ['declined in the lobby', true, () => scenes.loadLayer('ArenaLayer')],
  ['failed in the lobby', false, () => scenes.loadLayer('ArenaLayer')],
  [
    'declined on the way to the lobby',
    true,
    () => scenes.setHomeShowLayer('ArenaLayer').loadScene('HomeScene'),
  ],
  [
    'failed on the way to the lobby',
    false,
    () => scenes.setHomeShowLayer('ArenaLayer').loadScene('HomeScene'),
  ],
])("a layer's download that is %s leaves the player on the main layer", async (_, isDeclined, open) => {
  await game.step(1);
  packages.setPackagesConfig({ arena: { prefabs: ['prefabs/ArenaLayer'] } });
  packages.download = (_name, _done, failed) => failed(isDeclined);
  open();
  await game.step(1);
  Transfer.hide();
  // Only a failed download asks the player, and cancelling must then leave the main layer in
  // place. After a declined one no dialog may be open, which the check below confirms without any
  // press.
  if (!isDeclined) await game.press('取消');
  packages.setPackagesConfig({});
  expect(game.find('ToastDialogPop')).toBeUndefined();
  expect(stage.scene!.getComponent(SceneCanvas)!.currLayer?.name).toBe('HomeLayer');
});

/*
 * Exercises the login from token to lobby against an in-process server: which configuration is
 * fetched or read from the device, how failures end, and what survives a change of player. Before
 * each test a fresh server, player and game are set up and left on the login screen. Requests are
 * noted in `asked` and then answered by the server, unless a test has put its own reply in place
 * with `intercept`, which holds until it is called with the key alone. Tests go through `logIn`
 * and `logOut`, or call `onGetToken` directly where the login is meant to fail.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { type HttpOutcome, type HttpRequest, setWorld, stage } from '#engine';
import { type EndpointKey, EVENT_USER_LOGOUT, gx, Waiting } from '#framework';
import type { Player } from '#server/kit/player.ts';
import { NotifyBadge, notifyBadge } from '#ui';
import { useEmptyScenes } from '../../../test/empty-scenes.tsx';
import { expectError } from '../../../test/faults.ts';
import { after, altered, envelope, LocalServer } from '../../../test/local-server.ts';
import { play } from '../../../test/play.ts';

let game: Awaited<ReturnType<typeof play>>;
let server: LocalServer;
let player: Player;
/** The URLs requested since the list was last cleared. */
let asked: string[];

beforeEach(async () => {
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  server = new LocalServer();
  player = server.game.players.add();
  asked = [];
  game = await play({
    servers: {
      answer(request: HttpRequest) {
        asked.push(request.url);
        return server.answer(request);
      },
      // Sockets are closed as soon as they connect, so these tests depend on HTTP replies alone.
      accept: (_, client) => client.close(),
    },
  });
  useEmptyScenes(['LoginScene', 'HomeScene', 'HomeLayer']);
  // A desktop browser counts as a developer's, and always fetches the configuration.
  setWorld({ device: { system: 'android', isBrowser: true, isMobile: true } });
  gx.SceneManager.loadScene('LoginScene');
  await game.until(() => stage.scene);
});

/**
 * Returns only once the lobby is on stage, so it suits logins that are expected to succeed.
 */
async function logIn(someone = player) {
  gx.GameManager.onGetToken({ accessToken: server.tokenOf(someone) });
  await game.until(() => stage.scene?.name === 'HomeScene');
  return gx.account;
}

/**
 * Needs a logged-in account to emit on. Waiting for the account manager to go keeps a following
 * login from overlapping with the old session.
 */
async function logOut() {
  gx.account.emits(EVENT_USER_LOGOUT);
  await game.until(() => !gx.AccountManager);
}

test('the configuration is fetched once, and then only what is new or damaged', async () => {
  // Reading the damaged copy fails.
  expectError('roomConfig');
  const fetched = async () => {
    asked.length = 0;
    const account = await logIn();
    expect(account.roomConfig.getRoomConfigById(1)).toBeTruthy();
    expect(account.propsConfig.getPropByName('freeze')).toMatchObject({
      propNum: player.count('freeze'),
      propNumAdd: 0,
    });
    expect(account.initConfig).toMatchObject({ activity: expect.any(Array), tasks: expect.any(Array) });
    await logOut();
    // A URL containing `initBaseConfig` yields "Base"; one without a match yields an empty array,
    // which `flatMap` drops. The order of the requests is kept.
    return asked.flatMap((url) => /init(Base|Prop|Task)Config/.exec(url)?.[1] ?? []);
  };
  expect(await fetched()).toEqual(['Base', 'Task', 'Prop']);
  expect(await fetched()).toEqual([]);
  const version = JSON.parse(game.world.storage.getItem(`${player.id}_CONFIG_VERSION`)!);
  // Only the version of `prop` differs from the stored one, so the other two slices still count as
  // current. The reply stays in place for the logins below, where 7 is by then the stored version.
  server.intercept('GetUserConfig', altered({ dataVersion: { ...version, prop: 7 } }));
  expect(await fetched()).toEqual(['Prop']);
  // The versions still match here, but the stored slice lacks its rooms, so it has to be fetched
  // again.
  game.world.storage.setItem(`${player.id}_BASE_CONFIG`, '{"cannon":[]}');
  expect(await fetched()).toEqual(['Base']);
  game.world.storage.setItem(`${player.id}_CONFIG_VERSION`, 'nonsense');
  expect(await fetched()).toHaveLength(3);
});

test.each<[EndpointKey, object]>([
  ['GetBaseConfig', { room: { roomConfig: [] } }],
  ['GetBaseConfig', { vip: { config: [null] } }],
  ['GetPropConfig', { prop: [null] }],
  ['GetTaskConfig', { tasks: [] }],
])('%s with %j is not kept on the device', async (key, damage) => {
  server.intercept(key, altered(damage));
  const failed = vi.fn();
  gx.GameManager.onGetToken({ accessToken: server.tokenOf(player) }, failed);
  // Damage may fail the login or be tolerated, depending on the slice, so either outcome ends the
  // wait.
  await game.until(() => failed.mock.calls.length || stage.scene?.name === 'HomeScene');
  server.intercept(key);
  if (gx.AccountManager) {
    // The tasks can also be loaded later.
    gx.AccountManager.taskConfig.refreshData();
    await game.step(1);
    expect(gx.AccountManager.taskConfig.getDataByType('daily')).not.toEqual([]);
    await logOut();
  }
  const { roomConfig, vipConfig, propsConfig, taskConfig } = await logIn();
  // Had the damaged slice been stored, this login would have read it back. `[null]` has a length
  // of 1, hence the demand for more than one row.
  for (const list of [roomConfig.data, vipConfig.data, propsConfig.data, taskConfig.taskConfig])
    expect(list?.length).toBeGreaterThan(1);
});

test.each<[string, HttpOutcome]>([
  ['a refusal', envelope({ code: 6, message: '请稍后再试' })],
  ['a closed feature', envelope({ code: 46 })],
  ['a notice', envelope({ code: 47, message: '维护中' })],
  ['a lost login', envelope({ code: 401 })],
  ['a new version', envelope({ code: 58 })],
  ['no data', envelope({ code: 200 })],
  ['a broken server', { status: 500, body: '' }],
  ['no JSON', { status: 200, body: '<html>' }],
  ['no answer', { status: 204, body: '' }],
  ['silence', 'timeout'],
  ['no network', 'offline'],
])('a login that fails with %s calls back once, and the next one works', async (_, outcome) => {
  const steps = ['GetUserStatusNew', 'GetUserConfig', 'GetBaseConfig', 'GetPropConfig', 'GetTaskConfig'];
  for (const key of steps as EndpointKey[]) {
    // Slices stored by an earlier round would not be requested again, and the intercepted step
    // would then never fail.
    game.world.storage.entries.clear();
    server.intercept(key, () => outcome);
    const [failed, refused] = [vi.fn(), vi.fn()];
    gx.GameManager.onGetToken({ accessToken: server.tokenOf(player) }, failed);
    // A second token during a running login is refused at once, through its own callback, without
    // disturbing the first.
    gx.GameManager.onGetToken({ accessToken: server.tokenOf(player) }, refused);
    expect(refused).toHaveBeenCalledOnce();
    await game.until(() => failed.mock.calls.length);
    // Leaves time for a late second callback, which would raise the count above 1.
    await game.step(11);
    expect([key, failed.mock.calls.length, gx.AccountManager]).toEqual([key, 1, undefined]);
    expect(Waiting.getScript().loadCount).toBe(0);
    server.intercept(key);
  }
  expect((await logIn()).userId).toBe(player.id);
});

test('a client that is too old to log in opens the login screen again, which looks for an update', async () => {
  const { scene } = stage;
  server.intercept('GetUserStatusNew', () => envelope({ code: 58 }));
  gx.GameManager.onGetToken({ accessToken: server.tokenOf(player) });
  await game.press('确认');
  expect(stage.scene?.name).toBe('LoginScene');
  // The name is the same for both, so only comparing the instances shows that the scene was opened
  // anew.
  expect(stage.scene === scene).toBe(false);
});

test('logging out during the login does not open the lobby', async () => {
  const failed = vi.fn();
  gx.GameManager.onGetToken({ accessToken: server.tokenOf(player) }, failed);
  // Two requests are out by now, so the logout falls in the middle of the login.
  await game.until(() => asked.length === 2);
  gx.GameManager.onUserLogout();
  await game.step(1);
  expect([failed.mock.calls.length, stage.scene?.name, gx.AccountManager]).toEqual([
    1,
    'LoginScene',
    undefined,
  ]);
});

test('the next player on the device sees no data of the previous one', async () => {
  const manager = gx.GameManager;
  const first = await logIn();
  manager.setItem('GUIDE_STEP', 'END');
  manager.setLocalStorage('HAS_LOGIN', 1);
  notifyBadge('signin', true);
  // The reply is held back for 3 seconds, so it arrives after this player has left and the next
  // one has logged in. Its count of 99 must not reach the other account.
  server.intercept('UpdateUserProp', () =>
    after(3, () => envelope({ code: 200, data: { props: [{ propId: 12, propNum: 99 }], userProp: [] } })),
  );
  first.propsConfig.updateUserProp();
  await game.step(0.1);
  await logOut();
  expect(manager.getLocalStorage('HAS_LOGIN')).toBeNull();

  const other = server.game.players.add();
  const account = await logIn(other);
  await game.step(4);
  expect([account.userName, account.propsConfig.getPropById(12).propNum]).toEqual([
    other.name,
    other.count('freeze'),
  ]);
  expect([manager.getItem('GUIDE_STEP'), manager.getLocalStorage('HAS_LOGIN')]).toEqual(['', null]);
  const dot = stage.scene!.addComponent(NotifyBadge, { notifyTypes: ['signin'] });
  expect(dot.node.active).toBe(false);

  await logOut();
  await logIn();
  // Both values return with their owner. The number 1 comes back as the text "1".
  expect([manager.getItem('GUIDE_STEP'), manager.getLocalStorage('HAS_LOGIN')]).toEqual(['END', '1']);
});

/*
 * Runs whole logins against a scripted server and checks the resulting account, the endpoints
 * asked and the scene reached. Before each test, `game` and `servers` are set up anew with stub
 * scenes and the login scene on stage. A test then changes `answers` for good replies or `spoilt`
 * for bad ones, logs in, and reads `asked` to see what was requested. Device storage outlives a
 * logout within a test, which the caching and second-player tests depend on.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Component, type HttpOutcome, screen, setWorld, stage } from '#engine';
import { type EndpointKey, gx, Linker, SceneCanvas, screens, Waiting } from '#framework';
import { screenFiles } from '#src/screens.gen.ts';
import { NotifyBadge, notifyBadge } from '#ui';
import { play } from '../../../test/play.ts';
import { ScriptedServers } from '../../../test/scripted-servers.ts';

/**
 * Coins and the count of item 12 follow the user id, so leftovers of another player show up:
 * player 2 must have 200 coins and 2 items.
 */
const status = (userId: number, more = {}) => ({
  userId,
  username: `玩家${userId}`,
  coin: 100 * userId,
  diamond: 5,
  batteryGrade: 50,
  vipLevel: 3,
  recharge: 0,
  userProp: [{ propId: 12, propNum: userId }],
  ...more,
});

/**
 * The duel configurations are out of order on purpose, and `activity` occurs both here in the
 * user's configuration and in the base slice, to show which one wins.
 */
const configuration = {
  GetUserConfig: {
    dataVersion: { base: 1, prop: 1, task: 1 },
    abyssScore: '20000,50000',
    activity: [{ activityId: 7, activityType: 19 }],
  },
  GetBaseConfig: {
    room: { roomConfig: [{ id: 1, name: '1', enterBatteryLv: 1 }] },
    cannon: [],
    vip: { config: [{ vipLevel: 1, recharge: 10 }] },
    pokerConvertEventConfig: [{ id: 1, patternGroupName: '', patternGroupDetail: '1,2#3,4' }],
    abyssDuelPlayConfigs: [{ id: 2 }, { id: 1 }],
    activity: 'of the slice',
    rule: 'of the slice',
  },
  GetPropConfig: { prop: [{ propId: 12, name: '冰冻', icon: '', propNum: 0 }] },
  GetTaskConfig: { tasks: [] },
  GetPhChargeProgress: { fragmentNum: 0 },
  GetDailyChargeStatus: {},
  UserPreference: null,
};

class Scene extends Component {}
const scene = (name: string) =>
  screen(
    Scene,
    () => (
      <SceneCanvas>
        <node name="layer" />
      </SceneCanvas>
    ),
    { name },
  );
const file = (name: string) => [name, async () => ({ default: scene(name) })];

let game: Awaited<ReturnType<typeof play>>;
let servers: ScriptedServers;

beforeEach(async () => {
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  servers = new ScriptedServers({ ...configuration, GetUserStatusNew: status(1) });
  game = await play({ servers });
  // The later spread wins, so these four names lead to empty stub scenes.
  screens.setFiles({
    ...screenFiles,
    ...Object.fromEntries(['LoginScene', 'HomeScene', 'GuideScene', 'HomeLayer'].map(file)),
  });
  // A desktop browser is a developer's: there the configuration is always fetched.
  setWorld({ device: { system: 'android', isBrowser: true, isMobile: true } });
  gx.SceneManager!.loadScene('LoginScene');
  await game.until(() => stage.scene?.name === 'LoginScene');
});

async function logIn() {
  // Forgets earlier requests, so that `asked` holds just those made since this login began.
  servers.asked.length = 0;
  gx.GameManager!.onGetToken({ accessToken: 'T' });
  await game.until(() => stage.scene?.name === 'HomeScene');
  return gx.AccountManager!;
}

async function logOut() {
  gx.AccountManager!.emits('EVENT_USER_LOGOUT');
  await game.until(() => !gx.AccountManager);
}

test('the configuration is fetched once, and then only what is new or damaged', async () => {
  const fetched = async () => {
    const account = await logIn();
    expect(account.roomConfig.data).toHaveLength(1);
    // The slice says 0; the 1 comes from the status, whose counts are set at the end of the login
    // without recording an increase.
    expect(account.propsConfig.getPropById(12)).toMatchObject({ propNum: 1, propNumAdd: 0 });
    expect(account.duelConfig).toEqual([{ id: 1 }, { id: 2 }]);
    expect(account.getPokerConvertInfoById(1)?.patternGroupDetail).toEqual(['1,2', '3,4']);
    // Parsing "20000,50000" stops at the comma.
    expect(account.duelMinLevel).toBe(20000);
    // A slice only fills in keys that are still absent: `activity` stays the user's own, while
    // `rule` comes from the slice.
    expect(account.initConfig).toMatchObject({ activity: [{ activityId: 7 }], rule: 'of the slice' });
    await logOut();
    return servers.asked.filter((key) => /(Base|Prop|Task)Config/.test(key));
  };
  // Base and tasks are requested together, but the items wait until the base slice is applied, so
  // they come last.
  expect(await fetched()).toEqual(['GetBaseConfig', 'GetTaskConfig', 'GetPropConfig']);
  expect(await fetched()).toEqual([]);
  const { GetUserConfig } = configuration;
  servers.answers.GetUserConfig = { ...GetUserConfig, dataVersion: { base: 1, prop: 2, task: 1 } };
  expect(await fetched()).toEqual(['GetPropConfig']);
  // The stored version still matches, but this copy lacks the rooms and VIP levels, so it is
  // rejected and only this slice is fetched again.
  game.world.storage.setItem('1_BASE_CONFIG', '{"cannon":[]}');
  expect(await fetched()).toEqual(['GetBaseConfig']);
  // Without readable local versions no slice counts as cached, so all three are fetched.
  game.world.storage.setItem('1_CONFIG_VERSION', 'nonsense');
  expect(await fetched()).toHaveLength(3);
});

const said = (reply: object, httpStatus = 200): HttpOutcome => ({
  status: httpStatus,
  body: JSON.stringify(reply),
});

// The cases cover error codes inside a good HTTP response, a bad HTTP status, unusable bodies, and
// requests that get no response at all.
test.each<[string, HttpOutcome]>([
  ['a refusal', said({ code: 6, message: '请稍后再试' })],
  ['a closed feature', said({ code: 46 })],
  ['a notice', said({ code: 47, message: '维护中' })],
  ['a lost login', said({ code: 401 })],
  ['a new version', said({ code: 58 })],
  ['a broken server', said({}, 500)],
  ['no data', said({ code: 200 })],
  ['no JSON', { status: 200, body: '<html>' }],
  ['no answer', { status: 204, body: '' }],
  ['silence', 'timeout'],
  ['no network', 'offline'],
])('a login that meets %s ends once, and the next one works', async (_, outcome) => {
  const steps = ['GetUserStatusNew', 'GetUserConfig', 'GetBaseConfig', 'GetPropConfig', 'GetTaskConfig'];
  for (const key of steps as EndpointKey[]) {
    servers.spoilt[key] = outcome;
    // A slice cached in an earlier round would be read from storage, and its spoilt endpoint would
    // never be asked.
    game.world.storage.entries.clear();
    const failed = vi.fn();
    gx.GameManager!.onGetToken({ accessToken: 'T' }, failed);
    // A second token during a running login must not lead to a second failure.
    gx.GameManager!.onGetToken({ accessToken: 'T' }, failed);
    await game.until(() => failed.mock.calls.length);
    // Lets more time pass after the first failure, so that a late second one would be counted.
    await game.step(11);
    // Including the key makes a failed comparison name the step.
    expect([key, failed.mock.calls.length, gx.AccountManager]).toEqual([key, 1, undefined]);
    expect(Waiting.getScript().loadCount).toBe(0);
    delete servers.spoilt[key];
  }
  await logIn();
  expect(gx.AccountManager?.userId).toBe(1);
});

test('whoever logs out on the way to the lobby does not arrive there', async () => {
  const failed = vi.fn();
  gx.GameManager!.onGetToken({ accessToken: 'T' }, failed);
  // This endpoint is asked only after the status was accepted, so the logout falls between two
  // steps of the login.
  await game.until(() => servers.asked.includes('GetUserConfig'));
  gx.GameManager!.onUserLogout();
  await game.step(1);
  expect([failed.mock.calls.length, stage.scene?.name, gx.AccountManager]).toEqual([
    1,
    'LoginScene',
    undefined,
  ]);
});

test('the next player on the device sees nothing of the first', async () => {
  await logIn();
  gx.GameManager!.setItem('GUIDE_STEP', 'END');
  gx.GameManager!.setLocalStorage('HAS_LOGIN', 1);
  notifyBadge('signin', true);
  let answer!: (outcome: HttpOutcome) => void;
  // Keeps the reply open until `answer` is called, which happens when the second player is already
  // logged in.
  servers.spoilt.GetAttachment = new Promise((done) => {
    answer = done;
  });
  const got = vi.fn();
  Linker('GetAttachment').request(got);
  await game.step(0.1);
  await logOut();
  expect(gx.GameManager!.getLocalStorage('HAS_LOGIN')).toBeNull();

  servers.answers.GetUserStatusNew = status(2);
  const account = await logIn();
  // The first player's reply arrives now; if it were still applied, item 12 would show 99 instead
  // of 2.
  answer(said({ code: 200, data: { props: [{ propId: 12, propNum: 99 }] } }));
  await game.step(1);
  expect(got).not.toHaveBeenCalled();
  expect([account.userName, account.coins, account.propsConfig.getPropById(12).propNum]).toEqual([
    '玩家2',
    200,
    2,
  ]);
  expect([gx.GameManager!.getItem('GUIDE_STEP'), gx.GameManager!.getLocalStorage('HAS_LOGIN')]).toEqual([
    '',
    null,
  ]);
  // The badge was raised for the first player, so a dot created now must stay hidden.
  const dot = stage.scene!.addComponent(NotifyBadge, { notifyTypes: ['signin'] });
  expect(dot.node.active).toBe(false);

  await logOut();
  servers.answers.GetUserStatusNew = status(1);
  await logIn();
  // The first player's value was kept through both logouts, and storage returns the number as
  // text.
  expect(gx.GameManager!.getLocalStorage('HAS_LOGIN')).toBe('1');
});

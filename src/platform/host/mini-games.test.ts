/*
 * Runs logins, device queries, downloads and layout tweaks in WeChat, Baidu and JD's app, with
 * each host played by a stubbed global and the platform by canned replies. Mocked host calls,
 * login requests, toasts and the final login write to `eventLog`, so comparing that one list
 * checks both what happened and in which order. Tests steer the outcome through `replies`,
 * `refused` and `isSlow`, which the mocks read while a call is being handled. A host's global has
 * to be stubbed before `openHost` runs, since that is when the host is detected.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { bus, GAME_SHOW, Node, stage, Widget, world } from '#engine';
import { type EndpointKey, GameUrls, gx, launchScene } from '#framework';
import { bridge, openHost } from '#platform';
import { expectError } from '../../../test/faults.ts';
import { after, envelope } from '../../../test/local-server.ts';
import { play } from '../../../test/play.ts';
import type { LoginScene } from '../login/LoginScene.tsx';
import type { HostCallbacks } from './mini-game.ts';

let game: Awaited<ReturnType<typeof play>>;
/** A log of host calls, platform requests, host messages and logins. */
let eventLog: string[];
/** The platform's responses, in order. The last one repeats. */
let replies: { [Key in EndpointKey]?: unknown[] };
/** The host calls that fail, with their error messages. */
let refused: Record<string, string>;
/** Whether each login request takes as long as it may, and works only once. */
let isSlow: boolean;

// Tests change the replies, the refusals and the host globals, so everything is set anew here. A
// host global left over from an earlier test could win the detection in `openHost`.
beforeEach(async () => {
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  vi.unstubAllGlobals();
  eventLog = [];
  refused = {};
  isSlow = false;
  replies = {
    HotUpdateNew: [{}],
    GetLoginCheck: [{ isSDKAccountLogin: true }],
    GetWXLoginToken: ['new'],
    WXLogin: [{ requestToken: 'R' }],
    bdSwanidAuth: [{ requestToken: 'R' }],
    jdGetRequestToken: [{ requestToken: 'R' }],
    SdkAccessToken: [{ accessToken: 'A', refreshToken: 'F' }],
  };
  game = await play({
    servers: {
      // Finds the endpoint by the end of the URL. An endpoint whose key was deleted from `replies`
      // gets a refusal with the message "不行", and that request is not logged.
      answer({ url, body }) {
        const keys = Object.keys(replies) as EndpointKey[];
        const key = keys.find((key) => url.endsWith(GameUrls[key].path));
        if (!key) return envelope({ code: 9, message: '不行' });
        // Takes one reply off the queue but keeps the last: with `[STALE, good]` the first request
        // gets STALE, and the second and all later ones get the good reply.
        const [reply, ...later] = replies[key]!;
        if (later.length) replies[key] = later;
        const outcome = envelope({ code: 200, data: reply });
        // These two are not steps of a login, so they stay out of the log and are not slowed down.
        if (key === 'HotUpdateNew' || key === 'GetLoginCheck') return outcome;
        eventLog.push(`${key} ${body}`);
        if (!isSlow) return outcome;
        // A second request to the same endpoint now finds no reply and is refused, so a login that
        // is started twice can't go unnoticed.
        delete replies[key];
        return after(9.9, () => outcome);
      },
      accept: () => {},
    },
  });
  // Replaces the game's own handler, so a login ends with a log entry that the tests can wait for.
  gx.GameManager.onGetToken = ({ accessToken }) => {
    eventLog.push(`enters with ${accessToken}`);
  };
});

/** Mocks a host call that responds asynchronously. */
const answers = (name: string, reply: object) => (callbacks: HostCallbacks) => {
  eventLog.push(name);
  // The response comes after the caller has returned, as with a real host. Whether it is a refusal
  // is decided at that moment. The test is for the key, so an empty message in `refused` still
  // makes the call fail.
  world.after(10, () => {
    if (name in refused) callbacks.fail?.({ errMsg: refused[name]! });
    else callbacks.success?.(reply);
  });
};

const showToast = ({ title }: { title: string }) => eventLog.push(title);

const system = 'Android 14';
const userInfo = { rawData: 'D', signature: 'S', encryptedData: 'E', iv: 'I' };

/** A native button of the host. */
interface HostButton {
  style: { left: number; top: number; width: number; height: number };
  tap(result: object): void;
}

/**
 * Opens the login scene in WeChat. If the player has already granted the permission, the login
 * starts by itself, and the four seconds are enough for it to run to its end. Otherwise the host
 * waits for a tap on one of the returned buttons.
 */
async function startInWechat(isAllowed: boolean) {
  const buttons = new Set<HostButton>();
  vi.stubGlobal('wx', {
    getSystemInfoSync: () => ({ brand: 'B', model: 'M', system, windowWidth: 640, windowHeight: 360 }),
    getLaunchOptionsSync: () => ({ query: { scene: '5', path: '7' } }),
    getSetting: answers('getSetting', { authSetting: { 'scope.userInfo': isAllowed } }),
    getUserInfo: answers('getUserInfo', userInfo),
    checkSession: answers('checkSession', {}),
    login: answers('login', { code: 'C' }),
    showToast,
    createUserInfoButton({ style }: HostButton) {
      const button: HostButton = { style, tap() {} };
      buttons.add(button);
      return {
        onTap(listener: HostButton['tap']) {
          button.tap = listener;
        },
        // Removing the button from the set lets a test see that the game has cleaned it up.
        destroy: () => buttons.delete(button),
      };
    },
  });
  const host = openHost({ ip: '', wechatAppId: 'W' });
  launchScene('LoginScene');
  await game.step(4);
  return { buttons, host };
}

/**
 * The request body is compared as text, so the order of the keys matters. The token is "old" if it
 * comes from storage and "new" if the platform has just issued it.
 */
const logInWithToken = (token: string) => `WXLogin ${JSON.stringify({ appId: 'W', token, ...userInfo })}`;
const EXCHANGE = 'SdkAccessToken {"deviceType":4,"requestToken":"R"}';
/**
 * The steps for getting a new token: a login code and the user information from the host, then the
 * exchange of the code at the platform.
 */
const ASK_ANEW = ['login', 'getUserInfo', 'GetWXLoginToken {"appId":"W","code":"C"}'];
const ENTERS = [EXCHANGE, 'enters with A'];

test('in WeChat the player grants permission with a host button placed over the game button', async () => {
  const { buttons } = await startInWechat(false);
  const [button] = buttons;
  const { left, top, width, height } = button!.style;
  const { x, y } = stage.scene!.getScript<LoginScene>()!.btnFastPlay.node.toWorld();
  // Compares the centres of both buttons in window pixels. The game's origin is the middle of a
  // 1280 × 720 stage with y pointing up, the host's is the top left corner of a 640 × 360 window
  // with y pointing down. A game button at (100, -200) therefore belongs at ((640 + 100) / 2, (360
  // + 200) / 2) = (370, 280).
  expect(Math.hypot(left + width / 2 - (640 + x) / 2, top + height / 2 - (360 - y) / 2)).toBeLessThan(5);
  // A declined permission shows a message and leaves the button in place, so the player can tap
  // again. The second tap grants it, and the button must be gone at once.
  button!.tap({ errMsg: 'getUserInfo:fail' });
  button!.tap({ errMsg: 'getUserInfo:ok', ...userInfo });
  expect(buttons.size).toBe(0);
  await game.until(() => eventLog.includes('enters with A'));
  expect(eventLog).toEqual([
    'getSetting',
    '授权失败',
    'checkSession',
    ...ASK_ANEW,
    logInWithToken('new'),
    ...ENTERS,
  ]);
});

test("in WeChat a login by SMS code is not one of the host's own", async () => {
  await startInWechat(false);
  game.world.secrets.setItem('SMS_REQUEST_TOKEN', 'S');
  stage.scene!.getScript<LoginScene>()!.onPhoneSMSClick();
  await game.until(() => eventLog.includes('enters with A'));
  // The exchange uses 3, the type for hosts that are neither of the two apps. The 4 of `EXCHANGE`
  // is reserved for logins through WeChat itself.
  expect(eventLog).toContain('SdkAccessToken {"deviceType":3,"requestToken":"S"}');
});

const STALE = { statusCode: 201 };

// Each row has the end of the test's name, a change to the mocks, and the log entries that follow
// the three calls which every case begins with.
test.each<[string, () => void, string[]]>([
  ['has a good token', () => {}, [logInWithToken('old'), ...ENTERS]],
  [
    'has an old token',
    () => {
      // The stored token is refused once, so the game gets a new one and succeeds with it.
      replies.WXLogin = [STALE, { requestToken: 'R' }];
    },
    [logInWithToken('old'), ...ASK_ANEW, logInWithToken('new'), ...ENTERS],
  ],
  [
    'gets nothing but old tokens',
    () => {
      // A single reply repeats, so the new token is refused as well. The game must give up after
      // this one retry instead of asking for tokens forever.
      replies.WXLogin = [STALE];
    },
    [logInWithToken('old'), ...ASK_ANEW, logInWithToken('new')],
  ],
  [
    'is refused by the host',
    () => {
      // Without a valid session the stored token isn't tried at all. The game goes straight to
      // `login`, whose error message is shown to the player.
      refused = { checkSession: '', login: '没有网络' };
    },
    ['login', '没有网络'],
  ],
  ['is refused by the platform', () => delete replies.WXLogin, []],
])('in WeChat a player who %s', async (_, intercept, end) => {
  world.secrets.setItem('token', 'old');
  // A shallow copy is enough, because the server mock replaces the arrays in `replies` and doesn't
  // change them. It has to be taken before `intercept` spoils the replies.
  const good = { ...replies };
  intercept();
  await startInWechat(true);
  expect(eventLog).toEqual(['getSetting', 'getUserInfo', 'checkSession', ...end]);
  if (eventLog.includes('enters with A')) return;
  // The next attempt starts from scratch.
  Object.assign(replies, good);
  refused = {};
  game.tap('快速登录');
  await game.until(() => eventLog.includes('enters with A'));
});

function useBaidu() {
  vi.stubGlobal('swan', {
    getSystemInfoSync: () => ({ brand: 'B', system }),
    getLaunchOptionsSync: () => ({ query: { from: 'ad' } }),
    getSwanId: answers('getSwanId', { data: { swanid: 'S' } }),
    getNetworkType: answers('getNetworkType', { networkType: '4g' }),
    showToast,
  });
  return openHost({ ip: '' });
}

/** The device record, as the framework receives it. */
async function describeDevice(host: ReturnType<typeof openHost>) {
  // The answer may be an object or JSON text, depending on the host, so both forms are accepted.
  let record: unknown;
  host.getDeviceInfo((answer) => {
    record = typeof answer === 'string' ? JSON.parse(answer) : answer;
  });
  return game.until(() => record);
}

test('the device record is built from the system information of the host', async () => {
  const { host } = await startInWechat(true);
  // The id is generated, so just its form can be checked: 32 hexadecimal digits.
  const { deviceId, ...device } = (await describeDevice(host)) as { deviceId: string };
  expect(deviceId).toMatch(/^[\da-f]{32}$/);
  expect(device).toMatchObject({ appChannel: 7, appId: 'W', gameId: 10000, manufacturer: 'B', os: system });
  // WeChat's global must go first. `openHost` looks for `wx` before `jd` and would otherwise open
  // WeChat again.
  vi.unstubAllGlobals();
  vi.stubGlobal('jd', {});
  expect(await describeDevice(openHost({ ip: '' }))).toMatchObject({ appChannel: '120075', gameId: '10002' });
});

test.each<[string, () => void, object]>([
  ['answers', () => {}, { deviceId: 'S', net: '4g' }],
  [
    'refuses',
    () => {
      refused = { getSwanId: '', getNetworkType: '' };
    },
    {},
  ],
  ['is silent', () => Object.assign(globalThis.swan!, { getSwanId() {} }), {}],
  ['breaks down', () => Object.assign(globalThis.swan!, { getSwanId: undefined }), { net: '4g' }],
])('the record of a device arrives when the host %s', async (what, intercept, known) => {
  // Calling the missing method throws. The error is reported, and has to be announced here as
  // expected, but the record must still arrive.
  if (what === 'breaks down') expectError('getSwanId');
  const host = useBaidu();
  // Has to follow `useBaidu`, which creates the `swan` object that some rows modify.
  intercept();
  const { deviceId, net, ...device } = (await describeDevice(host)) as Record<string, unknown>;
  // The JSON round trip drops undefined values, so `known` lists just what the host supplied. A
  // silent `getSwanId` costs the record its network type too, while a missing one doesn't.
  expect(JSON.parse(JSON.stringify({ deviceId, net }))).toEqual(known);
  expect(device).toMatchObject({ brand: 'B', os: system, gameId: '10002', launchQuery: { from: 'ad' } });
});

/** Logs in at the host, and returns its response. */
async function logIn() {
  let end: { detail?: unknown } | undefined;
  // Takes success and failure alike. The wait is for the event and not for its detail, because a
  // failure may come without one.
  const hear = (event: typeof end) => {
    end = event;
  };
  bridge('thirdSdkAccountLogin').listen('RES_THIRD_SDK_ACCOUNT_LOGIN').called(hear, hear);
  return (await game.until(() => end)).detail;
}

test.each([
  [undefined, '下载完成'],
  ['', '下载失败'],
  ['apk has installed', 'apk has installed'],
])('a download of the whole game that fails with "%s" ends with "%s"', async (reason, end) => {
  useBaidu();
  // Does nothing until the game registers its listener. If that happened after `startDownload`,
  // the "40%" would be missing from the log.
  let changeProgress = (_: object) => {};
  const getDownloadApp = (callbacks: HostCallbacks) => ({
    onProgressChange(listener: typeof changeProgress) {
      changeProgress = listener;
    },
    onStateChange() {},
    startDownload() {
      changeProgress({ progress: 40 });
      // An undefined reason stands for success. An empty one is a failure without a message, for
      // which the game supplies its own text.
      if (reason === undefined) callbacks.success?.({});
      else callbacks.fail?.({ errMsg: reason });
    },
  });
  Object.assign(globalThis.swan!, { getDownloadApp });
  const hear = ({ detail }: { detail?: string }) => eventLog.push(detail!);
  const onProgressChange = (percent: number) => eventLog.push(`${percent}%`);
  bridge('downloadRemoteFile', { onProgressChange }).listen('DOWNLOAD_FILE').called(hear, hear);
  await game.step(1);
  expect(eventLog).toEqual(['40%', end]);
});

/**
 * Baidu and JD share the device type "5", which is sent as text, unlike WeChat's number 4.
 */
const EXCHANGE_PROOF = 'SdkAccessToken {"deviceType":"5","requestToken":"R"}';

test("Baidu logs its players in, or shows why it can't", async () => {
  useBaidu();
  expect(await logIn()).toEqual({ accessToken: 'A' });
  // The first request has no body, which the log writes as "undefined".
  expect(eventLog).toEqual(['bdSwanidAuth undefined', EXCHANGE_PROOF]);
  // Breaks the second step of the login first, while the first still works, and then the first
  // step too. Either way Baidu's toast shows the reason, and the response itself carries none.
  for (const key of ['SdkAccessToken', 'bdSwanidAuth'] as const) {
    delete replies[key];
    eventLog = [];
    expect(await logIn()).toBeUndefined();
    expect(eventLog.pop()).toBe('不行');
  }
});

test("JD's app logs its players in with the code in the page's URL", async () => {
  vi.stubGlobal('jd', {});
  vi.stubGlobal('location', { search: '?code=C' });
  openHost({ ip: '', jdAppId: 'J' });
  expect(await logIn()).toEqual({ accessToken: 'A' });
  expect(eventLog).toEqual(['jdGetRequestToken {"appId":"J","code":"C"}', EXCHANGE_PROOF]);
  for (const key of ['SdkAccessToken', 'jdGetRequestToken'] as const) {
    delete replies[key];
    // Here the reason arrives with the response, where Baidu shows a toast.
    expect(await logIn()).toBe('不行');
  }
  // Without a code in the URL the login still has to end, though with no reason given.
  vi.stubGlobal('location', { search: '' });
  expect(await logIn()).toBeUndefined();
});

test.each<[string, () => unknown]>([
  ['WeChat', () => startInWechat(true)],
  ['Baidu', useBaidu],
  [
    "JD's app",
    () => {
      vi.stubGlobal('jd', {});
      vi.stubGlobal('location', { search: '?code=C' });
      openHost({ ip: '' });
    },
  ],
])('further taps on the login button do not disturb a slow login in %s', async (_, start) => {
  // Must be set before the start, since WeChat's login begins without a tap.
  isSlow = true;
  await start();
  if (stage.scene?.name !== 'LoginScene') launchScene('LoginScene');
  // The longest login, WeChat's without a stored token, makes three slow requests: 3 × 9.9 s =
  // 29.7 s, which fits into these 32 seconds.
  for (let seconds = 0; seconds < 32; seconds++) {
    await game.step(1);
    if (seconds === 3) bus.emits(GAME_SHOW);
    // Taps every second. If one of them started another login, its requests would be refused, as
    // each endpoint answers once.
    game.tap('快速登录');
    if (eventLog.includes('enters with A')) return;
  }
  expect(eventLog).toContain('enters with A');
});

test('the buttons of these hosts are placed over the matching game buttons', () => {
  useBaidu();
  const [loose, pinned, far] = [0, 0, 0].map(() => stage.root.addChild(new Node().setSize(80, 80))) as [
    Node,
    Node,
    Node,
  ];
  loose.setPosition(600, 300);
  far.setPosition(600, -300);
  const widget = pinned.addComponent(Widget, { top: 20, right: 100 });
  bridge.adapt('down', loose, pinned, far);
  // The two nodes near the upper right corner move down by 50, one through its position (300 to
  // 250) and one through its widget's margin (20 to 70). The node in the lower half stays.
  expect([loose.y, widget.top, far.y]).toEqual([250, 70, -300]);
  // With no corner to avoid, both nodes return to their places, so the shift follows the corner's
  // size and isn't applied once and for all.
  stage.coverCorner({ width: 0, height: 0 });
  expect([loose.y, widget.top, far.y]).toEqual([300, 20, -300]);
  bridge.adapt('settingButton', loose, pinned);
  // The first node is hidden, and its neighbour's right margin goes from 100 to 220.
  expect([loose.active, pinned.active, widget.right]).toEqual([false, true, 220]);
  bridge.adapt('loginAdapt', loose, pinned);
  expect([loose.active, pinned.active]).toEqual([false, false]);
  // The mocked system is "Android 14", so the host answers to its plain name and to the Android
  // variant.
  expect([bridge.isType('BAIDU'), bridge.isType('BAIDU_ANDROID'), bridge.isType('BAIDU_IOS')]).toEqual([
    true,
    true,
    false,
  ]);
});

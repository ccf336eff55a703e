/*
 * Sends requests through the real link builders into a simulated world and checks what reaches
 * callbacks, screen and account. Before each test, `play` starts a game whose server records a
 * request in `requests` and replies with whatever `answer` holds at that moment, so a test sets
 * `answer` first and then sends. Callbacks and the stubbed account both write to `log`, which
 * makes the order of its entries part of what is checked. Nothing arrives synchronously: a test
 * has to advance the game with `step` or `until` before it looks at the results.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { bus, Component, type HttpOutcome, type HttpRequest, Node, setWorld, stage, world } from '#engine';
import { expectError } from '../../../test/faults.ts';
import { play } from '../../../test/play.ts';
import { EVENT_USER_LOGOUT } from '../events.ts';
import { CCGlobal } from '../global.ts';
import { gx } from '../gx.ts';
import * as toast from '../toast.ts';
import { Waiting } from '../waiting.ts';
import { BeatHttpLink, ON_BEAT_HTTP_RECEIVED } from './beat.ts';
import { maintenance } from './exchange.ts';
import { BaseLinker, Linker, RequestLock, SdkLinker } from './linker.ts';
import { poll } from './poll.ts';

/**
 * Read when a request reaches the server, not when a test starts, so reassigning it changes the
 * reply to later requests only.
 */
let answer: HttpOutcome;
let requests: HttpRequest[];
let log: unknown[];
let game: Awaited<ReturnType<typeof play>>;

const reply = (envelope: unknown, status = 200) => ({ status, body: JSON.stringify(envelope) });

beforeEach(async () => {
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  requests = [];
  log = [];
  game = await play({
    servers: {
      answer(request) {
        requests.push(request);
        return answer;
      },
      accept: () => {},
    },
  });
  CCGlobal.HTTPURL = { gameUrl: 'https://game', platformUrl: 'https://platform', fileUrl: '' };
  CCGlobal.appInfo = { gameId: 10001, appChannel: 7, deviceId: 'D' };
  CCGlobal.appChannel = 7;
  CCGlobal.gameVersion = '2.1.0';
  CCGlobal.accessToken = 'T';
  // `isLoggedIn` has to be true, because `request` discards the answer for an account that has
  // logged out and ends as "unanswered". The methods only log their calls, which shows when the
  // framework touches the account.
  Object.assign(gx, {
    AccountManager: {
      isLoggedIn: true,
      onPropsChange: (props: unknown) => log.push(['props', props]),
      onPropertyChange: (change: unknown) => log.push(['property', change]),
      emits: (type: string) => log.push(type),
      refreshAccount: () => log.push('refresh'),
      refreshUntilAnswered: (delay: number) => log.push(`refresh after ${delay} ms`),
      propsConfig: { watchGains: () => () => {} },
    },
  });
});

/**
 * The `finally` entry comes after that of the success or failure callback, so a normal reply logs
 * two entries, such as 'mails' and then 'success'. A lone 'unanswered' means that neither callback
 * ran.
 */
const send = (link: ReturnType<typeof Linker<'GetFishConfig'>>) =>
  link
    .showLoading(true)
    .finally((end) => log.push(end))
    .request(
      (data) => log.push(data),
      (message, code) => log.push([message, code]),
    );

/**
 * `promptLogout` puts the first line in front of the reason it is given.
 */
const LOGIN_LOST = '游戏提示：\n用户信息失效，请重新登录！';

// Each row holds a name, the outcome, the expected log and the text that the player sees, where an
// empty text means that none is expected. HTTP status 401 ends like code 401, because a status
// outside 200 to 207 becomes the failure's code, which `followUp` then handles. With status 500
// the code 200 in the body is not even read.
test.each<[string, HttpOutcome, unknown[], string]>([
  ['200', reply({ code: 200, data: 'mails' }), ['mails', 'success'], ''],
  ['200 without data', reply({ code: 200 }), [undefined, 'success'], ''],
  ['200 with null data', reply({ code: 200, data: null }), [undefined, 'success'], ''],
  [
    '200 with null fields',
    reply({
      code: 200,
      data: { vip: { dailyAward: null, level: 0 }, rows: [null, { name: null, isNew: false }] },
    }),
    [{ vip: { level: 0 }, rows: [null, { isNew: false }] }, 'success'],
    '',
  ],
  ['an error code', reply({ code: 6, message: '金币不足' }), [['金币不足', 6], 'failure'], '金币不足'],
  ['no code', reply({ message: '?' }), [['?', undefined], 'failure'], '?'],
  ['2', reply({ code: 2, message: '?' }), ['unanswered'], LOGIN_LOST],
  ['401', reply({ code: 401, message: '?' }), ['unanswered'], LOGIN_LOST],
  ['HTTP status 401', reply({}, 401), ['unanswered'], LOGIN_LOST],
  ['46', reply({ code: 46, message: '?' }), ['unanswered'], ''],
  ['47', reply({ code: 47, message: '渠道关闭' }), ['unanswered'], '渠道关闭'],
  ['58', reply({ code: 58, message: '?' }), ['unanswered'], '游戏提示：\n检测到新版本，现在去更新！'],
  ['an empty body', { status: 204, body: '' }, ['unanswered'], ''],
  ['no JSON', { status: 200, body: '<html>' }, ['unanswered'], ''],
  [
    '200 with line breaks',
    reply({ code: 200, data: { nickName: '海\n浪', title: '海\n浪的留言', sign: '1\n2' } }),
    [{ nickName: '海 浪', title: '海 浪的留言', sign: '1\n2' }, 'success'],
    '',
  ],
  ['no envelope', reply(null), ['unanswered'], ''],
  [
    'HTTP status 500',
    reply({ code: 200 }, 500),
    [['连接服务器失败，请稍后重试！', 500], 'failure'],
    '连接服务器失败，请稍后重试！',
  ],
  ['silence', 'timeout', [['连接超时', undefined], 'failure'], '连接超时'],
  [
    'no network',
    'offline',
    [['网络未连接，请检查您的网络哦！', undefined], 'failure'],
    '网络未连接，请检查您的网络哦！',
  ],
])('a response of %s', async (_, outcome, expected, shown) => {
  answer = outcome;
  send(Linker('GetFishConfig'));
  // Before any time passes, the busy indicator is already up and no callback has run.
  expect([log, Waiting.getScript().loadCount]).toEqual([[], 1]);
  // The silent row ends only with the 10000 ms timeout of the request, so the limit has to be
  // longer than that.
  await game.until(() => log.length, 11);
  expect([log, Waiting.getScript().loadCount]).toEqual([expected, 0]);
  await game.step(0.5);
  // Comparing the whole filtered list also catches a message that is shown twice.
  expect(game.texts().filter((text) => text === shown)).toEqual(shown ? [shown] : []);
});

// Both rounds share one `reload` mock, so the expected count is 0 after the first and 1 after the
// second. The logout is emitted in both, whether or not a newer page exists.
test('a client that the server calls outdated logs out, and loads the newer page if there is one', async () => {
  answer = reply({ code: 58, message: '?' });
  const reload = vi.fn();
  for (const isOutdated of [false, true]) {
    setWorld({ isOutdated: async () => isOutdated, reload });
    send(Linker('GetFishConfig'));
    await game.press('确认');
    expect(reload).toHaveBeenCalledTimes(Number(isOutdated));
  }
  expect(log.filter((entry) => entry === EVENT_USER_LOGOUT)).toHaveLength(2);
});

test('an expired login shows one dialog and then logs out', async () => {
  answer = reply({ code: 2 });
  send(Linker('GetFishConfig'));
  send(Linker('GetFishConfig'));
  await game.until(() => game.texts().includes(LOGIN_LOST));
  // Drops the 'unanswered' entries of the two requests, so that only the effect of the tap is
  // compared.
  log = [];
  await game.step(0.5);
  game.tap('确认');
  await game.step(1);
  // Two refusals lead to a single logout, and no second dialog is left behind the first.
  expect([log, game.texts()]).toEqual([['EVENT_USER_LOGOUT'], []]);
});

// `followUp` merges the totals before `end` runs the callback, so a screen can read the new ones
// from the account. A background request skips `followUp`: its totals are not merged, and code 2
// arrives as an ordinary failure without a dialog.
test('changes in a reply reach the account before the callback, except for background requests', async () => {
  const data = { propertyChange: { propertys: [] }, props: [{ propId: 2, propNum: 5 }] };
  answer = reply({ code: 200, data });
  send(Linker('GetFishConfig'));
  await game.until(() => log.length);
  expect(log).toEqual([['props', data.props], ['property', data.propertyChange], data, 'success']);

  log = [];
  send(BaseLinker('GetFishConfig'));
  await game.until(() => log.length);
  answer = reply({ code: 2, message: '?' });
  send(BaseLinker('GetFishConfig'));
  await game.step(1);
  expect([log, game.texts()]).toEqual([[data, 'success', ['?', 2], 'failure'], []]);
});

test('a request always ends, even if it cannot be sent, its owner is destroyed or a callback throws', async () => {
  expectError('a fault in a screen');
  answer = reply({ code: 200, data: 1 });
  // The cast gets a key without an endpoint past the compiler. Such a request ends through a
  // timer, without reaching the server.
  send(Linker('getEmailList' as 'GetFishConfig'));
  const usual = { ...maintenance };
  // `exchange` compares the time with the window while sending, so the window can be restored
  // right after the call. The copy is needed because `Object.assign` changes the shared object in
  // place.
  Object.assign(maintenance, { from: 0, to: Number.POSITIVE_INFINITY });
  send(Linker('GetFishConfig'));
  Object.assign(maintenance, usual);
  expect(log).toEqual([]);
  await game.step(1);
  expect([log, requests]).toEqual([['unanswered', 'unanswered'], []]);
  expect(game.texts()).toContain(maintenance.notice);

  log = [];
  const owner = new Node();
  stage.root.addChild(owner);
  send(Linker('GetFishConfig').for(owner.addComponent(class extends Component {})));
  owner.destroy();
  Linker('GetFishConfig')
    .finally((end) => log.push(end))
    .request(() => {
      throw new Error('a fault in a screen');
    }, 'ignore');
  await game.step(1);
  // The destroyed owner loses its callback, but its request still ends as 'success'. The callback
  // that throws turns its own end into 'unanswered', and as the reply had data, the error is
  // reported, which `expectError` allows for.
  expect([log, Waiting.getScript().loadCount]).toEqual([['success', 'unanswered'], 0]);
});

// Null data reaches the callback as `undefined`, so reading `fish` throws. Without data this is
// only a console warning, and the lock is free because `end` releases it before the callback runs.
test('a callback that needs the data of an empty response leaves the request unanswered, without a report', async () => {
  answer = reply({ code: 200, data: null });
  const lock = new RequestLock();
  Linker('GetFishConfig')
    .holding(lock)
    .finally((end) => log.push(end))
    .request((reply) => log.push(reply!.fish), 'ignore');
  await game.step(1);
  expect([log, lock.isHeld, game.texts()]).toEqual([['unanswered'], false, []]);
});

// Both values arrive as `undefined`. The callback copes with that, but the reply brought no
// totals, so the account is asked for them afterwards.
test.each([null, {}])('a grant whose response has %j as data refreshes the totals', async (data) => {
  answer = reply({ code: 200, data });
  Linker('GetReliveCoins').request((coins) => log.push(coins));
  await game.step(1);
  expect(log).toEqual([undefined, 'refresh']);
});

// In all four cases no usable response came from the server itself, so the grant ends as 'lost'
// and `onFailure` does not run. `showMessage(false)` has no effect on the notice of `settleGrant`.
// The account refreshes at once and again after `SECOND_LOOK`, and the grant is not sent a second
// time.
test.each<HttpOutcome>(['timeout', 'offline', reply({ code: 200 }, 502), { status: 200, body: '' }])(
  'a grant that ends with %j may have taken effect, which no silenced message hides',
  async (outcome) => {
    answer = outcome;
    Linker('GetReliveCoins')
      .showMessage(false)
      .finally((end) => log.push(end))
      .request(undefined, (message) => log.push(message));
    await game.until(() => log.length, 11);
    await game.step(1);
    expect(game.texts()).toEqual(['网络异常，操作可能已生效，正在核对余额']);
    expect([log, requests.length]).toEqual([['lost', 'refresh', 'refresh after 10000 ms'], 1]);
  },
);

// The 401 in the middle adds nothing to the log and does not stop the next poll. The last 10
// seconds would fit two more polls if the destroyed scene still sent them.
test('the heartbeat is polled immediately and every five seconds until its scene ends', async () => {
  bus.on(ON_BEAT_HTTP_RECEIVED, ({ detail }) => log.push(detail));
  answer = reply({ code: 200, data: { timestamp: 9 } });
  const scene = stage.root.addChild(new Node());
  scene.addComponent(BeatHttpLink);
  await game.step(0.1);
  answer = reply({ code: 401 });
  await game.step(5);
  answer = reply({ code: 200, data: { timestamp: 19 } });
  await game.step(5);
  scene.destroy();
  await game.step(10);
  expect(log).toEqual([{ timestamp: 9 }, { timestamp: 19 }]);
});

test('requests have the URL, headers and body that the servers expect', async () => {
  answer = reply({ code: 200 });
  // An empty header counts as missing, so the default 'v1.0.0' replaces it. The appended 3
  // completes the query at the end of the path.
  Linker('MendSign').append(3).setHeader('App-Version', '').request();
  SdkLinker('SdkAccessToken', { deviceType: 3, requestToken: 'R' }).request(undefined, 'ignore');
  Linker('https://elsewhere/list', {}).setHeader('App-Version', '9').request(undefined, 'ignore');
  await game.step(0.1);
  const common = {
    'App-GameId': '10001',
    'App-Channel': '7',
    'App-client-version': '2.1.0',
    'Content-Type': 'application/json',
    Authorization: 'T',
    'Repeated-Submission': expect.stringMatching(/^\d{13}$/),
  };
  // An endpoint without a body sends `undefined`, while an empty object is truthy and is sent as
  // '{}'.
  expect(requests).toEqual([
    {
      url: 'https://game/app/fish/api/sign/mendSign?mendSignDay=3',
      headers: { ...common, 'App-Version': 'v1.0.0' },
      body: undefined,
      timeout: 10000,
    },
    {
      url: 'https://platform/member/api/login/accessToken',
      headers: { ...common, 'App-Version': '2.1.0', 'App-DeviceNum': 'D' },
      body: '{"deviceType":3,"requestToken":"R"}',
      timeout: 10000,
    },
    {
      url: 'https://elsewhere/list',
      headers: { ...common, 'App-Version': '9' },
      body: '{}',
      timeout: 10000,
    },
  ]);
});

test('a lock admits one request at a time and is free again however that one ends', async () => {
  const lock = new RequestLock();
  const outcomes: HttpOutcome[] = [
    reply({ code: 200 }),
    reply({ code: 6, message: '?' }),
    reply({ code: 46 }),
  ];
  // The loop assigns the shared `answer` itself. The second tap comes while the first request
  // holds the lock, so it sends nothing and even its `finally` callbacks stay silent.
  for (answer of outcomes) {
    for (const tap of ['first', 'second']) {
      Linker('GetFishConfig')
        .holding(lock)
        .finally((end) => log.push(end))
        .finally(() => log.push(tap))
        .request(undefined, 'ignore');
    }
    await game.step(1);
  }
  expect(log).toEqual(['success', 'first', 'failure', 'first', 'unanswered', 'first']);
  expect([requests.length, lock.isHeld]).toEqual([3, false]);
});

test('a poll keeps one request in flight, shows a repeated failure once and stops when cancelled', async () => {
  const shown = vi.spyOn(toast, 'Toast');
  const owner = stage.root.addChild(new Node()).addComponent(class extends Component {});
  const start = (seconds: number) =>
    poll(owner, { seconds, link: () => Linker('GetFishConfig'), onReply: (data) => log.push(data) });
  const refusal = reply({ code: 6, message: '活动已关闭' });

  answer = refusal;
  const polling = start(1);
  await game.step(3.5);
  // Polls at 0, 1, 2 and 3 seconds make four requests, and the repeated refusal is shown for the
  // first only.
  expect([requests.length, shown.mock.calls.length]).toEqual([4, 1]);
  answer = reply({ code: 200, data: 7 });
  await game.step(1);
  answer = refusal;
  await game.step(2);
  // The successful reply in between makes the next refusal count as new, so the message appears a
  // second time.
  expect([log, shown.mock.calls.length]).toEqual([[7], 2]);
  polling.cancel();

  answer = reply({ code: 200, data: 8 });
  start(1).cancel();
  await game.step(3);
  // Seven requests came from the first poll. The eighth left as the second poll started, and
  // cancelling it dropped the reply, so 8 is not logged.
  expect([log, requests.length]).toEqual([[7], 8]);

  // This post never calls back, so the first request stays in flight and the later ticks must not
  // send another.
  const post = vi.spyOn(world, 'post').mockReturnValue();
  start(1);
  await game.step(5);
  expect(post).toHaveBeenCalledOnce();
});

// `exchange` ignores a second outcome for the same request. Without that, both entries would be
// logged twice.
test('a response that is delivered twice reaches the callbacks once', async () => {
  game.world.servers.repeatsResponse = vi.fn().mockReturnValueOnce(true);
  answer = reply({ code: 200, data: 'mails' });
  send(Linker('GetFishConfig'));
  await game.step(1);
  expect(log).toEqual(['mails', 'success']);
});

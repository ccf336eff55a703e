/*
 * Drives whole purchases through the bridge's `gameOpenPay` call, with the platform faked by
 * `replies` and the hosts by globals, and compares what happened in `eventLog`. `beforeEach`
 * restores a run that succeeds; a test then changes single parts of it, mostly through `buy`,
 * which plays the player until the payment ends. Requests, popups, account refreshes and final
 * callbacks share one log, so a superfluous status check or a second callback breaks the
 * comparison. Open orders live in a module and outlast a purchase, which is why several tests buy
 * the same goods repeatedly.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { bus, GAME_HIDE, GAME_SHOW, type HttpOutcome, Node, setWorld, stage, world } from '#engine';
import { CLOSE, gx, Popup, Transfer, Waiting } from '#framework';
import { bridge, openHost } from '#platform';
import { allowError, expectError } from '../../../test/faults.ts';
import { play } from '../../../test/play.ts';
import { useFakePopups } from '../../../test/popups.tsx';
import type { HostCallbacks } from '../host/mini-game.ts';

const goods = { bizId: 'G1', name: '礼包', price: 6 };
const account = {
  userId: 0,
  isLoggedIn: true,
  /** Other payments are held back during every payment. */
  isOpenPayCalled: true,
  refreshAccount: vi.fn(),
  onGetToken: vi.fn(),
};
const popups = { showChargeTips: vi.fn(), showChargeCancelOrFail: vi.fn() };

let game: Awaited<ReturnType<typeof play>>;
/** The events of one attempt, in order. */
let eventLog: string[];
/** The platform's responses, by the end of the URL. */
let replies: Record<string, HttpOutcome>;
/** What the app does when it is asked to pay, and to bind an account. */
let app: { openPay: () => void; bindToThirdAccount: () => void };

/**
 * The HTTP status stays 200 even for a refusal; the outcome is in `code`. With undefined data,
 * JSON.stringify drops the `data` field altogether.
 */
const reply = (data: unknown, code = 200, message = '') => ({
  status: 200,
  body: JSON.stringify({ code, data, message }),
});
const fail = () => {
  expectError('a fault');
  throw new Error('a fault');
};

beforeEach(async () => {
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  vi.unstubAllGlobals();
  replies = {
    'pay/brand': reply('B'),
    'paytype/init': reply([{ name: '手机支付', icon: 'iphone', value: 'M1' }]),
    'new/create': reply({ url: 'https://pay/1', platformOrderSn: 'N1', attach: { dealId: 'D1' } }),
    'info/N1': reply({ payStatus: 3 }),
    'order/create': reply({ requestSn: 'N2', brand: 'B' }),
    'order/init': reply({ attach: { needPay: true, offerId: 'O1', price: 60 } }),
    'info/N2': reply({ payStatus: '3' }),
  };
  game = await play({
    servers: {
      answer({ url, body }) {
        // The reply is looked up when the request arrives, so a test can change it in the middle
        // of a payment.
        const question = Object.keys(replies).find((end) => url.endsWith(end));
        // Requests for anything else fail without being logged, which keeps them out of the
        // expected sequences.
        if (!question) return 'offline';
        eventLog.push(question);
        // The payment methods are only given for the brand that `pay/brand` returned, so a payment
        // that fails to pass the brand on is refused.
        const isKnown = question !== 'paytype/init' || body === '{"brand":"B"}';
        return isKnown ? replies[question]! : reply(undefined, 6, 'Which brand?');
      },
      accept: () => {},
    },
  });
  app = { openPay: () => bridge.onSuccess(14, '{}'), bindToThirdAccount: fail };

  // A new player for each test, so that there are no open orders.
  account.userId++;
  account.isLoggedIn = true;
  // While this is true, `completeLatePayments` returns at once, so the GAME_SHOW events of a
  // purchase add no checks to the log. Tests of late payments set it to false.
  account.isOpenPayCalled = true;
  account.onGetToken.mockImplementation(({ accessToken }) => eventLog.push(`token ${accessToken}`));
  account.refreshAccount.mockImplementation((_done, ended) => {
    // The game itself refreshes it too, whenever it comes to the foreground.
    if (!ended) return;
    eventLog.push('refresh');
    ended();
  });
  // Both popups answer within the call, so a payment runs to its end without a player. Tests of a
  // retry replace the one for failures.
  popups.showChargeTips.mockImplementation((_goods, done) => {
    eventLog.push('awards');
    done();
  });
  popups.showChargeCancelOrFail.mockImplementation((reason, _goods, _paid, failed) => {
    eventLog.push(`sorry ${reason}`);
    failed();
  });
  Object.assign(gx, { AccountManager: account, PopupManager: popups });
});

function useApp(system: 'android' | 'ios') {
  // Cuts the name at its first character that can't be part of a word, so `openPay(x)` finds
  // `openPay`. The function is looked up at each call, so tests may replace it after `useApp`.
  const call = (_class: string, method: string) => app[method.replace(/\W.*/, '') as keyof typeof app]();
  vi.stubGlobal('nativeApp', { call, connect() {} });
  setWorld({ device: { system, isBrowser: false, isMobile: true } });
  openHost({ ip: '' });
}

/** The mini-game host's payment call. */
let takeMoney: (payment: HostCallbacks) => void;

/**
 * The requests of one successful payment in each host, in order. Only `wx` ends with a check of
 * the order's status.
 */
const miniGames = {
  wx: ['order/create', 'paytype/init', 'order/init', 'info/N2'],
  swan: ['pay/brand', 'paytype/init', 'new/create'],
  jd: ['pay/brand', 'paytype/init'],
};

/** Runs the game in a mini-game host, whose API is the global of this name. */
function useMiniGame(name: string, system = 'Android 14') {
  // A test must set its own `takeMoney` after this call, which overwrites it. `pay` reads the
  // variable only when the host is asked for money.
  takeMoney = ({ success }) => success?.({});
  const pay = (payment: HostCallbacks) => takeMoney(payment);
  const host = {
    getSystemInfoSync: () => ({ system }),
    requestMidasPayment: pay,
    requestPolymerPayment: pay,
  };
  vi.stubGlobal(name, host);
  openHost({ ip: '' });
}

/** Acts as a player in a browser: confirms, switches to the opened page, and returns once that has loaded. */
function actAsPlayer() {
  // Each call takes at most one step, and `buy` repeats the calls. Only the first page is looked
  // at, so once that is closed, nothing more happens until a test empties the list.
  const [page] = game.world.pages;
  if (!page && game.texts().includes('确认支付')) {
    game.tap('确认支付');
    bus.emits(GAME_HIDE);
  } else if (page?.url && !page.isClosed) {
    page.close();
    bus.emits(GAME_SHOW);
  }
}

const hasEnded = () => eventLog.includes('paid') || eventLog.includes('failed');

/** Pays once, waits for any unexpected late callbacks, and returns the events. */
async function buy(player = actAsPlayer) {
  eventLog = [];
  const paid = () => eventLog.push('paid');
  const failed = () => eventLog.push('failed');
  bridge('gameOpenPay', goods, paid, failed).called();
  await game.until(() => {
    if (!hasEnded()) player();
    return hasEnded();
  });
  // Longer than the one-second pause between status checks, so a check that was left running would
  // still add its events to the log.
  await game.step(1.2);
  // Each time the busy indicator was shown, it must have been hidden again, or it would stay over
  // the game.
  expect(Waiting.getScript().loadCount).toBe(0);
  return eventLog;
}

const QUESTIONS = ['pay/brand', 'paytype/init', 'new/create', 'info/N1'];
const AWARDED = ['awards', 'refresh', 'paid'];

test('in a browser the player pays on a separate page, which opens during the tap', async () => {
  const urls: string[] = [];
  const player = () => {
    actAsPlayer();
    urls.push(game.world.pages[0]?.url ?? 'no page');
  };
  expect(await buy(player)).toEqual([...QUESTIONS, ...AWARDED]);
  // The middle entry is a page without an address: it was opened before the platform had returned
  // the order. Repeated entries are dropped because the player is called many times.
  expect([...new Set(urls)]).toEqual(['no page', '', 'https://pay/1']);
});

/**
 * The last two carry the code of a success but no usable fields, so they only fail in the step
 * that uses them. `a refusal` alone has a message, which has to reach the player unchanged.
 */
const WRONG_ANSWERS: Record<string, HttpOutcome> = {
  silence: 'timeout',
  'no network': 'offline',
  'an error': { status: 500, body: '' },
  'an empty page': { status: 200, body: '' },
  'a refusal': reply(undefined, 6, '取消'),
  'a closed feature': reply(undefined, 46),
  'a lost login': reply(undefined, 401),
  'no data': reply(undefined),
  'empty data': reply({}),
};

// Breaks each request of each host in each way: 4 requests on the page, 4 in `wx`, 3 in `swan` and
// 2 in `jd` make 13, and with 9 wrong answers 117 cases.
test.each(
  Object.entries({ page: QUESTIONS, ...miniGames }).flatMap(([host, questions]) =>
    questions.flatMap((question) =>
      Object.keys(WRONG_ANSWERS).map((wrong) => [host, question, wrong] as const),
    ),
  ),
)('in a %s it fails once when the platform answers "%s" with %s', async (host, question, wrong) => {
  // Most steps throw when they read a reply that lacks its fields.
  if (wrong.endsWith('data')) allowError(/TypeError|returned no order/);
  if (host !== 'page') useMiniGame(host);
  replies[question] = WRONG_ANSWERS[wrong]!;
  // Requests are left out because their number depends on which one breaks and on how often a
  // status is checked again. The popup and the callback remain.
  const told = (await buy()).filter((what) => !(what in replies));
  expect(told).toEqual([expect.stringMatching(wrong === 'a refusal' ? /^sorry 取消$/ : /^sorry /), 'failed']);
});

const CHOOSING = QUESTIONS.slice(0, 2);
/**
 * An unpaid order is checked three times in all, as `STATUS_CHECKS` says. `unlessPaid` then skips
 * the payment's own order, so there is no fourth check.
 */
const CHECKING = [...QUESTIONS, 'info/N1', 'info/N1'];

test.each<[string, string[], () => void]>([
  ['the player closes the choice', CHOOSING, () => game.find('WebPayMethodPop')?.emits(CLOSE)],
  ['a new scene takes the choice away', CHOOSING, () => Popup.getScript().clearPopups()],
  [
    'the browser opens no page',
    CHOOSING,
    () => {
      // Without a page the payment ends before an order is created, so the log stops after the
      // choice of a method.
      setWorld({ openPage: () => undefined });
      game.tap('确认支付');
    },
  ],
  [
    'the player is back before there is an order',
    CHECKING,
    () => {
      // The player's return comes before the platform's reply. The status check has to wait for
      // the order number then, since it needs both.
      game.tap('确认支付');
      bus.emits(GAME_HIDE);
      bus.emits(GAME_SHOW);
    },
  ],
  [
    'the player closes the page beside the game',
    CHECKING,
    () => {
      // No GAME_HIDE or GAME_SHOW comes here, so only the repeated look at `page.isClosed` can
      // notice that the player is done.
      game.tap('确认支付');
      game.world.pages[0]?.close();
    },
  ],
])('it fails once when %s', async (_, asked, choose) => {
  replies['info/N1'] = reply({ payStatus: 1 });
  const player = () => game.texts().includes('确认支付') && choose();
  expect(await buy(player)).toEqual([...asked, 'sorry ', 'failed']);
});

test('an order that is paid late is not paid again', async () => {
  replies['info/N1'] = reply({ payStatus: 1 });
  expect(await buy()).toEqual([...CHECKING, 'sorry ', 'failed']);
  // While the old order's status is unknown, no new order may be created, or the player could pay
  // twice. Each attempt ends after a single check, with a reason.
  for (const lost of ['offline', { status: 502, body: '' }, { status: 429, body: '' }] as const) {
    replies['info/N1'] = lost;
    expect(await buy()).toEqual(['info/N1', expect.stringMatching(/^sorry ./), 'failed']);
  }
  replies['info/N1'] = reply({ payStatus: 3 });
  expect(await buy()).toEqual(['info/N1', ...AWARDED]);

  // The closed page of the last attempt would keep `actAsPlayer` from tapping again.
  game.world.pages.length = 0;
  replies['info/N1'] = reply({ payStatus: 1 });
  expect(await buy()).toEqual([...CHECKING, 'sorry ', 'failed']);
  game.world.pages.length = 0;
  const payOnOldPage = () => {
    // The old order is paid after the check at the start, but before a method is chosen. The
    // second check, within `pay`, finds it, so the expected log has no `new/create`.
    if (game.texts().includes('确认支付')) replies['info/N1'] = reply({ payStatus: 3 });
    actAsPlayer();
  };
  expect(await buy(payOnOldPage)).toEqual(['info/N1', ...CHOOSING, 'info/N1', ...AWARDED]);
  // This page never got an address, so `actAsPlayer` left it alone. The payment itself has closed
  // it.
  expect(game.world.pages[0]?.isClosed).toBe(true);

  game.world.pages.length = 0;
  expect(await buy()).toEqual([...QUESTIONS, ...AWARDED]);
});

test('a payment on the page that an earlier attempt left open counts, and so does a later one on the newer page', async () => {
  const leavePageOpen = () => {
    if (!game.texts().includes('确认支付')) return;
    game.tap('确认支付');
    bus.emits(GAME_HIDE);
    // The game is shown again while the page is still open, so here the return is noticed by the
    // event and not by a closed page.
    world.after(500, () => bus.emits(GAME_SHOW));
  };
  const unpaid = reply({ payStatus: 1 });
  replies['info/N1'] = unpaid;
  expect(await buy(leavePageOpen)).toEqual([...CHECKING, 'sorry ', 'failed']);

  replies['new/create'] = reply({ url: 'https://pay/2', platformOrderSn: 'N2' });
  replies['info/N2'] = unpaid;
  const payOnOldPage = () => {
    // The first attempt's page is still in the list, so the second one has index 1. Once it has an
    // address, the new order exists, and only then does the old one become paid.
    if (game.world.pages[1]?.url) replies['info/N1'] = reply({ payStatus: 3 });
    leavePageOpen();
  };
  const newChecks = ['info/N2', 'info/N2', 'info/N2'];
  // N1 is checked at the start, after the choice, and again when three checks of N2 have found no
  // payment. Only the last of these finds N1 paid.
  expect(await buy(payOnOldPage)).toEqual([
    ...['info/N1', ...CHOOSING, 'info/N1', 'new/create', ...newChecks, 'info/N1'],
    ...AWARDED,
  ]);
  replies['info/N2'] = reply({ payStatus: 3 });
  // The success of N1 removed only that order. N2 is still open, so the next purchase checks it
  // and gives its awards without a new order.
  expect(await buy(leavePageOpen)).toEqual(['info/N2', ...AWARDED]);
});

// `keep` stores the second attempt under the same number in place of the first. One success
// therefore removes both, and the last purchase starts without a status check.
test('an order that the platform returns again for a second attempt counts once', async () => {
  replies['info/N1'] = reply({ payStatus: 1 });
  expect(await buy()).toEqual([...CHECKING, 'sorry ', 'failed']);
  game.world.pages.length = 0;
  const payOnNewPage = () => {
    if (game.world.pages[0]?.url) replies['info/N1'] = reply({ payStatus: 3 });
    actAsPlayer();
  };
  expect(await buy(payOnNewPage)).toEqual([
    'info/N1',
    ...CHOOSING,
    'info/N1',
    ...QUESTIONS.slice(2),
    ...AWARDED,
  ]);
  game.world.pages.length = 0;
  expect(await buy()).toEqual([...QUESTIONS, ...AWARDED]);
});

const SORRY = ['sorry ', 'failed'];

test.each<[string, string[], () => void]>([
  [
    'says so twice',
    AWARDED,
    () => {
      bridge.onSuccess(14, '{}');
      // The same answer again, with its number as a string, must not bring a second round of
      // awards.
      bridge.onSuccess('14', '{}');
    },
  ],
  ['says so without a word', AWARDED, () => bridge.onSuccess(14, '')],
  ['gives no reason', SORRY, () => bridge.onFailed(14)],
  ['gives nothing as its reason', SORRY, () => bridge.onFailed(14, null as never)],
  ['breaks down', SORRY, fail],
])('a payment in an app ends once when the app %s', async (_, end, openPay) => {
  for (const system of ['android', 'ios'] as const) {
    useApp(system);
    app.openPay = openPay;
    expect(await buy()).toEqual(end);
  }
});

test.each<[string, string[], typeof takeMoney]>([
  ['takes it', AWARDED, ({ success }) => success?.({})],
  [
    'takes it and says so twice',
    AWARDED,
    ({ success }) => {
      success?.({});
      success?.({});
    },
  ],
  ['does not', SORRY, ({ fail }) => fail?.({ errMsg: 'cancel' })],
  ['breaks down', SORRY, fail],
])('a payment in a mini game ends once when the host app %s', async (_, end, take) => {
  for (const name of ['wx', 'swan'] as const) {
    // Removes the previous host's global, so that only one host is present at a time.
    vi.unstubAllGlobals();
    useMiniGame(name);
    takeMoney = take;
    const told = (await buy()).filter((what) => !(what in replies));
    expect(told).toEqual(end);
  }
});

test('a payment in WeChat is confirmed by the order status, with one retry', async () => {
  useMiniGame('wx');
  replies['order/init'] = reply({ attach: { needPay: false } });
  // The platform has said that no payment is needed, so the host must not be asked for one. If it
  // were, this would throw.
  takeMoney = fail;
  expect(await buy()).toEqual([...miniGames.wx, ...AWARDED]);
  replies['info/N2'] = reply({ payStatus: 1 });
  expect(await buy()).toEqual([...miniGames.wx, 'info/N2', ...SORRY]);
  // The payment has arrived meanwhile.
  replies['info/N2'] = reply({ payStatus: 3 });
  expect(await buy()).toEqual(['info/N2', ...AWARDED]);
});

test('a payment that WeChat has reported is awaited for some seconds, visibly', async () => {
  useMiniGame('wx');
  replies['info/N2'] = reply({ payStatus: 1 });
  // The player has been on the host's own page for longer than the busy indicator lasts.
  takeMoney = ({ success }) => world.after(10_000, () => success?.({}));
  let isUnseen = false;
  const player = () => {
    const checks = eventLog.filter((what) => what === 'info/N2').length;
    // Remembers whether the busy indicator was missing at any look since the first check,
    // including the pauses between two checks.
    if (checks) isUnseen ||= !Waiting.getScript().loadCount;
    // The sixth check has been answered as unpaid by the time it is counted here, so the seventh
    // finds the payment: one in `miniGames.wx` and six more.
    if (checks === 6) replies['info/N2'] = reply({ payStatus: 3 });
  };
  expect(await buy(player)).toEqual([...miniGames.wx, ...Array(6).fill('info/N2'), ...AWARDED]);
  expect(isUnseen).toBe(false);
});

test.each([
  ['wx', ['failed'], 'IOS用户暂时无法充值！'],
  ['swan', SORRY, 'iOS用户暂时无法充值！'],
])('payments are unavailable in the mini game "%s" on iOS', async (name, end, notice) => {
  useMiniGame(name, 'iOS 17');
  // Neither log has a request, so the payment is turned down before the platform is asked. In `wx`
  // the failure popup is skipped too.
  expect(await buy()).toEqual(end);
  expect(game.texts()).toEqual([notice]);
});

test.each<[string, string[], (paid: () => void, failed: () => void) => void]>([
  ['pays', AWARDED, (paid) => paid()],
  ['gives up', SORRY, (_, failed) => failed()],
  ['goes elsewhere', SORRY, () => Popup.getScript().clearPopups()],
])('a payment by card ends once when the player %s', async (_, end, act) => {
  useMiniGame('jd');
  const form = useFakePopups(['JoinPayPop']);
  const player = () => {
    // The player is also called before the form opens, when there are no callbacks yet.
    const [, product, order, paid, failed] = form as [string, string, object, () => void, () => void];
    if (!failed) return;
    expect([product, order]).toEqual(['G1', { payMethod: 'M1', brand: 'B', platform: 'WAP' }]);
    act(paid, failed);
  };
  expect(await buy(player)).toEqual([...miniGames.jd, ...end]);
});

// What follows the bar decides: 1010 brings only a notice, 301 binds an account first, and 7 is
// cut off the reason that the popup shows. If nothing follows, the reason is shown whole.
test.each<[reason: string, end: string[], notice: string]>([
  ['余额不足|1010', ['failed'], '余额不足'],
  ['取消|', ['sorry 取消|', 'failed'], ''],
  ['取消|7', ['sorry 取消', 'failed'], ''],
  ['未绑定|301', ['token T', ...AWARDED], '绑定成功'],
  ['未绑定|301 again', ['failed'], '绑定失败'],
])('the Android app reports the failure "%s"', async (reason, end, notice) => {
  useApp('android');
  // Drops the word `again`, which only tells this test to let the binding fail.
  app.openPay = () => bridge.onFailed(14, reason.split(' ')[0]);
  app.bindToThirdAccount = () => {
    if (reason.endsWith('again')) {
      bridge.onFailed(22, '绑定失败');
      return;
    }
    // After a successful binding the payment is requested a second time without the player, and
    // now the app has to take it.
    app.openPay = () => bridge.onSuccess(14, '{}');
    bridge.onSuccess(22, '{"accessToken":"T"}');
  };
  expect(await buy()).toEqual(end);
  expect(game.texts()).toEqual(notice ? [notice] : []);
});

test.each<[string, string[], () => void]>([
  ['nothing is wrong', AWARDED, () => {}],
  ['the awards fail', ['refresh', 'paid'], () => popups.showChargeTips.mockImplementation(fail)],
  [
    'the account fails',
    ['awards', 'paid'],
    () => account.refreshAccount.mockImplementation((_, ended) => ended && fail()),
  ],
])('on every host a successful payment completes when %s', async (_, end, happen) => {
  // A fault after the money was taken must not turn the payment into a failure. The step that
  // still works is done, and `paid` comes last.
  happen();
  expect(await buy()).toEqual([...QUESTIONS, ...end]);
  for (const system of ['android', 'ios'] as const) {
    useApp(system);
    expect(await buy()).toEqual(end);
  }
});

test('a payment ends without awards after a logout, also while the player binds a store account', async () => {
  const logOut = () => {
    account.isLoggedIn = false;
  };
  useApp('android');
  app.openPay = () => {
    logOut();
    bridge.onSuccess(14, '{}');
  };
  expect(await buy()).toEqual(['failed']);
  account.isLoggedIn = true;
  const openPay = vi.fn(() => bridge.onFailed(14, '未绑定|301'));
  app = {
    openPay,
    bindToThirdAccount() {
      logOut();
      bridge.onSuccess(22, '{"accessToken":"T"}');
    },
  };
  expect(await buy()).toEqual(['failed']);
  // The binding succeeded, but with the player logged out the payment is not requested a second
  // time.
  expect(openPay).toHaveBeenCalledOnce();
});

test('a retry after a failure calls back once', async () => {
  // Acts as a player who pays again from the failure popup. The second payment gets the callbacks
  // of the first, and just one of them may be called, once.
  popups.showChargeCancelOrFail.mockImplementationOnce((_reason, _goods, paid, failed) => {
    app.openPay = () => bridge.onSuccess(14, '{}');
    bridge('gameOpenPay', goods, paid, failed).called();
  });
  useApp('ios');
  app.openPay = () => bridge.onFailed(14, '取消');
  expect(await buy()).toEqual(AWARDED);
});

test('an order that the host never answered is noticed once when the player returns', async () => {
  useMiniGame('wx');
  let answer = () => {};
  takeMoney = ({ success }) => {
    // Holds the host's answer back until the order has been completed without it.
    answer = () => success?.({});
  };
  eventLog = [];
  bridge('gameOpenPay', goods, () => eventLog.push('paid')).called();
  await game.step(200);
  // `completeLatePayments` does nothing during a payment, so the order would go unnoticed without
  // this.
  account.isOpenPayCalled = false;
  bus.emits(GAME_SHOW);
  await game.until(hasEnded);
  answer();
  await game.step(5);
  expect(eventLog.filter((what) => !(what in replies))).toEqual(AWARDED);
});

/** Leaves an order in WeChat that the host never answers. */
async function leaveOrder() {
  useMiniGame('wx');
  takeMoney = () => {};
  eventLog = [];
  bridge('gameOpenPay', goods, () => eventLog.push('paid')).called();
  await game.step(200);
  account.isOpenPayCalled = false;
  // Drops the requests that created the order, so that tests see only the later checks.
  eventLog = [];
}

test.each<[string, HttpOutcome, number]>([
  ['no network', 'offline', 5],
  ['a gateway’s error', { status: 502, body: '' }, 5],
  ['a notice', reply(undefined, 47, '维护中'), 1],
  ['a refusal', reply(undefined, 6, '订单不存在'), 1],
])(
  'after %s, an open order is checked again ever more slowly, unless that is an answer',
  async (_, outcome, checks) => {
    await leaveOrder();
    replies['info/N2'] = outcome;
    // Two reasons to check it at nearly the same time, but one timer.
    for (let time = 0; time < 2; time++) {
      bus.emits(GAME_SHOW);
      await game.step(0.5);
    }
    // Leaves out the check from the first GAME_SHOW. The timer counts from the second one, which
    // cancels the earlier timer.
    eventLog = eventLog.slice(1);
    await game.step(100);
    // The pauses are 5, 10, 20 and 40 seconds, so the checks come at 0, 5, 15, 35 and 75 seconds.
    // The next pause would be 80 but is limited to 60, which puts the sixth check at 135, within
    // the 60 seconds that follow. After a refusal or a notice there is only the first.
    expect(eventLog).toEqual(Array(checks).fill('info/N2'));
    replies['info/N2'] = reply({ payStatus: 3 });
    await game.step(60);
    expect(eventLog.slice(checks)).toEqual(checks > 1 ? ['info/N2', ...AWARDED] : []);
  },
);

test.each([
  ['loads', () => Transfer.show()],
  ['greets the player', () => stage.showScene(new Node('HomeScene'))],
])('an open order is not checked again while the next scene %s', async (_, change) => {
  await leaveOrder();
  replies['info/N2'] = 'offline';
  bus.emits(GAME_SHOW);
  await game.step(1);
  // This falls within the first pause of 5 seconds. When the timer fires, it finds the change and
  // sets no other, although the 20 seconds leave room for two more checks.
  change();
  await game.step(20);
  expect(eventLog).toEqual(['info/N2']);
});

test('an order that is noticed while the player begins to buy the same again shows its awards once', async () => {
  await leaveOrder();
  bus.emits(GAME_SHOW);
  bridge(
    'gameOpenPay',
    goods,
    () => eventLog.push('paid again'),
    () => eventLog.push('ended'),
  ).called();
  await game.step(5);
  // Both checks find the order paid. The first completes the waiting payment and removes the
  // order; the purchase then finds it gone and ends without awards or a failure popup.
  expect(eventLog).toEqual(['info/N2', 'info/N2', 'awards', 'refresh', 'paid', 'ended']);
});

test('an earlier order that is known to be paid shows its awards although nothing is known of a later one', async () => {
  replies['info/N1'] = replies['info/N2'] = reply({ payStatus: 1 });
  await buy();
  replies['new/create'] = reply({ url: 'https://pay/2', platformOrderSn: 'N2' });
  game.world.pages.length = 0;
  await buy();
  replies['info/N1'] = reply({ payStatus: 3 });
  replies['info/N2'] = 'offline';
  const openGamePay = () => bridge('gameOpenPay', goods, () => eventLog.push('paid')).called();
  Object.assign(account, { isOpenPayCalled: false, openGamePay });
  eventLog = [];
  bus.emits(GAME_SHOW);
  await game.step(2);
  // N1 is marked as paid before the purchase is opened again. `unlessPaid` takes such an order
  // first, so the awards need no further request and the unknown status of N2 doesn't matter.
  expect(eventLog).toEqual(['info/N1', 'info/N2', ...AWARDED]);
});

test('a payment is noticed although the network is gone for some seconds when the player returns', async () => {
  const states = ['offline', { status: 503, body: '' }, reply({ payStatus: 3 })] as const;
  let checks = 0;
  // The getter is read once for each request, so each check gets the next outcome. The payment is
  // found by the third check, the last one allowed.
  Object.defineProperty(replies, 'info/N1', { get: () => states[checks++] });
  expect(await buy()).toEqual([...CHECKING, ...AWARDED]);
});

test('an order that is paid while the player is asked to pay again is not paid twice', async () => {
  useMiniGame('wx');
  takeMoney = ({ fail }) => fail?.();
  eventLog = [];
  let payAgain = () => {};
  popups.showChargeCancelOrFail.mockImplementationOnce((_reason, _goods, paid, failed) => {
    // Neither callback is called yet, so the first payment has neither ended nor is it waiting for
    // the host.
    payAgain = () => bridge('gameOpenPay', goods, paid, failed).called();
  });
  bridge('gameOpenPay', goods, () => eventLog.push('paid')).called();
  await game.step(200);
  account.isOpenPayCalled = false;
  bus.emits(GAME_SHOW);
  await game.step(5);
  payAgain();
  await game.until(hasEnded);
  // The first check finds the order paid but leaves it alone while the player is being asked. The
  // second belongs to the new attempt, which takes the order over instead of creating another.
  expect(eventLog).toEqual([...miniGames.wx.slice(0, 3), 'info/N2', 'info/N2', ...AWARDED]);
});

/** The payment A is unanswered when B begins. Then the host says "A-" to refuse A, or "B+" when B is paid. */
test.each<[hosts: string[], says: string, log: string[]]>([
  [['android', 'ios'], 'B+', ['A failed', 'B awards', 'B paid']],
  // The apps don't say which payment they mean. After the first answer, another may come.
  [['android', 'ios'], 'A- B+', ['A failed', 'B failed', 'refresh']],
  [['android', 'ios'], 'A+ B+', ['A failed', 'B awards', 'B paid', 'refresh']],
  [['wx', 'swan'], 'B+', ['B awards', 'B paid']],
  [['wx', 'swan'], 'A- B+', ['A failed', 'B awards', 'B paid']],
  [['wx', 'swan'], 'B+ A-', ['B awards', 'B paid', 'A failed']],
  [['wx', 'swan'], 'A+ B+', ['A awards', 'A paid', 'B awards', 'B paid']],
])('no payment in %j is offered again over a newer one: %s', async (hosts, says, log) => {
  for (const host of hosts) {
    vi.unstubAllGlobals();
    const payments: HostCallbacks[] = [];
    const isApp = host === 'android' || host === 'ios';
    if (isApp) {
      useApp(host);
      app.openPay = () => {};
    } else {
      useMiniGame(host);
      takeMoney = (payment) => payments.push(payment);
    }
    const told: string[] = [];
    eventLog = [];
    account.userId++;
    // Logs only a refresh without `ended`, which is not part of completing a payment. In the apps
    // this is all that a success brings when no payment is left to take it.
    account.refreshAccount.mockImplementation((_done, ended) => (ended ? ended() : told.push('refresh')));
    popups.showChargeTips.mockImplementation(({ bizId }, done) => {
      told.push(`${bizId} awards`);
      done();
    });
    // Only logs and calls nothing back. An offer to pay again would appear as `A again?` or `B
    // again?`, and no expected log has either.
    popups.showChargeCancelOrFail.mockImplementation((_reason, { bizId }) => told.push(`${bizId} again?`));
    for (const bizId of ['A', 'B']) {
      const tell = (end: string) => () => told.push(`${bizId} ${end}`);
      bridge('gameOpenPay', { ...goods, bizId }, tell('paid'), tell('failed')).called();
      await game.step(1);
    }
    for (const [payment, end] of says.split(' ')) {
      // A mini game answers through the callbacks of one payment, so A and B stay apart. For an
      // app the list is empty, and the answer goes through the bridge without naming a payment.
      const { success, fail } = payments['AB'.indexOf(payment!)] ?? {
        success: () => bridge.onSuccess(14, '{}'),
        fail: () => bridge.onFailed(14, '取消'),
      };
      if (end === '+') success?.({});
      else fail?.();
      await game.step(4);
    }
    expect(told).toEqual(log);
  }
});

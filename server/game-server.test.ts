/*
 * Drives the back end through the client's own code and checks what both sides end up with. A test
 * usually passes a login's token reply through the client's account object, then sends requests
 * whose data or refusal text comes back as one value. A new server and game are put into the
 * shared variables before each test, so players do not carry over. Days pass by moving the game's
 * clock, and some tests go around the client to the server object to add, seat or remove players.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { bus, GAME_SHOW } from '#engine';
import { CCGlobal, type EndpointKey, gx, Linker } from '#framework';
import { AccountManager, bridge, passwordDigest, type TokenReply } from '#platform';
import { ReconnectMsg } from '#src/room/messages/index.ts';
import { Angler } from '../test/angler.ts';
import { after, envelope, LocalServer } from '../test/local-server.ts';
import { play } from '../test/play.ts';
import { DAY } from './kit/days.ts';
import { gainExperience } from './room/levels.ts';

const PHONE = '13800138000';

let server: LocalServer;
let game: Awaited<ReturnType<typeof play>>;

beforeEach(async () => {
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  server = new LocalServer();
  game = await play({ servers: server });
});

interface HostRequest<Answer> {
  called(
    onSuccess: (event: { detail: Answer }) => void,
    onFailure: (event: { detail?: string }) => void,
  ): void;
}

/** Resolves to the host's response, or to its error. */
async function answerTo<Answer>(request: HostRequest<Answer>) {
  // Undefined stands for "no answer yet", which is what the wait below polls for.
  let answer: Answer | string | undefined;
  const hear = ({ detail }: { detail?: Answer | string }) => {
    answer = detail;
  };
  // One listener serves both outcomes, so a refusal arrives as a plain string instead of a
  // rejection, and tests compare it with the expected message.
  request.called(hear, hear);
  return game.until(() => answer);
}

const visit = () => answerTo(bridge('visitorLogin').listen('RES_VISITOR_LOGIN'));
const logIn = (password: string, phone = PHONE) =>
  answerTo(bridge('phoneLogin', phone, password).listen('RES_PHONE_LOGIN'));
const askForCode = (phone = PHONE) =>
  answerTo(bridge('sendRegisitCode', phone).listen('RES_SEND_REGISIT_CODE'));
/**
 * The default code is looked up at each call, so it is the latest one sent to PHONE. Call
 * askForCode first, or there is none.
 */
const register = (code = server.codes[PHONE]!, phone = PHONE) =>
  answerTo(bridge('regisit', phone, 'secret', code, 'super').listen('RES_REGISIT'));

/** Logs in as the client does, including the requests that follow the login. */
async function enter(token: TokenReply | string) {
  const account = new AccountManager();
  gx.AccountManager = account;
  // Records which of the two callbacks ran, so that a failed login fails the expectation below
  // instead of waiting on.
  let end: string | undefined;
  const finish = (reason: string) => () => {
    end = reason;
  };
  account.onLogin(token as TokenReply, finish('ready'), finish('failed'));
  expect(await game.until(() => end)).toBe('ready');
  return account;
}

/** Sends any request, and returns the response's data or its error message. */
async function ask(key: EndpointKey, body?: unknown, appended = '') {
  // The answer is wrapped in an object so that a response without data still ends the wait.
  let answer: { data?: unknown; message?: string } | undefined;
  Linker(key, body as never)
    .append(appended)
    .showMessage(false)
    .request(
      (data) => {
        answer = { data };
      },
      (message) => {
        answer = { message };
      },
    );
  const { data, message } = await game.until(() => answer);
  return message ?? data;
}

/**
 * Drops the client's session but leaves the server alone. What logs in or registers next does so
 * without the previous player's token.
 */
function leave() {
  CCGlobal.accessToken = '';
  delete gx.AccountManager;
}

test('a visitor registers an account, and keeps all progress after a restart', async () => {
  const visitor = await enter(await visit());
  const { userId, coins, jewels } = visitor;
  expect([visitor.isVisitor, coins > 0, visitor.roomConfig.defaultRoomId]).toEqual([true, true, 1]);
  gx.GameManager.setItem('GUIDE_STEP', 'END');
  await askForCode();
  await register();

  server.restart();
  leave();
  const owner = await enter(await logIn('secret'));
  // Registering keeps the visitor's id and coins, and adds exactly 20 jewels.
  expect(owner).toMatchObject({ userId, coins, jewels: jewels + 20, isVisitor: false });
  expect(gx.GameManager.getItem('GUIDE_STEP')).toBe('END');

  // The visitor's record now belongs to the account, so another visit must get a different player.
  expect((await enter(await visit())).userId).not.toBe(userId);
  // The saved text may contain neither the digest that the client sends as the password nor the
  // access token in use.
  for (const secret of [passwordDigest(PHONE, 'secret'), CCGlobal.accessToken]) {
    expect(server.archive).not.toContain(secret);
  }
});

test("a player who is removed from the file stays gone, and nobody gets another player's record", () => {
  const before = [1, 2, 3, 4].map(() => server.game.players.add());
  const tokens = before.map((player) => server.tokenOf(player));
  // Removing one player from the middle and the last one covers two ways to reuse an id: counting
  // the players that remain, and adding one to the highest id left.
  server.restartWithout(before[1]!, before[3]!);
  const { players } = server.game;
  // The newcomer joins before the tokens are resolved, since it is the one who would inherit a
  // removed player's token.
  players.add();
  const owners = tokens.map((token) => players.byToken(token)?.id);
  expect(owners).toEqual([before[0]!.id, undefined, before[2]!.id, undefined]);
  // Two survivors and the newcomer make three.
  expect(players.all).toHaveLength(3);
});

test('a login needs the right password, code or token', async () => {
  // No code has been requested yet, and this gets the same message as an expired one.
  expect(await register('123456')).toBe('验证码已失效，请重新获取');
  await askForCode();
  const code = server.codes[PHONE]!;
  // Codes are random, so the wrong one is chosen by comparison: 000000, or 111111 if 000000
  // happens to be right.
  expect(await register(code === '000000' ? '111111' : '000000')).toBe('验证码错误');
  expect(await register(code)).toMatchObject({ accessToken: expect.any(String) });
  expect(await askForCode()).toBe('该手机号已注册，请直接登录');
  expect(await logIn('Secret')).toBe('手机号或密码错误');
  // An unknown phone gets the same message as a wrong password.
  expect(await logIn('secret', '13900139000')).toBe('手机号或密码错误');

  await enter(await logIn('secret'));
  // Eight days are more than a token lasts. The refusal is then looked for among the texts on the
  // screen, as a player would see it.
  game.world.now += 8 * DAY;
  Linker('GetUserStatusNew').request(undefined, 'ignore');
  await game.until(() => game.texts().some((text) => text.includes('用户信息失效')));
});

test('codes expire after five wrong tries, or after their lifetime', async () => {
  await askForCode();
  const code = server.codes[PHONE]!;
  const wrong = code === '000000' ? '111111' : '000000';
  // The five wrong tries use up the code, so the right one is refused afterwards.
  for (let tries = 0; tries < 5; tries++) await register(wrong);
  expect(await register(code)).toBe('验证码已失效，请重新获取');
  await askForCode();
  // Nobody has tried this second code, so only the elapsed time can explain its refusal.
  await game.step(301);
  expect(await register()).toBe('验证码已失效，请重新获取');
});

// Every guess asks for a new code first, so the limit of five tries per code is never reached and
// only the daily total can stop the guessing.
test('new codes for one phone do not allow more than twenty guesses a day', async () => {
  const guess = async () => {
    const asked = await askForCode();
    const wrong = server.codes[PHONE] === '000000' ? '111111' : '000000';
    // Asking for a code may itself be refused. That message is returned in place of the guess's
    // result.
    return typeof asked === 'string' ? asked : register(wrong);
  };
  for (let guesses = 0; guesses < 20; guesses++) expect(await guess()).toBe('验证码错误');
  expect(await guess()).toBe('验证码错误次数过多，请明天再试');
  // Once the limit is reached, even the right code no longer works until a day has passed.
  expect(await register()).toBe('验证码已失效，请重新获取');
  game.world.now += DAY;
  await askForCode();
  expect(await register()).toMatchObject({ accessToken: expect.any(String) });
});

test('a new password ends the sessions that are open, in a room too', async () => {
  await askForCode();
  await enter(await register());
  const player = server.game.players.byPhone(PHONE)!;
  const thief = new Angler(server, player).enter(1);
  // Waits until the seat has its connection. Otherwise the password could change before there is
  // an open session in the room to end.
  await game.until(() => server.game.rooms.seatOf(player)?.connection);
  const digest = (text: string) => passwordDigest(PHONE, text);
  // This request bypasses the bridge, which takes plain passwords, so the test makes the digests
  // itself. The second password must be the one that register has set.
  await ask('SdkConfirmNewPwd', { phone: PHONE, password: digest('better'), superPassword: digest('super') });
  await game.until(() => thief.socket.state === 'closed');
  expect(server.game.rooms.seatOf(player)).toBeUndefined();
  // Coming back with the old session must fail too: the single reply is the refusal, and no seat
  // is restored.
  thief.resume();
  await game.step(1.5);
  expect(thief.hear(ReconnectMsg)).toEqual([{ code: 18 }]);
  expect(await logIn('secret')).toBe('手机号或密码错误');
  await enter(await logIn('better'));
});

test('a payment is credited once', async () => {
  const account = await enter(await visit());
  const list = (await ask('GetShopConfigList', undefined, '/1')) as { bizId: string; price: number }[];
  const goods = list.find(({ price }) => price === 18)!;
  const order = { productId: goods.bizId, platform: 'WAP', payMethod: 'test' };
  const { url, platformOrderSn } = (await ask('WebCreateOrder', order)) as Record<string, string>;
  // Showing the page without pressing its button must not pay, so the order's status is still 0
  // below.
  expect(server.game.showPage(url!, false)).toContain('本地测试支付');
  expect(await ask('WebcheckOrder', undefined, platformOrderSn)).toEqual({ payStatus: 0 });
  const { coins } = account;
  // The second press stands for a double click or a reload. Crediting it again would give 380,000
  // coins and a recharge of 36.
  for (let presses = 0; presses < 2; presses++) server.game.showPage(url!, true);
  expect(await ask('WebcheckOrder', undefined, platformOrderSn)).toEqual({ payStatus: 3 });
  // The client learns of the payment when the game is shown again, so its coins change only after
  // this event.
  bus.emits(GAME_SHOW);
  await game.until(() => account.coins !== coins);
  expect(account).toMatchObject({ coins: coins + 190_000, vipLevel: 1, recharge: 18 });

  // Leaving first makes the registration create a separate player instead of upgrading the
  // visitor. The order must not be visible to that player.
  leave();
  await askForCode();
  await enter(await register());
  expect(await ask('WebcheckOrder', undefined, platformOrderSn)).toBe('订单不存在');
});

// Several rows aim at particular traps. "constructor" is a name that plain objects inherit, so a
// careless table lookup would find it. An object whose toString is 1 throws when converted to a
// string, and an error that is not a Refusal is rethrown by the server instead of being answered.
// The 10,000 nested brackets are valid JSON, but may exhaust a recursive reader.
test.each<[EndpointKey, unknown, string]>([
  ['WebCreateOrder', { productId: 'constructor', payMethod: 'test' }, '该商品已下架'],
  ['WebCreateOrder', { productId: 'coins-6', payMethod: 'free' }, '不支持的支付方式'],
  ['GetTaskAward', { taskId: 'constructor' }, '任务不存在'],
  ['GetTaskAward', { taskId: 103 }, '任务未完成，无法领取奖励'],
  ['GetTotalSignAward', { accumulatedTime: 7 }, '任务未完成，无法领取奖励'],
  ['GetReliveCoins', undefined, '复活基金次数已用完'],
  ['UseSkinCannon', { skinCannonId: 5001 }, '炮台不存在'],
  ['UserPreference', { content: '[1]' }, '设置格式有误'],
  ['UserPreference', { content: `{"a":${'['.repeat(10_000)}${']'.repeat(10_000)}}` }, '设置格式有误'],
  ['UserPreference', { content: JSON.stringify({ a: 'a'.repeat(40_000) }) }, '设置内容过大'],
  ['UseSkinCannon', { skinCannonId: { toString: 1, valueOf: 1 } }, '请求格式有误'],
  ['WebCreateOrder', { productId: [{ toString: 1 }], payMethod: 'test' }, '请求格式有误'],
  ['SdkUpateUserInfo', { receiverPhone: PHONE }, '请填写完整的收货信息'],
  ['GetRankList', { page: 0, count: 8 }, '页码有误'],
  ['GetFishRankDetail', { rankId: 1, type: 1, pageIdx: 1, pageNum: 8 }, '榜单不存在'],
])('bad request %# to "%s" is refused, and changes nothing', async (key, body, reason) => {
  await enter(await visit());
  // The whole status is compared before and after, so a refusal that has already taken or granted
  // something is noticed.
  const before = await ask('GetUserStatusNew');
  expect(await ask(key, body)).toBe(reason);
  expect(await ask('GetUserStatusNew')).toEqual(before);
});

test('cannon levels are unlocked until the diamonds run out', async () => {
  const account = await enter(await visit());
  let answer: unknown;
  // A successful upgrade answers with an object, so the first string is the refusal that ends the
  // loop.
  while (typeof answer !== 'string') answer = await ask('CannonUpgradeLevel');
  expect(answer).toBe('钻石不足');
  const { cannonLevel, coins, jewels } = account;
  expect(cannonLevel).toBeGreaterThan(10);
  // The client's account has followed the upgrades by itself. The server's figures, under their
  // own field names, must agree with it.
  expect(await ask('GetUserStatusNew')).toMatchObject({
    batteryGrade: cannonLevel,
    coin: coins,
    diamond: jewels,
  });
});

test('sign-in and tasks reset daily, and their points add up over the week', async () => {
  await enter(await visit());
  // The first week has the newcomers' calendar.
  game.world.now += 7 * DAY;
  const points = async () => {
    const { dayVitality, weekVitality } = (await ask('GetTaskLog')) as Record<string, number>;
    return [dayVitality, weekVitality];
  };
  // Task 101 is completed by signing in, so it is refused now and granted after the sign-in below.
  expect(await ask('GetTaskAward', { taskId: 101 })).toBe('任务未完成，无法领取奖励');
  expect(await ask('GetDaySignAward')).toMatchObject({ fishDaySignInfo: { signInfo: '3' } });
  expect(await ask('GetDaySignAward')).toBe('奖励已领取');
  expect(await ask('GetTaskAward', { taskId: 101 })).toHaveProperty('propertyChange');
  expect(await ask('GetTaskAward', { taskId: 101 })).toBe('任务奖励已领取');
  expect(await points()).toEqual([10, 10]);
  game.world.now += DAY;
  // A day later the daily points are gone, but the 10 points of the week remain.
  expect(await points()).toEqual([0, 10]);
  expect(await ask('GetDaySignAward')).toMatchObject({
    fishDaySignInfo: { signInfo: '3,4' },
    fishAccumulatedInfo: { signTime: 2 },
  });
  // Sign-ins were on days 3 and 4 of the week. Four more days lead to day 8, the first of the next
  // week, so the weekly points and the calendar are empty.
  game.world.now += 4 * DAY;
  expect(await points()).toEqual([0, 0]);
  expect(await ask('GetSignInInfo')).toMatchObject({ fishDaySignInfo: { signInfo: '' } });
});

test('experience raises the level up to the maximum, and each level grants an award', () => {
  const player = server.game.players.add();
  const { coins } = player;
  // The first level takes 100 points: 99 grant nothing, and one more raises the level and leaves 0
  // points over.
  expect(gainExperience(player, 99)).toBeUndefined();
  expect(gainExperience(player, 1)).toMatchObject({ propInfos: [{ propId: 2 }, { propId: 1 }] });
  expect([player.level, player.exp, player.coins > coins]).toEqual([2, 0, true]);
  // From level 2 to 30 there are 28 steps, so 50 large gains go on after the maximum is reached.
  for (let gains = 0; gains < 50; gains++) gainExperience(player, 1_000_000);
  expect(player.level).toBe(30);
});

test('tests can delay, drop or fail a response', async () => {
  await enter(await visit());
  const begun = game.world.now;
  // Sets or replaces the interceptor for this endpoint, then sends one request through it.
  const intercepted = async (interceptor: Parameters<LocalServer['intercept']>[1]) => {
    server.intercept('CannonAutoConfig', interceptor);
    return ask('CannonAutoConfig');
  };
  expect(await intercepted((answer) => after(3, answer))).toEqual({ autoUpLimit: 0 });
  // The clock counts milliseconds, while the delay is given in seconds.
  expect(game.world.now - begun).toBeGreaterThan(3000);
  // The client gives up somewhere between the 3 seconds above and these 11.
  expect(await intercepted((answer) => after(11, answer))).toBe('连接超时');
  expect(await intercepted(() => 'offline')).toBe('网络未连接，请检查您的网络哦！');
  expect(await intercepted(() => envelope({ code: 5, message: '满' }))).toBe('满');
  // Passing undefined removes the interceptor, so the server's own answer comes through again.
  expect(await intercepted(undefined)).toEqual({ autoUpLimit: 0 });
});

test('an unknown path is refused with an error that names it', () => {
  // Asks the server directly, without a token: an unknown path is refused before any player is
  // looked up. The prefix /api/game is stripped, so the message names /nowhere.
  const { body } = server.game.answer({ url: '/api/game/nowhere', headers: {}, body: '{}' });
  expect(JSON.parse(body)).toEqual({ code: 404, message: '本地服务器不认识这个接口：/nowhere' });
});

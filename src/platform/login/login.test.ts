/*
 * Plays through login, registration, binding and logout by tapping captions and typing into edit
 * boxes, against a local server. Many tests open the login screen, tap a way in and wait for the
 * lobby, where the account's name or id tells who got in. A test stages a failure by intercepting
 * an endpoint by name, and intercepting the same name without a function gives the answer back to
 * the server. The host app is replaced by mocked operations, whose answers come in through the
 * bridge under a response code.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { bus, EditBox, GAME_SHOW, type HttpOutcome, stage } from '#engine';
import { CCGlobal, EVENT_USER_LOGOUT, gx, Popup, Transfer } from '#framework';
import { LivingPicture } from '#ui';
import { useEmptyScenes } from '../../../test/empty-scenes.tsx';
import { altered, envelope, LocalServer } from '../../../test/local-server.ts';
import { play } from '../../../test/play.ts';
import { responseCodes } from '../host/codes.ts';
import { bridge, useHost } from '../host/proxy.ts';
import type { UserPrivacyPop } from './UserPrivacyPop.tsx';

/**
 * Both pass the form's check. The registration test spoils the first one by changing its leading 1
 * to 2, and by dropping its last digit.
 */
const [ANNA, BEN] = ['13800000001', '13900000002'];

let game: Awaited<ReturnType<typeof play>>;
let server: LocalServer;

beforeEach(async () => {
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  server = new LocalServer();
  // The server has to exist before this, since the game is started with it.
  game = await play({ servers: server });
  useEmptyScenes(['HomeScene', 'HomeLayer']);
});

/**
 * The extra second after the scene has appeared leaves time for the login check, as callers look
 * at the buttons right away.
 */
async function openLogin() {
  gx.SceneManager.loadScene('LoginScene');
  await game.until(() => stage.scene?.name === 'LoginScene');
  await game.step(1);
}

/** Fills in the open form. Edit boxes are found by a part of their placeholder. */
function write(texts: Record<string, string>) {
  for (const [hint, text] of Object.entries(texts)) {
    // The hint '6-12位' finds the password, '6位数字' the super password and '验证码' the SMS code. Boxes
    // of nodes that aren't running are skipped. If no box matches, the call to type throws and the
    // test fails there.
    const boxes = stage.root.getComponentsBelow(EditBox).filter(({ node }) => node.isRunning);
    boxes.find(({ placeholder }) => placeholder.includes(hint))!.type(text);
  }
}

/** Waits for the lobby and returns who has logged in. */
async function enters() {
  await game.until(() => stage.scene?.name === 'HomeScene');
  // The cover that the login leaves on screen stops touches until it is hidden, so taps in the
  // lobby would not arrive.
  Transfer.hide();
  return gx.account.userName;
}

/**
 * Starts on the login screen and ends in the lobby. The super password is '123456', which differs
 * from the '654321' that the reset test sets later.
 */
async function register(phone: string) {
  await game.press('切换账号');
  await game.press('账号注册');
  write({ 注册手机号: phone, '6-12位': 'secret', '6位数字': '123456' });
  await game.press('获取验证码');
  // The code exists on the server only once it has been requested, so the form is filled in two
  // steps.
  write({ 验证码: server.codes[phone]! });
  game.tap('注册');
  return enters();
}

/**
 * Logging out leads back to the login screen, so callers can tap its buttons next without opening
 * it again.
 */
async function logOut() {
  gx.account.emits(EVENT_USER_LOGOUT);
  await game.until(() => !gx.AccountManager);
  await game.step(1);
}

/**
 * The filter in the next test keeps this order, so the expected captions in its table must follow
 * it too.
 */
const WAYS = ['快速登录', '微信登录', 'QQ登录', '游客登录', '手机登录', '切换账号', '开始游戏'];

test.each([
  ['isPhoneLogin', '切换账号 开始游戏'],
  ['isYKLogin', '切换账号 开始游戏'],
  ['isWeChatLogin', '微信登录'],
  ['isSDKYKLogin', '游客登录'],
  ['isWeChatLogin isYKLogin isPhoneLogin', '微信登录 游客登录 手机登录'],
  ['isSDKAccountLogin isWeChatLogin isQQLogin isYKLogin', '快速登录 微信登录 QQ登录 游客登录'],
])('a server that allows %s gets the buttons %s', async (allowed, buttons) => {
  // These two are switched off unless the row names them. For 'isWeChatLogin' the reply is altered
  // to isPhoneLogin false, isYKLogin false and isWeChatLogin true.
  const none = { isPhoneLogin: false, isYKLogin: false };
  const ways = Object.fromEntries(allowed.split(' ').map((way) => [way, true]));
  server.intercept('GetLoginCheck', altered({ ...none, ...ways }));
  await openLogin();
  expect(WAYS.filter((way) => game.texts().includes(way))).toEqual(buttons.split(' '));
});

test.each<[string, HttpOutcome, string]>([
  ['no network', 'offline', '网络未连接，请检查您的网络哦！'],
  ['a closed door', envelope({ code: 46 }), '连接服务器失败，请稍后重试！'],
])('a login that fails with %s shows the error and can be retried', async (_, outcome, reason) => {
  server.intercept('GetLoginCheck', () => outcome);
  await openLogin();
  expect(game.texts()).toContain(reason);
  server.intercept('GetLoginCheck');
  await game.press('重试');
  expect(game.texts()).toContain('开始游戏');
});

test('the login screen works after the host has switched to an account that is refused', async () => {
  await openLogin();
  game.tap('开始游戏');
  await enters();
  // Set after the first login, so the customer service button can appear only if the reply is
  // fetched again after the switch.
  server.intercept('HotUpdateNew', altered({ keFuSwitch: 1 }));
  bridge.switchAccount(JSON.stringify({ accessToken: 'refused' }));
  await game.press('确认');
  expect(game.texts()).toEqual(expect.arrayContaining(['开始游戏', '客服']));
});

test('the last player logs in with one tap, and the previous one can be selected instead', async () => {
  await openLogin();
  game.tap('开始游戏');
  const visitor = await enters();
  await logOut();
  await register(ANNA);
  await logOut();
  // The second registration overwrites the stored account, so the device now remembers the visitor
  // and this player, but no longer the first account.
  const ben = await register(BEN);
  await logOut();

  game.tap('开始游戏');
  expect(await enters()).toBe(ben);
  await logOut();
  // The first press, on the row of the last player, slides out the other row. The second press, on
  // that row, swaps the two players.
  await game.press(ben);
  await game.press(visitor);
  game.tap('开始游戏');
  expect(await enters()).toBe(visitor);
});

test('the password is asked for only after a refused login, at every try', async () => {
  await openLogin();
  const anna = await register(ANNA);
  await logOut();
  server.game.players.revokeTokens(server.game.players.byPhone(ANNA)!, 'login');
  // A failed connection says nothing about the token, so it must not lead to the password form.
  // The revoked token is refused only once the server answers again.
  server.intercept('SdkAccessToken', () => 'offline');
  await game.press('开始游戏');
  expect(game.texts()).toContain('网络未连接，请检查您的网络哦！');
  expect(game.texts()).not.toContain('忘记密码');
  server.intercept('SdkAccessToken');
  // The second round shows that closing the password form doesn't stop it from coming back at the
  // next refusal.
  for (let times = 0; times < 2; times++) {
    game.tap('开始游戏');
    await game.see('登录已失效，请重新登录');
    await game.see('忘记密码');
    await game.press('AccountLoginPop/close');
  }
  await game.press('切换账号');
  write({ 注册手机号: ANNA, '6-12位': 'wrong' });
  game.tap('登录');
  await game.see('手机号或密码错误');
  write({ '6-12位': 'secret' });
  game.tap('登录');
  expect(await enters()).toBe(anna);
});

test('a visitor who binds a phone keeps their items, and is no longer a visitor', async () => {
  await openLogin();
  game.tap('开始游戏');
  const visitor = await enters();
  const { userId } = gx.account;
  Popup('AccountBindPop').show();
  await game.press('手机绑定');
  write({ 注册手机号: ANNA, '6-12位': 'secret', '6位数字': '123456' });
  await game.press('获取验证码');
  write({ 验证码: server.codes[ANNA]! });
  game.tap('注册');
  // Waiting for the lobby would not do here, because the player is in it already and the wait
  // would end at once.
  await game.until(() => !gx.account.isVisitor);
  await logOut();
  // The account keeps the visitor's name, but its row now says that it is an account. The user id
  // checked at the end shows that no second player was created.
  expect(game.texts()).toEqual(expect.arrayContaining(['账号登录', visitor]));
  game.tap('开始游戏');
  await enters();
  expect(gx.account.userId).toBe(userId);
});

test('a visitor in the lobby can log in to an account that they have already', async () => {
  await openLogin();
  game.tap('开始游戏');
  const visitor = await enters();
  await logOut();
  const anna = await register(ANNA);
  await logOut();
  await game.press(anna);
  await game.press(visitor);
  game.tap('开始游戏');
  expect(await enters()).toBe(visitor);
  Popup('AccountBindPop').show();
  await game.press('手机绑定');
  await game.press('账号登录');
  write({ 注册手机号: ANNA, '6-12位': 'secret' });
  game.tap('登录');
  // The scene's name alone would match before the login has happened, so the account's name is
  // awaited as well. The manager is missing between logout and login, hence the optional access.
  await game.until(() => stage.scene?.name === 'HomeScene' && gx.AccountManager?.userName === anna);
});

test.each([
  ['微信', 'bindToWX', 'RES_WX_BIND'],
  ['QQ', 'bindToQQ', 'RES_QQ_BIND'],
] as const)(
  'a visitor binds their account to %s, or logs in again if that is bound already',
  async (name, operation, code) => {
    await openLogin();
    game.tap('开始游戏');
    await enters();
    const accessToken = server.tokenOf(server.game.players.byId(gx.account.userId)!);
    // One answer is used up by each press: a failure, a success with a token, and a success
    // without one, which means that the account is bound already.
    const answers = [
      () => bridge.onFailed(responseCodes[code], ''),
      () => bridge.onSuccess(responseCodes[code], JSON.stringify({ accessToken })),
      () => bridge.onSuccess(responseCodes[code], '{}'),
    ];
    const answer = () => answers.shift()!();
    useHost({ codes: responseCodes, isType: () => false, operations: { [operation]: answer } });
    Popup('AccountBindPop').show();
    await game.press(`${name}绑定`);
    await game.see(`${name}绑定失败，请重试!`);
    await game.press(`${name}绑定`);
    // The 20 is the number of diamonds in celebrateBinding. Its toast comes from the callback of
    // the award popup, so the gift is checked before the success message.
    expect(game.texts('AwardTipsPop')).toContain('X20');
    await game.see('绑定成功');
    expect([CCGlobal.accessToken, game.find('AccountBindPop')]).toEqual([accessToken, undefined]);

    Popup('AccountBindPop').show();
    await game.press(`${name}绑定`);
    await game.see('当前账号已绑定，\n是否返回登录页重新登录？');
    await game.press('确认');
    await game.until(() => stage.scene?.name === 'LoginScene');
  },
);

test('what a player has asked of the host is not answered to the next player', async () => {
  const [anna, ben] = [1, 2].map(() => ({ accessToken: server.tokenOf(server.game.players.add()) }));
  // This operation never answers, so the request is still open when the first player logs out.
  useHost({ codes: responseCodes, isType: () => false, operations: { bindToWX() {} } });
  await openLogin();
  gx.GameManager.onGetToken(anna!);
  await enters();
  Popup('AccountBindPop').show();
  await game.press('微信绑定');
  await logOut();
  gx.GameManager.onGetToken(ben!);
  await enters();
  // The late answer carries the first player's token. If it were accepted, it would replace the
  // token of the second player.
  bridge.onSuccess(responseCodes.RES_WX_BIND, JSON.stringify(anna));
  await game.step(2);
  expect(CCGlobal.accessToken).toBe(ben!.accessToken);
});

// The rows follow the order of the form's checks: phone, password, code, super password. 'short'
// has five characters, one too few, while 'sécret' has six but contains a letter outside the
// permitted set.
test.each([
  [{}, '请输入手机号'],
  [{ 注册手机号: '23800000001' }, '请输入正确的手机号'],
  [{ 注册手机号: '1380000000' }, '请输入正确的手机号'],
  [{ 注册手机号: ANNA }, '请输入密码'],
  [{ 注册手机号: ANNA, '6-12位': 'short' }, '密码只可包含大小写字母数字及下划线，且密码不能小于6位'],
  [{ 注册手机号: ANNA, '6-12位': 'sécret' }, '密码只可包含大小写字母数字及下划线，且密码不能小于6位'],
  [{ 注册手机号: ANNA, '6-12位': 'secret' }, '请输入验证码'],
  [{ 注册手机号: ANNA, '6-12位': 'secret', 验证码: '1' }, '请输入超级密码'],
])('a registration with %j shows %s', async (texts, fault) => {
  Popup('PhoneRegisterPop').show();
  await game.step(1);
  write(texts as Record<string, string>);
  game.tap('注册');
  await game.see(fault);
});

test('a forgotten password is reset with the super password, and the super password with a code', async () => {
  await openLogin();
  const anna = await register(ANNA);
  await logOut();
  Popup('AccountForgetPasswordPop').show();
  await game.step(1);
  await game.press('修改超级密码');
  write({ 注册手机号: ANNA, '6位数字': '654321' });
  await game.press('获取验证码');
  write({ 验证码: server.codes[ANNA]! });
  game.tap('修改');
  await game.see('修改超级密码成功');
  await game.step(1);
  Popup('AccountForgetPasswordPop').show();
  await game.step(1);
  // Needs no SMS code, but the super password must be the one set in the first half of the test.
  write({ 注册手机号: ANNA, '6位数字': '654321', '6-12位': 'changed' });
  game.tap('修改');
  await game.see('修改密码成功');
  await game.step(1);
  await game.press('切换账号');
  write({ 注册手机号: ANNA, '6-12位': 'changed' });
  game.tap('登录');
  expect(await enters()).toBe(anna);
});

test('one channel logs in by code, which can be sent once a minute', async () => {
  CCGlobal.appChannel = 200001172;
  await openLogin();
  await game.press('手机登录');
  write({ 注册手机号: ANNA });
  await game.press('获取验证码');
  expect(game.texts()).toContain('60s');
  expect(game.texts()).not.toContain('获取验证码');
  // The press before has used up a part of the minute itself, so less than 60 further seconds are
  // enough.
  await game.step(59.5);
  expect(game.texts()).toContain('获取验证码');

  write({ 验证码: server.codes[ANNA]! });
  // The SMS code is accepted here, and the failure comes when the request token is exchanged. The
  // retry therefore begins with a new code.
  server.intercept('SdkAccessToken', () => envelope({ code: 1, message: '服务器繁忙' }));
  game.tap('登录');
  await game.see('服务器繁忙');
  server.intercept('SdkAccessToken');
  await game.press('获取验证码');
  write({ 验证码: server.codes[ANNA]! });
  game.tap('登录');
  const anna = await enters();
  // From now on each token works once.
  server.intercept('SdkAccessToken', (answer) => {
    // The server must handle the request before the tokens are revoked, or it would refuse the
    // very token being used. The new token is given after the revocation, which would otherwise
    // take it away too.
    const outcome = answer();
    const { players } = server.game;
    const player = players.byPhone(ANNA)!;
    players.revokeTokens(player, 'login');
    return altered({ refreshToken: players.giveToken(player, 'login') })(() => outcome);
  });
  // After a login by code the token lies under two storage keys. Alternating the buttons shows
  // that both copies are renewed, since a stale one would be refused.
  for (const way of ['手机登录', '开始游戏', '手机登录', '开始游戏']) {
    await logOut();
    game.tap(way);
    expect(await enters()).toBe(anna);
  }
});

/** Mocks a store's app in which the player is logged in. */
function useStore(channelName = 'normal') {
  // Call it before opening the login screen, which reads the channel's name and the permitted ways
  // when it starts.
  const player = server.game.players.add();
  const answer = (name: 'RES_THIRD_SDK_ACCOUNT_LOGIN' | 'RES_FROZEN_VERIFY') =>
    bridge.onSuccess(responseCodes[name], JSON.stringify({ accessToken: server.tokenOf(player) }));
  useHost({
    codes: responseCodes,
    isType: (type) => type === 'ANDROID',
    operations: {
      thirdSdkAccountLogin: () => answer('RES_THIRD_SDK_ACCOUNT_LOGIN'),
      frozenVerify: (password) =>
        password === 'secret'
          ? answer('RES_FROZEN_VERIFY')
          : bridge.onFailed(responseCodes.RES_FROZEN_VERIFY, '密码错误'),
    },
  });
  Object.assign(gx.ChannelManager, { channelName });
  server.intercept('GetLoginCheck', altered({ isSDKAccountLogin: true }));
}

test('a host that never answers is asked again only when the buttons have been released', async () => {
  const player = server.game.players.add();
  const asked = vi.fn();
  useHost({
    codes: responseCodes,
    isType: (type) => type === 'ANDROID',
    operations: { thirdSdkAccountLogin: asked, wxLogin: asked },
  });
  server.intercept('GetLoginCheck', altered({ isSDKAccountLogin: true, isWeChatLogin: true }));
  await openLogin();
  // Taps two ways in every half second and returns the number of requests since the test began,
  // not since this call.
  const tapOften = async (seconds: number) => {
    for (let time = 0; time < seconds; time += 0.5) {
      for (const way of ['快速登录', '微信登录', '快速登录']) game.tap(way);
      await game.step(0.5);
    }
    return asked.mock.calls.length;
  };
  // Eighteen rounds of taps lead to one request, so the buttons stay locked for more than 8.5
  // seconds.
  expect(await tapOften(9)).toBe(1);
  expect(await tapOften(9)).toBe(2);
  await game.step(6);
  // The player comes back from the app that was to log them in.
  expect(await tapOften(1)).toBe(3);
  bus.emits(GAME_SHOW);
  // Coming back to the game shortens the lock. The fourth request goes out at most 8 seconds after
  // the third, sooner than in the first round.
  expect(await tapOften(2.5)).toBe(3);
  expect(await tapOften(5)).toBe(4);
  await game.step(20);
  const accessToken = server.tokenOf(player);
  // Releasing the buttons doesn't cancel what was asked, so even an answer this late logs the
  // player in.
  bridge.onSuccess(responseCodes.RES_THIRD_SDK_ACCOUNT_LOGIN, JSON.stringify({ accessToken }));
  expect(await enters()).toBe(player.name);
});

test('some stores require the player to agree to the privacy policy, once', async () => {
  useStore('my-vivo-2');
  await openLogin();
  game.tap('快速登录');
  await game.see('请先勾选同意隐私政策');
  game.tap('我已阅读并同意');
  game.tap('快速登录');
  await enters();
  await logOut();
  // The box isn't ticked by hand this time, so the login works only because the consent was
  // stored.
  game.tap('快速登录');
  await enters();
});

test('the privacy policy is a book of 14 pages', async () => {
  useStore('my-vivo-2');
  await openLogin();
  await game.press('隐私政策');
  const page = () => game.texts('UserPrivacyPop').find((text) => text.endsWith('/14'));
  const bodies = new Set<string>();
  // Going back from the first page must change nothing, and neither must the last press in the
  // loop, which goes forward from page 14.
  await game.press('上一页', 0.1);
  for (let number = 1; number <= 14; number++) {
    expect(page()).toBe(`${number}/14`);
    bodies.add(game.find('UserPrivacyPop')!.getScript<UserPrivacyPop>()!.content.string);
    await game.press('下一页', 0.1);
  }
  expect([bodies.size, page()]).toEqual([14, '14/14']);
  await game.press('上一页', 0.1);
  expect(page()).toBe('13/14');
});

test('the owner of a frozen account is verified by the password', async () => {
  useStore();
  await openLogin();
  bridge.onIsFrozen();
  await game.step(1);
  // The mocked host would answer an empty password with '密码错误', so the other message shows that
  // the form stops it before the host is asked.
  for (const [password, answer] of [
    ['', '请输入密码'],
    ['wrong', '密码错误'],
  ] as const) {
    write({ '6-12位': password });
    game.tap('登录');
    await game.see(answer);
  }
  write({ '6-12位': 'secret' });
  game.tap('登录');
  await enters();
});

test('a page token is kept through a network failure, and forgotten once the server has refused it', async () => {
  game.world.secrets.setItem('fishtoken', 'expired');
  await openLogin();
  // A failed login can leave dialogs open, and they are confirmed until none is left, so that the
  // next tap reaches the button.
  const fail = async () => {
    await game.press('开始游戏', 2);
    while (game.find('ToastDialogPop')) await game.press('确认');
  };
  server.intercept('GetUserStatusNew', () => 'offline');
  await fail();
  expect(game.world.secrets.getItem('fishtoken')).toBe('expired');
  server.intercept('GetUserStatusNew');
  // This time the server itself refuses the token. The press after it succeeds because the token
  // is no longer used.
  await fail();
  await game.press('开始游戏');
  expect(await enters()).toBeTruthy();
});

// Edition 12345 falls back to the logo of 10000. The Meizu layout needs both edition 10001 and a
// channel whose name contains 'meizu', so 'meizu_2' counts, while edition 10000 on 'meizu' doesn't
// get it.
test.each([
  [10002, 'normal', 'logo-10002', false],
  [12345, 'normal', 'logo-10000', false],
  [10000, 'meizu', 'logo-10000', false],
  [10001, 'normal', 'logo-10001', false],
  [10001, 'meizu_2', 'logo-10001', true],
])('edition %i on the channel %s has %s', async (gameId, channelName, logo, isMeizu) => {
  CCGlobal.appInfo!.gameId = gameId;
  Object.assign(gx.ChannelManager, { channelName });
  server.intercept('GetLoginCheck', altered({ isSDKAccountLogin: true }));
  await openLogin();
  const shown = stage.scene!.getComponentsBelow(LivingPicture).map(({ picture }) => picture);
  expect(shown.filter((picture) => picture.startsWith('logo'))).toEqual([logo]);
  expect([Boolean(game.find('animSLLCQMeizu')), game.texts().includes('魅族账号登录')]).toEqual([
    isMeizu,
    isMeizu,
  ]);
});

/*
 * Tests the bank card form against a local server, first alone and then as part of a purchase in
 * the shop. The form's tests record requests and callbacks in one `log`, which shows what was
 * sent, how often and how it ended. The last test loses the payment's response and expects the
 * order's status to settle the matter.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { EditBox } from '#engine';
import { CCGlobal, Popup } from '#framework';
import { after } from '../../../test/local-server.ts';
import type { Game } from '../../../test/play.ts';
import { arriveInLobby, expectInSync, watchAwards } from '../../../test/session.ts';
import { openHost } from '../host/open.ts';
import type { JoinPayPop } from './JoinPayPop.tsx';

/**
 * The keys are the names of the form's fields, by which `fillIn` finds them.
 */
const PAYER = {
  payerName: '张三',
  identityNumber: '11010119900101001X',
  cardNumber: '6222020200001234567',
  mobile: '13800000000',
};

async function openForm() {
  const session = await arriveInLobby();
  const { game, server } = session;
  const log: string[] = [];
  for (const key of ['joinCreateOrder', 'joinPay'] as const) {
    // The delayed answer leaves the request pending, so a test can tap again in the meantime.
    server.intercept(key, (answer) => {
      log.push(key);
      return after(0.5, answer);
    });
  }
  const info = { payMethod: 'test', brand: 'local', platform: 'WAP' };
  Popup('JoinPayPop').show((pop) =>
    pop.init(
      'coins-6',
      info,
      () => log.push('paid'),
      () => log.push('failed'),
    ),
  );
  await game.see('获取验证码');
  return { ...session, log, fill: (entries: Record<string, string>) => fillIn(game, entries) };
}

function fillIn(game: Game, entries: Record<string, string>) {
  for (const [name, entry] of Object.entries(entries)) game.find(name)!.getComponent(EditBox)!.string = entry;
}

test('wrong entries and an unencrypted connection stop the form before any request', async () => {
  const { game, log, fill } = await openForm();
  // Each case spoils a valid set of entries. The first spoils two and expects the message for the
  // name, which is checked first. The last has 12 digits, one too many.
  for (const [entries, message] of [
    [{ payerName: '', mobile: '' }, '请填写姓名'],
    [{ identityNumber: '' }, '请填写身份证号'],
    [{ cardNumber: '' }, '请填写银行卡号'],
    [{ mobile: '' }, '请填写手机号'],
    [{ mobile: '23800000000' }, '请填写正确的手机号'],
    [{ mobile: '138000000000' }, '请填写正确的手机号'],
  ] as const) {
    fill({ ...PAYER, ...entries });
    await game.press('获取验证码', 0);
    await game.see(message);
    // Gives the message time to disappear: the last two cases expect the same text, and the second
    // must not be satisfied by the first one's.
    await game.step(4);
  }
  const servers = CCGlobal.HTTPURL;
  // `HTTPURL` is shared with other tests. It is replaced rather than changed, so putting the old
  // object back is enough.
  onTestFinished(() => {
    CCGlobal.HTTPURL = servers;
  });
  // Neither https nor a loopback host, so `isPlatformSecure` refuses it although all entries are
  // valid.
  CCGlobal.HTTPURL = { ...servers, platformUrl: 'http://pay.example' };
  fill(PAYER);
  await game.press('获取验证码', 0);
  await game.see('当前连接不安全，无法使用银行卡支付');
  await game.press('支付', 0);
  await game.see('验证码校验失败，请稍后重试');
  await game.press('JoinPayPop/close', 0);
  await game.see('放弃支付');
  // The only entry comes from closing the form, which proves that no request went out.
  expect(log).toEqual(['failed']);
});

test.each([
  ['the right code pays once', true, 'paid', 60_000],
  ['a wrong code ends the form', false, 'failed', 0],
])('%s, whatever is tapped meanwhile', async (_, isRight, end, coins) => {
  const { game, server, player, log, fill } = await openForm();
  const before = player.coins;
  fill(PAYER);
  await game.press('获取验证码', 0);
  await game.see('60s');
  // Outlasts the 60 seconds of the countdown, after which the button offers a new code again.
  await game.step(61);
  await game.see('获取验证码');
  fill({ smsCode: isRight ? server.codes[PAYER.mobile]! : '1' });
  const form = game.find('JoinPayPop')!.getScript<JoinPayPop>()!;
  // The first call sets the state to `paying`. The second call and the attempt to close must then
  // do nothing, or the log would show another `joinPay` or an early `failed`.
  form.onPay();
  form.onPay();
  form.onGameBack();
  await game.see(isRight ? '支付完成' : '验证码错误');
  await game.step(1);
  expect([log, player.coins - before, game.find('JoinPayPop')]).toEqual([
    ['joinCreateOrder', 'joinPay', end],
    coins,
    undefined,
  ]);
  // The pattern matches any one of the payer's entries, so a single leaked value fails the test.
  expect(server.archive).not.toMatch(new RegExp(Object.values(PAYER).join('|')));
});

test.each([
  ['made', true],
  ['not made', false],
])('after a lost response the order tells that the payment was %s', async (_, isMade) => {
  vi.stubGlobal('jd', {});
  onTestFinished(() => void vi.unstubAllGlobals());
  const session = await arriveInLobby({ as: 'veteran' });
  const { game, server } = session;
  openHost({ ip: '' });
  // Calling `answer` lets the server carry out the payment although the client sees a timeout.
  // Without the call, nothing is paid, and the client can't tell the difference.
  server.intercept('joinPay', (answer) => {
    if (isMade) answer();
    return 'timeout';
  });
  Popup('ShopPop').show();
  await game.press('金币');
  await game.press('￥6');
  await game.see('获取验证码');
  fillIn(game, PAYER);
  await game.press('获取验证码');
  fillIn(game, { smsCode: server.codes[PAYER.mobile]! });
  await game.press('支付', 0);
  if (isMade) await watchAwards(session);
  else await game.see('继续支付');
  // Leaves time for a late popup: a payment that was made must not be followed by an offer to pay
  // again.
  await game.step(10);
  expect(game.texts().includes('继续支付')).toBe(!isMade);
  expectInSync(session);
});

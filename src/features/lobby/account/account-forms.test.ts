/*
 * Plays through the account dialogs of the lobby in a running game with a test server behind it.
 * Each test enters the lobby, fills a form by popup name, presses a button by its caption and
 * waits for the toast. Afterwards it compares what the client shows with what the server has
 * stored. Some tests depend on a form keeping its earlier text, so the order of the fills matters.
 */
import { md5 } from 'js-md5';
import { expect, test, vi } from 'vitest';
import { world } from '#engine';
import { gx, Popup } from '#framework';
import { signatureOf } from '#server/features/celebrities.feature.ts';
import { matchesHash } from '#server/kit/passwords.ts';
import { receiverOf } from '#server/kit/prize-records.ts';
import { fillForm } from '../../../../test/forms.ts';
import { arriveInLobby, expectInSync } from '../../../../test/session.ts';

const PHONE = '13800138000';

test('the receiver form checks the rows that it shows, and can be sent again after a refusal', async () => {
  const { game, server, player } = await arriveInLobby();
  const [saved, closed] = [vi.fn(), vi.fn()];
  // Both spies serve both openings of the form, so their calls add up over the test.
  const open = async (phoneOnly: boolean) => {
    Popup('ChangeUserAddr').show((form) => form.onUpdateUserInfo(saved).init(phoneOnly), closed);
    await game.step(1);
  };
  const send = async (...texts: string[]) => {
    fillForm(game, 'ChangeUserAddr', ...texts);
    await game.press('确定', 0.1);
  };
  await open(false);
  // Each round gets one row further, so the toast also proves the order of the checks: name, then
  // phone, then address. The third phone number has eleven digits like the valid one, but starts
  // with 2.
  for (const [texts, toast] of [
    [[''], '请填写姓名'],
    [['阿海'], '请填写手机号'],
    [['阿海', '23800138000'], '请填写正确的手机号'],
    [['阿海', PHONE], '请填写收货地址'],
  ] as const) {
    await send(...texts);
    await game.see(toast);
  }
  // The first intercept makes the server refuse; the call without a handler further down brings
  // back the normal answer.
  server.intercept('SdkUpateUserInfo', () => 'timeout');
  await send('阿海', PHONE, '海港路1号');
  await game.see('您的账号因存在异常无法兑奖，请尽快联系客服哦');
  expect(saved).not.toHaveBeenCalled();
  server.intercept('SdkUpateUserInfo');
  // Nothing is typed again, so this passes only if the form kept its rows after the refusal.
  await send();
  await game.until(() => closed.mock.calls.length);

  await open(true);
  // With only the phone row shown, the first text goes to the phone instead of the name.
  await send('13900139000');
  await game.until(() => closed.mock.calls.length === 2);
  expect(closed.mock.calls).toEqual([['true'], ['true']]);
  // The callback reports the hidden rows as empty strings, yet the server must keep the name and
  // address from the first round.
  expect(saved).toHaveBeenLastCalledWith({ name: '', phone: '13900139000', address: '' });
  expect(receiverOf(player)).toMatchObject({ name: '阿海', phone: '13900139000', address: '海港路1号' });
});

test('a signature can be edited once a day', async () => {
  const { game, player } = await arriveInLobby();
  // Both rounds run on the same day, so the second is refused and the first signature must remain
  // stored.
  for (const [signature, toast] of [
    ['乘风破浪', '修改个性签名成功'],
    ['满载而归', '每日只能编辑一次'],
  ] as const) {
    Popup('PersonalityMessagePop').show();
    await game.step(1);
    fillForm(game, 'PersonalityMessagePop', signature);
    await game.press('确定');
    await game.see(toast);
  }
  expect(signatureOf(player).message).toBe('乘风破浪');
});

test('a visitor who has bound a phone from the bag is no longer offered to bind one', async () => {
  const session = await arriveInLobby();
  const { game, server, player, account } = session;
  gx.ChannelManager.isYKLogin = true;
  Popup('BagPop').show();
  await game.press('绑定账号');
  fillForm(game, 'PhoneRegisterPop', PHONE);
  await game.press('获取验证码');
  // The form is filled a second time because the server has a code for this phone only after it
  // was requested.
  fillForm(game, 'PhoneRegisterPop', PHONE, 'secret1', server.codes[PHONE]!, '246810');
  await game.press('注册');
  await game.see('绑定成功');
  await game.closePopups();
  expect([player.account?.phone, account.isVisitor]).toEqual([PHONE, false]);
  expect(game.texts()).not.toContain('账号升级');
});

test('the wait for a new code survives reopening, and binding a phone pays its award', async () => {
  const session = await arriveInLobby();
  const { game, server, player, account } = session;
  const jewels = account.jewels;
  await game.press('账号升级');
  fillForm(game, 'PhoneBindPop', PHONE);
  await game.press('获取验证码');
  await game.closePopups();
  // Seventeen seconds after the request, the reopened dialog must show 40s to 42s. A countdown
  // that began again on opening would show more.
  await game.step(17);
  await game.press('账号升级');
  expect(game.texts('PhoneBindPop')).toContainEqual(expect.stringMatching(/^4[012]s$/));
  expect(game.texts('PhoneBindPop')).not.toContain('获取验证码');

  // The code "1" is wrong on purpose. The next fill gives only the phone and the right code, so
  // the two passwords must survive the refusal.
  fillForm(game, 'PhoneBindPop', PHONE, '1', 'secret1', '246810');
  await game.press('bind');
  await game.see('验证码错误');
  fillForm(game, 'PhoneBindPop', PHONE, server.codes[PHONE]!);
  await game.press('bind');
  await game.closePopups();
  await game.see('账号升级成功');
  // The server hashes the digest that it receives, here md5 of the phone followed by the password,
  // so the test has to build the same digest before comparing.
  expect(matchesHash(md5(`${PHONE}secret1`), player.account!.password)).toBe(true);
  expect(matchesHash(md5(`${PHONE}246810`), player.account!.superPassword)).toBe(true);
  // The award is 20 jewels on top of the amount read before the dialog was opened.
  expect([account.isVisitor, account.canBindPhone, account.jewels]).toEqual([false, false, jewels + 20]);
  expect(world.storage.getItem('LAST_LOGIN_ISVISITOR')).toBe('0');
  expectInSync(session);
});

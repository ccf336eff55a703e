/*
 * Plays prize claims, a code redemption and a locked phone credit offer through a game session,
 * and checks what the player would see. Each test starts its own session, presses buttons by their
 * text, and then reads the texts or the popups that are open. The first one also moves the
 * server's clock to reach the later states of a prize.
 */
import { expect, test, vi } from 'vitest';
import { world } from '#engine';
import { gx, Popup } from '#framework';
import { recordPrize } from '#server/kit/prize-records.ts';
import { WELCOME_CODE } from '#server/tables/redeem-codes.ts';
import { PRIZE_TYPES } from '#src/platform/prize-types.ts';
import { PHONE, saveReceiver } from '../../../../test/prizes.ts';
import { arriveInLobby, arriveInRoom, expectInSync } from '../../../../test/session.ts';

test('a won prize is claimed, audited and sent, and its record is removed after 15 days', async () => {
  const session = await arriveInLobby();
  const { game, server, player } = session;
  // Only this prize belongs to send log 7, so the filtered list has to leave out the one recorded
  // next.
  recordPrize(server.game, player, { name: '拍照手机', type: PRIZE_TYPES.goods, sendLogId: 7 });
  recordPrize(server.game, player, { name: '10元话费', type: PRIZE_TYPES.phoneCredit });
  // Closes what is open and shows the records anew, so that each call reads a list loaded after
  // the latest change.
  const openRecords = async () => {
    await game.closePopups();
    Popup('RecordAward').show((pop) => pop.setSendId(7));
    await game.step(1);
    return game.texts('RecordAward');
  };
  expect(await openRecords()).not.toContain('10元话费');
  await game.press('待领取');
  await saveReceiver(session);
  await game.see('审核中');
  await game.see(PHONE);

  server.advanceDays(1);
  await openRecords();
  // Replaces the real copying, so the test can read the text without touching a clipboard.
  const copy = vi.spyOn(world, 'copyText').mockReturnValue();
  await game.press('查询');
  await game.press('复制');
  expect(copy).toHaveBeenCalledWith(expect.stringContaining('收件人：张三，'));

  // Together with the day above this makes 15, and the record must be gone.
  server.advanceDays(14);
  expect(await openRecords()).toContain('您当前还没有领取记录');
});

test('a redeem code shows its awards in their units, and closes the form', async () => {
  const session = await arriveInLobby();
  const { game } = session;
  // Does nothing until the popup's callback, which can reach the code box, puts the real function
  // here.
  let type = (_code: string) => {};
  Popup('ChangeAwardPop').show((pop) => {
    type = (code) => Object.assign(pop.code, { string: code });
  });
  // The box is still empty, so this press must give only the hint.
  await game.press('领取');
  expect(game.texts()).toContain('请填写兑换码');
  type(WELCOME_CODE);
  await game.press('领取', 2);
  expect(game.texts('AwardTipsPop')).toEqual(expect.arrayContaining(['X8888', 'X0.5']));
  await game.until(() => !game.find('ChangeAwardPop'));
  expectInSync(session);
});

test('a locked way to earn phone credit shows its requirement, and closes the shop below it', async () => {
  const { game } = await arriveInRoom(1);
  Popup('ExchangeShopPop').show((shop) => shop.setFirstSate());
  await game.press('免费领30元');
  await game.press('前去打鱼');
  expect(game.texts()).toContain('解锁50级炮可参与');
  expect([game.find('ExchangeShopPop'), gx.SceneManager.autoOpenLayer]).toEqual([undefined, undefined]);
});

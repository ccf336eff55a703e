/*
 * Tests what the player sees after a payment succeeds, is cancelled or fails, and which callback
 * follows. The tests call `showChargeTips` and `showChargeCancelOrFail` through `gx.PopupManager`,
 * advance the game's time and compare `ends`, where the callbacks and a sample event record
 * themselves in order.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Node, stage } from '#engine';
import { CLOSE, gx, MiddleWare, Popup } from '#framework';
import { haveAccount } from '../../../test/account.ts';
import { play } from '../../../test/play.ts';
import type { MallProduct } from './goods.ts';

const coins = { awardsType: 2, awardsNum: 500, awardsName: '金币', awardsImage: 'coin', propId: 2 };
/**
 * Without a `propId`, and shown as a percentage: 25 becomes `+2.5%`. The phone credit below is
 * also counted in tenths, so 15 becomes `X1.5`.
 */
const rise = { ...coins, awardsNum: 25, awardsName: '掉落概率', propId: undefined };
const credit = { ...coins, awardsType: 10, awardsNum: 15, awardsName: '话费', propId: 3 };
const goods: MallProduct = { bizId: 'G1', name: '金币礼包', price: 6, awardsList: [coins] };

let game: Awaited<ReturnType<typeof play>>;
let ends: string[];
const paid = () => ends.push('paid');
const failed = () => ends.push('failed');

beforeEach(async () => {
  for (const method of ['warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  game = await play();
  stage.showScene(new Node('HomeScene'));
  ends = [];
});

// The double time gives (500 + 100) × 2 = 1200. A corner text that isn't a number cancels the
// bonus, which leaves 500. At VIP level 8 a price of 6 adds 6 × 500 = 3000 coins, or 6 diamonds if
// the name contains `钻石赠送`.
test.each<[string, Partial<MallProduct>, number, string[]]>([
  ['goods', {}, 0, ['X500']],
  ['different awards', { awardsList: [rise, credit] }, 0, ['+2.5%', 'X1.5']],
  ['a bonus in a double time', { amount: '100', cornerDesc: 20, activityType: 1 }, 0, ['X1200']],
  ['a bonus without a corner', { amount: 100, cornerDesc: '热卖' }, 0, ['X500']],
  ['coins for a VIP', {}, 8, ['X500', 'X3000']],
  ['diamonds for a VIP', { name: '60钻石赠送3000金币' }, 8, ['X500', 'X6']],
])('a payment shows %s', async (_, more, vipLevel, shown) => {
  haveAccount({ vipLevel });
  gx.PopupManager.showChargeTips({ ...goods, ...more }, paid);
  await game.step(1);
  expect(game.texts().filter((text) => /^[X+]/.test(text))).toEqual(shown);
  expect(game.texts().includes('VIP专享加赠已到账')).toBe(vipLevel > 0);
  // The callback has to wait until the awards have gone. Nothing is tapped, so they must close by
  // themselves during the next step.
  expect(ends).toEqual([]);
  await game.step(4);
  expect(ends).toEqual(['paid']);
});

// Events run only after an award popup that ended in the usual way. A scene change, an empty list
// and `dontShowAward` all lead straight to the callback.
test.each<[string, Partial<MallProduct>, () => void, string[]]>([
  ['its award list closes', {}, () => game.find('AwardTipsPop')?.emits(CLOSE), ['event', 'paid']],
  ['the scene changes', {}, () => Popup.getScript().clearPopups(), ['paid']],
  ['there is nothing to show', { awardsList: [] }, () => {}, ['paid']],
  ['the caller shows the awards itself', { dontShowAward: true }, () => {}, ['paid']],
])('a payment completes, including event bonuses, when %s', async (_, more, leave, eventLog) => {
  const account = haveAccount();
  const handler = new MiddleWare<[MallProduct, number]>();
  // With no server time to be had, `runEvents` must fall back on the account's timestamp.
  handler.use((_goods, now, next) => {
    ends.push(now === account.serverTimestamp ? 'event' : 'wrong time');
    next();
  });
  Object.assign(account, { chargeHandler: { handler, initChargeHandler() {} } });
  // The server time is unavailable.
  gx.PopupManager.showChargeTips({ ...goods, ...more }, paid);
  await game.step(0.2);
  leave();
  // Together with the step before, this outlasts the 500 ms that `dontShowAward` waits.
  await game.step(1);
  expect(ends).toEqual(eventLog);
});

test('a cancelled payment can be retried, and calls back once', async () => {
  haveAccount();
  // A reason containing `取消` opens the popup for a cancelled payment. Its retry passes on the same
  // callbacks, so only the refusal of the second popup may reach `failed`.
  gx.PopupManager.showChargeCancelOrFail('用户取消', goods, paid, failed);
  await game.until(() => game.texts().includes('重新支付'));
  game.tap('重新支付');
  // The new payment fails, since there is no network.
  await game.until(() => game.texts().includes('再看一下'));
  game.tap('再看一下');
  await game.step(1);
  expect(ends).toEqual(['failed']);
});

// The first reason is one of `LIMITS`: it appears as a toast and `failed` runs at once, with no
// popup. The empty reason opens the popup, and clearing that counts as not paying again.
test.each<[string, string, () => void]>([
  ['there is no use in it', '首充礼包只能购买一次', () => {}],
  ['the scene changes', '', () => Popup.getScript().clearPopups()],
])('an unsuccessful payment calls back when %s', async (_, reason, leave) => {
  haveAccount();
  gx.PopupManager.showChargeCancelOrFail(reason, goods, paid, failed);
  await game.step(0.5);
  leave();
  await game.step(0.1);
  expect([ends, game.find('ChargeTipsPop')]).toEqual([['failed'], undefined]);
  expect(game.texts()).toEqual(reason ? [reason] : []);
});

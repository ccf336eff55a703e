/*
 * Tests the drop rules by themselves, then the display chain in a lobby session with the local
 * server. The tables check plain results, while the session tests check the order of the displays,
 * their agreement with what the server granted, and that the chain still ends when it is
 * disturbed.
 */
import { expect, test, vi } from 'vitest';
import { bus, Sprite } from '#engine';
import { Popup } from '#framework';
import type { MallProduct } from '#platform';
import { richManOf } from '#server/features/rich-man.feature.ts';
import { scratchCardsOf } from '#server/features/scratch-cards.feature.ts';
import { envelope } from '../../../../test/local-server.ts';
import { arriveInLobby, expectInSync, payOrder } from '../../../../test/session.ts';
import { addPayment, progressBefore, wordForPrice } from './drop-rules.ts';
import { CHARGE_PROGRESS_CHANGE } from './events.ts';

// The maximum is exclusive, so 50 falls into the open band. There 230 / 50 is 4.6, which is cut to
// 4 words.
test.each([
  [9, undefined],
  [10, { propId: 1, propNum: 1 }],
  [50, { propId: 2, propNum: 1 }],
  [230, { propId: 2, propNum: 4 }],
])('the word for %d yuan', (price, word) => {
  const bands = [
    { wordTag: 1, rechargeMoneyMin: 10, rechargeMoneyMax: 50 },
    { wordTag: 2, rechargeMoneyMin: 50, rechargeMoneyMax: -1 },
  ];
  expect(wordForPrice(bands, price)).toEqual(word);
});

// Each row is also run backwards. Paying 120 from 40 makes 160, or 3 steps and 10 left; back
// again, 10 - 120 = -110 wraps to 40. This recovers the start because it is below one step.
test.each([
  [40, 30, 1, 20],
  [40, 120, 3, 10],
  [0, 100, 2, 0],
  [40, 5, 0, 45],
  [49.9, 0.1, 1, 0],
])('from %d yuan, paying %d completes %d steps of 50 and leaves %d', (before, price, count, rest) => {
  expect(addPayment(before, price, 50)).toEqual({ count, rest });
  expect(progressBefore(rest, price, 50)).toBe(before);
});

test('a payment shows its word, its cards and its rich-man coin, as the server has granted them', async () => {
  const session = await arriveInLobby();
  const { game, server, player } = session;
  const richMan = richManOf(player, server.now);
  // With 40 already paid, the purchase of 30 completes a step of 50 and leaves the 20 expected
  // below.
  richMan.paid = 40;
  const progress = vi.fn();
  bus.on(CHARGE_PROGRESS_CHANGE, ({ detail }) => progress(detail));
  Popup('ShopPop').show();
  await game.press('金币');
  await game.press('￥30', 0);
  await payOrder(session);
  await game.until(() => game.find('SpringFestiveAnim'));
  await game.see('中级');
  expect(game.find('SpringFestiveAnim')).toBeUndefined();
  // The rich-man step mustn't have reported yet while the card's tip is showing, which proves that
  // the steps wait for each other.
  expect(progress).not.toHaveBeenCalled();
  const sprites = () => game.find('AwardTipsPop')?.getComponentsBelow(Sprite) ?? [];
  await game.until(() => sprites().some(({ picture }) => picture === 'rich_man_coin'));
  await game.step(1);
  expect(game.texts('AwardTipsPop')).toContain('X1');
  expect(progress.mock.calls).toEqual([[{ curProgress: 20, userCoin: 1 }]]);
  await game.closePopups();
  expect([player.count('wordDong'), scratchCardsOf(player).counts.medium, richMan.coins]).toEqual([1, 1, 1]);
  expectInSync(session);
});

// At 0 the popups are cleared as soon as the chain starts; at 0.5 the word has had half a second.
// The refused request covers the rich-man step's failure path.
test.each([0, 0.5])(
  'the chain ends once despite a refusal, and a scene change %d s into the word',
  async (seconds) => {
    const session = await arriveInLobby();
    const { account, server } = session;
    server.intercept('GetActivityInfo', () => envelope({ code: 500, message: '活动已关闭' }));
    const done = vi.fn();
    account.chargeHandler!.handler!.start({ price: 120 } as MallProduct, account.serverTimestamp, done);
    if (seconds) await session.game.step(seconds);
    Popup.getScript().clearPopups();
    await session.game.closePopups();
    expect(done).toHaveBeenCalledOnce();
  },
);

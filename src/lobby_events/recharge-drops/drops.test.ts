/*
 * Checks what follows a payment: first the arithmetic of words and progress on its own, then the
 * chain of animations in a running game against a local server. The chain tests share
 * `startChain`, which skips the shop and starts the handler directly. They check the order of the
 * steps and that the final callback comes exactly once.
 */
import { expect, test, vi } from 'vitest';
import { bus } from '#engine';
import { Popup } from '#framework';
import type { MallProduct } from '#platform';
import { scratchCardsOf } from '#server/features/scratch-cards.feature.ts';
import { envelope } from '../../../test/local-server.ts';
import { arriveInLobby, expectInSync, payOrder, type Session } from '../../../test/session.ts';
import { addPayment, progressBefore, wordForPrice } from './drop-rules.ts';
import { CHARGE_PROGRESS_CHANGE } from './events.ts';

// A band includes its minimum but not its maximum, so 50 yuan already earns the second word. The
// maximum of -1 sets no limit: 230 yuan still match, and give 4 words because 50 fits in four
// times.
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

// For example, 40 + 120 = 160 completes three steps of 50 and leaves 10. `progressBefore` must
// lead from that 10 back to 40.
test.each([
  [40, 30, 1, 20],
  [40, 120, 3, 10],
  [0, 100, 2, 0],
  [40, 5, 0, 45],
  [49.9, 0.1, 1, 0],
])('from %d yuan, paying %d completes %d steps of 50 and leaves %d', (before, price, count, rest) => {
  expect(addPayment(before, price, 50)).toEqual({ count, rest });
  // `toBe` allows no rounding error, and it tells 0 from -0.
  expect(progressBefore(rest, price, 50)).toBe(before);
});

test('a payment shows its word and then its cards, and ends with what the server has granted', async () => {
  const session = await arriveInLobby();
  const { game, player } = session;
  Popup('ShopPop').show();
  await game.press('金币');
  await game.press('￥30', 0);
  await payOrder(session);
  await game.until(() => game.find('SpringFestiveAnim'));
  await game.see('中级');
  // The word must be gone once the cards are visible, since the steps run one after another.
  expect(game.find('SpringFestiveAnim')).toBeUndefined();
  await game.closePopups();
  expect([player.count('wordDong'), scratchCardsOf(player).counts.medium]).toEqual([1, 1]);
  expectInSync(session);
});

/** Starts a chain of all three steps for 120 yuan, and gives its final callback. */
async function startChain(
  { game, account, server }: Session,
  richManInfo: () => ReturnType<typeof envelope>,
) {
  account.richManActivityId = 77;
  account.chargeHandler!.initChargeHandler();
  await game.step(1);
  server.intercept('GetActivityInfo', richManInfo);
  const done = vi.fn();
  // No order is paid here, so the product needs only its price.
  account.chargeHandler!.handler!.start({ price: 120 } as MallProduct, account.serverTimestamp, done);
  return done;
}

test('the rich-man coins come last, worked out from the progress after the payment', async () => {
  const session = await arriveInLobby();
  const { game } = session;
  const progress = vi.fn();
  bus.on(CHARGE_PROGRESS_CHANGE, ({ detail }) => progress(detail));
  // The progress of 10 already includes the payment. Before the 120 yuan it was 40, so three steps
  // of 50 were completed, which is the X3 below.
  const info = { endTime: '2099-01-01', userRechargeProgress: 10, dropRichCoinRecharge: 50, userCoin: 7 };
  const done = await startChain(session, () => envelope({ code: 200, data: info }));
  await game.see('X4');
  await game.see('X3');
  expect(progress.mock.calls).toEqual([[{ curProgress: 10, userCoin: 7 }]]);
  // The coins are still on view, and the chain ends only after they have been closed.
  expect(done).not.toHaveBeenCalled();
  await game.closePopups();
  expect(done).toHaveBeenCalledOnce();
});

// With 0 the popups are cleared at once, with 0.5 while the word is still playing.
test.each([0, 0.5])(
  'the chain ends once despite a refusal, and a scene change %d s into the word',
  async (seconds) => {
    const session = await arriveInLobby();
    const done = await startChain(session, () => envelope({ code: 500, message: '活动已关闭' }));
    if (seconds) await session.game.step(seconds);
    Popup.getScript().clearPopups();
    await session.game.closePopups();
    expect(done).toHaveBeenCalledOnce();
  },
);

/*
 * Checks when winnings credited late are still added, using coins, jewels and item 11.
 */
import { expect, test } from 'vitest';
import { arriveInLobby } from '../../../test/session.ts';
import { PendingCredit } from './pending-credit.ts';
import { COIN, JEWEL } from './props-config.ts';

test('a pending credit adds only what no total has included since', async () => {
  const { account } = await arriveInLobby();
  const setTotals = (coins: number, locks: number) => {
    account.onPropertyChange({ propertys: [{ propertyType: 1, value: coins }] });
    account.onPropsChange([{ propId: 11, propNum: locks }]);
  };
  const counts = () => [account.coins, account.jewels, account.propsConfig.getPropById(11).propNum];
  const gains = [COIN, JEWEL, 11].map((propId) => ({ propId, propNum: 10 }));
  setTotals(100, 1);
  account.jewels = 5;

  // All three remember the same totals, received before any payment.
  const [first, second, third] = [new PendingCredit(), new PendingCredit(), new PendingCredit()];
  first.pay(gains);
  second.pay(gains);
  // Both credits add 10 to each count, as paying one doesn't count as a new total for the other.
  expect(counts()).toEqual([120, 25, 21]);

  // An unchanged total counts too: shots may have cost just what was won.
  setTotals(120, 31);
  third.pay(gains);
  // Only jewels had no new total, so only they grow, from 25 to 35.
  expect(counts()).toEqual([120, 35, 31]);
});

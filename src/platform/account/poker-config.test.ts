/*
 * Loads card counts from a local server and checks the exchange and full-set rules, first on whole
 * replies and then on single added cards.
 */
import { expect, test } from 'vitest';
import { haveAccount } from '../../../test/account.ts';
import { envelope, LocalServer } from '../../../test/local-server.ts';
import { play } from '../../../test/play.ts';

test('cards of one colour can be exchanged', async () => {
  const server = new LocalServer();
  const game = await play({ servers: server });
  const { pokerConfig: cards } = haveAccount();
  const have = async (counts: object | null) => {
    server.intercept('GetPokerUserInfo', () => envelope({ code: 200, data: counts }));
    // Without this, the wait below would end at once on the previous counts.
    cards.data = undefined;
    cards.refreshData();
    await game.until(() => cards.data);
    return [cards.judgePokerCanExchange(), cards.judgePokerIsFull()];
  };
  expect([cards.judgePokerCanExchange(), cards.judgePokerIsFull()]).toEqual([false, false]);
  expect(await have(null)).toEqual([false, false]);
  expect(cards.data).toHaveLength(5);
  expect(await have({ spades: 1, hearts: 1 })).toEqual([true, false]);
  // Spades lack hearts and clubs lack diamonds; the king makes no pair.
  expect(await have({ spades: 1, clubs: 2, king: 1 })).toEqual([false, false]);
  // Each of the two calls fills one missing suit, so the set is full only after the second.
  cards.setPokerPropNumById(38, 1);
  expect(cards.judgePokerCanExchange()).toBe(true);
  cards.setPokerPropNumById(36, 1);
  expect(cards.judgePokerIsFull()).toBe(true);
});

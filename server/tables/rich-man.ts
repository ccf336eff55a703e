import type { PrizeTier } from '../kit/leaderboard.ts';
import type { Items } from '../kit/player.ts';

/** A prize of one item, and its weight in the draw. */
type Prize = [item: Items, weight: number];

export interface RichManLevel {
  /** Rich-man coins per game. */
  cost: number;
  /** Ranking points per game. */
  score: number;
  /** Ten prizes, the best one last: every board shows that one. */
  prizes: Prize[];
}

const prizes = (times: number, best: Items): Prize[] => [
  [{ coin: 500 * times }, 300],
  [{ coin: 1000 * times }, 220],
  [{ coin: 2000 * times }, 100],
  [{ locate: times }, 100],
  [{ freeze: times }, 100],
  [{ jewel: 2 * times }, 100],
  [{ crazy: times }, 40],
  [{ cardHF: times }, 22],
  [{ coin: 10_000 * times }, 15],
  [best, 3],
];

export const richMan = {
  /** The coins of the free claim, once a round. */
  freeCoins: 3,
  yuanPerCoin: 50,
  /** Game coins fired per rich-man coin. */
  firedPerCoin: 300_000,
  /** How many prizes a game may land on before its bomb. */
  prizesPerGame: [2, 3, 4],
  levels: [
    { cost: 1, score: 10, prizes: prizes(1, { warhead1: 1 }) },
    { cost: 3, score: 35, prizes: prizes(3, { warhead2: 1 }) },
    { cost: 10, score: 120, prizes: prizes(10, { warhead3: 1 }) },
  ] satisfies RichManLevel[],
  /** About what the best seeded player scores in a day. */
  topScore: 400,
  rankPrizes: [
    { upTo: 1, items: { warhead3: 1 } },
    { upTo: 3, items: { warhead2: 1 } },
    { upTo: 10, items: { coin: 100_000 } },
    { upTo: 50, items: { coin: 25_000 } },
  ] satisfies PrizeTier[],
};

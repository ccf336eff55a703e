import { NORMAL_ROOMS, ROOM } from '#src/framework/rooms.ts';
import type { PrizeTier } from '../kit/leaderboard.ts';
import type { Items } from '../kit/player.ts';

const dailyPrizes = (factor: number): PrizeTier[] => [
  { upTo: 1, items: { coin: 100_000 * factor, jewel: 20 * factor } },
  { upTo: 3, items: { coin: 50_000 * factor, jewel: 10 * factor } },
  { upTo: 10, items: { coin: 20_000 * factor, locate: 2 * factor } },
  { upTo: 20, items: { coin: 5000 * factor } },
];

/** A season lasts a week, from Monday. */
export const seacraft = {
  /** Coins won for one point of competitiveness. */
  coinsPerPoint: 100,
  /** About what the best made-up player scores in a day. */
  topScore: 60_000,
  /** How many finished seasons the record lists. */
  seasonsListed: 8,
  zones: [
    { rankType: 101, minVip: 0, maxVip: 2, prizes: dailyPrizes(1) },
    { rankType: 102, minVip: 3, maxVip: 4, prizes: dailyPrizes(2) },
    { rankType: 103, minVip: 5, maxVip: 6, prizes: dailyPrizes(3) },
    { rankType: 104, minVip: 7, maxVip: 8, prizes: dailyPrizes(5) },
  ],
  prizes: [
    { upTo: 1, items: { coin: 5_000_000, cardHF: 1000 } },
    { upTo: 3, items: { coin: 2_000_000, cardHF: 500 } },
    { upTo: 6, items: { coin: 1_000_000, jewel: 300 } },
    { upTo: 10, items: { coin: 500_000, jewel: 100 } },
  ] satisfies PrizeTier[],
  /** The daily award of each title, from the highest down. */
  titleAwards: [20, 15, 12, 10, 8, 6, 5, 4, 3, 2].map(
    (factor): Items => ({ coin: 10_000 * factor, jewel: 5 * factor }),
  ),
};

/** A round lasts a week, from Monday. */
export const seaReward = {
  /** Coins fired for one point of merit. Each point also adds a coin to the pool. */
  coinsPerMerit: 100,
  /** So high that no rank wins more than 1% of the coins that it takes to get there. */
  topScore: 300_000,
  /** The pool at a round's start, and what the made-up players add to it. */
  basePool: 1_000_000,
  poolPerSecond: 7,
  /** These ranks also get their share of the pool. */
  prizes: [
    { upTo: 1, items: { coin: 1_000_000, cardHF: 300, warhead2: 1 } },
    { upTo: 3, items: { coin: 500_000, cardHF: 100, warhead1: 1 } },
    { upTo: 10, items: { coin: 200_000, jewel: 100 } },
    { upTo: 50, items: { coin: 50_000 } },
  ] satisfies PrizeTier[],
};

/** A round lasts a week, from Monday. The client's rule page states the same rates. */
export const seaRebate = {
  /** The classic rooms but the first, and the pearl room, as the event's rule page says. */
  rooms: [ROOM.pearl, ...NORMAL_ROOMS],
  percent: 2,
  /** What a pearl counts as, in coins. */
  pearlWorth: 0.5,
  leastCoins: 1,
  topScore: 30_000_000,
};

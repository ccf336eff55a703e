import type { PrizeTier } from '../leaderboard.ts';

/** The daily rankings of the special rooms. */
export const roomRankings = {
  /** About what the best seeded player scores in a day. */
  topScore: 30_000,
  /** A point for so many coins won in the room. */
  coinsPerPoint: 100,
  prizes: [
    { upTo: 1, items: { warhead2: 1 } },
    { upTo: 3, items: { warhead1: 2 } },
    { upTo: 10, items: { coin: 80_000 } },
    { upTo: 30, items: { coin: 25_000 } },
  ] satisfies PrizeTier[],
};

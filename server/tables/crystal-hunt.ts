import type { PrizeTier } from '../kit/leaderboard.ts';

/** A crystal fish pays a crystal per this many coins of its worth. That is about what the exchange gives for one. */
export const coinsPerCrystal = 1100;

/** The range of hunter ranking points per crystal. */
export const pointsPerCrystal = { min: 100, max: 200 };

export const hunterRanking: { topScore: number; prizes: PrizeTier[] } = {
  /** About what the best seeded player scores in a day. */
  topScore: 400_000,
  prizes: [
    { upTo: 1, minScore: 200_000, items: { warhead2: 1, cardHF: 50 } },
    { upTo: 3, minScore: 100_000, items: { warhead1: 2, crystalToken: 2 } },
    { upTo: 10, minScore: 50_000, items: { coin: 80_000, crystalToken: 1 } },
    { upTo: 30, minScore: 10_000, items: { coin: 25_000 } },
  ],
};

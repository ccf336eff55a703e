import type { PrizeTier } from '../kit/leaderboard.ts';

/** The ranking events. Each has a daily list with the id given here, and a weekly one with the next id. */
export const rankEvents = {
  power: { name: '战力', rankId: 20001, topScore: 3000 },
  score: { name: '积分', rankId: 20011, topScore: 280_000 },
  boss: { name: '猎杀', rankId: 20021, topScore: 90_000 },
  master: { name: '大师', rankId: 20031, topScore: 220_000 },
};

/** The master ranking counts catches from this cannon level on. */
export const MASTER_LEVEL = 100;

export const dailyPrizes: PrizeTier[] = [
  { upTo: 1, items: { coin: 200_000, jewel: 50 } },
  { upTo: 2, items: { coin: 100_000, jewel: 30 } },
  { upTo: 3, items: { coin: 50_000, jewel: 20 } },
  { upTo: 10, items: { coin: 25_000, locate: 5 } },
  { upTo: 50, items: { coin: 10_000 } },
  { upTo: 100, items: { coin: 2000 } },
];

export const weeklyPrizes: PrizeTier[] = [
  { upTo: 1, items: { warhead4: 1, jewel: 200 } },
  { upTo: 2, items: { warhead3: 1, jewel: 120 } },
  { upTo: 3, items: { warhead2: 2, jewel: 80 } },
  { upTo: 10, items: { warhead2: 1, jewel: 30 } },
  { upTo: 50, items: { coin: 50_000 } },
  { upTo: 100, items: { coin: 10_000 } },
];

/** The most coins that a seeded player holds. */
export const SEEDED_COINS = 80_000_000;

/** What each warhead counts for in the warhead ranking, and the most that a seeded player holds. */
export const rankedWarheads = {
  warheadZuanShi: { weight: 10, seeded: 30 },
  warheadHeiJin: { weight: 4, seeded: 60 },
  warhead4: { weight: 1, seeded: 150 },
};

import type { Items } from '../player.ts';

/** What signing in brings, by weekday from Monday on. The client shows nothing else than coins and diamonds. */
export const weekdays: Record<number, Items> = {
  1: { coin: 2000 },
  2: { coin: 3000 },
  3: { jewel: 2 },
  4: { coin: 4000 },
  5: { coin: 5000 },
  6: { jewel: 5 },
  7: { coin: 10_000, jewel: 5 },
};

/** What so many days in all bring. */
export const milestones: Record<number, Items> = {
  7: { jewel: 10 },
  15: { coin: 30_000 },
  30: { warheadChuJi: 1 },
  60: { cardHF: 50 },
};

/** Presents for a player's first three days. */
export const firstDays: Items[] = [
  { coin: 10_000, locate: 5, cardHF: 2 },
  { coin: 15_000, freeze: 5, cardHF: 3 },
  { coin: 20_000, jewel: 20, cardHF: 5 },
];

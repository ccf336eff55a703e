import type { Items } from '../kit/player.ts';

export interface MonthEndTier {
  /** In yuan, as is `worth`, the list price of the contents. */
  price: number;
  worth: number;
  /** Purchases per day. */
  limit: number;
  items: Items;
  /** How many of a day's buyers win the prize. */
  winners: number;
  prize: Items;
}

/** The length of a round, in days. */
export const MONTH_END_DAYS = 7;
/** How many made-up buyers take part in a draw, per winner. */
export const RIVALS_PER_WINNER = 3;

// biome-ignore format: a table
export const monthEndTiers: MonthEndTier[] = [
  { price: 6, worth: 12, limit: 10, winners: 20, prize: { coin: 30_000, cardHF: 5 }, items: { coin: 80_000, locate: 5 } },
  { price: 12, worth: 25, limit: 10, winners: 15, prize: { coin: 60_000, cardHF: 10 }, items: { coin: 160_000, jewel: 20, locate: 10 } },
  { price: 30, worth: 62, limit: 8, winners: 12, prize: { coin: 150_000, cardHF: 20 }, items: { coin: 400_000, jewel: 50, locate: 20, freeze: 10 } },
  { price: 68, worth: 140, limit: 6, winners: 10, prize: { coin: 340_000, cardHF: 50 }, items: { coin: 900_000, jewel: 110, locate: 30, freeze: 20 } },
  { price: 128, worth: 268, limit: 5, winners: 8, prize: { coin: 640_000, cardHF: 100 }, items: { coin: 1_700_000, jewel: 200, locate: 50, freeze: 30, crazy: 10 } },
  { price: 198, worth: 418, limit: 4, winners: 6, prize: { coin: 1_000_000, cardJD: 200 }, items: { coin: 2_650_000, jewel: 320, locate: 80, freeze: 40, crazy: 20 } },
  { price: 328, worth: 698, limit: 3, winners: 4, prize: { warhead2: 1, cardJD: 300 }, items: { coin: 4_400_000, jewel: 550, warhead1: 1, freeze: 60, crazy: 30, clone: 10 } },
  { price: 648, worth: 1388, limit: 2, winners: 2, prize: { warhead3: 1, cardJD: 1000 }, items: { coin: 8_800_000, jewel: 1100, warhead2: 1, freeze: 100, crazy: 50, clone: 20 } },
];

/** The daily extras of a tier's buyers by VIP level, for every 6 yuan of its price. */
export const monthEndVipExtras: Record<number, Items> = {
  1: { coin: 1000 },
  3: { coin: 2000, locate: 1 },
  5: { coin: 3000, jewel: 1 },
  7: { coin: 5000, jewel: 2, freeze: 1 },
};

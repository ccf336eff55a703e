import type { Items } from '../kit/player.ts';

/** The sign-in award by weekday, from Monday. The client can show only coins and diamonds. */
export const weekdays: Record<number, Items> = {
  1: { coin: 2000 },
  2: { coin: 3000 },
  3: { jewel: 2 },
  4: { coin: 4000 },
  5: { coin: 5000 },
  6: { jewel: 5 },
  7: { coin: 10_000, jewel: 5 },
};

/** Awards by the total number of days signed in. */
export const milestones: Record<number, Items> = {
  7: { jewel: 10 },
  15: { coin: 30_000 },
  30: { warheadChuJi: 1 },
  60: { cardHF: 50 },
};

/** Presents for a player's first three days. */
export const firstDays: Items[] = [
  { coin: 10_000, jewel: 5, locate: 5, cardHF: 2 },
  { coin: 15_000, jewel: 10, freeze: 5, cardHF: 3 },
  { coin: 20_000, jewel: 20, warheadChuJi: 1, cardHF: 5 },
];

/** The weekdays on which VIP players get the award twice. */
export const vipDoubleDays = [2, 4, 6];

/** The calendar of a player's first week, in place of the weekly one. The client shows three kinds of items a day. */
export const newStarDays: Record<number, Items> = {
  1: { coin: 10_000, jewel: 5, locate: 3 },
  2: { cardHF: 20, coin: 15_000, freeze: 3 },
  3: { warheadChuJi: 1, coin: 20_000, jewel: 5 },
  4: { jewel: 20, coin: 25_000, locate: 5 },
  5: { coin: 50_000, freeze: 5, crazyFree: 2 },
  6: { cardHF: 30, coin: 40_000, cloneFree: 2 },
  7: { beimingpao: 1, coin: 80_000, jewel: 30 },
};

/** The cannon skin that comes with the item "beimingpao". */
export const NEW_STAR_SKIN = 4002;

export const makeUpPrice: Items = { jewel: -10 };

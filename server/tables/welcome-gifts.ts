import type { Items } from '../kit/player.ts';

/** The six sectors of the wheel for downloading the app. A sector's chance is its share of all weights. */
export const downloadPrizes: { items: Items; weight: number }[] = [
  { items: { coin: 10_000 }, weight: 35 },
  { items: { jewel: 20 }, weight: 20 },
  { items: { locate: 5 }, weight: 18 },
  { items: { coin: 50_000 }, weight: 7 },
  { items: { freeze: 5 }, weight: 18 },
  { items: { cardHF: 10 }, weight: 2 },
];

/** The sea god's coins, from the day after the account was created. */
export const seaGodCoins = 20_000;

import type { Items } from '../kit/player.ts';

export interface ShopGoods {
  /** In yuan. */
  price: number;
  /** The first item is the product, the second a bonus. */
  items: Items;
  picture: string;
}

/** The pay wheel's button promises that paying one yuan unlocks it, so one product must cost at most one yuan. */
export const coinGoods: ShopGoods[] = [
  { price: 1, items: { coin: 10_000, jewel: 1 }, picture: 'coins-1' },
  { price: 6, items: { coin: 60_000, jewel: 6 }, picture: 'coins-1' },
  { price: 18, items: { coin: 190_000, jewel: 18 }, picture: 'coins-1' },
  { price: 30, items: { coin: 330_000, jewel: 30 }, picture: 'coins-2' },
  { price: 98, items: { coin: 1_100_000, jewel: 98 }, picture: 'coins-2' },
  { price: 328, items: { coin: 3_800_000, jewel: 328 }, picture: 'coins-3' },
  { price: 648, items: { coin: 7_800_000, jewel: 648 }, picture: 'coins-4' },
];

export const diamondGoods: ShopGoods[] = [
  { price: 6, items: { jewel: 60, coin: 3000 }, picture: 'jewels-1' },
  { price: 18, items: { jewel: 190, coin: 9000 }, picture: 'jewels-1' },
  { price: 30, items: { jewel: 330, coin: 15_000 }, picture: 'jewels-2' },
  { price: 98, items: { jewel: 1100, coin: 49_000 }, picture: 'jewels-2' },
  { price: 328, items: { jewel: 3800, coin: 164_000 }, picture: 'jewels-3' },
  { price: 648, items: { jewel: 7800, coin: 324_000 }, picture: 'jewels-4' },
];

/** From this VIP level on, the VIP goods can be bought. */
export const VIP_GOODS_LEVEL = 8;

/** Each can be bought once a day, and grants its items twice, which halves the usual price. */
export const vipGoods: ShopGoods[] = [
  { price: 30, items: { coin: 330_000 }, picture: 'coins-2' },
  { price: 98, items: { coin: 1_100_000 }, picture: 'coins-3' },
  { price: 328, items: { coin: 3_800_000 }, picture: 'coins-4' },
  { price: 30, items: { jewel: 330 }, picture: 'jewels-2' },
  { price: 98, items: { jewel: 1100 }, picture: 'jewels-3' },
  { price: 328, items: { jewel: 3800 }, picture: 'jewels-4' },
];

export interface Chest {
  price: number;
  /** What its contents would cost one by one, in yuan. */
  worth: number;
  /** For players without a VIP level. */
  firstCharge: Items;
  /** For VIP players. */
  items: Items;
  /** The coins in the treasure box that VIP players get with it, for each of their levels. */
  treasurePerLevel: number;
}

/** The silver and the gold chest. Each can be bought once a day. */
export const chests: Chest[] = [
  {
    price: 12,
    worth: 30,
    firstCharge: { coin: 200_000, jewel: 50, locate: 10, freeze: 10, crazy: 2 },
    items: { coin: 130_000, jewel: 30, locate: 10, freeze: 10, crazy: 2 },
    treasurePerLevel: 8000,
  },
  {
    price: 50,
    worth: 128,
    firstCharge: { coin: 880_000, jewel: 200, locate: 30, freeze: 30, clone: 8 },
    items: { coin: 580_000, jewel: 120, locate: 30, freeze: 30, clone: 8 },
    treasurePerLevel: 36_000,
  },
];

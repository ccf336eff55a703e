/*
 * Sets the prices and contents of the coin and diamond packs, looked up by shelf and then by
 * product key. Both shelves add a present in the other currency: one diamond per yuan with coins,
 * 500 coins per yuan with diamonds.
 */
import type { Items } from '../player.ts';

/**
 * Reordering `items` changes what counts as sold: in `coins-6`, `coin` comes before `jewel`, so
 * 60,000 coins are sold and 6 diamonds are the present.
 */
export interface Goods {
  /** In yuan. */
  price: number;
  /** The first is what is sold, the rest is a present. */
  items: Items;
  /**
   * Not unique: `coins-6` and `coins-18` both use `coins-1`, so a picture can't identify a
   * product.
   */
  picture: string;
}

/** What the shop sells, by shelf and product number. */
export const shelves: Record<'coins' | 'jewels', Record<string, Goods>> = {
  coins: {
    'coins-6': { price: 6, items: { coin: 60_000, jewel: 6 }, picture: 'coins-1' },
    'coins-18': { price: 18, items: { coin: 190_000, jewel: 18 }, picture: 'coins-1' },
    'coins-30': { price: 30, items: { coin: 330_000, jewel: 30 }, picture: 'coins-2' },
    'coins-98': { price: 98, items: { coin: 1_100_000, jewel: 98 }, picture: 'coins-2' },
    'coins-328': { price: 328, items: { coin: 3_800_000, jewel: 328 }, picture: 'coins-3' },
    'coins-648': { price: 648, items: { coin: 7_800_000, jewel: 648 }, picture: 'coins-4' },
  },
  jewels: {
    'jewels-6': { price: 6, items: { jewel: 60, coin: 3000 }, picture: 'jewels-1' },
    'jewels-18': { price: 18, items: { jewel: 190, coin: 9000 }, picture: 'jewels-1' },
    'jewels-30': { price: 30, items: { jewel: 330, coin: 15_000 }, picture: 'jewels-2' },
    'jewels-98': { price: 98, items: { jewel: 1100, coin: 49_000 }, picture: 'jewels-2' },
    'jewels-328': { price: 328, items: { jewel: 3800, coin: 164_000 }, picture: 'jewels-3' },
    'jewels-648': { price: 648, items: { jewel: 7800, coin: 324_000 }, picture: 'jewels-4' },
  },
};

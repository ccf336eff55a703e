import type { PropName } from '#src/ui/items.ts';
import type { Items } from '../kit/player.ts';

/** How many days a payment opens the wheel for, and the prizes of its eight sectors. */
export const wheel: { days: number; fields: [PropName, number][] } = {
  days: 7,
  fields: [
    ['coin', 10_000],
    ['locate', 5],
    ['jewel', 5],
    ['freeze', 5],
    ['coin', 30_000],
    ['crazy', 2],
    ['jewel', 20],
    ['clone', 2],
  ],
};

/** For any payment, once a day. */
export const anyCharge: Items = { coin: 6000, locate: 2 };

/** For one payment of `price` yuan, once a day, by VIP level from 0 on. */
export const singleCharge: { price: number; items: Items }[] = [6, 6, 30, 30, 98, 98, 328, 328, 648].map(
  (price) => ({ price, items: { coin: price * 1000, jewel: price } }),
);

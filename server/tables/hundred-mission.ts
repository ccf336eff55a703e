import type { Items } from '../kit/player.ts';

export const hundredMission = {
  /** How long it runs from a player's registration. */
  days: 3,
  /** The coins to fire, and the vouchers that each task pays, in tenths of a yuan. They add up to one prize. */
  tasks: [
    { turnover: 50_000, vouchers: 20 },
    { turnover: 200_000, vouchers: 30 },
    { turnover: 1_000_000, vouchers: 50 },
    { turnover: 3_000_000, vouchers: 100 },
    { turnover: 8_000_000, vouchers: 200 },
    { turnover: 20_000_000, vouchers: 250 },
    { turnover: 50_000_000, vouchers: 350 },
  ],
  /** The client expects the phone credit first, and shows the other items as cells. */
  pack: { price: 30, items: { cardHF: 10, coin: 300_000, jewel: 30, locate: 10 } satisfies Items },
  /** A player chooses one. The stock is the whole server's, and is renewed every day. */
  prizes: [
    { item: 'cardHF', yuan: 100, stock: 50 },
    { item: 'cardJD', yuan: 100, stock: 20 },
  ] as const,
};

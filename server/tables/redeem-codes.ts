import type { Items } from '../kit/player.ts';

/** The code that the redeem page's rules give away, and the one that the limited sale copies. */
export const WELCOME_CODE = 'FISH888';
export const SALE_CODE = 'SALE666';

/** The award of each code. A player can use it once, or once in each round of `days`. Codes are in upper case. */
export const redeemCodes: Record<string, { items: Items; days?: number }> = {
  [WELCOME_CODE]: { items: { coin: 8_888, jewel: 8, cardHF: 5 } },
  [SALE_CODE]: { items: { coin: 6_666, locate: 6 }, days: 7 },
};

import type { Items } from '../player.ts';

/** The starting values of a new player. The coins last for a few thousand shots in the first room. */
export const newPlayer = {
  items: { coin: 50_000, jewel: 100, locate: 10, freeze: 10, crazyFree: 3, cloneFree: 3 } satisfies Items,
  cannonLevel: 10,
};

/** For visitors who register an account. The client's popup promises the same amount. */
export const bindingAward = { jewel: 20 } satisfies Items;

/** One yuan of phone credit, for the first task in a room. */
export const guideAward = { cardHF: 10 } satisfies Items;

import type { Items } from '../kit/player.ts';

/**
 * The starting values of a new player. The coins last for a few thousand shots in the first room. The diamonds pay for
 * the first cannon levels; those that open the next rooms take the awards of the newbie tasks.
 */
export const newPlayer = {
  items: { coin: 50_000, jewel: 10, locate: 10, freeze: 10, crazyFree: 3, cloneFree: 3 } satisfies Items,
  cannonLevel: 10,
};

/** For visitors who register an account. The client's popup promises the same amount. */
export const bindingAward = { jewel: 20 } satisfies Items;

/** One yuan of phone credit, for the first task in a room. */
export const guideAward = { cardHF: 10 } satisfies Items;

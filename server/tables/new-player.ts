import type { Items } from '../player.ts';

/** What everybody starts with. The coins last for some thousand shots in the first room. */
export const newPlayer = {
  items: { coin: 50_000, jewel: 100, locate: 10, freeze: 10, crazyFree: 3, cloneFree: 3 } satisfies Items,
  cannonLevel: 10,
};

/** For visitors who get themselves an account. The game's own popup promises the same. */
export const bindingAward = { jewel: 20 } satisfies Items;

/** One yuan of phone credit, for the first task in a room. */
export const guideAward = { cardHF: 10 } satisfies Items;

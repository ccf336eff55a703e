import type { Items } from '../player.ts';

/** What everybody starts with. The coins last for some thousand shots in the first room. */
export const newPlayer: { items: Items; cannonLevel: number } = {
  items: { coin: 50_000, jewel: 100, locate: 10, freeze: 10, crazyFree: 3, cloneFree: 3 },
  cannonLevel: 10,
};

import { ROOM } from '#src/framework/rooms.ts';
/** The new player's red packs of phone credit, earned by firing. */
export const redPack = {
  rooms: [ROOM.shallows, ROOM.blueHole] as number[],
  /** Where a player is sent after the last draw. */
  nextRoom: ROOM.blueHole,
  /** Days from the account's creation. */
  days: 7,
  /** A player with a higher cannon level doesn't count as a newcomer, and can't start the task. */
  highestCannon: 1000,
  /** The coins to fire for each draw. */
  draws: [5000, 15_000, 30_000, 60_000, 120_000],
  /** In tenths of a yuan. */
  packs: [
    { pieces: 3, chance: 0.3 },
    { pieces: 5, chance: 0.3 },
    { pieces: 8, chance: 0.2 },
    { pieces: 12, chance: 0.13 },
    { pieces: 20, chance: 0.06 },
    { pieces: 88, chance: 0.01 },
  ],
  /** What a player who has made every draw may exchange once. */
  exchange: { name: '30元话费', pieces: 300 },
};

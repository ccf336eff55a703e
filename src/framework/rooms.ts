/** The rooms' ids. The id also determines the kind of room. */
export const ROOM = {
  /** The newcomers' room. */
  first: 1,
  poker: 2,
  crystal: 3,
  dragonBall: 4,
  stone: 5,
  pirate: 6,
  pearl: 7,

  shallows: 8,
  blueHole: 9,
  shipwreck: 10,
  dragonPalace: 11,

  /** The dragon ball room for VIPs, who choose their table. */
  vipDragonBall: 101,

  dailyMatch: 201,
  awardMatch: 202,
} as const;

/**
 * The room that a mark stands for: `ROOM.pearl` for "room7". The server's room table marks each room, and the mark selects
 * what the room offers.
 */
export const roomOfMark = (mark = '') => Number(mark.slice('room'.length));

/** Each room has its own package, except that the two dragon ball rooms share one. */
export const roomPackage = (roomId?: number) =>
  `GameScene${roomId === ROOM.vipDragonBall ? ROOM.dragonBall : roomId}`;

/** The rooms without an event of their own, from the easiest to the hardest. */
export const NORMAL_ROOMS: readonly number[] = [
  ROOM.shallows,
  ROOM.blueHole,
  ROOM.shipwreck,
  ROOM.dragonPalace,
];

import { ROOM } from '#src/framework/rooms.ts';
import type { PropName } from '#src/ui/items.ts';

/** The average share of the coins spent on shots that catches pay back. */
export const returnToPlayers = 0.97;

/**
 * The same for the rooms that pay back more in other ways: the treasure in the stone room, the weekly rebate in the
 * normal rooms, and their pots from the blue hole on. All that a room pays for the coins fired must stay below 100%.
 */
export const lowerReturns: Partial<Record<number, number>> = {
  [ROOM.stone]: 0.96,
  [ROOM.shallows]: 0.96,
  [ROOM.blueHole]: 0.94,
  [ROOM.shipwreck]: 0.94,
  [ROOM.dragonPalace]: 0.94,
};

export const returnOf = (roomId: number) => lowerReturns[roomId] ?? returnToPlayers;

/** Random payout factors for some fish; they average 1. `reels` are what a mermaid may show. */
export const luck = [
  { chance: 0.6, factor: 0.5, reels: [142, 231, 315, 423, 524, 135, 352, 413] },
  { chance: 0.25, factor: 1, reels: [111, 222, 333, 444] },
  { chance: 0.15, factor: 3, reels: [555] },
];

/** One diamond drops per this many coins caught, on average; at most one per catch. */
export const coinsPerJewel = 50_000;

/** The coins of a phone-credit fish's worth that make one piece of credit (a tenth of a yuan). */
export const coinsPerCredit = 1000;

/** The coins that each warhead pays, whichever golden fish it hits. */
export const warheads: Partial<Record<PropName, number>> = {
  warheadChuJi: 20_000,
  warheadHeiTie: 50_000,
  warhead1: 100_000,
  warhead2: 500_000,
  warhead3: 1_000_000,
  warhead4: 2_000_000,
  warhead5: 5_000_000,
  warhead6: 10_000_000,
  warhead7: 20_000_000,
  warheadHeiJin: 50_000_000,
  warheadZuanShi: 100_000_000,
};

/** A catch is a big win when it pays at least this multiple of the shot, and at least this many coins. */
export const bigWin = { multiple: 100, coins: 10_000 };

import { ROOM } from '#src/framework/rooms.ts';
import type { PrizeTier } from '../kit/leaderboard.ts';

interface RoomPot {
  start: number;
  /** Coins that it grows by every 20 seconds. The client animates it with the same steps. */
  growth: number;
  /** The amount at which a simulated player wins it and it resets. */
  end: number;
}

/** The pots that single players win from, by room id. */
export const roomPots: Partial<Record<number, RoomPot>> = {
  [ROOM.blueHole]: { start: 1_000_000, growth: 122_000, end: 30_000_000 },
  [ROOM.shipwreck]: { start: 3_000_000, growth: 150_000, end: 50_000_000 },
  [ROOM.dragonPalace]: { start: 8_000_000, growth: 200_000, end: 90_000_000 },
};

/**
 * An opening pays its multiple of the player's average shot since their last one: about 2% of the coins fired, on top of
 * what the catches pay (see `lowerReturns`).
 */
export const potOpening = {
  /** A player's first opening introduces the pot: after this many shots, with this multiple. */
  firstAfter: 150,
  firstOdds: 188,
  /** The fewest and the most shots between later ones. */
  every: [1800, 3200],
  odds: [
    { odds: 18, chance: 0.4 },
    { odds: 28, chance: 0.3 },
    { odds: 58, chance: 0.2 },
    { odds: 128, chance: 0.09 },
    { odds: 1088, chance: 0.01 },
  ],
  recordsKept: 20,
  /** Minutes between the openings of made-up players in the record. */
  othersEvery: 7,
} as const;

export interface SharePot {
  /** What stays in the pot after a payout. */
  guaranteed: number;
  /** The amount that is shared out as soon as it has accumulated. The client's rules state both amounts. */
  payout: number;
}

/** The pots that a room's players share, by room id. */
export const sharePots: Partial<Record<number, SharePot>> = {
  [ROOM.dragonBall]: { guaranteed: 5_000_000, payout: 10_000_000 },
  [ROOM.vipDragonBall]: { guaranteed: 10_000_000, payout: 20_000_000 },
};

export const sharing = {
  /** One coin goes into the pot per this many coins fired. */
  firedPerCoin: 100,
  /** Minutes in which the made-up players alone fill a pot. */
  minutes: 12,
};

/** The daily ranking of the coins fired in a room with a shared pot. */
export const firepower = {
  coinsPerPoint: 1000,
  topScore: 400_000,
  prizes: [
    { upTo: 1, items: { cardHF: 1000, warhead3: 1 } },
    { upTo: 3, items: { cardHF: 300, warhead2: 1 } },
    { upTo: 10, items: { cardHF: 100, warhead1: 1 } },
    { upTo: 50, items: { coin: 25_000 } },
  ] satisfies PrizeTier[],
};

import type { PrizeTier } from '../kit/leaderboard.ts';

export const STONE_NAMES = ['redStone', 'purpleStone', 'yelloStone'] as const;

/** The stones that an award fish drops. More than one stone also earns lucky points. */
export const stoneDrops = [
  { count: 1, chance: 0.8 },
  { count: 2, chance: 0.15 },
  { count: 3, chance: 0.05 },
];

/** The pool grows only while somebody is in the room, so nobody's keys are drawn in an empty one. */
export const treasure = {
  start: 1_000_000,
  /**
   * The pool sizes at which the draw is announced and at which it takes place. The winner gets the second amount, which
   * the client's texts name.
   */
  hintAt: 7_000_000,
  drawAt: 8_000_000,
  /** What the made-up players add: a draw about every twelve minutes. */
  coinsPerSecond: 9700,
  /**
   * The share of every real shot that goes into the pool, and into the weight of the player's next key. A key wins with
   * its weight's share of the prize, so this is also what the treasure pays back in the long run.
   */
  shotShare: 0.02,
  /** Added to every key's weight, so that one forged from bought stones has a chance too. */
  baseWeight: 200,
  /** The chance per second that a made-up player forges a key. */
  otherKeyChance: 0.04,
  firstKeyNumber: 10_001,
  drawsKept: 20,
};

export const stonePoints = {
  /** A stone earns one point per this many coins of the shot that caught its fish. */
  stakePerPoint: 20,
};

const prizes: PrizeTier[] = [
  { upTo: 1, items: { warhead2: 1 } },
  { upTo: 3, items: { warhead1: 2 } },
  { upTo: 10, items: { coin: 80_000 } },
  { upTo: 30, items: { coin: 25_000 } },
];

/** `topScore` is about what the best made-up player scores in a day. */
export const stoneRankings = {
  total: { topScore: 30_000, prizes },
  lucky: { topScore: 8000, prizes },
};

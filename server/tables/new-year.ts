import { OPEN_BAND } from '#src/features/lobby-events/recharge-drops/drop-rules.ts';
import { ROOM } from '#src/framework/rooms.ts';
import type { PrizeTier } from '../kit/leaderboard.ts';

export const words = ['wordLao', 'wordDong', 'wordGuang', 'wordRong'] as const;
export type Word = (typeof words)[number];

export const newYear = {
  /** A week, like the ranking. */
  days: 7,
  /** In yuan. */
  jackpot: 8888,
  /** The complete sets of the seeded players, who share the jackpot too. */
  seededSets: 3000,
  topScore: 12,
};

/** The word for one payment, by its price in yuan. */
export const rechargeBands: readonly { word: Word; min: number; max: number }[] = [
  { word: 'wordLao', min: 6, max: 30 },
  { word: 'wordDong', min: 30, max: 98 },
  { word: 'wordRong', min: 98, max: OPEN_BAND },
];

/** The other sources of words. Each gives at most `maxNum` words in a round. */
export const wordSources = {
  signIn: { word: 'wordLao', days: 3, maxNum: 1 },
  invitations: { word: 'wordDong', friends: 1, maxNum: 1 },
  koi: { word: 'wordRong', roomId: ROOM.dragonBall, maxNum: 3 },
  /** The words drop in turn, whenever the values of the fish caught add up to `fishValue`. */
  fishing: { words: ['wordLao', 'wordDong', 'wordGuang'], fishValue: 1000, maxNum: 9 },
} as const;

export const wordRankPrizes: readonly PrizeTier[] = [
  { upTo: 1, items: { cardHF: 500 } },
  { upTo: 3, items: { cardHF: 200 } },
  { upTo: 10, items: { coin: 500_000 } },
  { upTo: 50, items: { coin: 120_000 } },
];

import type { DuelPlayConfig } from '#src/platform/account/configuration.ts';

/** The nine bets. The chances of each `playType` add up to 1; odds times chance is what a bet returns on average. */
export const duelBets: (DuelPlayConfig & { chance: number })[] = [
  { id: 1, playType: 1, playResult: 1, playName: '人鱼胜', playScore: 2, chance: 0.46 },
  { id: 2, playType: 1, playResult: 2, playName: '娜迦胜', playScore: 2, chance: 0.46 },
  { id: 3, playType: 1, playResult: 3, playName: '平局', playScore: 12, chance: 0.08 },
  { id: 4, playType: 2, playResult: 1, playName: '三叉戟', playScore: 2, chance: 0.485 },
  { id: 5, playType: 2, playResult: 2, playName: '烈焰剑', playScore: 3, chance: 0.32 },
  { id: 6, playType: 2, playResult: 3, playName: '珊瑚杖', playScore: 5, chance: 0.195 },
  { id: 7, playType: 3, playResult: 1, playName: '寒冰矛', playScore: 2, chance: 0.485 },
  { id: 8, playType: 3, playResult: 2, playName: '深渊斧', playScore: 3, chance: 0.32 },
  { id: 9, playType: 3, playResult: 3, playName: '灵蛇杖', playScore: 5, chance: 0.195 },
];

export const duel = {
  /** The cannon level from which a player may enter. */
  minCannonLevel: 10_001,
  /** The most coins that one player may bet in a round. */
  roundLimit: 10_000_000,
  /** The cannon skin of every seat; 0 means the default skin of the seat's level. */
  skinId: 0,
  /** How many rounds are kept for the table's history and for each player's, and how many the top panel gets. */
  history: { table: 50, player: 100, panel: 10 },
  /** The scripted bettors of a new table: how many, their coins, and the chance that one bets in a given second. */
  bettors: { count: [1, 3], coins: [3_000_000, 40_000_000], chance: 0.4 },
  /** The made-up players elsewhere: how many are listed, the richest one's coins, and their bets per second. */
  crowd: { listed: 30, topCoins: 200_000_000, betsPerSecond: 12 },
} as const;

import type { PropName } from '#src/ui/items.ts';

export type DrawPrize = [item: PropName, count: number];

interface DrawLevel {
  desc: string;
  /** The award fish and pool points required. A draw resets both to zero. */
  kill: number;
  score: number;
  /** From the rarest to the most common. */
  prizes: DrawPrize[];
}

/** The share of an award fish's payout that is added to the pool. */
export const poolShare = 0.1;

/** The weights of a level's six prizes. */
export const prizeWeights = [2, 6, 12, 20, 28, 32];

const level = (desc: string, score: number, ...prizes: DrawPrize[]): DrawLevel => ({
  desc,
  kill: 5,
  score,
  prizes,
});

export const drawLevels: DrawLevel[] = [
  level(
    '普通抽奖',
    0,
    ['cardHF', 2],
    ['jewel', 5],
    ['coin', 2000],
    ['locate', 1],
    ['coin', 800],
    ['coin', 300],
  ),
  level(
    '青铜抽奖',
    20_000,
    ['cardHF', 5],
    ['jewel', 15],
    ['coin', 12_000],
    ['freeze', 2],
    ['coin', 5000],
    ['coin', 2500],
  ),
  level(
    '白银抽奖',
    100_000,
    ['warhead1', 1],
    ['jewel', 40],
    ['coin', 50_000],
    ['locate', 5],
    ['coin', 25_000],
    ['coin', 12_000],
  ),
  level(
    '黄金抽奖',
    400_000,
    ['warhead2', 1],
    ['jewel', 100],
    ['coin', 200_000],
    ['crazy', 5],
    ['coin', 100_000],
    ['coin', 50_000],
  ),
  level(
    '白金抽奖',
    1_200_000,
    ['warhead3', 1],
    ['jewel', 200],
    ['warhead2', 1],
    ['clone', 10],
    ['coin', 300_000],
    ['coin', 150_000],
  ),
  level(
    '钻石抽奖',
    4_000_000,
    ['warhead4', 2],
    ['jewel', 500],
    ['warhead4', 1],
    ['warhead3', 1],
    ['coin', 800_000],
    ['coin', 500_000],
  ),
];

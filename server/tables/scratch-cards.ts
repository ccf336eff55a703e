import type { CardKind } from '#src/features/lobby-events/scratch-cards/card-types.ts';
import type { PropName } from '#src/ui/items.ts';

export type ScratchPrize = readonly [item: PropName, count: number];

export const scratchCards = {
  days: 14,
  /** Normal cards that can be claimed each day. */
  freeCards: 3,
  coinsPerSuperCard: 100_000,
  yuanPerMediumCard: 30,
  /** A normal card drops whenever the values of the fish caught add up to this. */
  fishValuePerCard: 400,
  mostPerUse: 10,
  keptRecords: 100,
};

/** The prizes by grade, the best first. A card wins one prize of its grade. */
export const scratchPrizes: readonly (readonly ScratchPrize[])[] = [
  [
    ['coin', 1_000_000],
    ['jewel', 500],
    ['cardHF', 50],
  ],
  [
    ['coin', 200_000],
    ['jewel', 100],
    ['cardHF', 10],
  ],
  [
    ['coin', 50_000],
    ['jewel', 20],
    ['crazy', 3],
  ],
  [
    ['coin', 2000],
    ['locate', 2],
    ['freeze', 2],
  ],
];

/** The weight of each grade. */
export const gradeWeights: Record<CardKind, readonly number[]> = {
  super: [2, 18, 60, 20],
  medium: [1, 9, 50, 40],
  normal: [0.1, 1, 12, 87],
};

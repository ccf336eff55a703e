import { type FishKind, fishKinds } from '#src/room/fish/kinds.ts';
import type { PrizeTier } from '../kit/leaderboard.ts';
import type { Items } from '../kit/player.ts';

/** The coins of a caught pirate's worth that make one gem, and one ranking point. */
export const pirateDrops = { coinsPerGem: 2500, coinsPerPoint: 100 };

/** What each of the room's gift packs adds on the day that it is bought, in percent. */
export const packBonus = { score: 10, treasure: 5 };

export interface Boat {
  gems: number;
  /** The range of coins that it pays. */
  coins: [number, number];
  items: Items;
  /** The weights of its outcomes. */
  odds: { plain: number; wheel: number; box: number };
  /** The coins in its treasure box. */
  box: number;
}

/** By level, from 1. */
export const boats: Boat[] = [
  { gems: 10, coins: [10_000, 20_000], items: {}, odds: { plain: 6, wheel: 3, box: 1 }, box: 20_000 },
  {
    gems: 30,
    coins: [30_000, 50_000],
    items: { pirateScore: 10 },
    odds: { plain: 3, wheel: 4, box: 3 },
    box: 50_000,
  },
  {
    gems: 60,
    coins: [60_000, 100_000],
    items: { pirateScore: 25, locate: 2 },
    odds: { plain: 0, wheel: 1, box: 1 },
    box: 100_000,
  },
];

/** A hit that does not break the box has this chance to spill a share of the box's initial coins. */
export const boxSpill = { chance: 0.2, share: 0.04 };

/**
 * `percent` raises the boat's coins to that percentage; `oneOf` is a random prize. Counts are multiplied by the boat's
 * level.
 */
type WheelSlot = { weight: number } & ({ item: Items } | { percent: number } | { oneOf: Items[] });

export const wheelSlots: WheelSlot[] = [
  { weight: 24, percent: 150 },
  { weight: 14, item: { locate: 3 } },
  { weight: 18, item: { coin: 10_000 } },
  { weight: 8, item: { cardHF: 5 } },
  { weight: 5, percent: 300 },
  { weight: 12, item: { jewel: 5 } },
  { weight: 9, oneOf: [{ freeze: 3 }, { crazy: 1 }, { warheadChuJi: 1 }] },
  { weight: 10, item: { pirateScore: 10 } },
];

/**
 * A draw yields a random number below `numbers`, multiplied by 1 plus the player's bonus. It wins the first prize whose
 * `from` it reaches, so the best prize is listed first.
 */
export const treasure = {
  opensAt: '2020-01-01 00:00:00',
  cores: 10,
  numbers: 10_000,
  /** How many of the best prizes are announced. */
  announced: 4,
  prizes: [
    { from: 10_900, item: { cardHF: 300 } },
    { from: 9990, item: { cardHF: 50 } },
    { from: 9700, item: { warheadHeiTie: 1 } },
    { from: 9000, item: { cardHF: 10 } },
    { from: 7000, item: { jewel: 10 } },
    { from: 4000, item: { coin: 8000 } },
    { from: 0, item: { locate: 2 } },
  ] satisfies { from: number; item: Items }[],
};

/** In the order of the client's handbook. */
export const pirateHandbook: Partial<Record<FishKind, string>> = {
  fish_haidao1: `${fishKinds.fish_haidao1.name}：捕获后掉落宝石和积分。`,
  fish_haidao2: `${fishKinds.fish_haidao2.name}：身上藏着更多的宝石。`,
  fish_haidao3: `${fishKinds.fish_haidao3.name}：海盗湾的首领，掉落大量宝石和积分。`,
};

export const pirateRanking = {
  topScore: 30_000,
  prizes: [
    { upTo: 1, items: { warhead2: 1 } },
    { upTo: 3, items: { warhead1: 2 } },
    { upTo: 10, items: { coin: 80_000 } },
    { upTo: 30, items: { coin: 25_000 } },
  ] satisfies PrizeTier[],
};

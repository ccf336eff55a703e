import type { PropName } from '#src/ui/items.ts';
import type { PrizeTier } from '../kit/leaderboard.ts';
import type { Items } from '../kit/player.ts';

/** A cell of a lottery. Its chance is its share of the lottery's weights. */
export interface Prize {
  item: PropName;
  count: number;
  weight: number;
  rarity?: 1 | 2 | 3;
}

interface GiftLotteryRow {
  name: string;
  currency: PropName;
  price: number;
  multiPrice: number;
  /** Every `draws` draws, the prize of `cell` is guaranteed. */
  guarantee: { draws: number; cell: number };
  prizes: Prize[];
}

/**
 * Including their guaranteed prizes, both lotteries return about nine tenths of their price, at 1000 coins a diamond.
 */
export const randomGift: { days: number; multiDraws: number; lotteries: GiftLotteryRow[] } = {
  days: 7,
  multiDraws: 7,
  lotteries: [
    {
      name: '金币夺宝',
      currency: 'coin',
      price: 10_000,
      multiPrice: 65_000,
      guarantee: { draws: 30, cell: 3 },
      prizes: [
        { item: 'warhead1', count: 1, weight: 5, rarity: 2 },
        { item: 'coin', count: 2_000, weight: 220 },
        { item: 'locate', count: 2, weight: 170 },
        { item: 'warheadHeiTie', count: 1, weight: 10, rarity: 1 },
        { item: 'jewel', count: 5, weight: 160 },
        { item: 'coin', count: 20_000, weight: 50 },
        { item: 'freeze', count: 2, weight: 170 },
        { item: 'cardHF', count: 10, weight: 30, rarity: 1 },
        { item: 'crazy', count: 1, weight: 85 },
        { item: 'coin', count: 8_000, weight: 100 },
      ],
    },
    {
      name: '钻石夺宝',
      currency: 'jewel',
      price: 50,
      multiPrice: 320,
      guarantee: { draws: 50, cell: 3 },
      prizes: [
        { item: 'warhead3', count: 1, weight: 2, rarity: 3 },
        { item: 'coin', count: 10_000, weight: 250 },
        { item: 'crazy', count: 3, weight: 150 },
        { item: 'warhead2', count: 1, weight: 4, rarity: 2 },
        { item: 'jewel', count: 30, weight: 140 },
        { item: 'warhead1', count: 1, weight: 50, rarity: 1 },
        { item: 'clone', count: 3, weight: 150 },
        { item: 'cardHF', count: 50, weight: 44, rarity: 1 },
        { item: 'wordGuang', count: 1, weight: 60 },
        { item: 'coin', count: 60_000, weight: 150 },
      ],
    },
  ],
};

/** A cell of a wheel: an item, a multiple of the gift's coins, or one of several items. */
export type WheelPrize = Prize | { multiplier: number; weight: number } | { oneOf: Items[]; weight: number };

/** The prizes of a wheel grow with the price of its gift. */
const wheelOf = (name: string, price: number, size: number, warhead: PropName) => ({
  name,
  price,
  coins: price * 10_000,
  draws: 1,
  prizes: [
    { item: warhead, count: 1, weight: 3 },
    { multiplier: 0.2, weight: 28 },
    { item: 'jewel', count: 10 * size, weight: 18 },
    { oneOf: [{ crazy: 2 * size }, { clone: 2 * size }, { freeze: 5 * size }], weight: 16 },
    { multiplier: 1.5, weight: 4 },
    { item: 'locate', count: 5 * size, weight: 15 },
    { item: 'cardHF', count: 10 * size, weight: 6 },
    { multiplier: 0.5, weight: 10 },
  ] satisfies WheelPrize[],
});

export const singleCharge = {
  days: 7,
  wheels: [
    wheelOf('6元', 6, 1, 'warhead1'),
    wheelOf('30元', 30, 5, 'warhead2'),
    wheelOf('98元', 98, 16, 'warhead4'),
  ],
};

export const prizePool = {
  coinsPerTicket: 10_000,
  /** The pool starts each week at `seed`, and grows by the hour and by a share of all stakes. */
  seed: 5_000_000,
  growthPerHour: 36_000,
  stakeShare: 0.005,
  /** A ticket wins a number of points within one of these ranges. */
  points: [
    { from: 100, to: 999, weight: 70 },
    { from: 1_000, to: 2_999, weight: 26 },
    { from: 3_000, to: 9_999, weight: 4 },
  ],
  /** About what the best seeded player scores in a day. */
  topScore: 60_000,
  /** The first places' percentages of the pool. */
  shares: [30, 15, 10, 5, 5],
  prizes: [
    { upTo: 3, items: { warhead2: 1 } },
    { upTo: 5, items: { warhead1: 1 } },
    { upTo: 20, items: { coin: 100_000, jewel: 50 } },
    { upTo: 50, items: { coin: 30_000 } },
  ] satisfies PrizeTier[],
};

export const turnoverRanking = {
  /** So high that no rank wins more than 1% of the coins that it takes to get there. */
  topScore: 30_000_000,
  prizes: [
    { upTo: 1, items: { warhead3: 1, jewel: 300 } },
    { upTo: 3, items: { warhead2: 1, jewel: 150 } },
    { upTo: 10, items: { warhead1: 1, jewel: 60 } },
    { upTo: 50, items: { coin: 30_000, locate: 10 } },
  ] satisfies PrizeTier[],
};

interface RechargeReturn {
  type: number;
  name: string;
  days: number;
  /** The award for each payment total, in yuan. */
  tiers: { paid: number; items: Items }[];
}

export const rechargeReturns: RechargeReturn[] = [
  {
    type: 21,
    name: '每日充值返利',
    days: 1,
    tiers: [
      { paid: 6, items: { coin: 5_000, locate: 2 } },
      { paid: 30, items: { coin: 20_000, jewel: 5, freeze: 3 } },
      { paid: 98, items: { coin: 60_000, jewel: 15, crazy: 2, cardHF: 5 } },
      { paid: 198, items: { warhead1: 1, jewel: 30, clone: 3, cardHF: 10 } },
    ],
  },
  {
    type: 6,
    name: '每周充值返利',
    days: 7,
    tiers: [
      { paid: 50, items: { coin: 30_000, jewel: 10, locate: 5 } },
      { paid: 100, items: { warheadHeiTie: 1, jewel: 20, freeze: 5 } },
      { paid: 300, items: { warhead1: 1, coin: 80_000, jewel: 40, cardHF: 10 } },
      { paid: 500, items: { warhead1: 2, coin: 100_000, crazy: 10, cardHF: 20 } },
      { paid: 1_000, items: { warhead2: 1, jewel: 150, clone: 10, cardHF: 50 } },
    ],
  },
];

/** The editions and channels, as "game id-channel", in which the limited sale runs. */
export const saleChannels = ['10000-200001', '10002-400001'];

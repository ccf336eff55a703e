import type { Items } from '../kit/player.ts';

interface VipLevel {
  /** The total payment required, in yuan. */
  paid: number;
  /** The effect levels of the items "crazy" and "clone", counted from 1. */
  openSkillArray: number[];
  /** The level's benefits, as shown to the player. */
  privileges: string[];
  /** For players of exactly this level. */
  daily: Items;
  /** Once, when the level is reached. */
  upgrade: Items;
  /** The most coins that can be taken out of the piggy bank in a day. */
  piggyBank: number;
}

/** The VIP levels from 1 on. Each has a cannon of its own. */
export const vipLevels: VipLevel[] = [
  {
    paid: 12,
    openSkillArray: [1],
    privileges: ['自动开炮', '狂暴威力2倍', '专属炮台“激情风暴”'],
    daily: { coin: 5000, locate: 2 },
    upgrade: { coin: 20_000, locate: 10 },
    piggyBank: 5000,
  },
  {
    paid: 30,
    openSkillArray: [1, 1],
    privileges: ['影分身2门炮', '专属炮台“碧玉无双”'],
    daily: { coin: 10_000, locate: 3, freeze: 2 },
    upgrade: { coin: 50_000, freeze: 10 },
    piggyBank: 10_000,
  },
  {
    paid: 98,
    openSkillArray: [2, 1],
    privileges: ['狂暴威力3倍', '进入龙珠贵宾厅', '专属炮台“激战时刻”'],
    daily: { coin: 20_000, locate: 5, freeze: 3 },
    upgrade: { coin: 100_000, jewel: 50 },
    piggyBank: 20_000,
  },
  {
    paid: 298,
    openSkillArray: [2, 2],
    privileges: ['影分身3门炮', '专属炮台“万象之力”'],
    daily: { coin: 40_000, locate: 5, freeze: 5 },
    upgrade: { coin: 300_000, jewel: 100 },
    piggyBank: 40_000,
  },
  {
    paid: 648,
    openSkillArray: [2, 2],
    privileges: ['每日福利大幅提升', '专属炮台“紫金麒麟”'],
    daily: { coin: 80_000, jewel: 10, freeze: 5 },
    upgrade: { coin: 600_000, jewel: 200 },
    piggyBank: 80_000,
  },
  {
    paid: 1288,
    openSkillArray: [3, 2],
    privileges: ['狂暴威力4倍', '专属炮台“寒冰之刃”'],
    daily: { coin: 150_000, jewel: 20, freeze: 10 },
    upgrade: { coin: 1_200_000, warhead1: 1 },
    piggyBank: 150_000,
  },
  {
    paid: 2888,
    openSkillArray: [3, 3],
    privileges: ['影分身4门炮', '专属炮台“无尽之刃”'],
    daily: { coin: 300_000, jewel: 30, freeze: 10 },
    upgrade: { coin: 2_500_000, warhead2: 1 },
    piggyBank: 300_000,
  },
  {
    paid: 5888,
    openSkillArray: [3, 3],
    privileges: ['充值额外赠送', '特惠商城', '专属炮台“天上人间”'],
    daily: { coin: 600_000, jewel: 50, freeze: 20 },
    upgrade: { coin: 5_000_000, warhead3: 1 },
    piggyBank: 600_000,
  },
];

/** Membership cards. Their owners are nobles, and get the daily items once with the payment and then by mail. */
export const cards = {
  week: { name: '周卡', price: 12, days: 7, daily: { coin: 30_000, jewel: 5, locate: 3, freeze: 3 } },
  month: { name: '月卡', price: 45, days: 30, daily: { coin: 25_000, jewel: 5, locate: 5, freeze: 5 } },
} satisfies Record<string, { name: string; price: number; days: number; daily: Items }>;

/** The client's rule page states the first two figures. */
export const fundTerms = { buyingHours: 72, drawingDays: 10, offeredAgainAfterDays: 30 };

export interface Fund {
  id: number;
  /** In yuan. */
  price: number;
  isRecommended?: boolean;
  /** One award for each day of logging in. The client shows two kinds of items at most, coins first. */
  days: Items[];
}

const fundDays = (coin: number, warhead: keyof Items): Items[] => [
  { coin: 3 * coin },
  { coin },
  { [warhead]: 1 },
  { coin },
  { coin },
  { coin: 2 * coin },
  { coin: 4 * coin, [warhead]: 1 },
];

export const funds: Fund[] = [
  { id: 1, price: 30, days: fundDays(50_000, 'warheadHeiTie') },
  { id: 2, price: 98, isRecommended: true, days: fundDays(180_000, 'warhead1') },
  { id: 3, price: 198, days: fundDays(380_000, 'warhead2') },
];

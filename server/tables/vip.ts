import type { Items } from '../player.ts';

interface VipLevel {
  /** What must have been paid for it in all, in yuan. */
  paid: number;
  /** Which of their steps the items "crazy" and "clone" have reached, counted from 1. */
  openSkillArray: number[];
  /** What the level is good for. */
  privileges: string[];
  /** For players of exactly this level. */
  daily: Items;
  /** Once, when the level is reached. */
  upgrade: Items;
}

/** The VIP levels from 1 on. Each has a cannon of its own. */
export const vipLevels: VipLevel[] = [
  {
    paid: 6,
    openSkillArray: [1],
    privileges: ['自动开炮', '狂暴威力2倍', '专属炮台“激情风暴”'],
    daily: { coin: 5000, locate: 2 },
    upgrade: { coin: 20_000, locate: 10 },
  },
  {
    paid: 30,
    openSkillArray: [1, 1],
    privileges: ['影分身2门炮', '专属炮台“碧玉无双”'],
    daily: { coin: 10_000, locate: 3, freeze: 2 },
    upgrade: { coin: 50_000, freeze: 10 },
  },
  {
    paid: 98,
    openSkillArray: [2, 1],
    privileges: ['狂暴威力3倍', '进入龙珠贵宾厅', '专属炮台“激战时刻”'],
    daily: { coin: 20_000, locate: 5, freeze: 3 },
    upgrade: { coin: 100_000, jewel: 50 },
  },
  {
    paid: 298,
    openSkillArray: [2, 2],
    privileges: ['影分身3门炮', '专属炮台“万象之力”'],
    daily: { coin: 40_000, locate: 5, freeze: 5 },
    upgrade: { coin: 300_000, jewel: 100 },
  },
  {
    paid: 648,
    openSkillArray: [2, 2],
    privileges: ['每日福利大幅提升', '专属炮台“紫金麒麟”'],
    daily: { coin: 80_000, jewel: 10, freeze: 5 },
    upgrade: { coin: 600_000, jewel: 200 },
  },
  {
    paid: 1288,
    openSkillArray: [3, 2],
    privileges: ['狂暴威力4倍', '专属炮台“寒冰之刃”'],
    daily: { coin: 150_000, jewel: 20, freeze: 10 },
    upgrade: { coin: 1_200_000, warhead1: 1 },
  },
  {
    paid: 2888,
    openSkillArray: [3, 3],
    privileges: ['影分身4门炮', '专属炮台“无尽之刃”'],
    daily: { coin: 300_000, jewel: 30, freeze: 10 },
    upgrade: { coin: 2_500_000, warhead2: 1 },
  },
  {
    paid: 5888,
    openSkillArray: [3, 3],
    privileges: ['充值额外赠送', '特惠商城', '专属炮台“天上人间”'],
    daily: { coin: 600_000, jewel: 50, freeze: 20 },
    upgrade: { coin: 5_000_000, warhead3: 1 },
  },
];

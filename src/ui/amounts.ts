import { gx } from '#framework';
import { TENTHS_PER_YUAN, unitsOf } from './items.ts';

/** An item and its quantity, in the servers' unit. */
export interface ItemCount {
  propId: number;
  propNum: number;
}

/** One reward of a mall product. */
export interface Award {
  /** One of `AWARD_TYPES`; any other value is an item. */
  awardsType: number;
  awardsNum: number;
  awardsName: string;
  awardsImage: string;
  propId?: number;
  /** Usually "kind#description". */
  remark?: string;
  /** First charge only: replaces this row once the player's cannon level has reached `awardsNum`. */
  awardsReplace?: Award;
}

export const AWARD_TYPES = { diamonds: 0, coins: 1, phoneCredit: 10 } as const;

/** The captions for the kinds of box that an unlocked cannon level brings. */
export const BOX_KINDS: Record<string, string> = { 1: '宝箱', 2: '弹头', 3: '炮皮肤' };

/** The logged-in player's record of an item: its name, icon, type and count. */
export const propById = (propId: number) => gx.account.propsConfig.getPropById(propId);

/** The amount that players see for a server count: 55 of item 3 is 5.5 (yuan). */
export function itemAmount({ propId, propNum }: ItemCount): number {
  return propNum / unitsOf(propId, gx.AccountManager?.propsConfig.getPropById(propId));
}

/** The same for a row of a mall product. */
export function awardAmount({ awardsType, awardsNum, propId }: Award): number {
  if (awardsType === AWARD_TYPES.phoneCredit) return awardsNum / TENTHS_PER_YUAN;
  return propId === undefined ? awardsNum : itemAmount({ propId, propNum: awardsNum });
}

/** Marks a row that counts tenths of a yuan by its offer's rules, so that it reads the same before and after paying. */
export const inTenths = (award: Award): Award => ({ ...award, awardsType: AWARD_TYPES.phoneCredit });

/** Ten thousand, written "万" or "W". */
export const WAN = 10_000;
/** A hundred million, written "亿". */
export const YI = 100_000_000;

/** For each style: the amount from which it abbreviates, the suffix, and the number of decimals kept. */
const STYLES = {
  /** 25678 */
  plain: { from: Number.POSITIVE_INFINITY, sign: '', decimals: 0 },
  /** 2.5678万 */
  wan: { from: WAN, sign: '万', decimals: 4 },
  /** 2.5678万, but 10000 stays 10000 */
  wanAbove: { from: WAN + 1, sign: '万', decimals: 4 },
  /** 2.5678万, and 5000 is 0.5万 */
  wanAlways: { from: 0, sign: '万', decimals: 4 },
  /** 2.56万 */
  wanTwoDecimals: { from: WAN, sign: '万', decimals: 2 },
  /** 2万 */
  wanWhole: { from: WAN, sign: '万', decimals: 0 },
  /** 2.5678W */
  w: { from: WAN, sign: 'W', decimals: 4 },
  /** 2W */
  wWhole: { from: WAN, sign: 'W', decimals: 0 },
  /** 2W, but 10000 stays 10000 */
  wWholeAbove: { from: WAN + 1, sign: 'W', decimals: 0 },
};

export type AmountStyle = keyof typeof STYLES;

/** Abbreviates large amounts. It never rounds up, so a screen never promises more than the player gets. */
export function formatAmount(amount: number, style: AmountStyle = 'wan'): string {
  const { from, sign, decimals } = STYLES[style];
  if (amount < from) return String(amount);
  const precision = 10 ** decimals;
  return `${Math.floor(amount / (WAN / precision)) / precision}${sign}`;
}

/** The usual text on an award cell, in the item's unit: "X5.5", "X2万". */
export function countText(award: ItemCount | Award, style?: AmountStyle, prefix = 'X'): string {
  return prefix + formatAmount('awardsNum' in award ? awardAmount(award) : itemAmount(award), style);
}

/** The text of a product's row that is a bonus rather than an item. Bonuses are counted in tenths of a yuan or percent. */
export function bonusText({ awardsName, awardsNum }: Award): string | undefined {
  if (awardsName.includes('海盗船加成')) return `+${awardsNum / 10}元`;
  return /概率|积分|加成|提升/.test(awardsName) ? `+${awardsNum / 10}%` : undefined;
}

/**
 * Parses an award text such as "2:5000,11:3". Entries may be joined by ",", ";", "|" or "#"; a text without any ":" is
 * read as "2,5000#11,3". Malformed entries are skipped, and a missing text gives an empty list.
 */
export function parseAwards(text: string | readonly string[] | null | undefined): ItemCount[] {
  const joined = typeof text === 'string' ? text : (text ?? []).join('#');
  const [between, within] = joined.includes(':') ? [/[,;|#]/, ':'] : [/[;|#]/, ','];
  return joined.split(between).flatMap((entry) => {
    const [id = '', count = ''] = entry.split(within).map((part) => part.trim());
    return /^\d+$/.test(id) && /^\d+(\.\d+)?$/.test(count)
      ? { propId: Number(id), propNum: Number(count) }
      : [];
  });
}

/** The servers' codes for the kinds of cards and the grades of prizes. */
export const TypeMap = {
  super: 10001,
  normal: 10002,
  fristAward: 10003,
  secondAward: 10004,
  threedAward: 10005,
  lastAward: 10006,
  medium: 10007,
} as const;

export const CARD_KINDS = ['super', 'medium', 'normal'] as const;
export type CardKind = (typeof CARD_KINDS)[number];

export const kindOfType = (type: unknown) => CARD_KINDS.find((kind) => TypeMap[kind] === Number(type));

/** The prize grades, the best first. */
export const GRADES: readonly number[] = [
  TypeMap.fristAward,
  TypeMap.secondAward,
  TypeMap.threedAward,
  TypeMap.lastAward,
];

export const CARD_NAMES = { super: '高级魔法卷轴', medium: '中级魔法卷轴', normal: '低级魔法卷轴' };

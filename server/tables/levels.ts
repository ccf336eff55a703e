import type { Items } from '../kit/player.ts';

export const TOP_LEVEL = 30;

/** The experience needed to advance from a level to the next. */
export const experienceFor = (level: number) => 100 * level * level;

/** The award for reaching a level. */
export const levelAward = (level: number): Items => ({ coin: 1000 * level, jewel: level % 5 ? 2 : 10 });

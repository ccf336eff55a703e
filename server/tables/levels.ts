import type { Items } from '../player.ts';

export const TOP_LEVEL = 30;

/** The experience that leads from a player's level to the next one. */
export const experienceFor = (level: number) => 100 * level * level;

/** What reaching a level brings. */
export const levelAward = (level: number): Items => ({ coin: 1000 * level, jewel: level % 5 ? 2 : 10 });

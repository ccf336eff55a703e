import { cutName } from '#framework';
import { parseAwards, type RankEntry } from '#ui';
import type { RoomRankRow } from './endpoints.ts';

export interface BonusEntry extends RankEntry {
  /** The bonus on the score, where the server sends one. */
  bonus?: number;
}

/** Reads a row of the poker room's or the crystal room's rankings. */
export const readBonusRow = (row: RoomRankRow): BonusEntry => ({
  rank: row.rank ?? row.index ?? 0,
  userId: row.userId,
  userName: row.userName ?? row.nickName,
  score: row.score ?? row.pokerPoints,
  bonus: row.addPoints ?? row.addScore,
  award: row.propInfos ?? row.propInfoList ?? parseAwards(row.award),
});

const NAME_WIDTH = 10;

/**
 * Truncates a name to a width of 10, where a Chinese character counts as two. Appends "..." if the last character that
 * is kept exceeds that width.
 */
export const getUserName = (name: string) => cutName(name, NAME_WIDTH, NAME_WIDTH + 1);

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

/** Cuts a name after a width of 10, in which a Chinese character counts two. Dots mark a last character that overhangs. */
export const getUserName = (name: string) => cutName(name, NAME_WIDTH, NAME_WIDTH + 1);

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
export function getUserName(name: string) {
  let width = 0;
  let kept = '';
  for (const letter of name) {
    if (width >= NAME_WIDTH) break;
    kept += letter;
    width += /[\u4e00-\u9fa5]/.test(letter) ? 2 : 1;
  }
  return width > NAME_WIDTH ? `${kept}...` : kept;
}

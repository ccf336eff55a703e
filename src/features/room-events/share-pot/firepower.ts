import type { RankEntry } from '#ui';
import type { FirepowerReply } from './endpoints.ts';

export const FIREPOWER_PLACES = 50;

/** Reads "1-1&2:5000@2-3&2:1000" into ranges in rising order. Malformed entries are skipped. */
function parsePrizeTable(table: string) {
  return table
    .split('@')
    .flatMap((entry) => {
      const [, lastRank, award] = /^\d+-(\d+)&(.*)$/.exec(entry) ?? [];
      return lastRank ? { lastRank: Number(lastRank), award } : [];
    })
    .sort((a, b) => a.lastRank - b.lastRank);
}

/** All fifty places: one that nobody holds is vacant, and shows the prize that it would win. */
export function firepowerRows({ rank: held = [], award = '' }: FirepowerReply): RankEntry[] {
  const prizes = parsePrizeTable(award);
  return Array.from({ length: FIREPOWER_PLACES }, (_, index) => {
    const rank = index + 1;
    const prize = prizes.find(({ lastRank }) => lastRank >= rank);
    return held.find((row) => row.rank === rank) ?? { rank, userId: 0, award: prize?.award };
  });
}

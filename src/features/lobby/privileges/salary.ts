import { COIN } from '#platform';
import { parseAwards } from '#ui';
import type { PrivilegeLevel, PrivilegeRecord } from './endpoints.ts';

export type Period = 'week' | 'month';

export const coinsOf = (award?: string) =>
  parseAwards(award).find(({ propId }) => propId === COIN)?.propNum ?? 0;

export const prestigeOf = (period?: string) => Number.parseInt(period ?? '', 10) || 0;

/** A limit of 0 means that there is none. */
export const capped = (prestige: number, limit: number) => (limit ? Math.min(prestige, limit) : prestige);

/** The salary of the last period while it can be claimed, else what this period has earned so far. */
export function salaryOf(period: Period, record: PrivilegeRecord, levels: readonly PrivilegeLevel[]) {
  const { level = 0 } = record;
  const current = level ? levels.find((row) => row.level === level) : undefined;
  const next = levels.find((row) => row.level === level + 1) ?? current;
  const before = period === 'week' ? record.beforeWeek : record.beforeMonth;
  const isDue = before?.split('&')[1] === '0';
  const full = coinsOf(current?.[`${period}Award`]);
  const required = current?.[`${period}RunningWater`] ?? 0;
  const prestige = Math.min(prestigeOf(isDue ? before : record[period]), required);
  return {
    isDue,
    full,
    nextFull: coinsOf(next?.[`${period}Award`]),
    prestige,
    required,
    coins: required ? Math.floor((full * prestige) / required) : 0,
  };
}

export type Salary = ReturnType<typeof salaryOf>;

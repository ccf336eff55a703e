/*
 * Turns a tier's reward text and claim record into rows for one player, with claimable rows first
 * and claimed ones last.
 */
import type { TierState } from './endpoints.ts';

export const TIER_NAMES = [
  '初学乍练',
  '小试身手',
  '初窥门径',
  '略有小成',
  '驾轻就熟',
  '融会贯通',
  '心领神会',
  '炉火纯青',
];

/** In the order in which the rows are listed. */
export const DrawStatus = { CAN_DRAW: 0, CANT_DRAW: 1, ALREADY_DRAWED: 2 } as const;

export interface VipRow {
  vipLv: number;
  drawStatus: (typeof DrawStatus)[keyof typeof DrawStatus];
  awards: string;
}

/**
 * Sorts a copy, so the caller's rows keep their order.
 */
export const sortVipRows = (rows: readonly VipRow[]) =>
  [...rows].sort((a, b) => a.drawStatus - b.drawStatus || a.vipLv - b.vipLv);

/** A tier's VIP rewards as they stand for a player of this level. */
export function vipRowsOf({ buyCount, awardStatus = [], config }: TierState, vipLevel: number): VipRow[] {
  // Reads whole runs of digits: [3] gives 3, '3,6' gives 3 and 6, and '13' gives 13.
  const claimed = String(awardStatus).match(/\d+/g)?.map(Number) ?? [];
  const statusOf = (vipLv: number) => {
    // Comes before the claim check: without a purchase even a claimed level counts as not
    // drawable.
    if (vipLv > vipLevel || !buyCount) return DrawStatus.CANT_DRAW;
    return claimed.includes(vipLv) ? DrawStatus.ALREADY_DRAWED : DrawStatus.CAN_DRAW;
  };
  const entries = config.vipAwardConfigs?.split('&').filter(Boolean) ?? [];
  return sortVipRows(
    entries.map((entry) => {
      const [level, awards = ''] = entry.split('#');
      return { vipLv: Number(level), drawStatus: statusOf(Number(level)), awards };
    }),
  );
}

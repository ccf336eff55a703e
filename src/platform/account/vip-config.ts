import type { OnFailure } from '../ask.ts';

export interface VipRow {
  vipLevel: number;
  /** What must have been paid for the level, in tenths of a yuan. */
  recharge: number;
  /** For the items "crazy" and "clone": which of their effect levels opens, counted from 1. */
  openSkillArray?: number[];
  /** JSON text with `dailyAward` and `upgradeAward`. */
  extraField?: string;
}

/** Which awards the player has claimed. */
export interface VipClaims {
  /** The last day and the level, as "2020-11-06#3". */
  dailyAward?: string;
  upgradeAward?: number[] | string;
}

/** What each VIP level needs and gives. */
export class UserVipConfig {
  /** By rising level. */
  data?: VipRow[];

  initUserData(_claims?: VipClaims) {}

  initConfigData({ config }: { config: VipRow[] }) {
    this.data = config;
  }

  refreshData(_done?: () => void, _failed?: OnFailure) {}

  getConfigByVipLevel(level: number) {
    return this.data?.find(({ vipLevel }) => vipLevel === level);
  }
}

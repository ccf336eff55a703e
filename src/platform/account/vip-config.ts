import { dateOf, gx, Linker, type OnFailure, serverClock, usableRows } from '#framework';
import { ask } from '../ask.ts';
import { readRecord } from '../read-record.ts';

/** A VIP level as the server describes it. */
export interface VipRow {
  vipLevel: number;
  /** The total payment required for the level, in tenths of a yuan. */
  recharge: number;
  /** For the items "crazy" and "clone": the effect level that is unlocked, counted from 1. */
  openSkillArray?: number[];
  desc?: string;
  /** JSON text with `dailyAward` and `upgradeAward`: items as "2:5000", separated by commas. */
  extraField?: string;
}

export interface VipLevel extends VipRow {
  dailyAward?: string[];
  upgradeAward?: string[];
  /** The award for reaching the level was claimed. */
  readonly upgradeStatus: boolean;
  /**
   * Today's award goes to players of exactly this level: 0 is claimable, 2 claimed. Other levels have 1, or 3 once
   * today's award was claimed.
   */
  readonly dailyStatus: 0 | 1 | 2 | 3;
}

/** Which awards the player has claimed. */
export interface VipClaims {
  /** The last day and the level, as "2020-11-06#3". */
  dailyAward?: string;
  /** Levels, as an array or as comma-separated text. */
  upgradeAward?: number[] | string;
}

/** The requirements and awards of each VIP level. */
export class UserVipConfig {
  /** Sorted by level. */
  data?: VipLevel[];
  /** The last claim of a daily award, as in `VipClaims`. */
  private dailyClaim = '';
  /** The levels whose award for reaching them was claimed. */
  private upgradeClaims: number[] = [];

  initUserData({ dailyAward = '', upgradeAward = '' }: VipClaims = {}) {
    this.dailyClaim = dailyAward;
    this.upgradeClaims = String(upgradeAward).split(',').map(Number);
  }

  initConfigData({ config }: { config: VipRow[] }) {
    const { dailyStatusOf, hasUpgradeClaim } = this;
    const describe = (row: VipRow): VipLevel => {
      const awards = readRecord<string>(row.extraField);
      return {
        ...row,
        dailyAward: awards.dailyAward?.split(','),
        upgradeAward: awards.upgradeAward?.split(','),
        // Worked out on every reading, since claims change them, and so does midnight.
        get upgradeStatus() {
          return hasUpgradeClaim(row.vipLevel);
        },
        get dailyStatus() {
          return dailyStatusOf(row.vipLevel);
        },
      };
    };
    const levels = usableRows(config)?.map(describe);
    if (levels) this.data = levels.sort((a, b) => a.vipLevel - b.vipLevel);
  }

  private readonly hasUpgradeClaim = (level: number) => this.upgradeClaims.includes(level);

  private readonly dailyStatusOf = (level: number) => {
    const [day, claimedLevel] = this.dailyClaim.split('#');
    if (day && dateOf(day).format('yyyyMMdd') === serverClock.dayStamp)
      return level === Number(claimedLevel) ? 2 : 3;
    return level === gx.AccountManager?._vipLevel ? 0 : 1;
  };

  onDailyClaimed(level: number) {
    this.dailyClaim = `${serverClock.day}#${level}`;
  }

  onUpgradeClaimed(level: number) {
    this.upgradeClaims.push(level);
  }

  refreshData(done?: () => void, failed?: OnFailure) {
    const take = (reply: VipClaims & { config: VipRow[] }) => {
      this.initUserData(reply);
      this.initConfigData(reply);
      done?.();
    };
    ask(Linker('GetVipConfig').showMessage(false), take, failed);
  }

  getConfigByVipLevel(level: number) {
    return this.data?.find(({ vipLevel }) => vipLevel === level);
  }
}

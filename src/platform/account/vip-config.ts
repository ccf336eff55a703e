import { dateOf, gx, Linker, serverClock } from '#framework';
import { ask, type OnFailure } from '../ask.ts';
import { readRecord } from '../read-record.ts';

/** A VIP level as the server describes it. */
export interface VipRow {
  vipLevel: number;
  /** What must have been paid for the level, in tenths of a yuan. */
  recharge: number;
  /** For the items "crazy" and "clone": which of their effect levels opens, counted from 1. */
  openSkillArray?: number[];
  desc?: string;
  /** JSON text with `dailyAward` and `upgradeAward`: items as "2:5000", with commas between. */
  extraField?: string;
}

export interface VipLevel extends VipRow {
  dailyAward?: string[];
  upgradeAward?: string[];
  /** The award for reaching the level was claimed. */
  upgradeStatus: boolean;
  /**
   * Today's award goes to players of exactly this level. 0: it can be claimed; 2: it was; on other levels 1, or 3 when the
   * player has had today's.
   */
  dailyStatus: 0 | 1 | 2 | 3;
}

/** Which awards the player has claimed. */
export interface VipClaims {
  /** The last day and the level, as "2020-11-06#3". */
  dailyAward?: string;
  /** Levels; as a text with commas between. */
  upgradeAward?: number[] | string;
}

/** What each VIP level needs and gives. */
export class UserVipConfig {
  /** By rising level. */
  data?: VipLevel[];
  private claims: VipClaims = {};

  /** Takes the player's claims, which the table then shows. */
  initUserData(claims: VipClaims = {}) {
    this.claims = claims;
  }

  initConfigData({ config }: { config: VipRow[] }) {
    const { dailyAward = '', upgradeAward = '' } = this.claims;
    const [day, dailyLevel] = dailyAward.split('#');
    const hasToday = Boolean(day) && dayOf(day) === dayOf(serverClock.now);
    const upgrades = String(upgradeAward).split(',').map(Number);
    const own = gx.AccountManager?._vipLevel;

    const describe = (row: VipRow): VipLevel => {
      const awards = readRecord<string>(row.extraField);
      const isClaimed = row.vipLevel === Number(dailyLevel);
      return {
        ...row,
        dailyAward: awards.dailyAward?.split(','),
        upgradeAward: awards.upgradeAward?.split(','),
        upgradeStatus: upgrades.includes(row.vipLevel),
        dailyStatus: hasToday ? (isClaimed ? 2 : 3) : row.vipLevel === own ? 0 : 1,
      };
    };
    this.data = config.map(describe).sort((a, b) => a.vipLevel - b.vipLevel);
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

const dayOf = (date?: string | number) => dateOf(date).format('yyyyMMdd');

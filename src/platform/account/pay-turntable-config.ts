import { defineEvent, Emitter } from '#engine';
import { Linker, type OnFailure, usableRows } from '#framework';
import { type ItemCount, notifyBadge } from '#ui';
import { ask, requestOnce } from '../ask.ts';

/** The player's state of the wheel that a payment unlocks for some days. */
export interface Lottery {
  /** In milliseconds, despite its name; 0 while the wheel is locked. */
  remainingSec: number;
  /** Today's spin was used. */
  isDrawed: boolean;
}

/** The wheel's fields in the player's status. */
export interface LotteryStatus {
  lottery: Lottery;
}

/** A sector of the wheel. */
export interface LotteryReward extends ItemCount {
  rewardId: number;
}

export const EVENT_REFRESH_PAYTURNTABLE = defineEvent('EVENT_REFRESH_PAYTURNTABLE');

const DAY = 24 * 60 * 60 * 1000;

/** The wheel that a payment unlocks for some days, with one spin a day. */
export class UserPayTurntableConfig extends Emitter {
  /** Milliseconds until it is locked again. */
  countDownTime = 0;
  /** Today's spin was used. */
  isDraw = false;
  /** The days left, as the buttons show them: today counts until its spin is used. */
  curDay = 0;
  /** Loaded on demand. */
  payTurntableList?: LotteryReward[];

  initConfigData({ lottery }: LotteryStatus) {
    const { remainingSec, isDrawed } = lottery;
    const isNew = remainingSec !== this.countDownTime || isDrawed !== this.isDraw;
    this.countDownTime = remainingSec;
    this.isDraw = isDrawed;
    if (isDrawed || !this.curDay) this.curDay = Math.floor(remainingSec / DAY);
    if (!isNew) return;
    notifyBadge('payTurntable', remainingSec > 0 && !isDrawed);
    this.emits(EVENT_REFRESH_PAYTURNTABLE);
  }

  getPayTurntableUserInfo(done?: () => void, failed?: OnFailure) {
    const take = (lottery: Lottery) => {
      this.initConfigData({ lottery });
      done?.();
    };
    ask(Linker('GetPayTurntableUserInfo').showMessage(false), take, failed);
  }

  getPayTurntableList(done?: () => void, failed?: OnFailure) {
    const keep = (reply: { drawRewardConfigs: LotteryReward[] }) => {
      this.payTurntableList = usableRows(reply.drawRewardConfigs);
    };
    const link = Linker('GetPayTurntableList').showMessage(false);
    requestOnce(() => this.payTurntableList, link, keep, done, failed);
  }
}

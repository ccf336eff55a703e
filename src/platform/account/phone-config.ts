import { BaseLinker, gx } from '#framework';
import { itemAmount, notifyBadge } from '#ui';
import { EVENT_PHONECHARGE_CHANGE } from './events.ts';
import { PHONE_CREDIT } from './props-config.ts';

/** The player's pieces of phone credit, ten to the yuan. The count is kept in sync with the item's. */
export class UserPhoneConfig {
  fragmentNum = 0;
  /** The player has never exchanged any. */
  isFirst = false;
  /** The free offer for newcomers is still available. */
  isSumFirst = false;

  /** The credit in yuan, as players see it. */
  get yuan() {
    return itemAmount({ propId: PHONE_CREDIT, propNum: this.fragmentNum });
  }

  refreshData() {
    BaseLinker('GetPhChargeProgress').request(({ fragmentNum, isFirst = false, isSumFirst = false }) => {
      this.isFirst = isFirst;
      this.isSumFirst = isSumFirst;
      const { propsConfig } = gx.account;
      const isNew = propsConfig.getPropById(PHONE_CREDIT).propNum !== fragmentNum;
      if (isNew) propsConfig.onPropsChange([{ propId: PHONE_CREDIT, propNum: fragmentNum }]);
      else this.onPropsChange();
    }, 'ignore');
  }

  /** Called when the item's count has changed. */
  onPropsChange() {
    const { AccountManager: account } = gx;
    const count = account!.propsConfig.getPropById(PHONE_CREDIT).propNum;
    const hasGrown = count > this.fragmentNum;
    this.fragmentNum = count;
    if (!hasGrown) return;
    account!.emits(EVENT_PHONECHARGE_CHANGE);
    notifyBadge('exchange', true);
  }
}

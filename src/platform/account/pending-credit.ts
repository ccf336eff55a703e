import { gx } from '#framework';
import type { ItemCount } from '#ui';
import { EVENT_PROPS_CHANGE } from './events.ts';
import { COIN, JEWEL, PEARL } from './props-config.ts';

/**
 * Winnings that the server has granted and the client credits later, at the end of an animation. A total that arrives
 * meanwhile (with a hit, a status or an item message) includes them already, so those items are not added again.
 *
 * ```ts
 * const credit = new PendingCredit(); // when the server's response arrives
 * show.play(() => credit.pay([{ propId: COIN, propNum: 5000 }]));
 * ```
 */
export class PendingCredit {
  private readonly account = gx.account;
  private readonly totalsAtStart = new Map(this.account.totalsReceived);

  /** Adds gains, in the server's units. Call it once for each gain; coins and items may be paid separately. */
  pay(gains: readonly ItemCount[]) {
    const { account } = this;
    for (const { propId, propNum } of gains) {
      if (!propNum || account.totalsReceived.get(propId) !== this.totalsAtStart.get(propId)) continue;
      if (propId === COIN) account.coins += propNum;
      else if (propId === JEWEL) account.jewels += propNum;
      else if (propId === PEARL) account.pearls += propNum;
      else this.addItem(propId, propNum);
    }
  }

  /** Bypasses the account's `onPropsChange`, which would count as a total and drop other pending credits. */
  private addItem(propId: number, gain: number) {
    const { propsConfig } = this.account;
    propsConfig.onPropsChange([{ propId, propNum: propsConfig.getPropById(propId).propNum + gain }]);
    this.account.emits(EVENT_PROPS_CHANGE);
  }
}

import { Component } from '#engine';
import { closePopup, gx } from '#framework';
import type { MallProduct } from '#platform';

/** A popup that sells something for money, one payment at a time. */
export class OfferPop extends Component {
  /** From the tap until the payment has ended, which is later than the host's answer. */
  protected isPaying = false;

  /** Starts a payment, unless one is under way. The callbacks run even if the popup has closed meanwhile. */
  protected pay(product: MallProduct, paid: () => void, failed?: () => void) {
    if (this.isPaying) return;
    this.isPaying = true;
    const ending = (callback?: () => void) => () => {
      this.isPaying = false;
      callback?.();
    };
    gx.AccountManager!.openPay(product, ending(paid), ending(failed));
  }

  onGameBack() {
    if (!this.isPaying) closePopup(this);
  }
}

import { Component } from '#engine';
import { closePopup, gx } from '#framework';

/** A popup that sells something for money. The back key does not close it during a payment. */
export class OfferPop extends Component {
  onGameBack() {
    if (!gx.account.isOpenPayCalled) closePopup(this);
  }
}

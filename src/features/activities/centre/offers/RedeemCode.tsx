/*
 * Shows a poster whose button opens the popup for redeem codes; the code itself is handled there.
 */
import { screen } from '#engine';
import { newBuryingPoint, Popup } from '#framework';
import { ActivityPage, Icon } from '../activity-page.tsx';
import { Poster } from './poster.tsx';

/** Leads to the form for redeem codes. */
export class RedeemCode extends ActivityPage {
  /**
   * The poster's content is fixed, so there is nothing to load.
   */
  initUI() {
    this.showHeading();
  }

  onClickExchange() {
    // Recorded on the press, whether or not a code is entered afterwards.
    newBuryingPoint('A_VELQUIN0114000830');
    Popup('ChangeAwardPop').show();
  }
}

export default screen(RedeemCode, (page, part) => (
  <Poster
    {...{ page, part }}
    color={0x14c2b0}
    slogan="输入兑换码，金币、钻石和道具马上到账"
    button="兑 换"
    click={() => page.onClickExchange()}
  >
    <Icon picture="coins-4" size={190} x={-220} y={-30} />
    <Icon picture="jewels-4" size={180} x={220} y={-30} />
    <Icon picture="icon-gift" size={260} />
  </Poster>
));

/*
 * Shows a closing message with a countdown, and shuts the popup when the countdown has run out.
 */
import { Component, Label, screen } from '#engine';
import { closePopup } from '#framework';
import { FeatureFrame } from '#ui';
import { offerText, Showpiece } from '../looks.tsx';

const SECONDS = 5;

/** Ends the multiplier gift after its last pack, and closes by itself. */
export class NewerMultiSuccessPop extends Component {
  countdown!: Label;
  private left = SECONDS;

  override onLoad() {
    // The layout draws "(5s)", and ticks one to five show 4 down to 0. The sixth takes `left` to
    // -1 and closes the popup; without the extra tick it would stay open at "(0s)".
    this.every(1, () => this.tick(), SECONDS + 1);
  }

  private tick() {
    if (--this.left < 0) closePopup(this);
    else this.countdown.string = `(${this.left}s)`;
  }
}

export default screen(NewerMultiSuccessPop, (_, part) => (
  <FeatureFrame title="礼包已全部购买" width={680} height={420} look={0xf03c8c}>
    <Showpiece picture="offer-party" size={150} y={46} />
    <Label {...offerText.line} string="快去看看其他精彩活动吧！" size={32} y={-86} />
    <Label {...offerText.small} ref={part.countdown} string={`(${SECONDS}s)`} size={26} y={-142} />
  </FeatureFrame>
));

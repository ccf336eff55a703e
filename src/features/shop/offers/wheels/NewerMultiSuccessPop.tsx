/*
 * Shows a closing message with a countdown and closes the popup when the countdown ends. The
 * markup hands its label to the component, and onLoad starts it, so the label has to exist by
 * then.
 */
import { Component, Label, screen } from '#engine';
import { closePopup } from '#framework';
import { offerText } from '#src/ui/kit/offer-looks.tsx';
import { CountdownLabel, colors, FeatureFrame, Showpiece } from '#ui';

/**
 * Seconds until the popup closes, written by the label as "(5s)".
 */
const SECONDS = 5;

/** Ends the multiplier gift after its last pack, and closes by itself. */
export class NewerMultiSuccessPop extends Component {
  readonly outsideClose = false;
  countdown!: CountdownLabel;

  override onLoad() {
    this.countdown.countDown(SECONDS, () => closePopup(this), { showsZero: true });
  }
}

export default screen(NewerMultiSuccessPop, (_, part) => (
  <FeatureFrame title="礼包已全部购买" width={680} height={420} look={0xf03c8c}>
    <Showpiece picture="offer-party" size={150} y={46} glow={colors.gold} />
    <Label {...offerText.line} string="快去看看其他精彩活动吧！" size={32} y={-86} />
    <CountdownLabel
      {...offerText.small}
      ref={part.countdown}
      write={(left) => `(${left}s)`}
      size={26}
      y={-142}
    />
  </FeatureFrame>
));

/*
 * Asks the player to try a payment again, with the highest multiplier as the argument. The markup
 * creates the large label and hands it to the component, so init can write the product's maxMulti
 * into it. The button only closes the popup with true; starting the next payment is left to
 * whoever receives that result.
 */
import { Component, Label, screen } from '#engine';
import { closePopup } from '#framework';
import type { MallProduct } from '#platform';
import { offerText } from '#src/ui/kit/offer-looks.tsx';
import { colors, FeatureFrame, PushButton, Showpiece } from '#ui';

/** Follows a cancelled or failed payment for the multiplier gift. It closes with true to pay again. */
export class NewerMultiFailPop extends Component {
  readonly outsideClose = false;
  declare closeResult: boolean;
  multiplier!: Label;

  /**
   * A maxMulti of 8 is shown as "8倍".
   */
  init({ maxMulti }: MallProduct) {
    this.multiplier.string = `${maxMulti}倍`;
  }
}

export default screen(NewerMultiFailPop, (pop, part) => (
  <FeatureFrame title="支付未完成" width={680} height={420} look={0xf03c8c}>
    <Showpiece picture="offer-plea" size={150} x={-180} y={30} glow={colors.gold} />
    <Label {...offerText.line} string="就差一步！金币最高可翻" size={28} x={110} y={90} />
    <Label {...offerText.headline} ref={part.multiplier} size={96} x={110} y={6} />
    <PushButton
      text="继续支付"
      look="gold"
      width={280}
      height={84}
      y={-132}
      click={() => closePopup(pop, true)}
    />
  </FeatureFrame>
));

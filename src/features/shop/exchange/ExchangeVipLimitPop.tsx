/*
 * Suggests a VIP upgrade and reports three moments: the opening, the choice to upgrade and the
 * closing.
 */
import { Component, RichText, screen } from '#engine';
import { closePopup, gx, newBuryingPoint } from '#framework';
import { PopupFrame, PushButton, Showpiece, text } from '#ui';

/** Offers a higher VIP level to a player whom the guide has led to a prize above theirs. */
export class ExchangeVipLimitPop extends Component {
  readonly outsideClose = false;

  override onLoad() {
    newBuryingPoint('A_VELQUIN0115000010');
  }

  /**
   * Opens the packages without closing this popup itself, so `onClose` is still the way out.
   */
  onUpgrade() {
    gx.PopupManager.showAllPackage();
    newBuryingPoint('A_VELQUIN0115000011');
  }

  /**
   * The frame's own close button is routed here, so that closing is reported before the popup
   * goes.
   */
  onClose() {
    newBuryingPoint('A_VELQUIN0115000012');
    closePopup(this);
  }
}

export default screen(ExchangeVipLimitPop, (pop) => (
  <PopupFrame title="VIP等级不足" width={720} height={480} onClose={() => pop.onClose()}>
    <Showpiece picture="icon-vip" size={150} y={74} />
    <RichText
      {...text.body}
      string="是否马上升级您的VIP等级，体验更多<color=#ffe04a>福利和特权</color>"
      size={27}
      wrap={640}
      y={-52}
    />
    <PushButton text="马上升级" look="gold" width={240} y={-148} click={() => pop.onUpgrade()} />
  </PopupFrame>
));

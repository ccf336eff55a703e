/*
 * Shows phone credit as a meter towards 30 yuan and replaces the meter with a claim button once
 * the target is reached. `updateState` reads the balance from the account whenever it changes.
 * Loading alone doesn't fill in the values, so whoever creates the panel calls `updateState` once,
 * as `initPhoneCharge` does. The panel destroys itself after a successful synthesis, and panels
 * placed after that no longer stand lower to leave it space.
 */
import {
  bus,
  Component,
  Digits,
  Label,
  type Node,
  type ProgressBar,
  Sprite,
  scaleTo,
  screen,
  sequence,
} from '#engine';
import { gx, Popup } from '#framework';
import { EVENT_PHONECHARGE_CHANGE, SYNTHETIC_SUCCESS } from '#platform';
import { IconButton, Meter, Panel, Sparkles, TOUCH_SIZE, text } from '#ui';

const TARGET_YUAN = 30;
const IN_FRONT = 10_000;

/** Shows how near the player is to their first exchange of phone credit. */
export class FreePhoneCharge extends Component {
  nowPhCharge!: Digits;
  progressBar!: ProgressBar;
  stateCan!: Node;
  stateCollect!: Node;

  override onLoad() {
    this.node.zOrder = IN_FRONT;
    this.listen(gx.account, EVENT_PHONECHARGE_CHANGE, () => this.updateState());
    this.listen(bus, SYNTHETIC_SUCCESS, () => this.node.destroy());
  }

  updateState() {
    const { yuan } = gx.account.phoneConfig;
    // The two rows share one place, so they are switched together. At exactly 30 yuan the claim
    // row already shows.
    if (yuan >= TARGET_YUAN) {
      this.stateCan.active = true;
      this.stateCollect.active = false;
      return;
    }
    const { nowPhCharge } = this;
    nowPhCharge.string = String(yuan);
    // At 12 yuan the bar stands at 12 / 30 = 0.4. It stays below 1 here, since a full balance has
    // returned above.
    this.progressBar.progress = yuan / TARGET_YUAN;
    // A second change within the 0.3 seconds of the pulse would otherwise run two scalings on the
    // same node at once.
    nowPhCharge.node.stopActions();
    nowPhCharge.node.run(sequence(scaleTo(0.15, 2), scaleTo(0.15, 1)));
  }

  onInfoClick() {
    Popup('FreeChargeInfoPop').show();
  }

  onReceiveClick() {
    Popup('ExchangeShopPop').show((pop) => pop.setFirstSate());
  }
}

export default screen(FreePhoneCharge, (panel, part) => (
  <Panel picture="purse" width={380} height={40}>
    <Sprite picture="cardHF" width={46} height={46} x={-166} />
    <node ref={part.stateCollect}>
      <Label {...text.count} size={20} string="免费话费" x={-96} />
      <Meter ref={part.progressBar} width={190} height={30} x={46} />
      <Digits ref={part.nowPhCharge} font="gold-money" size={22} anchorX={1} x={42} />
      <Label {...text.count} size={20} string={`/${TARGET_YUAN}元`} anchorX={0} x={42} />
      <IconButton
        name="infoBtn"
        icon="icon-help"
        iconSize={30}
        width={TOUCH_SIZE}
        height={TOUCH_SIZE}
        x={166}
        click={() => panel.onInfoClick()}
      />
    </node>
    <node ref={part.stateCan} active={false}>
      <Label {...text.gold} size={22} string={`已集满${TARGET_YUAN}元话费`} x={-40} />
      <Sparkles width={200} height={30} x={-40} count={3} />
      <node name="reciveBtn" width={130} height={TOUCH_SIZE} x={126} click={() => panel.onReceiveClick()}>
        <Panel picture="button-main" width={200} height={70} scale={0.6} />
        <Label {...text.count} string="领取" y={2} />
      </node>
    </node>
  </Panel>
));

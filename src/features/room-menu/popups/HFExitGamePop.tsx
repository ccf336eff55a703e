/*
 * Shows the phone credit from the account and offers three ways on: leave, exchange or keep
 * playing. Each choice closes the popup and reports its own event, as does the opening. Only
 * leaving hands a result to whoever showed the popup; this code doesn't exit the room itself.
 */
import { Component, Label, type Node, screen } from '#engine';
import { closePopup, gx, newBuryingPoint } from '#framework';
import { bridge } from '#platform';
import { openExchangeShop } from '#src/room/menus/helpers.ts';
import { PopupFrame, PushButton, text } from '#ui';
import { CreditCard } from './phone-credit.tsx';

/** Reminds a newcomer who is leaving the room of the phone credit that they have won. */
export class HFExitGamePop extends Component {
  readonly outsideClose = false;
  /**
   * `declare` gives the result a type without creating a field at run time.
   */
  declare closeResult: 'exitGame';
  labelTips!: Label;
  labelCount!: Label;
  labelTotal!: Label;
  btnExitGame!: Node;
  private amount = 0;

  override onLoad() {
    // The amount is read once, so the labels and all later reports agree even if the account
    // changes while the popup is open. It must be set before the first `record`, which would
    // otherwise report 0.
    this.amount = gx.account.phoneConfig.yuan;
    this.labelTips.string = `您通过捕鱼共获得了话费 ${this.amount} 元`;
    this.labelCount.string = `x${this.amount}`;
    this.labelTotal.string = `（余额${this.amount}元）`;
    this.record('A_VELQUIN0002000029');
    bridge.adapt('down', this.btnExitGame);
  }

  private record(event: string) {
    newBuryingPoint(event, { telephone_amount: this.amount });
  }

  onExchangeClick() {
    openExchangeShop();
    closePopup(this);
    this.record('A_VELQUIN0002000030');
  }

  onContinueClick() {
    closePopup(this);
    this.record('A_VELQUIN0002000031');
  }

  onExitClick() {
    // The callback given to `show` receives this string. The other two buttons close without a
    // result, so a caller can tell leaving from staying.
    closePopup(this, 'exitGame');
    this.record('A_VELQUIN0002000032');
  }
}

export default screen(HFExitGamePop, (pop, part) => (
  <PopupFrame title="确定要离开吗" width={800} height={500} closable={false}>
    <Label {...text.heading} ref={part.labelTips} size={28} y={160} fit={700} />
    <CreditCard y={18}>
      <Label
        {...text.title}
        ref={part.labelCount}
        size={80}
        outline={text.gold.outline}
        x={104}
        y={24}
        fit={280}
      />
      <Label {...text.gold} ref={part.labelTotal} x={104} y={-50} fit={280} />
    </CreditCard>
    <PushButton
      nodeRef={part.btnExitGame}
      text="直接退出"
      look="plain"
      width={220}
      x={-240}
      y={-158}
      click={() => pop.onExitClick()}
    />
    <PushButton text="提现兑换" look="green" width={220} y={-158} click={() => pop.onExchangeClick()} />
    <PushButton text="继续赚话费" width={220} x={240} y={-158} click={() => pop.onContinueClick()} />
  </PopupFrame>
));

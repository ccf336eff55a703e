/*
 * Plays a sound on loading and closes itself after eight seconds if no button has done so earlier.
 * One button only closes the popup, while the other opens the exchange shop first. The amount is
 * fixed text in both the heading and the card, not read from the account, so a change has to be
 * made in both places.
 */
import { Component, Digits, Label, screen } from '#engine';
import { closePopup, Sound } from '#framework';
import { openExchangeShop } from '#src/room/menus/helpers.ts';
import { PopupFrame, PushButton, text } from '#ui';
import { CreditCard } from './phone-credit.tsx';

const SHOW_SECONDS = 8;

/** Announces the phone credit that a newcomer's first task has paid. */
export class HFExchangePop extends Component {
  readonly outsideClose = false;

  override onLoad() {
    Sound.playSound('sOneHFGuide');
    this.after(SHOW_SECONDS, () => this.onClosePop());
  }

  onMoreExchange() {
    openExchangeShop();
    closePopup(this);
  }

  onClosePop() {
    closePopup(this);
  }
}

export default screen(HFExchangePop, (pop) => (
  <PopupFrame title="话费到账" width={700} height={500} closable={false}>
    <Label {...text.heading} size={28} string="恭喜领取新手任务获得 1 元话费" y={160} />
    <CreditCard y={18}>
      <Digits font="white-money" size={84} string="1.00元" x={104} />
    </CreditCard>
    <PushButton
      text="继续赢话费"
      look="plain"
      width={250}
      height={84}
      x={-150}
      y={-158}
      click={() => pop.onClosePop()}
    />
    <PushButton text="免费兑换" width={250} height={84} x={150} y={-158} click={() => pop.onMoreExchange()} />
  </PopupFrame>
));

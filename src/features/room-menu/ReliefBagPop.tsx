/*
 * Offers coins in a pop-up and sends the claim when the player presses the button. `init` has to
 * come first, because it stores the callback and the balance that a failed claim is later compared
 * with. A successful claim passes on the new total and closes the pop-up, while another outcome
 * refreshes the account to find out whether the coins arrived.
 */
import { Component, Digits, Sprite, screen } from '#engine';
import { closePopup, gx, Linker, newBuryingPoint } from '#framework';
import { ClaimView, PopupFrame, Sparkles } from '#ui';

/** Gives coins to a player who has none left. */
export class ReliefBagPop extends Component {
  readonly outsideClose = false;
  num!: Digits;
  btn!: ClaimView;
  private claimed?: (total?: number) => void;
  private coinsBefore = 0;

  /** `coins` is the amount offered; `claimed` receives the player's new total, if the response has one. */
  init(coins: number, claimed?: (total?: number) => void) {
    newBuryingPoint('A_VELQUIN0115000955');
    this.num.string = `:${coins}`;
    this.claimed = claimed;
    this.coinsBefore = gx.account.coins;
  }

  onClaimClick() {
    const { propsConfig, phoneConfig, jewels } = gx.account;
    newBuryingPoint('A_VELQUIN0115000979', {
      jingdong_card: propsConfig.getPropByName('cardJD').propNum,
      Telephone_amount: phoneConfig.fragmentNum,
      diamond_num: jewels,
    });
    Linker('GetReliveCoins')
      .holding(this.btn.lock)
      .showLoading(true)
      .finally((end) => end !== 'success' && this.onUnclaimed())
      .request((total) => {
        // Called before the check of `isValid`, so the caller learns the total even if the pop-up
        // was destroyed during the request.
        this.claimed?.(total);
        if (!this.isValid) return;
        this.btn.state = 'claimed';
        closePopup(this);
      });
  }

  /** The server may have paid although the response was lost. */
  private onUnclaimed() {
    const account = gx.account;
    // With 0 coins at `init`, a refreshed balance of 3000 shows that the payment arrived, and the
    // pop-up closes. If the balance is still 0, it stays open.
    account.refreshAccount(() => account.coins > this.coinsBefore && this.isValid && closePopup(this));
  }
}

export default screen(ReliefBagPop, (pop, part) => (
  <PopupFrame title="救济金" width={560} height={420}>
    <Sprite picture="rays" width={420} height={420} y={30} color={0xffc93a} opacity={70} />
    <Sprite picture="coins-3" width={210} height={184} y={60} />
    <Sparkles width={300} height={180} y={60} />
    <Digits ref={part.num} font="gold" size={52} y={-56} />
    <ClaimView
      ref={part.btn}
      state="ready"
      width={240}
      height={84}
      y={-136}
      onClaim={() => pop.onClaimClick()}
    />
  </PopupFrame>
));

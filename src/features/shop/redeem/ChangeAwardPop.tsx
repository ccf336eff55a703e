/*
 * Sends a typed code to the server and shows the awards it brings. An empty box is refused before
 * any request is made. On success the award list receives the closing of this form as its
 * callback, the account is refreshed, and the awards are reported.
 */
import { Component, type EditBox, Label, screen } from '#engine';
import { CCGlobal, closePopup, gx, Linker, newBuryingPoint, RequestLock, Toast } from '#framework';
import { type Award, awardAmount, ClaimView, InputBox, PopupFrame, Showpiece, text } from '#ui';

/**
 * Without awards both values are 0, which is how an empty box and a failed request are reported.
 */
const report = (awards?: Award[]) =>
  newBuryingPoint('A_VELQUIN0114000831', { Receive_state: awards ? 1 : 0, Receive_money: awards ?? 0 });

/** The form for redeem codes. */
export class ChangeAwardPop extends Component {
  code!: EditBox;
  /**
   * Shared with the claim button in the markup below, so it can't be private.
   */
  readonly lock = new RequestLock();

  onRedeem() {
    // Trimming makes a box that holds only spaces count as empty.
    const redeemCode = this.code.string.trim();
    if (!redeemCode) {
      Toast('请填写兑换码').show();
      report();
      return;
    }
    // Not tied to the popup: a code is spent even if the player closes the form meanwhile.
    Linker('ShopCodeChange', { platform: CCGlobal.platform, redeemCode })
      .holding(this.lock)
      .request(
        (awards) => awards?.length && this.showAwards(awards),
        () => report(),
      );
  }

  private showAwards(awards: Award[]) {
    const account = gx.account;
    const rows = awards.map((award) => ({ propImg: award.awardsImage, propNumAdd: awardAmount(award) }));
    gx.PopupManager.showAwardTips(
      rows,
      this.whileValid(() => closePopup(this)),
    );
    // The phone data is refreshed in the callback, so that it follows the account's own refresh.
    account.refreshAccount(() => account.phoneConfig.refreshData());
    report(awards);
  }
}

export default screen(ChangeAwardPop, (pop, part) => (
  <PopupFrame title="兑换码" width={820} height={440}>
    <Showpiece picture="icon-gift" size={170} x={-240} y={-6} />
    <node x={120}>
      <InputBox
        ref={part.code}
        name="code"
        placeholder="请输入兑换码"
        maxLength={32}
        width={440}
        height={76}
        y={70}
      />
      <Label {...text.hint} string="兑换码只可领取一次！" y={-4} />
      <ClaimView
        state="ready"
        lock={pop.lock}
        width={240}
        height={84}
        y={-104}
        onClaim={() => pop.onRedeem()}
      />
    </node>
  </PopupFrame>
));

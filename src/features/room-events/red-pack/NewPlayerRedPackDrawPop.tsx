/*
 * Lets the player trade phone credit for a top-up in two steps within one popup. The offer checks
 * the credit and the account, then gives way to the form, which checks the number and sends it.
 * The popup closes only when the reply reports success; after a failure the form stays open for
 * another try.
 */
import { Component, type EditBox, Label, type Node, Sprite, screen } from '#engine';
import { closePopup, gx, type ResultOf, Toast } from '#framework';
import { NewPlayerFireExchangeMsg } from '#src/room/messages/index.ts';
import { FeatureFrame, Glory, InputBox, PushButton, text } from '#ui';

const PRICE_YUAN = 30;

/** Exchanges the credit from the red packs for a top-up of a phone number. */
export class NewPlayerRedPackDrawPop extends Component {
  /**
   * `declare` gives only the type of the close result and creates no field.
   */
  declare closeResult: 'success';
  creditLabel!: Label;
  offer!: Node;
  form!: Node;
  phoneBox!: EditBox;

  override onLoad() {
    this.creditLabel.string = `我的话费：${gx.account.phoneConfig.yuan}元`;
    gx.WSLinkManager?.on(NewPlayerFireExchangeMsg, (response) => this.onExchanged(response), this);
  }

  onExchangeClick() {
    // Credit is checked before the account, so a visitor with too little credit is told about the
    // credit first.
    if (gx.account.phoneConfig.yuan < PRICE_YUAN) Toast('话费不足').show();
    else if (gx.account.isVisitor) Toast('您是游客状态，需要先绑定账号才能兑奖哦').show();
    else this.showForm(true);
  }

  onConfirmClick() {
    const phoneNum = this.phoneBox.string;
    if (!phoneNum) Toast('请填写手机号').show();
    else if (!/^1\d{10}$/.test(phoneNum)) Toast('请填写正确的手机号').show();
    else gx.WSLinkManager?.send(NewPlayerFireExchangeMsg, { phoneNum });
  }

  /**
   * Shows either the form or the offer, and empties the number both ways, so a cancelled entry
   * does not come back.
   */
  showForm(isShown: boolean) {
    this.form.active = isShown;
    this.offer.active = !isShown;
    this.phoneBox.string = '';
  }

  private onExchanged({ result, msg }: ResultOf<typeof NewPlayerFireExchangeMsg>) {
    if (result !== 1) {
      Toast(msg || '兑换失败，请稍后再试').show();
      return;
    }
    Toast('兑换成功，请到兑奖-兑换记录中查看！').show();
    // The result tells the opener that the exchange went through; the red pack panel runs its
    // finish callback on it.
    closePopup(this, 'success');
  }
}

export default screen(NewPlayerRedPackDrawPop, (pop, part) => (
  <FeatureFrame look="rose" title="兑换话费" width={620} height={480}>
    <Label {...text.count} ref={part.creditLabel} size={28} y={150} />
    <node ref={part.offer}>
      <Glory size={280} y={30} />
      <Sprite picture="cardHF" width={160} height={160} y={35} />
      <Label {...text.gold} string={`${PRICE_YUAN}元话费`} size={34} y={-68} />
      <PushButton text="兑换" look="gold" y={-155} click={() => pop.onExchangeClick()} />
    </node>
    <node ref={part.form} active={false}>
      <InputBox ref={part.phoneBox} placeholder="请输入手机号" maxLength={11} width={440} y={20} />
      <PushButton text="取消" look="plain" x={-120} y={-130} click={() => pop.showForm(false)} />
      <PushButton text="确定" look="gold" x={120} y={-130} click={() => pop.onConfirmClick()} />
    </node>
  </FeatureFrame>
));

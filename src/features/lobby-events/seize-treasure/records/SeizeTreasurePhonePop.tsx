/*
 * Collects a phone number and returns it to whoever opened the popup. The confirm button runs the
 * checks, and a number that passes becomes the popup's close result, which the prize page then
 * sends with its claim.
 */
import { Component, type EditBox, Label, screen } from '#engine';
import { closePopup, passesChecks } from '#framework';
import { missing, wrongPhone } from '#src/platform/login/account-form.tsx';
import { FeatureFrame, InputBox, PushButton, text } from '#ui';

/** Asks for the phone number that a prize goes to, and closes with it. */
export class SeizeTreasurePhonePop extends Component {
  readonly outsideClose = false;
  /**
   * `declare` gives the result a type without creating a field on the instance.
   */
  declare closeResult: string;
  phone!: EditBox;

  onConfirm() {
    const phone = this.phone.string;
    // A number that fails a check leaves the popup open, so the player can correct it and confirm
    // again.
    if (passesChecks(missing(phone, '请填写手机号'), wrongPhone(phone))) closePopup(this, phone);
  }
}

export default screen(SeizeTreasurePhonePop, (pop, part) => (
  <FeatureFrame look="night" title="领取奖品" width={660} height={380}>
    <Label {...text.body} string="奖品将充值到这个号码，请仔细核对" y={84} />
    <Label {...text.heading} string="手机号" x={-214} y={10} />
    <InputBox
      ref={part.phone}
      name="phone"
      placeholder="请输入11位手机号"
      maxLength={11}
      width={400}
      x={54}
      y={10}
    />
    <PushButton text="确定" y={-96} click={() => pop.onConfirm()} />
  </FeatureFrame>
));

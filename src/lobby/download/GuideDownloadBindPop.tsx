/*
 * Binds a phone number to the account in two steps: one request has a code sent to the phone, the
 * other submits the number with that code. Both check the input first and hold the same lock.
 * Success closes this popup and opens the next one.
 */
import { Component, type EditBox, Label, type Node, screen } from '#engine';
import { closePopup, gx, Popup, RequestLock, SdkLinker, Toast } from '#framework';
import {
  CodeButton,
  CodeField,
  isRight,
  missing,
  PhoneField,
  phoneFault,
} from '#src/platform/login/account-form.tsx';
import { CountdownLabel, PopupFrame, PushButton, text } from '#ui';

/** Seconds until another code may be requested. */
const CODE_SECONDS = 60;

/** Binds a phone number, with which the player finds their account again in the app. */
export class GuideDownloadBindPop extends Component {
  phone!: EditBox;
  code!: EditBox;
  codeButton!: Node;
  countdown!: CountdownLabel;
  private readonly lock = new RequestLock();

  onGetCodeClick() {
    const phone = this.phone.string;
    // A faulty number ends here, before any request is made.
    if (!isRight(phoneFault(phone))) return;
    SdkLinker('SendUpgradeSMS', { phone })
      .for(this)
      .holding(this.lock)
      .showLoading(true)
      .request(() => {
        Toast('验证码发送成功，请注意查看').show();
        // The countdown starts only on success, so a failed request leaves the button ready for
        // another try.
        this.showCountdown(true);
        this.countdown.countDown(CODE_SECONDS, () => this.showCountdown(false));
      });
  }

  /**
   * Button and countdown share one place, so exactly one is shown. While the 60 seconds run, there
   * is nothing to tap for another code.
   */
  private showCountdown(shows: boolean) {
    this.countdown.node.active = shows;
    this.codeButton.active = !shows;
  }

  onBindClick() {
    const [phone, sms] = [this.phone.string, this.code.string];
    if (!isRight(phoneFault(phone), missing(sms, '请输入验证码'))) return;
    SdkLinker('BindPhone', { phone, sms })
      .holding(this.lock)
      .showLoading(true)
      .request(() => {
        // The number is bound by now even if the popup has gone, so the account is updated before
        // the check that guards the popup's own steps.
        gx.AccountManager!.canBindPhone = false;
        if (!this.isValid) return;
        closePopup(this);
        Popup('GuideDownloadTipsPop').outsideClose(false).show();
      });
  }
}

export default screen(GuideDownloadBindPop, (pop, part) => (
  <PopupFrame title="绑定手机" width={700} height={480}>
    <Label {...text.hint} string="在完整版中用此手机号登录，即可继续游戏" y={138} />
    <PhoneField name="phone" ref={part.phone} y={62} />
    <CodeField name="code" ref={part.code} y={-22} />
    <CodeButton nodeRef={part.codeButton} y={-22} click={() => pop.onGetCodeClick()} />
    <CountdownLabel
      {...text.heading}
      ref={part.countdown}
      write={(left) => `${left}s`}
      x={194}
      y={-22}
      active={false}
    />
    <PushButton text="绑定" width={240} y={-144} click={() => pop.onBindClick()} />
  </PopupFrame>
));

/*
 * Takes a phone number and the code sent to it, and binds the number to the account. Each step
 * checks its fields before it sends a request, and both requests hold the same lock. A successful
 * binding replaces this popup with `GuideDownloadTipsPop`.
 */
import { Component, type EditBox, Label, screen } from '#engine';
import { closePopup, gx, Popup, passesChecks, RequestLock, SdkLinker, Toast } from '#framework';
import {
  CODE_SENT,
  CodeField,
  missing,
  PhoneField,
  phoneError,
  ResendButton,
  type ResendWait,
} from '#src/platform/login/account-form.tsx';
import { PopupFrame, PushButton, text } from '#ui';

/** Binds a phone number, with which the player finds their account again in the app. */
export class GuideDownloadBindPop extends Component {
  readonly outsideClose = false;
  phone!: EditBox;
  code!: EditBox;
  resend!: ResendWait;
  private readonly lock = new RequestLock();

  onGetCodeClick() {
    const phone = this.phone.string;
    if (!passesChecks(phoneError(phone))) return;
    SdkLinker('SendUpgradeSMS', { phone })
      .for(this)
      .holding(this.lock)
      .showLoading(true)
      .request(() => {
        Toast(CODE_SENT).show();
        // The wait before another code begins only when the request has succeeded, so a failed one
        // can be repeated at once.
        this.resend.wait();
      }, 'ignore');
  }

  onBindClick() {
    const [phone, sms] = [this.phone.string, this.code.string];
    if (!passesChecks(phoneError(phone), missing(sms, '请输入验证码'))) return;
    SdkLinker('BindPhone', { phone, sms })
      .holding(this.lock)
      .showLoading(true)
      .request(() => {
        // Comes before the validity check, because the number is bound even if the popup has gone
        // by the time the reply arrives. Only the popups depend on this one still being there.
        gx.account.canBindPhone = false;
        if (!this.isValid) return;
        closePopup(this);
        Popup('GuideDownloadTipsPop').show();
      });
  }
}

export default screen(GuideDownloadBindPop, (pop, part) => (
  <PopupFrame title="绑定手机" width={700} height={480}>
    <Label {...text.hint} string="在完整版中用此手机号登录，即可继续游戏" y={138} />
    <PhoneField name="phone" ref={part.phone} y={62} />
    <CodeField name="code" ref={part.code} y={-22} />
    <ResendButton ref={part.resend} y={-22} onSend={() => pop.onGetCodeClick()} />
    <PushButton text="绑定" width={240} y={-144} click={() => pop.onBindClick()} />
  </PopupFrame>
));

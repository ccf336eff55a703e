import { Component, type EditBox, SUBMITTED, screen } from '#engine';
import { passesChecks, SdkLinker, Toast } from '#framework';
import { PopupFrame, PushButton } from '#ui';
import {
  CODE_SENT,
  CodeField,
  missing,
  PhoneField,
  phoneError,
  ResendButton,
  type ResendWait,
} from './account-form.tsx';

/** Logs in with a code that is sent to the phone. */
export class PhoneSMSLoginPop extends Component {
  readonly outsideClose = false;
  phoneEditBox!: EditBox;
  codeEditBox!: EditBox;
  resend!: ResendWait;
  private finish?: (requestToken: string) => void;

  override onLoad() {
    this.listen(this.node, SUBMITTED, () => this.onBindClick());
  }

  /** Takes the callback that continues the login with the resulting token. */
  init(finish: (requestToken: string) => void) {
    this.finish = finish;
  }

  onGetCodeClick() {
    const phone = this.phoneEditBox.string;
    if (!passesChecks(phoneError(phone))) return;
    SdkLinker('SdkGetLoginSMS', { phone })
      .for(this)
      .showLoading(true)
      .request(() => {
        Toast(CODE_SENT).show();
        this.resend.wait();
      }, 'ignore');
  }

  /** It stays open until the scene changes: the login may still be refused. */
  onBindClick() {
    const phone = this.phoneEditBox.string;
    const sms = this.codeEditBox.string;
    if (!passesChecks(phoneError(phone), missing(sms, '请输入验证码'))) return;
    SdkLinker('SdkSMSLogin', { phone, sms })
      .for(this)
      .showLoading(true)
      .request((requestToken) => this.finish?.(requestToken), 'ignore');
  }
}

export default screen(PhoneSMSLoginPop, (pop, part) => (
  <PopupFrame title="手机登录" width={720} height={440}>
    <PhoneField ref={part.phoneEditBox} y={92} />
    <CodeField ref={part.codeEditBox} y={12} />
    <ResendButton showsZero={false} ref={part.resend} y={12} onSend={() => pop.onGetCodeClick()} />
    <PushButton text="登录" width={240} height={84} y={-116} click={() => pop.onBindClick()} />
  </PopupFrame>
));

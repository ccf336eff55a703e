import { Component, type EditBox, type Node, screen } from '#engine';
import { SdkLinker, Toast } from '#framework';
import { Countdown, PopupFrame, PushButton } from '#ui';
import { CodeButton, CodeField, isRight, missing, PhoneField, phoneFault } from './account-form.tsx';

/** Seconds until another code may be requested. */
const CODE_SECONDS = 60;

/** Logs in with a code that is sent to the phone. */
export class PhoneSMSLoginPop extends Component {
  phoneEditBox!: EditBox;
  codeEditBox!: EditBox;
  getCodeBtn!: Node;
  getCodeCDLabel!: Countdown;
  private finish?: (requestToken: string) => void;

  /** Takes the callback that continues the login with the resulting token. */
  init(finish: (requestToken: string) => void) {
    this.finish = finish;
  }

  onGetCodeClick() {
    const phone = this.phoneEditBox.string;
    if (!isRight(phoneFault(phone))) return;
    SdkLinker('SdkGetLoginSMS', { phone })
      .for(this)
      .showLoading(true)
      .request(() => {
        Toast('验证码发送成功，请注意查看').show();
        this.showCountdown(true);
        this.getCodeCDLabel.countDown(CODE_SECONDS, () => this.showCountdown(false));
      });
  }

  private showCountdown(shows: boolean) {
    this.getCodeBtn.active = !shows;
    this.getCodeCDLabel.node.active = shows;
  }

  /** It stays open until the scene changes: the login may still be refused. */
  onBindClick() {
    const phone = this.phoneEditBox.string;
    const sms = this.codeEditBox.string;
    if (!isRight(phoneFault(phone), missing(sms, '请输入验证码'))) return;
    SdkLinker('SdkSMSLogin', { phone, sms })
      .for(this)
      .showLoading(true)
      .request((requestToken) => this.finish?.(requestToken));
  }
}

export default screen(PhoneSMSLoginPop, (pop, part) => (
  <PopupFrame title="手机登录" width={720} height={440}>
    <PhoneField ref={part.phoneEditBox} y={92} />
    <CodeField ref={part.codeEditBox} y={12} />
    <CodeButton nodeRef={part.getCodeBtn} y={12} click={() => pop.onGetCodeClick()} />
    <Countdown
      ref={part.getCodeCDLabel}
      write={(seconds) => `${seconds}s`}
      font="white"
      size={30}
      x={194}
      y={12}
      active={false}
    />
    <PushButton text="登录" width={240} height={84} y={-116} click={() => pop.onBindClick()} />
  </PopupFrame>
));

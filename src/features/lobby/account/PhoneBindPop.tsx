/*
 * Turns a visitor's account into one with a phone number. `onSendCode` requests the text message
 * and starts the wait before another, `onBind` sends the code with digests of both passwords, and
 * `onBound` closes the form, updates the account and shows the reward. The end of the wait lives
 * on the account, so `start` can pick it up when the form is opened again.
 */
import { Component, type EditBox, Label, screen } from '#engine';
import { closePopup, deviceSeconds, gx, passesChecks, RequestLock, SdkLinker, Toast } from '#framework';
import { passwordDigest } from '#platform';
import {
  CODE_SECONDS,
  CODE_SENT,
  CodeField,
  Field,
  missing,
  PasswordField,
  PhoneField,
  phoneError,
  ResendButton,
  type ResendWait,
} from '#src/platform/login/account-form.tsx';
import { lastLogin } from '#src/platform/login/last-login.ts';
import { AwardRow, HelpButton, Panel, PopupFrame, PushButton, Showpiece, text } from '#ui';

const TIPS = {
  cashOut: '(   为了方便红包提现，需要先绑定手机号哦   )',
  upgrade: '( 账号升级可以极大提升账号安全性,还有大礼相送 )',
};

/**
 * Both requests switch off their own messages, so this is what tells the player about a failure.
 */
const showFailure = (message: string) => Toast(message).show();

/** Upgrades the account with a phone number and passwords, for a reward. */
export class PhoneBindPop extends Component {
  readonly outsideClose = false;
  /** The popup has a result only after a successful binding. */
  declare closeResult: true;
  tip!: Label;
  awards!: AwardRow;
  phone!: EditBox;
  code!: EditBox;
  password!: EditBox;
  superPassword!: EditBox;
  resend!: ResendWait;
  /**
   * Shared by both requests, so a binding can't start while a code is being requested, or the
   * other way round.
   */
  private readonly lock = new RequestLock();

  override start() {
    this.showAwards();
    this.resumeWait();
  }

  showAwards() {
    const { bindPhoneAwards } = gx.account;
    // The account names the amount `propNumAdd`, but the row of awards reads `propNum`.
    this.awards.awards = bindPhoneAwards.map(({ propId, propNumAdd }) => ({ propId, propNum: propNumAdd }));
  }

  /**
   * Optional: without it the tip keeps the upgrade text it is built with.
   */
  init(forCashOut: boolean) {
    this.tip.string = forCashOut ? TIPS.cashOut : TIPS.upgrade;
  }

  /** The countdown's end is stored on the account, so that reopening the popup doesn't skip the wait. */
  private resumeWait() {
    const account = gx.account;
    // With an end at 1060 and the clock at 1045, 15 seconds remain. Without a stored end the
    // result is negative, and the button needs no wait.
    const seconds = (account.SMSAvailableTimeStamp ?? 0) - deviceSeconds();
    if (seconds <= 0) return;
    this.resend.wait(seconds, () => {
      account.SMSAvailableTimeStamp = undefined;
    });
  }

  onSendCode() {
    const phone = this.phone.string;
    // Any fault in the number gets this one message, whereas `onBind` shows the text from
    // `phoneError` itself.
    if (!passesChecks(phoneError(phone) && '请输入正确的手机号')) return;
    const account = gx.account;
    SdkLinker('SendUpgradeSMS', { phone })
      .holding(this.lock)
      .showLoading(true)
      .showMessage(false)
      .request(() => {
        Toast(CODE_SENT).show();
        // Stored even if the form was closed before the answer came, since the message has been
        // sent either way. Only the visible countdown needs the form.
        account.SMSAvailableTimeStamp = deviceSeconds() + CODE_SECONDS;
        if (this.isValid) this.resumeWait();
      }, showFailure);
  }

  onBind() {
    const [phone, sms] = [this.phone.string, this.code.string];
    const [password, superPassword] = [this.password.string, this.superPassword.string];
    const isComplete = passesChecks(
      phoneError(phone),
      missing(sms, '请输入验证码'),
      missing(password, '请输入密码'),
      missing(superPassword, '请输入超级密码'),
    );
    if (!isComplete) return;
    // The phone number goes into both digests, so they have to be made from the same number that
    // is sent beside them.
    SdkLinker('BindAccountPhone', {
      phone,
      sms,
      password: passwordDigest(phone, password),
      superPassword: passwordDigest(phone, superPassword),
    })
      .holding(this.lock)
      .showLoading(true)
      .showMessage(false)
      .request(() => this.onBound(), showFailure);
  }

  private onBound() {
    const { AccountManager: account } = gx;
    // The server has already bound the phone, so the steps below run even when the form is gone.
    if (this.isValid) closePopup(this, true);
    if (!account) return;
    // Set at once, without waiting for `refreshAccount`, so that the lobby stops offering the
    // upgrade.
    account.canBindPhone = false;
    lastLogin.turnIntoAccount(account.userName, undefined);
    gx.PopupManager.showAwardTips(account.bindPhoneAwards, () => Toast('账号升级成功').show());
    account.refreshAccount();
  }
}

export default screen(PhoneBindPop, (pop, part) => (
  <PopupFrame title="账号升级" width={1020} height={610}>
    <Panel picture="card-epic" width={310} height={510} x={-314} y={-14}>
      <Showpiece picture="profile-shield" size={170} y={112} />
      <Label {...text.heading} string="升级后可获得以下奖励" size={24} y={-54} />
      <AwardRow ref={part.awards} quality="legend" size={114} width={260} y={-150} />
    </Panel>
    <node x={170}>
      <Label {...text.hint} ref={part.tip} string={TIPS.upgrade} y={220} fit={580} />
      <PhoneField ref={part.phone} placeholder="请输入11位手机号" y={152} />
      <CodeField ref={part.code} y={74} />
      <ResendButton ref={part.resend} y={74} onSend={() => pop.onSendCode()} />
      <PasswordField ref={part.password} y={-4} />
      <Field
        ref={part.superPassword}
        caption="请输入超级密码"
        placeholder="请输入6位数字超级密码"
        isPassword
        width={290}
        y={-82}
      />
      <HelpButton
        name="help"
        x={238}
        y={-82}
        click={() => Toast('可以通过超级密码修改密码，超级密码每1个月可修改1次').show()}
      />
      <PushButton name="bind" text="账号升级" width={260} height={84} y={-200} click={() => pop.onBind()} />
    </node>
  </PopupFrame>
));

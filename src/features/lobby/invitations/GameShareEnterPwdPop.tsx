/*
 * Takes a phone number, an invite code and an SMS code, and binds the player to the owner of the
 * invite code. The same form serves friends and masters: initType picks the pair of endpoints and
 * the hint, and both requests then read the chosen mode. The SMS code has to be requested first,
 * since the binding sends it along with the phone number.
 */
import { Component, type EditBox, Label, screen } from '#engine';
import { closePopup, Linker, passesChecks, RequestLock, Toast } from '#framework';
import {
  CODE_SENT,
  CodeField,
  Field,
  missing,
  PhoneField,
  ResendButton,
  type ResendWait,
  wrongPhone,
} from '#src/platform/login/account-form.tsx';
import { PopupFrame, PushButton, text } from '#ui';

/**
 * Each mode keeps its two endpoints together, so a code requested for one kind of binding isn't
 * submitted to the other.
 */
const MODES = {
  friend: {
    sendCode: 'GameShareidentifyingCode',
    bind: 'GetGameShareinviteAward',
    hint: '输入好友的邀请码，双方都有奖励',
  },
  master: {
    sendCode: 'GetGameRecruitIdentifyCode',
    bind: 'GetGameRecruitInviteAward',
    hint: '输入师父的邀请码，领取拜师礼',
  },
} as const;

/** Binds the player to a friend or a master, by that player's invite code and a verified phone number. */
export class GameShareEnterPwdPop extends Component {
  readonly outsideClose = false;
  hint!: Label;
  phone!: EditBox;
  inviteCode!: EditBox;
  smsCode!: EditBox;
  resend!: ResendWait;
  private mode: (typeof MODES)[keyof typeof MODES] = MODES.friend;
  /**
   * Shared by both requests. Two quick taps on the confirm button result in one binding.
   */
  private readonly lock = new RequestLock();

  /**
   * Callers run this once the popup is shown, because it writes to the hint label. Until then the
   * mode is that of a friend and the hint is unset.
   */
  initType(isMasterShare: boolean) {
    this.mode = isMasterShare ? MODES.master : MODES.friend;
    this.hint.string = this.mode.hint;
  }

  onSendCode() {
    const phone = this.phone.string;
    if (!passesChecks(wrongPhone(phone))) return;
    Linker(this.mode.sendCode, { phone })
      .for(this)
      .holding(this.lock)
      .request(({ mark } = {}) => {
        Toast(mark === 1 ? CODE_SENT : '验证码失败,请1分钟再试一次').show();
        // The wait starts only after a code was really sent. After a refusal, or a reply without
        // data, the player can ask again.
        if (mark === 1) this.resend.wait();
      }, 'ignore');
  }

  onConfirm() {
    const [phone, inviteCode, indentifyCode] = [
      this.phone.string,
      this.inviteCode.string.trim(),
      this.smsCode.string,
    ];
    const isComplete = passesChecks(
      missing(phone, '请填写手机号'),
      wrongPhone(phone),
      missing(inviteCode, '请填写邀请码'),
      missing(indentifyCode, '请填写验证码'),
    );
    if (!isComplete) return;
    // The key "indentifyCode" is spelled as the endpoint's body declares it.
    Linker(this.mode.bind, { indentifyCode, inviteCode, phone })
      .holding(this.lock)
      .request(() => {
        Toast('绑定成功，请去邮箱领取奖励!').show();
        // The popup may have closed while the request was running. The toast is still shown then,
        // but there is nothing left to close.
        if (this.isValid) closePopup(this);
      });
  }
}

export default screen(GameShareEnterPwdPop, (pop, part) => (
  <PopupFrame title="输入邀请码" width={720} height={540}>
    <Label {...text.gold} ref={part.hint} size={24} y={178} />
    <PhoneField ref={part.phone} placeholder="请输入11位手机号" y={106} />
    <Field ref={part.inviteCode} caption="请输入邀请码" placeholder="对方的邀请码" maxLength={16} y={26} />
    <CodeField ref={part.smsCode} y={-54} />
    <ResendButton ref={part.resend} y={-54} onSend={() => pop.onSendCode()} />
    <PushButton text="确定" width={240} height={84} y={-170} click={() => pop.onConfirm()} />
  </PopupFrame>
));

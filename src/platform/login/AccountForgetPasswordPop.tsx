import { Component, type EditBox, type Node, SUBMITTED, screen } from '#engine';
import {
  closePopup,
  type HttpLink,
  newBuryingPoint,
  Popup,
  passesChecks,
  SdkLinker,
  Toast,
} from '#framework';
import { PopupFrame, PushButton } from '#ui';
import { passwordDigest } from '../host/platform-login.ts';
import {
  CodeButton,
  CodeField,
  Field,
  FormLink,
  missing,
  PasswordField,
  PhoneField,
  phoneError,
  sendCode,
} from './account-form.tsx';

/** Resets the password (with the super password) or the super password (with an SMS code). */
export class AccountForgetPasswordPop extends Component {
  content1!: Node;
  phoneNumber1!: EditBox;
  superPwd1!: EditBox;
  newPwd!: EditBox;

  content2!: Node;
  phoneNumber2!: EditBox;
  code!: EditBox;
  superPwd2!: EditBox;

  private isClicked = false;

  override onLoad() {
    this.listen(this.node, SUBMITTED, () => this.onConfirmClicked());
  }

  onToggleClick(page: number) {
    const { phoneNumber1, superPwd1, newPwd, phoneNumber2, code, superPwd2 } = this;
    for (const box of [phoneNumber1, superPwd1, newPwd, phoneNumber2, code, superPwd2]) box.string = '';
    this.content1.active = page === 0;
    this.content2.active = page === 1;
  }

  onVerifyCodeClicked() {
    sendCode('sendUpdatePswCode', this.phoneNumber2.string);
  }

  onConfirmClicked() {
    if (this.isClicked) return;
    if (this.content1.active) this.changePassword();
    else this.changeSuperPassword();
  }

  private changePassword() {
    const phone = this.phoneNumber1.string;
    const superPassword = this.superPwd1.string;
    const password = this.newPwd.string;
    if (
      !passesChecks(
        phoneError(phone),
        missing(superPassword, '请输入超级密码'),
        missing(password, '请输入密码'),
      )
    )
      return;
    const change = {
      phone,
      password: passwordDigest(phone, password),
      superPassword: passwordDigest(phone, superPassword),
    };
    this.confirm(SdkLinker('SdkConfirmNewPwd', change), '修改密码成功');
  }

  private changeSuperPassword() {
    const phone = this.phoneNumber2.string;
    const sms = this.code.string;
    const superPassword = this.superPwd2.string;
    if (
      !passesChecks(phoneError(phone), missing(sms, '请输入验证码'), missing(superPassword, '请输入超级密码'))
    )
      return;
    const change = { phone, sms, superPassword: passwordDigest(phone, superPassword) };
    this.confirm(SdkLinker('SdkConfirmNewSupPwd', change), '修改超级密码成功');
  }

  private confirm(change: HttpLink<unknown>, news: string) {
    this.isClicked = true;
    newBuryingPoint('A_VELQUIN0113000807');
    change
      .showLoading(true)
      .finally((end) => {
        this.isClicked = end === 'success';
      })
      .request(() => {
        closePopup(this);
        Toast(news).show();
      }, 'ignore');
  }

  onPhoneLogin() {
    closePopup(this);
    Popup('AccountLoginPop').show();
  }
}

export default screen(AccountForgetPasswordPop, (pop, part) => (
  <PopupFrame
    title="忘记密码"
    tabs={['修改密码', '修改超级密码']}
    onTab={(page) => pop.onToggleClick(page)}
    width={720}
    height={580}
  >
    <node ref={part.content1}>
      <PhoneField ref={part.phoneNumber1} y={92} />
      <Field ref={part.superPwd1} caption="请输入超级密码" placeholder="请输入6位数字" isPassword y={14} />
      <PasswordField ref={part.newPwd} caption="请输入新密码" y={-64} />
    </node>
    <node ref={part.content2} active={false}>
      <PhoneField ref={part.phoneNumber2} y={92} />
      <CodeField ref={part.code} y={14} />
      <CodeButton y={14} click={() => pop.onVerifyCodeClicked()} />
      <Field ref={part.superPwd2} caption="新的超级密码" placeholder="请输入6位数字" isPassword y={-64} />
    </node>
    <PushButton text="修改" width={240} height={84} y={-184} click={() => pop.onConfirmClicked()} />
    <FormLink text="账号登录" x={226} y={-184} click={() => pop.onPhoneLogin()} />
  </PopupFrame>
));

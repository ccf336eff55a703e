import { Component, type EditBox, SUBMITTED, screen } from '#engine';
import { closePopup, gx, newBuryingPoint, Popup, passesChecks, Toast } from '#framework';
import { PopupFrame, PushButton } from '#ui';
import { bridge } from '../host/proxy.ts';
import { FormLink, missing, PasswordField, PhoneField, phoneError } from './account-form.tsx';

/** Logs in with a phone number and a password, also in place of the player who is logged in. */
export class AccountLoginPop extends Component {
  readonly outsideClose = false;
  phoneNumber!: EditBox;
  password!: EditBox;
  private isLogining = false;

  override onLoad() {
    this.listen(this.node, SUBMITTED, () => this.onLogin());
  }

  onLogin() {
    if (this.isLogining) return;
    newBuryingPoint('A_VELQUIN0113000803');
    const phone = this.phoneNumber.string;
    const password = this.password.string;
    if (!passesChecks(phoneError(phone), missing(password, '请输入密码'))) return;
    this.isLogining = true;
    bridge('phoneLogin', phone, password)
      .showLoading(true)
      .listen('RES_PHONE_LOGIN')
      .finally((end) => {
        this.isLogining = end === 'success';
      })
      .called(
        // Closing the popup meanwhile cancels the login.
        this.whileValid(({ detail }) => {
          closePopup(this);
          gx.GameManager.onAccountSwitch(detail);
        }),
        ({ detail }) => Toast(detail).show(),
      );
  }

  onPhoneRegister() {
    if (this.isLogining) return;
    newBuryingPoint('A_VELQUIN0113000804');
    closePopup(this);
    Popup('PhoneRegisterPop').show();
  }

  onChangePassword() {
    if (this.isLogining) return;
    newBuryingPoint('A_VELQUIN0113000806');
    closePopup(this);
    Popup('AccountForgetPasswordPop').show();
  }
}

export default screen(AccountLoginPop, (pop, part) => (
  <PopupFrame title="账号登录" width={720} height={440}>
    <PhoneField ref={part.phoneNumber} y={92} />
    <PasswordField ref={part.password} y={12} />
    <PushButton text="登录" width={240} height={84} y={-116} click={() => pop.onLogin()} />
    <FormLink text="账号注册" x={-226} y={-116} click={() => pop.onPhoneRegister()} />
    <FormLink text="忘记密码" x={226} y={-116} click={() => pop.onChangePassword()} />
  </PopupFrame>
));

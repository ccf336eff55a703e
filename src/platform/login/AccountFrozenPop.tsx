import { Component, type EditBox, Label, SUBMITTED, screen } from '#engine';
import { gx, passesChecks, Toast } from '#framework';
import { InputBox, PopupFrame, PushButton, text } from '#ui';
import { bridge } from '../host/proxy.ts';
import { missing, passwordInput } from './account-form.tsx';

/** Asks for the password again when the host has frozen the account. */
export class AccountFrozenPop extends Component {
  password!: EditBox;
  private isClicked = false;

  override onLoad() {
    this.listen(this.node, SUBMITTED, () => this.onConfirmClicked());
  }

  onConfirmClicked() {
    const password = this.password.string;
    if (this.isClicked || !passesChecks(missing(password, '请输入密码'))) return;
    this.isClicked = true;
    const release = () => {
      this.isClicked = false;
    };
    bridge('frozenVerify', password)
      .showLoading(true)
      .listen('RES_FROZEN_VERIFY')
      .finally((end) => {
        if (end !== 'success') release();
      })
      .called(
        // The scene change removes the popup.
        ({ detail }) => gx.GameManager.onGetToken(detail, release),
        ({ detail }) => Toast(detail).show(),
      );
  }
}

export default screen(AccountFrozenPop, (pop, part) => (
  <PopupFrame title="安全验证" width={680} height={440}>
    <Label
      {...text.body}
      string="系统检测您的账号存在风险，为了保证您的账号 安全，本次登录需要输入密码!"
      wrap={516}
      lineHeight={36}
      y={92}
    />
    <InputBox ref={part.password} {...passwordInput} width={420} y={-4} />
    <PushButton text="登录" width={240} height={84} y={-116} click={() => pop.onConfirmClicked()} />
  </PopupFrame>
));

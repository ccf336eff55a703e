import { Component, type EditBox, type Node, SUBMITTED, screen } from '#engine';
import { closePopup, gx, isHostType, newBuryingPoint, Popup, passesChecks, Toast } from '#framework';
import { HelpButton, PopupFrame, PushButton } from '#ui';
import type { TokenReply } from '../host/operations.ts';
import { bridge } from '../host/proxy.ts';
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
import { celebrateBinding } from './binding.ts';

/** Registers a phone number, for a new account or for the current visitor. */
export class PhoneRegisterPop extends Component {
  readonly outsideClose = false;
  phoneNumber!: EditBox;
  password!: EditBox;
  code!: EditBox;
  superPassword!: EditBox;
  guideDLNode!: Node;
  private isRegistering = false;

  override onLoad() {
    this.listen(this.node, SUBMITTED, () => this.onRegistClicked());
  }

  /** The app is offered once the visitor has an account with which they can log in there. */
  private onBound(token: TokenReply) {
    if (this.isValid) this.guideDLNode.active = isHostType('BAIDU_ANDROID');
    celebrateBinding(token);
  }

  onVerifyCodeClicked() {
    sendCode('sendRegisitCode', this.phoneNumber.string);
  }

  onRegistClicked() {
    if (this.isRegistering) return;
    const [phone, password, code, superPassword] = [
      this.phoneNumber.string,
      this.password.string,
      this.code.string,
      this.superPassword.string,
    ];
    const isComplete = passesChecks(
      phoneError(phone),
      missing(password, '请输入密码'),
      !/^\w{6,16}$/.test(password) && '密码只可包含大小写字母数字及下划线，且密码不能小于6位',
      missing(code, '请输入验证码'),
      missing(superPassword, '请输入超级密码'),
    );
    if (!isComplete) return;
    this.isRegistering = true;
    const isVisitor = gx.AccountManager !== undefined;
    if (!isVisitor) newBuryingPoint('A_VELQUIN0113000805');
    bridge('regisit', phone, password, code, superPassword)
      .showLoading(true)
      .listen('RES_REGISIT')
      .finally((end) => {
        this.isRegistering = end === 'success';
      })
      .called(
        ({ detail }) => {
          closePopup(this);
          if (isVisitor) this.onBound(detail);
          else gx.GameManager.onGetToken(detail);
        },
        ({ detail }) => Toast(detail).show(),
      );
  }

  onPhoneLogin() {
    closePopup(this);
    Popup('AccountLoginPop').show();
  }

  onGuideDLClick() {
    Popup('GuideDownloadTipsPop').show();
  }

  onTipsClick() {
    Toast('可以通过超级密码修改密码，超级密码每1个月可修改1次').show();
  }
}

export default screen(PhoneRegisterPop, (pop, part) => (
  <PopupFrame title="账号注册" width={720} height={600}>
    <PhoneField ref={part.phoneNumber} y={176} />
    <PasswordField ref={part.password} maxLength={16} y={98} />
    <CodeField ref={part.code} y={20} />
    <CodeButton y={20} click={() => pop.onVerifyCodeClicked()} />
    <Field
      ref={part.superPassword}
      caption="请输入超级密码"
      placeholder="请输入6位数字"
      isPassword
      width={290}
      y={-58}
    />
    <HelpButton x={238} y={-58} click={() => pop.onTipsClick()} />
    <PushButton text="注册" width={240} height={84} y={-188} click={() => pop.onRegistClicked()} />
    <PushButton
      nodeRef={part.guideDLNode}
      text="下载游戏"
      look="green"
      width={170}
      x={-226}
      y={-188}
      active={false}
      click={() => pop.onGuideDLClick()}
    />
    <FormLink text="账号登录" x={226} y={-188} click={() => pop.onPhoneLogin()} />
  </PopupFrame>
));

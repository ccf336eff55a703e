import { Component, type EditBox, Label, type PropsOf, screen } from '#engine';
import { passesChecks, Toast } from '#framework';
import { CountdownLabel, InputBox, PushButton, type PushButtonProps, type TextButton, text } from '#ui';
import { bridge } from '../host/proxy.ts';

type FieldProps = PropsOf<EditBox> & { y: number };

/** A form row: a caption on the left, and an edit box. */
export const Field = ({ caption, y, width = 360, ...rest }: FieldProps & { caption: string }) => (
  <node y={y}>
    <Label {...text.body} string={caption} anchorX={1} x={-110} />
    <InputBox {...rest} width={width} x={width / 2 - 90} />
  </node>
);

export const PhoneField = (props: FieldProps) => (
  <Field caption="请输入手机号" placeholder="请输入11位注册手机号" kind="phone" maxLength={11} {...props} />
);

/** For an `InputBox` that takes a password. */
export const passwordInput = { placeholder: '请输入6-12位数字/字母密码', isPassword: true };

export const PasswordField = (props: FieldProps & { caption?: string }) => (
  <Field caption="请输入密码" {...passwordInput} {...props} />
);

/** A field with room for the button that sends the code. */
export const CodeField = (props: FieldProps) => (
  <Field
    caption="请输入验证码"
    placeholder="请输入6位验证码"
    kind="number"
    maxLength={6}
    width={200}
    {...props}
  />
);

const CODE_BUTTON_TEXT = '获取验证码';
export const CODE_SENT = '验证码发送成功，请注意查看';

/** The button that sends the code, beside the field at the same `y`. */
export const CodeButton = (props: PushButtonProps) => (
  <PushButton text={CODE_BUTTON_TEXT} look="green" width={152} height={64} x={194} {...props} />
);

/** Seconds until another code may be requested. */
export const CODE_SECONDS = 60;

/** The script of a `ResendButton`. */
export class ResendWait extends Component {
  button!: TextButton;
  countdown!: CountdownLabel;
  onSend?: () => void;
  text = CODE_BUTTON_TEXT;
  /** Whether "0s" shows for a second before the button returns. */
  showsZero = true;

  override onLoad() {
    this.button.text = this.text;
  }

  /** Shows the seconds left in place of the button. */
  wait(seconds = CODE_SECONDS, onEnd?: () => void) {
    this.showCountdown(true);
    const finish = () => {
      this.showCountdown(false);
      onEnd?.();
    };
    this.countdown.countDown(seconds, finish, { showsZero: this.showsZero });
  }

  private showCountdown(shows: boolean) {
    this.button.node.active = !shows;
    this.countdown.node.active = shows;
  }
}

/** A `CodeButton` that is replaced by a countdown once a code has been sent. */
export const ResendButton = screen(ResendWait, (resend, part) => (
  <node x={194}>
    <CodeButton ref={part.button} x={0} click={() => resend.onSend?.()} />
    <CountdownLabel {...text.heading} ref={part.countdown} write={(left) => `${left}s`} active={false} />
  </node>
));

const codeAnswers = {
  sendRegisitCode: 'RES_SEND_REGISIT_CODE',
  sendUpdatePswCode: 'RES_SEND_MODIFY_PASSWORD_CODE',
} as const;

/** Asks the host to send an SMS code, and shows the result. */
export function sendCode(way: keyof typeof codeAnswers, phone: string) {
  if (!passesChecks(phoneError(phone) && '请输入正确的手机号')) return;
  bridge(way, phone)
    .listen(codeAnswers[way])
    .called(
      () => Toast(CODE_SENT).show(),
      ({ detail }) => Toast(detail).show(),
    );
}

/** A link to another form. */
export const FormLink = (props: PushButtonProps) => (
  <PushButton look="plain" width={160} height={64} {...props} />
);

/** A validation message, or nothing if the input is valid. */
type InputError = string | false;

export const phoneError = (phone: string): InputError =>
  phone ? !/^1\d{10}$/.test(phone) && '请输入正确的手机号' : '请输入手机号';

/** The same, in the words of forms that ask for several things. */
export const wrongPhone = (phone: string): InputError => phoneError(phone) && '请填写正确的手机号';

export const missing = (input: string, error: string): InputError => !input && error;

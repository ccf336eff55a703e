/*
 * Checks a typed nickname locally, sends it to the host and copies it into the account once the
 * host accepts it. `open` resets the send flag and shows whether a change is left, `close` empties
 * the input, and `onConfirm` does the work between them. A refused or unanswered request leaves
 * the dialog open with the typed name, so the player can try again.
 */
import { type EditBox, Label, screen } from '#engine';
import { gx, passesChecks, Toast } from '#framework';
import { bridge } from '#platform';
import { missing } from '#src/platform/login/account-form.tsx';
import { InputBox, PushButton, text } from '#ui';
import { DialogFrame, InnerDialog } from './inner-dialog.tsx';

/**
 * Digits, Latin letters and Chinese characters from 4e00 to 9fa5, 2 to 20 in all. A space or an
 * underscore fails the test.
 */
const NICKNAME = /^[\da-zA-Z\u4e00-\u9fa5]{2,20}$/;
const FAILED = '修改昵称失败';

/** Asks for a new nickname. The host saves it, and decides whether the player may still change it. */
export class ChangeUserName extends InnerDialog {
  entry!: EditBox;
  changesLeft!: Label;
  private isSending = false;

  override open() {
    super.open();
    this.isSending = false;
    this.changesLeft.string = gx.account.updateNickName ? 1 : 0;
  }

  override close() {
    super.close();
    this.entry.string = '';
  }

  onConfirm() {
    if (this.isSending) return;
    const name = this.entry.string;
    if (
      !passesChecks(
        missing(name, '请输入昵称'),
        !NICKNAME.test(name) && '昵称必须为2到20位的数字、字母或汉字哦~',
      )
    )
      return;
    this.isSending = true;
    const account = gx.account;
    bridge('updateNickName', name)
      .listen('RES_UPDATE_NICKNAME')
      .patiently()
      .finally((end) => {
        this.isSending = false;
        // A refusal gets its toast from the second handler of `called`, so only silence is
        // reported here.
        if (end === 'unanswered') Toast(FAILED).show();
      })
      .called(
        () => {
          // Makes the counter show 0 the next time the dialog opens.
          account.updateNickName = false;
          account.userName = name;
          Toast('修改昵称成功').show();
          if (this.isValid) this.close();
        },
        ({ detail }) => Toast(detail || FAILED).show(),
      );
  }
}

export const NameForm = screen(ChangeUserName, (dialog, part) => (
  <DialogFrame dialog={dialog} title="修改昵称" width={660} height={400}>
    <InputBox ref={part.entry} placeholder="2到20位的数字、字母或汉字" width={520} y={70} />
    <Label {...text.hint} size={22} string="剩余免费修改游戏名称次数:" anchorX={1} x={124} />
    <Label {...text.gold} ref={part.changesLeft} x={146} />
    <PushButton text="取 消" look="plain" x={-124} y={-104} click={() => dialog.close()} />
    <PushButton text="确 定" x={124} y={-104} click={() => dialog.onConfirm()} />
  </DialogFrame>
));

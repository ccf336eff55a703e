/*
 * Sends a new signature for the current user and closes once the server accepts it. After a
 * failure the form stays open with the text still in it, because only the success callback clears
 * the entry.
 */
import { Component, type EditBox, Label, screen } from '#engine';
import { closePopup, gx, Linker, passesChecks, RequestLock, Toast } from '#framework';
import { missing } from '#src/platform/login/account-form.tsx';
import { InputBox, PopupFrame, PushButton, Showpiece, text } from '#ui';

/** Edits the signature that others see in the hall of fame. The server enforces the limits. */
export class PersonalityMessagePop extends Component {
  entry!: EditBox;
  /**
   * Held during the request, so that a second tap on the button doesn't send the signature twice.
   */
  private readonly lock = new RequestLock();

  onConfirm() {
    const sign = this.entry.string;
    // Spaces alone count as empty, but the text is sent as typed, untrimmed.
    if (!passesChecks(missing(sign.trim(), '请输入个性签名！'))) return;
    Linker('EditUserSign', { sign, userId: gx.account.userId })
      .for(this)
      .holding(this.lock)
      .request(() => {
        this.entry.string = '';
        Toast('修改个性签名成功').show();
        closePopup(this);
      }, 'ignore');
  }
}

export default screen(PersonalityMessagePop, (pop, part) => (
  <PopupFrame title="个性签名" width={780} height={450}>
    <Showpiece picture="icon-edit" size={130} x={-244} y={52} />
    <InputBox
      ref={part.entry}
      placeholder="个性签名限制30字以内"
      isMultiline
      width={460}
      height={150}
      x={100}
      y={62}
    />
    <Label {...text.hint} string="每日只能编辑一次" anchorX={1} x={326} y={-38} />
    <PushButton text="确定" width={220} y={-130} click={() => pop.onConfirm()} />
  </PopupFrame>
));

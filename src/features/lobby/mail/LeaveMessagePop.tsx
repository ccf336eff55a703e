/*
 * Lets a player write to another one and sends the text as mail. The opener names the addressee
 * through initData; the send button runs onSend, which asks findRefusal first and sends only when
 * there is no reason against it. After a success the popup stays open with an empty box.
 */
import { Component, EditBox, Sprite, screen } from '#engine';
import { gx, Linker, RequestLock, Toast } from '#framework';
import { PopupFrame, PushButton } from '#ui';
import { Letter, letterText } from './letter.tsx';
import { leaveMessage } from './mail-rules.ts';

/** Writes a message to another player, which arrives as mail. */
export class LeaveMessagePop extends Component {
  readonly outsideClose = false;
  editBox!: EditBox;
  private target = 0;
  private readonly lock = new RequestLock();

  /**
   * roleId wins when both are given, and the target is 0 when neither is.
   */
  initData({ roleId, userId }: { roleId?: number; userId?: number }) {
    this.target = roleId ?? userId ?? 0;
  }

  onSend() {
    const refusal = this.findRefusal();
    if (refusal) return Toast(refusal).show();
    Linker('SendEmail', { content: this.editBox.string, target: this.target })
      .holding(this.lock)
      .request(() => {
        Toast('留言发送成功!').show();
        // The reply can arrive after the popup has been closed, and then its edit box must be left
        // alone.
        if (this.isValid) this.editBox.string = '';
      });
  }

  /**
   * The first reason found is the one shown, so the blank text is reported last. A text of spaces
   * counts as blank. Holding exactly the reserve of diamonds is enough.
   */
  private findRefusal() {
    const { userId, vipLevel, jewels } = gx.account;
    if (this.target === userId) return '自己无法给自己留言哦';
    if (vipLevel < leaveMessage.vipLevel) return `只有达到VIP${leaveMessage.vipLevel}等级及以上用户才能留言`;
    if (jewels < leaveMessage.reserve) return '您的钻石不足，无法发送留言!';
    return this.editBox.string.trim() ? undefined : '请输入留言信息！';
  }
}

export default screen(LeaveMessagePop, (pop, part) => (
  <PopupFrame title="玩家留言" width={740} height={500}>
    <Letter width={660} height={310} y={36}>
      <Sprite picture="mail-pen" width={110} height={110} x={256} y={-72} opacity={110} />
      <EditBox
        ref={part.editBox}
        isMultiline
        maxLength={leaveMessage.maxLength}
        placeholder={`留言限制${leaveMessage.maxLength}字以内`}
        color={letterText.body.color}
        placeholderColor={letterText.date.color}
        width={620}
        height={250}
      />
    </Letter>
    <PushButton
      text={`发送： X${leaveMessage.price}`}
      icon="jewel"
      look="green"
      width={290}
      y={-170}
      click={() => pop.onSend()}
    />
  </PopupFrame>
));

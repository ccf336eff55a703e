/*
 * Shows another player's avatar, name, id and signature in a popup. The layout at the bottom
 * builds the labels and binds them to the component's fields, and the two init methods then fill
 * them independently: one from the ranked player's record, the other from the signature message.
 * Neither requests its data, so the opener supplies both.
 */
import { Component, Label, type Node, Sprite, screen } from '#engine';
import { gx } from '#framework';
import { colors, Panel, PopupFrame, text } from '#ui';

interface RankedUser {
  headImg?: string;
  nickName: string;
  roleId?: number;
  userId?: number;
}

/** The lines for which the card has room. The player who wrote the signature may have entered more. */
const SIGNATURE_LINES = 3;

/** Another player's card with their signature. */
export class UserSignaturePop extends Component {
  head!: Node;
  nickName!: Label;
  userId!: Label;
  signature!: Label;

  initData({ headImg = '', nickName, roleId, userId }: RankedUser) {
    gx.account.setHeadImage(headImg, this.head, undefined, undefined, 1.5);
    this.nickName.string = nickName;
    // A roleId of 0 counts as absent and falls back to userId. With neither, the label is empty.
    this.userId.string = roleId || userId || '';
  }

  initItem({ message = '' }: { message?: string } = {}) {
    // Four lines "a", "b", "c", "d" keep "a", "b", "c". An empty message splits into one empty
    // line, which joins to an empty string and so selects the default text.
    const lines = message.split('\n').slice(0, SIGNATURE_LINES);
    this.signature.string = lines.join('\n') || '该用户很懒，暂时没有个性签名哦~';
  }
}

export default screen(UserSignaturePop, (_, part) => (
  <PopupFrame title="玩家名片" width={720} height={480}>
    <Sprite picture="rays" width={240} height={240} x={-200} y={84} opacity={150} />
    <node nodeRef={part.head} x={-200} y={84} />
    <Label {...text.hint} size={24} string="昵称：" anchorX={1} x={-10} y={112} />
    <Label {...text.heading} ref={part.nickName} size={30} anchorX={0} x={-6} y={112} fit={310} />
    <Label {...text.hint} size={24} string="ID：" anchorX={1} x={-10} y={56} />
    <Label {...text.gold} ref={part.userId} anchorX={0} x={-6} y={56} />
    <Panel picture="paper" width={610} height={170} y={-100}>
      <Label {...text.paper} string="个性签名：" color={colors.brown} size={22} anchorX={0} x={-278} y={52} />
      <Label
        {...text.paper}
        ref={part.signature}
        wrap={556}
        lineHeight={34}
        align="left"
        anchorY={1}
        y={26}
      />
    </Panel>
  </PopupFrame>
));

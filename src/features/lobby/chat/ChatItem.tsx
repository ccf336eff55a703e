/*
 * Draws one chat record as a cell of fixed height: avatar, channel and VIP tags, name, and a
 * bubble that fits its text. `show` fills the cell and can run again with another record, so it
 * sets everything that depends on the record anew. `showWords` measures the text first and then
 * sizes the bubble from the result. The stored `playerId` decides the colours of the player's own
 * messages and whom a tap on the avatar addresses.
 */
import { Component, Label, type Node, RichText, Sprite, screen } from '#engine';
import { gx, Popup } from '#framework';
import { Avatar, chatMarkup, colors, isEmojiMessage, Panel, text, type UserHead } from '#ui';
import type { ChatRecord } from './messages.ts';

export const CHAT_ITEM_WIDTH = 530;
const HEIGHT = 110;
const TEXT_LEFT = -158;
const BUBBLE_TOP = 20;
/** Every cell has room for two lines; a longer text shrinks. */
const TEXT_HEIGHT = 58;
const EMOJI_SCALE = 2.1;
const PADDING = { x: 16, y: 8 };
const BUBBLE_COLORS = { own: 0xc8f59b, other: 0xffffff };
const MARKS = { world: { text: '世界', color: 0x2fa8ff }, room: { text: '房间', color: 0x38c172 } };
/** The badge's colours: grey for level 0, then one for every three VIP levels. */
const VIP_COLORS = [0x7d8fb0, 0xe08a2b, 0xe8503c, 0xb04be8];

/** One line of the chat: its sender and its text. A tap on the avatar opens a message to that player. */
export class ChatItem extends Component {
  head!: UserHead;
  nickName!: Label;
  words!: RichText;
  bubble!: Node;
  bubbleTip!: Node;
  mark!: Label;
  vip!: Label;
  private playerId?: number;

  show({ playerId, nickName = '', headImg, msg = '', vipLv = 0 }: ChatRecord, channel: keyof typeof MARKS) {
    // Must come first, because `isOwn` reads it for the colours of the name and the bubble.
    this.playerId = playerId;
    this.head.initHead(headImg, 3);
    this.nickName.string = nickName;
    this.nickName.color = this.isOwn ? colors.gold : colors.text;
    this.mark.string = MARKS[channel].text;
    this.mark.node.parent!.find('ground')!.color = MARKS[channel].color;
    this.vip.string = `VIP${vipLv}`;
    // Level 0 gives index 0, levels 1 to 3 give 1, 4 to 6 give 2, and everything from 7 up stays
    // at the last colour.
    this.vip.node.parent!.find('ground')!.color =
      VIP_COLORS[Math.min(Math.ceil(vipLv / 3), VIP_COLORS.length - 1)]!;
    this.showWords(msg);
  }

  private showWords(message: string) {
    const { words, bubble } = this;
    const { node } = words;
    // Clears the wrap of an earlier message, so that the width below is that of the unwrapped
    // text.
    words.wrap = 0;
    words.string = chatMarkup(message);
    // A short text is not wrapped, so that its bubble is only as wide as it is.
    if (node.width > CHAT_ITEM_WIDTH - 134) words.wrap = CHAT_ITEM_WIDTH - 134;
    // Limits the height to the room in the cell: a text 84 high shrinks to 58 / 84, about 0.69,
    // while one 56 high keeps its size. Enlarged emoji obey the same limit.
    node.scale = Math.min(isEmojiMessage(message) ? EMOJI_SCALE : 1, TEXT_HEIGHT / node.height);
    // Uses the scaled size, so it must follow the scaling. A text of 100 by 28 at scale 1 gets a
    // bubble of 132 by 44.
    bubble.setSize(node.width * node.scale + 2 * PADDING.x, node.height * node.scale + 2 * PADDING.y);
    bubble.color = this.isOwn ? BUBBLE_COLORS.own : BUBBLE_COLORS.other;
    this.bubbleTip.color = bubble.color;
  }

  private get isOwn() {
    return this.playerId === gx.account.userId;
  }

  onHeadClick() {
    const roleId = this.playerId;
    // A record without a sender's id, or one of the player's own, has nobody to write to.
    if (!roleId || this.isOwn) return;
    Popup('LeaveMessagePop').show((pop) => pop.initData({ roleId }));
  }
}

/**
 * `show` reaches the panel through the label's parent by the name `ground`, so the two must stay
 * siblings under that name.
 */
const Tag = ({ x, width, ref }: { x: number; width: number; ref: (label: Label) => void }) => (
  <node x={x} y={38}>
    <Panel name="ground" picture="chat-tag" width={width} height={26} />
    <Label ref={ref} size={17} bold color={colors.white} fit={width - 8} />
  </node>
);

/**
 * The bubble and the text are both anchored at the top left and lie one padding apart, so a longer
 * text extends the bubble to the right and downwards while its corner stays in place.
 */
export default screen(ChatItem, (item, part) => (
  <node width={CHAT_ITEM_WIDTH} height={HEIGHT}>
    <Panel
      nodeRef={part.bubble}
      picture="chat-line"
      anchorX={0}
      anchorY={1}
      x={TEXT_LEFT - PADDING.x}
      y={BUBBLE_TOP}
    />
    <Sprite
      nodeRef={part.bubbleTip}
      picture="chat-line-tip"
      width={14}
      height={18}
      x={TEXT_LEFT - 21}
      y={0}
    />
    <Avatar name="head" ref={part.head} size={72} x={-224} y={14} click={() => item.onHeadClick()} />
    <Tag ref={part.mark} x={-148} width={52} />
    <Tag ref={part.vip} x={-85} width={64} />
    <Label {...text.hint} ref={part.nickName} anchorX={0} x={-44} y={38} fit={290} />
    <RichText
      {...text.paper}
      ref={part.words}
      size={22}
      lineHeight={28}
      align="left"
      anchorX={0}
      anchorY={1}
      x={TEXT_LEFT}
      y={BUBBLE_TOP - PADDING.y}
    />
  </node>
));

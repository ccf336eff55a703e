import { Component, delay, fadeIn, fadeOut, type Node, RichText, Sprite, screen, sequence } from '#engine';
import { sliceName } from '#framework';
import { chatMarkup, isEmojiMessage, Panel, text } from '#ui';
import type { CannonBattery } from '../seats/battery.ts';

const WIDTH = 300;
/** What fits into three lines, with a Chinese character counting as two. */
const LONGEST_TEXT = 60;
/** How much nearer to the middle of the screen than the seat's awards it stands: clear of the menu's buttons. */
const INWARDS = { x: 64, y: 30 };

/** The speech bubble of a seat. */
export class FishChatLayer extends Component {
  chatLayer!: Node;
  tip!: Node;
  chatText!: RichText;

  /** Places it above a bottom seat, or below a rotated top seat. */
  init(seat: CannonBattery): this {
    const { x, y } = seat.getAwardAnimPosition();
    const aside = Math.sign(x) * INWARDS.x;
    this.node.setPosition(x - aside, y - Math.sign(y) * INWARDS.y);
    this.chatLayer.rotation = seat.rotation;
    this.tip.x = seat.rotation ? -aside : aside;
    return this;
  }

  show(message: string) {
    const { node, chatLayer, chatText } = this;
    const isEmoji = isEmojiMessage(message);
    chatText.string = chatMarkup(isEmoji ? message : sliceName(message, LONGEST_TEXT));
    chatText.node.scale = isEmoji ? 3 : Math.min(1, 92 / chatText.node.height);
    chatLayer.height = isEmoji ? 140 : 112;
    this.tip.y = -4 - chatLayer.height / 2;
    node.stopActions();
    node.run(sequence(fadeIn(0.5), delay(5), fadeOut(0.5)));
  }

  hide() {
    this.node.stopActions();
    this.node.opacity = 0;
  }
}

export default screen(FishChatLayer, (_, part) => (
  <node opacity={0}>
    <Panel nodeRef={part.chatLayer} picture="chat-bubble" width={WIDTH} height={112}>
      <Sprite nodeRef={part.tip} picture="chat-bubble-tip" width={40} height={30} />
    </Panel>
    <RichText {...text.paper} ref={part.chatText} size={22} wrap={WIDTH - 36} />
  </node>
));

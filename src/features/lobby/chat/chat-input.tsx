import {
  type Button,
  Component,
  EDITING_BEGAN,
  EDITING_ENDED,
  type EditBox,
  Label,
  type Node,
  SUBMITTED,
  screen,
} from '#engine';
import { gx, Toast } from '#framework';
import { CHAT_EMOJI, emojiMessage, IconButton, InputBox, Panel, PushButton, text } from '#ui';
import type { ChatConnection } from './chat-connection.ts';
import { hasEmojiCharacters } from './emoji-characters.ts';
import { LONGEST_CHAT_TEXT } from './messages.ts';

const SECONDS_BETWEEN_SENDS = 5;
/** A grace period, so that the touch that ends typing doesn't also close the panel. */
const SECONDS_AFTER_TYPING = 0.2;

/** The row at the chat panel's bottom, with which the player sends a text or an emoji. */
export class ChatInput extends Component {
  editBox!: EditBox;
  sendButton!: Node;
  greyButton!: Node;
  emojiButton!: Button;
  emojiPanel!: Node;
  connection!: ChatConnection;
  isTyping = false;
  /** Whether the last line was sent only just now. */
  private isWaiting = false;

  override onLoad() {
    this.listen(this.editBox.node, EDITING_BEGAN, () => this.onInput());
    this.listen(this.editBox.node, EDITING_ENDED, () => this.onFinishInput());
    this.listen(this.editBox.node, SUBMITTED, () => this.onSend());
  }

  onInput() {
    this.isTyping = true;
  }

  onFinishInput() {
    this.after(SECONDS_AFTER_TYPING, () => {
      this.isTyping = this.editBox.isEditing;
    });
  }

  /** Handles both the send button and its greyed-out replacement. */
  onSend() {
    const words = this.editBox.string;
    if (!this.connection.checkRights()) return;
    if (!this.isReady) return Toast('您的发言太频繁了，稍等片刻...').show();
    if (!words.trim()) return;
    if (hasEmojiCharacters(words)) return Toast('内容不能含有表情符号哦！').show();
    this.editBox.string = '';
    this.say(words);
  }

  onEmojiClick(opens: boolean) {
    this.emojiPanel.active = opens;
  }

  onSendEmojiClick(picture: string) {
    if (this.connection.checkRights()) this.say(emojiMessage(picture));
  }

  private say(words: string) {
    this.connection.say(words);
    this.setWaiting(true);
    this.after(SECONDS_BETWEEN_SENDS, () => this.setWaiting(false));
  }

  private setWaiting(isWaiting: boolean) {
    this.isWaiting = isWaiting;
    this.showControls();
  }

  private get isReady() {
    return !this.isWaiting && (gx.account.vipLevel ?? 0) >= (this.connection.rights?.vipLevel ?? 0);
  }

  /** Greys the controls out while the player has to wait, or is below the channel's VIP level. */
  showControls() {
    const { isReady } = this;
    this.sendButton.active = isReady;
    this.greyButton.active = !isReady;
    this.emojiButton.disabled = !isReady;
    this.emojiButton.node.opacity = isReady ? 255 : 110;
    if (!isReady) this.onEmojiClick(false);
  }
}

const SEND_BUTTON = { width: 124, height: 68, x: 208 };

export const ChatInputRow = screen(ChatInput, (input, part) => (
  <node>
    <IconButton
      name="emoji"
      ref={part.emojiButton}
      icon="game_face01"
      width={64}
      height={64}
      x={-238}
      click={() => input.onEmojiClick(true)}
    />
    <InputBox
      ref={part.editBox}
      placeholder="点击输入聊天内容"
      size={20}
      maxLength={LONGEST_CHAT_TEXT}
      width={340}
      x={-30}
    />
    <PushButton
      {...SEND_BUTTON}
      text="发送"
      nodeRef={part.sendButton}
      look="green"
      click={() => input.onSend()}
    />
    <node {...SEND_BUTTON} name="wait" nodeRef={part.greyButton} active={false} click={() => input.onSend()}>
      <Panel picture="button-off" width={SEND_BUTTON.width} height={SEND_BUTTON.height} />
      <Label {...text.heading} string="发送" size={27} y={5} />
    </node>
    <node nodeRef={part.emojiPanel} y={276} active={false}>
      {/* Covers the whole chat panel: a tap beside the emoji closes them. */}
      <node width={580} height={660} click={() => input.onEmojiClick(false)} />
      <Panel picture="chat-bubble" width={500} height={210} y={-122} swallowsTouches>
        {CHAT_EMOJI.map((picture, index) => (
          <IconButton
            name={picture}
            icon={picture}
            x={((index % 5) - 2) * 92}
            y={index < 5 ? 46 : -42}
            click={() => input.onSendEmojiClick(picture)}
          />
        ))}
      </Panel>
    </node>
  </node>
));

import {
  BLEED,
  bus,
  Component,
  call,
  easings,
  having,
  moveTo,
  type Node,
  Sprite,
  screen,
  sequence,
} from '#engine';
import { gx, Toast } from '#framework';
import { ON_NEWROOM_MSG_RECEIVED } from '#platform';
import { BadgeDot, CloseButton, Panel, TabBar, WidgetFix } from '#ui';
import { ChatConnection, isInLobby } from './chat-connection.ts';
import { type ChatInput, ChatInputRow } from './chat-input.tsx';
import { type ChatLines, ChatLinesView } from './chat-lines.tsx';
import { ChatChannel, type ChatRecord } from './messages.ts';

declare module '#src/framework/gx.ts' {
  interface Registry {
    /** The chat panel, from when it loads or opens until it closes. */
    GameChatRoom?: HomeChat;
  }
}

const WIDTH = 580;
const SHOWN_X = WIDTH / 2;
const HIDDEN_X = BLEED.left - WIDTH / 2;
const SLIDE_SECONDS = 0.3;

/** The chat of the lobby and the rooms: a panel that slides in from the left, with a connection of its own. */
export class HomeChat extends Component {
  panel!: Node;
  /** All of the panel but its tab. It isn't drawn while it is off the screen, since its masks cost ten draw calls. */
  body!: Node;
  outside!: Node;
  pullTab!: Node;
  closeButton!: Node;
  redPoint!: Node;
  channels!: TabBar;
  lines!: ChatLines;
  input!: ChatInput;
  private connection!: ChatConnection;
  private isOpen = false;

  /** Absent while it is disconnected. */
  get link() {
    return this.connection.link;
  }

  override onLoad() {
    gx.GameChatRoom = this;
    this.body.isDrawn = false;
    this.connection = this.node.addComponent(ChatConnection, {
      onReset: () => this.lines.clear(),
      onEntered: (lines) => {
        this.lines.show(lines);
        this.input.showControls();
      },
      onMessage: (line) => this.onMessage(line),
    });
    this.lines.connection = this.input.connection = this.connection;
    if (isInLobby()) return;
    // The panel lies above the whole room. Its tab joins the menus, so that the shade of a show covers it too.
    gx.ControlManager?.node.addChild(this.pullTab);
    this.connect();
  }

  override onDestroy() {
    this.unregister();
  }

  private unregister() {
    if (gx.GameChatRoom === this) delete gx.GameChatRoom;
  }

  private connect() {
    this.connection.connect();
    this.showChannel();
  }

  onGameShow() {
    this.link?.onGameShow();
  }

  onGameHide() {}

  /** Runs when the player logs out or leaves a room. */
  onUserLogout() {
    if (!this.link) return;
    this.unregister();
    this.connection.end();
  }

  onMessage(line: ChatRecord) {
    if (this.connection.channel === 'room') bus.emits(ON_NEWROOM_MSG_RECEIVED, line);
    this.lines.add(line);
    if (!this.isOpen) this.redPoint.active = true;
  }

  // Channels

  onWorldClick() {
    this.connection.enter('world');
    this.showChannel();
  }

  /** The seat's talk button passes "2". */
  onRoomClick(type?: '2') {
    if (isInLobby()) Toast('此功能只能在房间内使用哦').show();
    else this.connection.enter('room', type && ChatChannel.talk);
    this.showChannel();
  }

  onTab(index: number) {
    if (index === ChatChannel[this.connection.channel]) return;
    if (index === ChatChannel.world) this.onWorldClick();
    else this.onRoomClick();
  }

  private showChannel() {
    this.channels.selected = ChatChannel[this.connection.channel];
  }

  // Opening and closing

  /** "right" slides the panel in, "left" out. */
  onChatOpen(side: 'left' | 'right') {
    const opens = side === 'right';
    this.isOpen = opens;
    this.outside.active = opens;
    this.closeButton.active = opens;
    this.pullTab.active = !opens;
    if (opens) {
      gx.GameChatRoom = this;
      this.body.isDrawn = true;
      this.connect();
    } else {
      this.input.onEmojiClick(false);
      this.unregister();
    }
    this.panel.stopActions();
    this.panel.run(
      sequence(
        moveTo(SLIDE_SECONDS, opens ? SHOWN_X : HIDDEN_X, 0, easings.quint.out),
        call(() => {
          this.body.isDrawn = opens;
          if (opens) this.redPoint.active = false;
          else if (isInLobby()) this.connection.end();
        }),
      ),
    );
  }

  /** A tap beside the open panel. */
  onClick() {
    if (!this.input.isTyping) this.onChatOpen('left');
  }
}

export default screen(HomeChat, (chat, part) => (
  <node fill>
    <node name="outside" nodeRef={part.outside} fill active={false} click={() => chat.onClick()} />
    <node left={0} top={0} bottom={0}>
      <node nodeRef={part.panel} x={HIDDEN_X} top={0} bottom={0}>
        <node nodeRef={part.body} width={WIDTH} top={0} bottom={0}>
          {/* Its other edges lie outside the screen, so that nothing behind it shows in part. */}
          <Panel picture="chat-panel" fill="bleed" right={0} top={-20} swallowsTouches />
          <Sprite picture="icon-chat" width={64} height={64} x={-230} y={278} />
          <TabBar
            ref={part.channels}
            tabs={['世界', '房间']}
            width={340}
            x={-10}
            y={278}
            change={(index) => chat.onTab(index)}
          />
          <CloseButton
            nodeRef={part.closeButton}
            x={236}
            y={278}
            active={false}
            click={() => chat.onChatOpen('left')}
          />
          <ChatLinesView ref={part.lines} />
          <ChatInputRow ref={part.input} y={-276} />
        </node>
        {isInLobby() && (
          // The left menu fills the edge, so the lobby's chat button serves as the tab and gets its red point.
          <node nodeRef={part.pullTab} x={58 - HIDDEN_X} bottom={56}>
            <BadgeDot nodeRef={part.redPoint} x={30} y={30} active={false} />
          </node>
        )}
      </node>
    </node>
    {!isInLobby() && (
      <node
        name="pullTab"
        nodeRef={part.pullTab}
        width={64}
        height={72}
        left={0}
        bottom={119}
        also={having(WidgetFix, { fixType: 'IPHONE_X_FIX' })}
        click={() => chat.onChatOpen('right')}
      >
        <Sprite picture="chat-tab" width={60} height={68} x={-2} />
        <Sprite picture="icon-chat" width={36} height={36} x={-11} />
        <BadgeDot nodeRef={part.redPoint} x={20} y={28} active={false} />
      </node>
    )}
  </node>
));

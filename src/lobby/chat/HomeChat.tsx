/*
 * Connects a sliding panel to a chat server over its own link and lists the lines of one channel
 * at a time. Entering a channel brings back the right to speak and the lines so far, which replace
 * `records`; later lines are appended by `onMessage`. Rows are filled from `records` by index, so
 * the array and the list's count must change together. In a room the link is opened on load. In
 * the lobby it opens with the panel and is dropped some seconds after the panel has closed.
 */
import {
  type Button,
  bus,
  Component,
  call,
  EDITING_BEGAN,
  EDITING_ENDED,
  type EditBox,
  easings,
  having,
  Label,
  moveTo,
  type Node,
  Sprite,
  SUBMITTED,
  screen,
  sequence,
  stage,
  type Timer,
} from '#engine';
import { CCGlobal, gx, Toast, WebSocketLink } from '#framework';
import { ON_NEWROOM_MSG_RECEIVED } from '#platform';
import {
  BadgeDot,
  CHAT_EMOJI,
  CloseButton,
  EmptyNotice,
  emojiMessage,
  IconButton,
  InputBox,
  ListView,
  Panel,
  PushButton,
  TabBar,
  text,
  WidgetFix,
} from '#ui';
import ChatRow, { CHAT_ITEM_WIDTH, type ChatItem } from './ChatItem.tsx';
import { hasEmojiCharacters } from './emoji-characters.ts';
import {
  ChatChannel,
  type ChatRecord,
  HomeChatEnterRoomMsg,
  HomeChatSendMsg,
  HomeErrorCode,
  HomeErrorCodeMsg,
  LONGEST_CHAT_TEXT,
} from './messages.ts';

declare module '#src/framework/gx.ts' {
  interface Registry {
    /** The chat panel, from when it loads or opens until it closes. */
    GameChatRoom?: HomeChat;
  }
}

const WIDTH = 580;
const HEIGHT = 660;
/**
 * The panel's x is its centre, counted from the left edge of the screen. At 290 its left side
 * touches that edge, and at -290 its right side does, so it is just out of sight.
 */
const SHOWN_X = WIDTH / 2;
const HIDDEN_X = -WIDTH / 2;
const SLIDE_SECONDS = 0.3;
const SCROLL_SECONDS = 0.3;
const SECONDS_BETWEEN_SENDS = 5;
/** How long a closed panel in the lobby stays connected. */
const SECONDS_BEFORE_DROP = 5;
/** A grace period, so that the touch that ends typing doesn't also close the panel. */
const SECONDS_AFTER_TYPING = 0.2;

/**
 * A code without an entry here is passed over without a toast.
 */
const ERROR_TEXTS: Record<number, string> = {
  [HomeErrorCode.USER_AN_EXCUSE]: '当前用户禁言！',
  [HomeErrorCode.USER_MSG_ERROR]: '内容敏感字！',
  [HomeErrorCode.USER_NOT_LOGIN]: '用户未登录！',
};

const isInLobby = () => stage.scene?.name === 'HomeScene';
/**
 * 0 stands for the lobby, and also for a room whose data isn't there yet.
 */
const roomId = () => (isInLobby() ? 0 : (gx.SceneManager?.roomData.enterRoomData?.roomId ?? 0));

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
  list!: ListView;
  emptyNotice!: Node;
  editBox!: EditBox;
  sendButton!: Node;
  greyButton!: Node;
  emojiButton!: Button;
  emojiPanel!: Node;
  /**
   * Set from `connect` to `dropLink`, even while the connection is down. Ask `connected` before
   * sending.
   */
  link?: WebSocketLink;
  private channel: 'world' | 'room' = 'world';
  /**
   * New lines go to the end, and a row's index in the list is its index here.
   */
  private records: ChatRecord[] = [];
  /** What the server has said about speaking in the channel. Absent until it has answered. */
  private rights?: { maySpeak: boolean; vipLevel: number };
  private isOpen = false;
  private isWaiting = false;
  private isTyping = false;
  private pendingDrop?: Timer;

  override onLoad() {
    gx.GameChatRoom = this;
    this.body.isDrawn = false;
    // `records` and `channel` are read when a row is filled, so replacing the array needs no new
    // handler. The `!` relies on the list's count matching the array's length.
    this.list.updateItemEvent = (row, index) =>
      row.getScript<ChatItem>()?.show(this.records[index]!, this.channel);
    this.listen(this.editBox.node, EDITING_BEGAN, () => this.onInput());
    this.listen(this.editBox.node, EDITING_ENDED, () => this.onFinishInput());
    this.listen(this.editBox.node, SUBMITTED, () => this.onSend());
    if (isInLobby()) return;
    // The panel lies above the whole room. Its tab joins the menus, so that the shade of a show covers it too.
    gx.ControlManager?.node.addChild(this.pullTab);
    this.connect();
  }

  override onDestroy() {
    this.unregister();
  }

  private unregister() {
    // Another panel may have registered itself since, and its entry must stay.
    if (gx.GameChatRoom === this) delete gx.GameChatRoom;
  }

  // The connection

  private connect() {
    const address = gx.AccountManager?.websocketChatUrl;
    // Opening the panel calls this each time, so an existing link is kept rather than doubled.
    if (this.link || !address) return;
    const link = this.node.addComponent(WebSocketLink);
    this.link = link;
    // A new connection has entered no channel yet. Clearing also removes `rights`, so
    // `checkRights` turns down sending until the entry has been answered.
    link.onOpen = () => {
      this.clear();
      this.enter(ChatChannel[this.channel]);
    };
    // The link gets a new socket but stays the same component, so `this.link` remains valid.
    link.onNeedReconnect = () => link.bindWS(link.createWS());
    // Fields that the answer lacks fall back to the defaults: speaking is allowed, from VIP level
    // 0, and there are no lines yet.
    link.on(HomeChatEnterRoomMsg, ({ isSend = 1, vipLevel = 0, users = [] }) => {
      this.rights = { maySpeak: Boolean(isSend), vipLevel };
      this.records = users;
      this.list.init(users.length);
      this.showNewest();
      // The required VIP level has just changed, and the send button depends on it.
      this.showControls();
    });
    link.on(HomeChatSendMsg, (record) => this.onMessage(record));
    link.on(HomeErrorCodeMsg, ({ code }) => {
      // An error may be the reply to an entry. Without this, the entry would go on being repeated.
      link.stopRepeating(HomeChatEnterRoomMsg);
      if (ERROR_TEXTS[code]) Toast(ERROR_TEXTS[code]).show();
    });
    link.init(address, false);
    // `channel` starts as "world", so a room has to choose its own. If the link isn't connected
    // yet, `enter` does nothing and `onOpen` enters the room channel later.
    if (!isInLobby()) this.onRoomClick();
  }

  /** Enters a channel. Does nothing while disconnected, since each new connection enters the chosen channel itself. */
  private enter(type: number) {
    const { link } = this;
    const entry = { token: CCGlobal.accessToken, type, roomId: roomId() };
    if (link?.connected) link.sendUntilAnswered(link, HomeChatEnterRoomMsg, entry);
  }

  /**
   * Unsetting `link` lets the next `connect` build a new one; otherwise its guard would return at
   * once.
   */
  private dropLink() {
    this.link?.destroy();
    this.link?.wsbeat.destroy();
    this.link = undefined;
    this.clear();
  }

  onGameShow() {
    this.link?.onGameShow();
  }

  onGameHide() {}

  /** Ends the connection. In the lobby, reopening the panel soon enough keeps it. */
  onUserLogout() {
    if (!this.link) return;
    this.unregister();
    // Only the latest timer is stored. An earlier one left running could no longer be cancelled by
    // reopening the panel, and would cut the link under it.
    this.pendingDrop?.cancel();
    if (isInLobby()) this.pendingDrop = this.after(SECONDS_BEFORE_DROP, () => this.dropLink());
    else this.dropLink();
  }

  // Channels and their lines

  onWorldClick() {
    this.channel = 'world';
    this.showChannel();
    // The previous channel's lines stay listed until the answer to this entry replaces them.
    this.enter(ChatChannel.world);
  }

  /** The seat's talk button passes "2". */
  onRoomClick(type?: '2') {
    if (isInLobby()) {
      Toast('此功能只能在房间内使用哦').show();
    } else {
      this.channel = 'room';
      // "talk" differs only in what the server is asked to enter. The panel still counts as being
      // in the room channel, so lines are sent as "room", and a new connection enters "room".
      this.enter(type ? ChatChannel.talk : ChatChannel.room);
    }
    // This runs in the lobby too, where the channel hasn't changed, so that the tab bar shows the
    // channel still in use.
    this.showChannel();
  }

  onTab(index: number) {
    // Tab positions are compared with the `ChatChannel` numbers directly, so the order of the tabs
    // must match them.
    if (index === ChatChannel[this.channel]) return;
    if (index === ChatChannel.world) this.onWorldClick();
    else this.onRoomClick();
  }

  private showChannel() {
    this.channels.selected = ChatChannel[this.channel];
  }

  onMessage(record: ChatRecord) {
    this.records.push(record);
    if (this.channel === 'room') bus.emits(ON_NEWROOM_MSG_RECEIVED, record);
    this.list.setTotalCount(this.records.length);
    this.showNewest();
    // The red point stays until the panel has fully slid in.
    if (!this.isOpen) this.redPoint.active = true;
  }

  private showNewest() {
    this.emptyNotice.active = !this.records.length;
    this.list.scrollToBottom(SCROLL_SECONDS);
  }

  private clear() {
    this.rights = undefined;
    this.records = [];
    this.list.init(0);
    // The list is empty here because nothing has been received, not because nobody has spoken.
    // `showNewest` decides about the notice once the lines are there.
    this.emptyNotice.active = false;
  }

  // Speaking

  /** Handles both the send button and its greyed-out replacement. */
  onSend() {
    const words = this.editBox.string;
    if (!this.checkRights()) return;
    if (!this.isReady) return Toast('您的发言太频繁了，稍等片刻...').show();
    if (!words.trim()) return;
    if (hasEmojiCharacters(words)) return Toast('内容不能含有表情符号哦！').show();
    // The input is emptied only after every check has passed, so a rejected text stays for another
    // try.
    this.editBox.string = '';
    this.say(words);
  }

  onEmojiClick(opens: boolean) {
    this.emojiPanel.active = opens;
  }

  onSendEmojiClick(picture: string) {
    // `isReady` needs no check here, since `showControls` disables the emoji button and closes its
    // panel whenever sending isn't possible.
    if (this.checkRights()) this.say(emojiMessage(picture));
  }

  /** Returns whether the player may speak, and shows the reason if not. Reconnects if the connection is lost. */
  private checkRights() {
    const { link, rights } = this;
    if (!link?.connected || !rights) {
      Toast('正在连接聊天服务器，请稍后再发送').show();
      // An attempt under way is left to finish. A connected link whose entry hasn't been answered
      // is treated like a lost one.
      if (link?.ws?.state !== 'connecting') link?.onTimeout();
      return false;
    }
    if (!rights.maySpeak) Toast(`只有VIP${rights.vipLevel}以上用户才能发言哦`).show();
    return rights.maySpeak;
  }

  /**
   * The line isn't added to `records` here; it is listed when it arrives through `onMessage`.
   */
  private say(words: string) {
    this.link?.send(HomeChatSendMsg, { words, type: ChatChannel[this.channel], roomId: roomId() });
    this.setWaiting(true);
    this.after(SECONDS_BETWEEN_SENDS, () => this.setWaiting(false));
  }

  private setWaiting(isWaiting: boolean) {
    this.isWaiting = isWaiting;
    this.showControls();
  }

  /**
   * With a required level of 3, a player of level 2 is never ready, and one of level 3 is ready
   * unless waiting. Before the server has answered, the required level counts as 0, so the button
   * may look ready while `checkRights` still refuses.
   */
  private get isReady() {
    return !this.isWaiting && (gx.AccountManager?.vipLevel ?? 0) >= (this.rights?.vipLevel ?? 0);
  }

  /**
   * The two send buttons share one place, so exactly one of them is active.
   */
  private showControls() {
    const { isReady } = this;
    this.sendButton.active = isReady;
    this.greyButton.active = !isReady;
    this.emojiButton.disabled = !isReady;
    this.emojiButton.node.opacity = isReady ? 255 : 110;
    if (!isReady) this.onEmojiClick(false);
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
      // Closing removed the entry, so each opening has to register the panel again.
      gx.GameChatRoom = this;
      this.body.isDrawn = true;
      // `connect` keeps an existing link, which a drop still pending would destroy while the panel
      // is open.
      this.pendingDrop?.cancel();
      this.connect();
    } else {
      this.onEmojiClick(false);
      this.unregister();
    }
    // This also discards the final call of a slide under way. Otherwise a panel reopened during
    // its closing slide would be hidden and, in the lobby, disconnected.
    this.panel.stopActions();
    this.panel.run(
      sequence(
        moveTo(SLIDE_SECONDS, opens ? SHOWN_X : HIDDEN_X, 0, easings.quint.out),
        call(() => {
          // The body must stay drawn until it has slid out, so it is hidden only here, while
          // opening shows it before the slide.
          this.body.isDrawn = opens;
          if (opens) this.redPoint.active = false;
          else if (isInLobby()) this.onUserLogout();
        }),
      ),
    );
  }

  /** A tap beside the open panel. */
  onClick() {
    if (!this.isTyping) this.onChatOpen('left');
  }

  onInput() {
    this.isTyping = true;
  }

  onFinishInput() {
    // The field is asked again after the delay instead of assuming false, because the player may
    // have gone back to typing meanwhile.
    this.after(SECONDS_AFTER_TYPING, () => {
      this.isTyping = this.editBox.isEditing;
    });
  }
}

/**
 * 54 above the lower edge of the 660 high layout: 54 - 330 = -276.
 */
const INPUT_Y = 54 - HEIGHT / 2;
const SEND_BUTTON = { width: 124, height: 68, x: 208, y: INPUT_Y };

/**
 * The lobby and the rooms each build their own `pullTab` and `redPoint`, and the opposite
 * conditions ensure that just one pair exists. `outside` comes before the panel, so it lies
 * beneath it. Emoji stand in rows of five: index 7 gives x = (2 - 2) * 92 = 0 and y = -42, the
 * middle of the second row.
 */
export default screen(HomeChat, (chat, part) => (
  <node fill>
    <node name="outside" nodeRef={part.outside} fill active={false} click={() => chat.onClick()} />
    <node left={0} top={0} bottom={0}>
      <node nodeRef={part.panel} x={HIDDEN_X} top={0} bottom={0}>
        <node nodeRef={part.body} top={0} bottom={0}>
          {/* Its upper and lower edges lie outside the screen, so that nothing behind it shows in part. */}
          <Panel picture="chat-panel" width={WIDTH} top={-20} bottom={-20} swallowsTouches />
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
          <Panel picture="well" width={CHAT_ITEM_WIDTH + 14} height={474} />
          <EmptyNotice nodeRef={part.emptyNotice} notice="还没有人发言，来打个招呼吧" active={false} />
          <ListView
            ref={part.list}
            itemTemplate={ChatRow}
            itemSpace={2}
            width={CHAT_ITEM_WIDTH}
            height={458}
          />
          <IconButton
            name="emoji"
            ref={part.emojiButton}
            icon="game_face01"
            width={64}
            height={64}
            x={-238}
            y={INPUT_Y}
            click={() => chat.onEmojiClick(true)}
          />
          <InputBox
            ref={part.editBox}
            placeholder="点击输入聊天内容"
            size={20}
            maxLength={LONGEST_CHAT_TEXT}
            width={340}
            x={-30}
            y={INPUT_Y}
          />
          <PushButton
            {...SEND_BUTTON}
            text="发送"
            nodeRef={part.sendButton}
            look="green"
            click={() => chat.onSend()}
          />
          <node
            {...SEND_BUTTON}
            name="wait"
            nodeRef={part.greyButton}
            active={false}
            click={() => chat.onSend()}
          >
            <Panel picture="button-off" width={SEND_BUTTON.width} height={SEND_BUTTON.height} />
            <Label {...text.heading} string="发送" size={27} y={5} />
          </node>
          <node nodeRef={part.emojiPanel} active={false}>
            <node width={WIDTH} height={HEIGHT} click={() => chat.onEmojiClick(false)} />
            <Panel picture="chat-bubble" width={500} height={210} y={-122} swallowsTouches>
              {CHAT_EMOJI.map((picture, index) => (
                <IconButton
                  name={picture}
                  icon={picture}
                  x={((index % 5) - 2) * 92}
                  y={index < 5 ? 46 : -42}
                  click={() => chat.onSendEmojiClick(picture)}
                />
              ))}
            </Panel>
          </node>
        </node>
        {isInLobby() && (
          // The left menu fills the edge, so the lobby's chat button serves as the tab and gets its red point.
          <node nodeRef={part.pullTab} x={WIDTH / 2 + 58} bottom={56}>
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

import { Component, stage, type Timer } from '#engine';
import { CCGlobal, gx, OPEN_ERROR, Toast, WebSocketLink } from '#framework';
import {
  ChatChannel,
  type ChatRecord,
  HomeChatEnterRoomMsg,
  HomeChatSendMsg,
  HomeErrorCode,
  HomeErrorCodeMsg,
} from './messages.ts';

/** How long the lobby's connection outlives a closed panel. */
const SECONDS_BEFORE_DROP = 5;

const ERROR_TEXTS: Record<number, string> = {
  [HomeErrorCode.USER_AN_EXCUSE]: '当前用户禁言！',
  [HomeErrorCode.USER_MSG_ERROR]: '内容敏感字！',
  [HomeErrorCode.USER_NOT_LOGIN]: '用户未登录！',
};

export const isInLobby = () => stage.scene?.name === 'HomeScene';
const roomId = () => (isInLobby() ? 0 : (gx.SceneManager.roomData.enterRoomData?.roomId ?? 0));

/** The chat panel's connection. Each time it is opened or restored, it enters the chosen channel. */
export class ChatConnection extends Component {
  link?: WebSocketLink;
  channel: 'world' | 'room' = 'world';
  /** What the server has said about speaking in the channel. Absent until it has answered. */
  rights?: { maySpeak: boolean; vipLevel: number };
  private pendingDrop?: Timer;

  // Hooks, which the panel sets

  /** The connection has opened or ended: the lines shown so far are void. */
  onReset() {}

  /** The server has answered the entry, with the channel's recent lines. */
  onEntered(_lines: ChatRecord[]) {}

  onMessage(_line: ChatRecord) {}

  /** Connects, unless it is connected or the chat is switched off. In a room it begins with the room's channel. */
  connect() {
    this.pendingDrop?.cancel();
    const address = gx.account.websocketChatUrl;
    if (this.link || !address) return;
    if (!isInLobby()) this.channel = 'room';
    const link = this.node.addComponent(WebSocketLink);
    this.link = link;
    link.onOpen = () => {
      this.reset();
      this.enter(this.channel);
    };
    // The server may be away for a while.
    link.onNeedReconnect = () => link.retryConnect();
    link.listen(link.node, OPEN_ERROR, () => link.retryConnect());
    link.on(HomeChatEnterRoomMsg, ({ isSend = 1, vipLevel = 0, users = [] }) => {
      this.rights = { maySpeak: Boolean(isSend), vipLevel };
      this.onEntered(users);
    });
    link.on(HomeChatSendMsg, (line) => this.onMessage(line));
    link.on(HomeErrorCodeMsg, ({ code }) => {
      link.stopRepeating(HomeChatEnterRoomMsg);
      if (ERROR_TEXTS[code]) Toast(ERROR_TEXTS[code]).show();
    });
    link.init(address);
  }

  /** Chooses a channel. While disconnected it sends nothing, since the next connection enters the channel. */
  enter(channel: 'world' | 'room', type: number = ChatChannel[channel]) {
    this.channel = channel;
    const { link } = this;
    const entry = { token: CCGlobal.accessToken, type, roomId: roomId() };
    if (link?.connected) link.sendUntilAnswered(link, HomeChatEnterRoomMsg, entry);
  }

  say(words: string) {
    this.link?.send(HomeChatSendMsg, { words, type: ChatChannel[this.channel], roomId: roomId() });
  }

  /** Returns whether the player may speak, and shows the reason if not. Reconnects if the connection is lost. */
  checkRights() {
    const { link, rights } = this;
    if (!link?.connected || !rights) {
      Toast('正在连接聊天服务器，请稍后再发送').show();
      if (link?.ws?.state !== 'connecting') link?.onTimeout();
      return false;
    }
    if (!rights.maySpeak) Toast(`只有VIP${rights.vipLevel}以上用户才能发言哦`).show();
    return rights.maySpeak;
  }

  /** Ends the connection: in a room at once, and in the lobby unless `connect` is called soon enough. */
  end() {
    if (!this.link) return;
    this.pendingDrop?.cancel();
    if (isInLobby()) this.pendingDrop = this.after(SECONDS_BEFORE_DROP, () => this.drop());
    else this.drop();
  }

  private drop() {
    this.link?.destroy();
    this.link?.wsbeat.destroy();
    this.link = undefined;
    this.reset();
  }

  private reset() {
    this.rights = undefined;
    this.onReset();
  }
}

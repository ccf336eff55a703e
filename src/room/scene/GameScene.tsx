import { defineEvent, type Socket, screen, stage } from '#engine';
import {
  BeatHttpLink,
  CCGlobal,
  ErrorCode,
  gx,
  newBuryingPoint,
  OPEN_ERROR,
  type ResultOf,
  ROOM,
  Transfer,
  WebSocketLink,
} from '#framework';
import { EnterRoomMsg, ErrorCodeMsg, ReconnectMsg, type RoomEntry } from '../messages/index.ts';
import { FishPreloader } from './fish-preloader.ts';
import { FishingRoom, FishingScene, takeFishValues } from './fishing-scene.tsx';
import { handleErrorCode, offerRetry, offerToConnectAgain } from './link-failures.ts';
import { Reentry } from './reentry.ts';

declare module '#src/platform/rooms/scene-manager.ts' {
  interface RoomData {
    /** The server's response to the room entry. */
    enterRoomData?: RoomEntry;
  }
}

/** Emitted by the link's node when the player is back in the room after a lost connection. */
export const RECONNECTED = defineEvent<RoomEntry>('reconnected');

/** Error codes that are shown as a toast. */
const TOAST_CODES = [7, 50, 57, 77, 78, 82, 86, 87, 88];

/** Seconds to wait for the server before sending the request again. */
const ENTRY_TIMEOUT = 5;

/** The longest time to wait for the initial fish to spawn, in seconds. */
const MAX_SPAWN_WAIT = 2;

/** A fishing room. It assembles the room's parts, enters the room and maintains the connection to its server. */
export class GameScene extends FishingScene {
  private get link() {
    return gx.scene.WSLinkManager;
  }

  override onLoad() {
    const { roomConfig } = gx.account;
    if (roomConfig.kind === ROOM.first) {
      newBuryingPoint('P_VELQUIN0002');
      newBuryingPoint('A_VELQUIN0114000817');
    } else if (roomConfig.kind === ROOM.poker && gx.GameManager.getItem('GUIDE_DAY2_ROOM2') !== '1') {
      gx.GameManager.setItem('GUIDE_DAY2_ROOM2', 1);
    }
    this.canvas.setSceneMusic(`mGameRoom${roomConfig.getEnterRoomConfig()?.extra.music}`);
    takeFishValues();
    this.node.addComponent(BeatHttpLink);
    this.register(WebSocketLink);
    this.listenToServer();
  }

  private listenToServer() {
    const { link } = this;
    link.on(ErrorCodeMsg, (error) => this.onGameErrorMsg(error), this);
    link.on(EnterRoomMsg, (room) => this.onEnterRoomMsg(room), this);
    this.listen(link.node, OPEN_ERROR, () => this.onWebsocketOpenError());
    link.onOpen = () => this.requestEntry();
    link.getReconnectBuffer = () => this.getGameReconnectBuffer();
    link.onReconnectMsg = (socket, frame) => this.onGameReconnectMsg(socket, frame);
    link.onNeedReconnect = (socket) => this.onGameNeedReconnect(socket);
  }

  /** Everything must be loaded before the entry response arrives. */
  override start() {
    const preloader = this.node.addComponent(FishPreloader);
    this.controlManager.loadMenus(() => preloader.loadFishes(() => this.link.init(CCGlobal.websocketUrl)));
  }

  private requestEntry() {
    const { link, cannonManager } = this;
    link.send(EnterRoomMsg, this.describeEntry());
    this.after(ENTRY_TIMEOUT, () => {
      if (cannonManager.batterys || !link.connected) return;
      link.reset();
      this.onGameNeedReconnect();
    });
  }

  private describeEntry(cannonLevel = gx.account.roomConfig.getRoomCannonLevel()) {
    const { enterRoomId, selectRoomId } = gx.account.roomConfig;
    return { accessToken: CCGlobal.accessToken, enterRoomId, cannonLevel, selectRoomId };
  }

  // Server messages

  onEnterRoomMsg(room: RoomEntry) {
    this.floorLayer.loadBackground(() => this.uncover(room));
    gx.SceneManager.roomData.enterRoomData = room;
  }

  /** Reveals the room once its initial fish have spawned, which takes one frame each. */
  private uncover(room: RoomEntry) {
    const { fishLayer } = this.fishManager;
    const latest = stage.time + MAX_SPAWN_WAIT;
    const waiting = this.every(0, () => {
      if (fishLayer.isSpawning && stage.time < latest) return;
      waiting.cancel();
      const begin = () => {
        if (gx.SceneManager.roomData.isFightRoom) this.effectManager.playFightStart();
        else this.cannonManager.welcomeOwn(room);
      };
      Transfer.hide(false, this.whileValid(begin));
    });
  }

  onGameErrorMsg({ code }: ResultOf<typeof ErrorCodeMsg>) {
    handleErrorCode(this.link, code, TOAST_CODES);
  }

  // Connection failures

  onWebsocketOpenError() {
    offerToConnectAgain(this.link);
  }

  getGameReconnectBuffer() {
    return this.link.getMsgBuffer(ReconnectMsg, { accessToken: CCGlobal.accessToken });
  }

  /** Handles the reconnect response: resume, or enter the room again. Other messages may arrive first. */
  onGameReconnectMsg(socket: Socket, frame: ArrayBuffer) {
    const room = this.link.parseReceive(ReconnectMsg, frame);
    if (!room) return;
    console.log('WS RE receive=>', JSON.stringify(room));
    if (room.code) {
      this.onGameNeedReconnect(socket);
      return;
    }
    this.proceed(socket, room, () => this.cannonManager.onReconnectMsg(room));
  }

  onGameNeedReconnect(socket?: Socket) {
    console.log('WS RE ENTER ROOM START...');
    const { link } = this;
    this.node.addComponent(Reentry, {
      link,
      socket,
      request: link.getMsgBuffer(EnterRoomMsg, this.describeEntry(this.controlManager.battery?.level)),
      onEntered: (socket, room) => this.onReentered(socket, room),
      onFailed: (code) =>
        offerRetry(link, () => gx.SceneManager.loadScene('GameScene'), ErrorCode[code ?? 0], code),
    });
  }

  /** The seats are rebuilt; the menus are kept. What waits to be sent was meant for the old seat. */
  private onReentered(socket: Socket, room: RoomEntry) {
    this.link.sendsQueue.length = 0;
    this.proceed(socket, room, () => {
      this.cannonManager.clearBullets();
      this.cannonManager.onEnterRoomMsg(room);
      this.cannonManager.welcomeOwn(room);
    });
  }

  private proceed(socket: Socket, room: RoomEntry, updateSeats: () => void) {
    const { link } = this;
    link.bindWS(socket);
    if (!this.cannonManager.batterys) {
      // The connection was lost during the first entry, so no listener has seen an entry response yet.
      link.deliver(EnterRoomMsg, room);
      return;
    }
    this.fishManager.onReconnectMsg(room);
    updateSeats();
    // The messages that tell of new totals may have been lost.
    gx.account.refreshAccount();
    link.node.emits(RECONNECTED, room);
  }

  // Leaving

  /** The back key. */
  onGameBack() {
    this.controlManager.drawerMenu?.onBackHomeScene();
  }
}

export default screen(GameScene, (_, part) => <FishingRoom part={part} />);

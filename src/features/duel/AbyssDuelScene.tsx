/*
 * Sets up the duel's table, connects it to the room's server and takes it down again. Loading
 * publishes the managers on gx and registers the message handlers; starting then loads the menus
 * and opens the link. The open link sends the entry request, and its reply stops the time limit
 * and uncovers the scene. No connection or no reply leads to the offer to connect again, while a
 * connection lost later loads the scene anew.
 */
import { Component, screen } from '#engine';
import {
  BeatHttpLink,
  CCGlobal,
  gx,
  isHostType,
  newBuryingPoint,
  OPEN_ERROR,
  SceneCanvas,
  Transfer,
  WebSocketLink,
} from '#framework';
import { EnterRoomMsg, ErrorCodeMsg, type RoomEntry } from '#src/room/messages/entry.ts';
import { ControlManager } from '#src/room/scene/control-manager.ts';
import { handleErrorCode, offerToConnectAgain } from '#src/room/scene/link-failures.ts';
import { BACKDROP_WIDTH, Backdrop, Bubbles } from '#ui';
import { DuelConstant } from './constants.ts';
import { Light, LOOKS } from './looks.tsx';
import { DuelEnterRoomMsg } from './messages.ts';
import { DuelManager } from './round/duel-manager.ts';
import { DuelCannonManager } from './seats/cannon-manager.ts';
import DuelButtonLayer from './table/DuelButtonLayer.tsx';
import { DuelEffectLayer } from './table/effect-layer.tsx';

/** Error codes that are shown as a toast. */
const TOAST_CODES = [50, 57, 77, 78, 82, 86, 87, 88, 99, 101];
/** Seconds that the server has to answer the entry message. */
const ENTRY_TIMEOUT = 5;

/** The duel: a table of four who bet on a fight between the merfolk and the naga. */
export class AbyssDuelScene extends Component {
  canvas!: SceneCanvas;
  cannonManager!: DuelCannonManager;
  controlManager!: ControlManager;
  duelManager!: DuelManager;

  private get link() {
    return gx.scene.WSLinkManager;
  }

  override onLoad() {
    this.node.addComponent(BeatHttpLink);
    this.canvas.setSceneMusic('mDuelMusic');
    gx.CannonManager = this.cannonManager;
    gx.ControlManager = this.controlManager;
    gx.DuelManager = this.duelManager;
    // The link getter finds the link through gx, so this assignment has to come before the
    // handlers are registered.
    gx.WSLinkManager = this.node.addComponent(WebSocketLink);
    const { link } = this;
    link.on(ErrorCodeMsg, ({ code }) => this.onGameErrorMsg(code), this);
    link.on(EnterRoomMsg, (room) => this.onEnterRoomMsg(room), this);
    link.on(DuelEnterRoomMsg, () => this.onDuelEnterRoomMsg(), this);
    this.listen(link.node, OPEN_ERROR, () => this.onWebsocketOpenError());
    link.onOpen = () => this.requestEntry();
    link.onNeedReconnect = () => this.onGameNeedReconnect();
    if (isHostType('WEIXIN')) globalThis.wx?.onShow?.(storeHostScene);
  }

  /** The panels must be there before the first phase starts. */
  override start() {
    this.controlManager.loadMenus(() => this.link.init(CCGlobal.websocketUrl));
  }

  private requestEntry() {
    this.link.send(DuelEnterRoomMsg, { accessToken: CCGlobal.accessToken });
    // A request after a new connection starts its own limit. Without this, the timer of the
    // request before it could report a failure although the new one is still in time.
    this.cancelTimers();
    this.after(ENTRY_TIMEOUT, () => this.onWebsocketOpenError());
  }

  onDuelEnterRoomMsg() {
    // The entry limit is the only timer that this class starts, so cancelling them all stops
    // nothing else.
    this.cancelTimers();
    Transfer.hide();
  }

  onEnterRoomMsg(room: RoomEntry) {
    Transfer.hide();
    gx.SceneManager.roomData.enterRoomData = room;
    newBuryingPoint('P_VELQUIN0005');
  }

  onGameErrorMsg(code: number) {
    handleErrorCode(this.link, code, TOAST_CODES);
  }

  onWebsocketOpenError() {
    offerToConnectAgain(this.link);
  }

  /** The duel has no resume message: a new scene enters again, and the snapshot restores the table. */
  onGameNeedReconnect() {
    gx.SceneManager.loadScene('AbyssDuelScene');
  }

  /**
   * Does nothing as long as there is no drawer menu.
   */
  onGameBack() {
    this.controlManager.drawerMenu?.onBackHomeScene();
  }

  clearScene() {
    this.cannonManager.clear();
  }

  override onDisable() {
    this.clearScene();
  }

  override onDestroy() {
    // Removing the listener takes the same function that was registered, which is why it is a
    // function of the module and not an arrow inside onLoad. Where the host has no wx object, the
    // call is skipped.
    globalThis.wx?.offShow?.(storeHostScene);
    delete gx.CannonManager;
    delete gx.ControlManager;
    delete gx.WSLinkManager;
    delete gx.DuelManager;
  }
}

/**
 * The host may report the scene as text, so "1001" is stored as the number 1001. Without an
 * account manager there is nowhere to keep it.
 */
function storeHostScene({ scene }: { scene: number | string }) {
  if (gx.AccountManager) gx.AccountManager.scene = Number(scene);
}

/**
 * The button and effect layers are handed to the duel manager, not to the scene. Their refs read
 * scene.duelManager, so DuelManager stands before them and its ref has to be set by then.
 */
export default screen(AbyssDuelScene, (scene, part) => (
  <SceneCanvas ref={part.canvas}>
    <node fill color={0x7468b4}>
      <Backdrop picture="floor-11">
        <Bubbles width={BACKDROP_WIDTH} height={960} />
      </Backdrop>
    </node>
    <Light width={1100} height={1000} x={-400} color={LOOKS.red.light} opacity={110} />
    <Light width={1100} height={1000} x={400} color={0x1e78ff} opacity={130} />
    <DuelManager ref={part.duelManager} fill />
    <DuelButtonLayer ref={(it) => (scene.duelManager.buttonsLayer = it)} />
    <DuelCannonManager ref={part.cannonManager} fill />
    <DuelEffectLayer ref={(it) => (scene.duelManager.effectLayer = it)} fill />
    <ControlManager
      ref={part.controlManager}
      fill
      idleLimit={DuelConstant.DUEL_SEND_PERIOD}
      prefabs={{ drawerMenu: 'DuelDrawerMenu', menuLayer: 'DuelMenuLayer', cannonStatus: 'DuelCannonStatus' }}
    />
  </SceneCanvas>
));

import { screen } from '#engine';
import { CCGlobal, ErrorCode, gx, ROOM, Toast } from '#framework';
import { EVENT_USER_LOGOUT } from '#platform';
import { EnterRoomMsg, ErrorCodeMsg, type RoomEntry } from '#src/room/messages/index.ts';
import { FishingRoom, FishingScene } from '#src/room/scene/fishing-scene.tsx';
import { GuideControlManager } from './guide-control.tsx';
import { GuideWebSocketLink } from './link.ts';

/** The room whose configuration the tutorial borrows, and the number of its own floor picture. */
const ROOM_ID = ROOM.shallows;
const FLOOR = 9;

/** The error code that ends the session, and those that are only shown. All others are ignored. */
const VIOLATION = 48;
const TOAST_CODES = [57, 77, 78, 82];

/** A new player's scripted first room. `GuideControlManager` leads them through it. */
export class GuideScene extends FishingScene {
  guide!: GuideControlManager;

  private get link() {
    return gx.scene.WSLinkManager;
  }

  override onLoad() {
    gx.account.roomConfig.enterRoomId = ROOM_ID;
    this.canvas.setSceneMusic('mGameRoom1');
    this.controlManager.prefabs.menuLayer = 'GuideMenuLayer';
    this.controlManager.allowsChat = false;
    this.register(GuideWebSocketLink);
    this.link.on(ErrorCodeMsg, ({ code }) => this.onError(code), this);
    this.link.on(EnterRoomMsg, (room) => this.onEnterRoomMsg(room), this);
  }

  override start() {
    this.controlManager.loadMenus(() => {
      this.link.init(CCGlobal.websocketUrl);
      this.link.send(EnterRoomMsg);
    });
  }

  private onEnterRoomMsg(room: RoomEntry) {
    this.floorLayer.setBackground(this.floorLayer.node, FLOOR);
    gx.SceneManager.roomData.enterRoomData = room;
  }

  private onError(code: number) {
    if (TOAST_CODES.includes(code)) Toast(ErrorCode[code]).show();
    if (code !== VIOLATION) return;
    this.link.onBreakoff({
      error: ErrorCode[VIOLATION],
      okCbk: () => gx.AccountManager?.emits(EVENT_USER_LOGOUT),
    });
  }

  /** The back key. */
  onGameBack() {
    this.guide.showExitPop();
  }
}

export default screen(GuideScene, (_, part) => (
  <FishingRoom part={part}>
    <GuideControlManager ref={part.guide} fill />
  </FishingRoom>
));

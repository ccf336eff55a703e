import { type Button, Component, easings, type Node, Sprite, scaleTo, screen } from '#engine';
import { gx, newBuryingPoint, Popup } from '#framework';
import { IconButton } from '#ui';
import type { CannonControl } from '../seats/control.ts';
import { AutoShotButton, type CannonAutoShot } from './auto-shot.tsx';

const SCALE_SECONDS = 0.3;
/** Seconds that the menu stays open: after it was last used, and after auto fire has stopped. */
const OPEN_SECONDS = 3;
const SECONDS_AFTER_AUTO = 2;

/** The buttons that fan out over the player's own cannon: wardrobe, auto fire and chat. */
export class CannonMenu extends Component {
  buttons!: Node;
  btnSwitch!: Button;
  btnTalk!: Button;
  btnAuto!: CannonAutoShot;
  /** Shows while the seat is set to a level that is not unlocked yet. */
  iconLock!: Node;
  /** False in a scene without wardrobe, auto fire and chat. */
  hasButtons = true;
  private battery?: CannonControl;
  /** Seconds until the menu closes. Absent while it is closed, and while auto fire holds it open. */
  private closesIn: number | undefined = OPEN_SECONDS;

  override onLoad() {
    const account = gx.account;
    const hasChat =
      this.hasButtons && Boolean(account.websocketChatUrl) && gx.ControlManager?.allowsChat !== false;
    this.buttons.active = this.hasButtons;
    this.btnTalk.node.active = hasChat;
    if (gx.SceneManager.roomData.isFightRoom || account.roomConfig.isPearl()) this.buttons.scale = 0;
    else if (hasChat) this.openChat(false);
  }

  init(battery: CannonControl): this {
    this.battery = battery;
    this.node.setPosition(0, 66);
    return this;
  }

  override update(seconds: number) {
    if (this.closesIn === undefined) return;
    this.closesIn -= seconds;
    if (this.closesIn < 0) this.hideMenu();
  }

  toggleMenu() {
    if (this.closesIn === undefined) this.showMenu();
    else this.hideMenu();
  }

  showMenu() {
    if (this.buttons.actionCount || gx.account.roomConfig.isPearl()) return;
    this.buttons.run(scaleTo(SCALE_SECONDS, 1, easings.back.out));
    this.closesIn = OPEN_SECONDS;
  }

  hideMenu() {
    if (this.buttons.actionCount || this.closesIn === undefined) return;
    this.buttons.run(scaleTo(SCALE_SECONDS, 0, easings.back.in));
    this.closesIn = undefined;
  }

  onTalkClick() {
    this.keepOpen();
    newBuryingPoint('A_VELQUIN0115000950');
    this.openChat(true);
    gx.GameChatRoom?.onRoomClick('2');
  }

  onSwitchClick() {
    const { battery } = this;
    this.keepOpen();
    newBuryingPoint('A_VELQUIN0115000948');
    Popup('CannonSkinPop').show((pop) => pop.init(battery));
  }

  onAutoClick() {
    newBuryingPoint('A_VELQUIN0115000949');
    if (this.btnAuto.isAutoState()) this.stopAutoState();
    else this.startAutoState();
  }

  /** Switches auto fire on, if the trial or the server allows it. */
  startAutoState() {
    this.closesIn = OPEN_SECONDS;
    const start = this.whileValid(() => {
      // A prop or a weapon that aims the cannon may also have started during the request.
      if (this.battery?.locate || this.battery?.cannonDrill) return;
      this.closesIn = undefined;
      this.btnAuto.onAutoState();
    });
    if (gx.ControlManager?.isAutoTrialing) start();
    else gx.PopupManager.showVipGiftPop(start);
  }

  stopAutoState() {
    if (!this.btnAuto.isAutoState()) return;
    this.btnAuto.stopAutoState();
    this.closesIn = SECONDS_AFTER_AUTO;
    if (this.battery) this.battery.firePoint = undefined;
  }

  private keepOpen() {
    if (!this.btnAuto.isAutoState()) this.closesIn = OPEN_SECONDS;
  }

  private openChat(opens: boolean) {
    // Beside the room's layers rather than among the menus, so that flying coins pass under it.
    const room = gx.ControlManager?.node.parent;
    if (room) gx.SceneManager.openChatRoom(room, opens);
  }
}

export default screen(CannonMenu, (menu, part) => (
  <node>
    <Sprite nodeRef={part.iconLock} picture="icon-lock" width={52} height={52} active={false} />
    <node ref={part.buttons}>
      <IconButton
        round
        icon="cannon-5"
        caption="换炮"
        x={-102}
        y={90}
        ref={part.btnSwitch}
        click={() => menu.onSwitchClick()}
      />
      {/* Low enough to stay clear of the open warhead row in the left column. */}
      <AutoShotButton y={118} ref={part.btnAuto} click={() => menu.onAutoClick()} />
      <IconButton
        round
        icon="icon-chat"
        caption="聊天"
        x={102}
        y={90}
        ref={part.btnTalk}
        click={() => menu.onTalkClick()}
      />
    </node>
  </node>
));

import {
  Component,
  defineEvent,
  type Node,
  TOUCH_CANCEL,
  TOUCH_END,
  TOUCH_MOVE,
  TOUCH_START,
  type Touch,
  type TouchEvent,
} from '#engine';
import { gx, Prefaber, type ScreenName } from '#framework';
import type { Drawer } from '../menus/DrawerMenu.tsx';
import type { CannonStatus } from '../overlays/CannonStatus.tsx';
import type { CannonControl } from '../seats/control.ts';

declare module '#src/framework/gx.ts' {
  interface SceneManagers {
    /** Routes the player's touches to their seat, and holds the room's menus. */
    ControlManager: ControlManager;
  }
}

/** A scene's menu. Each kind of menu adds its members as optional ones, since no scene has them all. */
export interface RoomMenu {
  /** The coordinate space for guide hints and fly targets. */
  node?: Node;
}

/** Sent on the menu's node when flying pieces of phone credit land on the exchange button. */
export const RECEIVE = defineEvent('receive');

/** Emitted by the node on every touch of the field. */
export const TOUCH_SCREEN = defineEvent('touch-screen');

/** Routes the player's touches to their seat and loads the room's menus. The duel and the tutorial use it too. */
export class ControlManager extends Component {
  /** The menus' screens. Each scene has its own. */
  prefabs: Record<'drawerMenu' | 'menuLayer' | 'cannonStatus', ScreenName> = {
    drawerMenu: 'DrawerMenu',
    menuLayer: 'MenuLayer',
    cannonStatus: 'CannonStatus',
  };
  drawerMenu: Drawer | undefined;
  menuLayer: RoomMenu | undefined;
  cannonStatus: CannonStatus | undefined;
  /** Whether the seat's menu may attach the chat. */
  allowsChat = true;
  /** Whether the auto-fire trial is counting down. */
  isAutoTrialing = false;
  /** The player's own seat. */
  battery: CannonControl | undefined;
  /** Seconds without a touch or a hit after which the player is sent back to the lobby. */
  idleLimit = 300;
  /** Seconds since the player's last input; -1 once they have been sent to the lobby. */
  sendPeriod = 0;
  /** The node that receives touches: it covers the room and holds the seats. */
  private field?: Node;
  /** The fingers on the field. The seat follows the last one; when that is lifted, it goes on with the one before. */
  private fingers: Touch[] = [];

  /** Loads the menus in draw order. Nobody can play without them, so the player has to load the scene again if one fails. */
  loadMenus(done: () => void) {
    const { drawerMenu, menuLayer, cannonStatus } = this.prefabs;
    this.loadMenu<Drawer>(drawerMenu, (drawer) => {
      this.drawerMenu = drawer;
      this.loadMenu<RoomMenu>(menuLayer, (menu) => {
        this.menuLayer = menu;
        this.loadMenu<CannonStatus>(cannonStatus, (status) => {
          this.cannonStatus = status;
          done();
        });
      });
    });
  }

  private loadMenu<Menu>(name: ScreenName, next: (menu: Menu) => void) {
    Prefaber(name)
      .attachTo(this.node)
      .load(
        (menu) => next(menu as Menu),
        () => gx.SceneManager.offerSceneAgain(),
      );
  }

  /** Binds the player's seat, replacing any previous one. */
  bindBattery(seat: CannonControl) {
    this.field?.offOwner(this);
    if (this.battery?.isValid) this.battery.destroy();
    this.battery = seat;
    this.cannonStatus?.bindBattery(seat);
    const field = seat.node.parent!;
    this.field = field;
    field.isPlayfield = true;
    this.listen(field, TOUCH_START, ({ detail: finger }) => {
      this.sendPeriod = 0;
      this.node.emits(TOUCH_SCREEN);
      this.fingers.push(finger);
      seat.onTouchStart(this.pointOf(finger));
    });
    this.listen(field, TOUCH_MOVE, ({ detail: finger }) => {
      if (finger === this.fingers.at(-1)) seat.onTouchMove(this.pointOf(finger));
    });
    const lift = ({ detail: finger }: TouchEvent) => {
      const isLast = finger === this.fingers.at(-1);
      this.fingers = this.fingers.filter((other) => other !== finger);
      if (!isLast) return;
      // An interrupted touch ends the fire, but must not waste a weapon that is being aimed.
      if (finger.isLifted || !seat.toucher.length) seat.onTouchEnd(this.pointOf(finger));
      const previous = this.fingers.at(-1);
      if (previous) seat.onTouchMove(this.pointOf(previous));
    };
    this.listen(field, TOUCH_END, lift);
    this.listen(field, TOUCH_CANCEL, lift);
  }

  private pointOf({ point }: Touch) {
    return this.node.fromWorld(point);
  }

  /** Sends an idle player back to the lobby. */
  override update(seconds: number) {
    if (this.sendPeriod < 0) return;
    this.sendPeriod += seconds;
    if (this.sendPeriod <= this.idleLimit) return;
    this.sendPeriod = -1;
    gx.WSLinkManager?.onBreakoff(`您已经${this.idleLimit / 60}分钟没有秀操作，休息一下吧！`);
  }
}

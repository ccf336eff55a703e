import { type Node, type Point, touches } from '#engine';
import { gx } from '#framework';
import type { Toucher } from '../seats/battery.ts';
import type { CannonControl } from '../seats/control.ts';

const TOUCH_PRIORITY = 10;

/** The player's own drill or bomb, as its trigger uses it. */
export interface OwnWeapon {
  battery: CannonControl;
  /** Its name in the toast that refuses props. */
  readonly title: string;
  /** The preference that is set once the player has had one. */
  readonly guideKey: string;
  /** Adds the aiming indicator. */
  createSight(): Node;
  aimAt?(point: Point): void;
  stopCountdown(): void;
  sendFireMsg(): void;
}

/** Lets the player aim and fire a weapon once, and blocks the seat's other controls for as long as it exists. */
export class WeaponTrigger implements Toucher {
  readonly isFirstUse: boolean;
  private isArmed = false;
  private isTouchStart = false;
  private cannonFire = false;
  private sight?: Node;

  constructor(private readonly weapon: OwnWeapon) {
    const { battery: seat, title, guideKey } = weapon;
    seat.setCannonMenuState(false);
    if (seat.menu?.btnAuto.isAutoState()) seat.menu.stopAutoState();
    seat.menu?.hideMenu();
    seat.propButtons?.setPropButtonState(false, 'locate');
    seat.propButtons?.setPropButtonsTips(`使用${title}中,暂时无法使用[propName]道具，请稍后再试...`);
    this.isFirstUse = gx.GameManager.getItem(guideKey) === '';
    if (this.isFirstUse) gx.GameManager.setItem(guideKey, true);
  }

  arm() {
    if (this.isArmed) return;
    const seat = this.weapon.battery;
    this.isArmed = true;
    seat.bindToucher(this, TOUCH_PRIORITY);
    seat.hideLevelButtons(false);
    this.sight = this.weapon.createSight();
    this.sight.needsPause = true;
  }

  /** A player who was shooting when the weapon was armed must not waste it. */
  onTouchStart(point: Point) {
    this.isTouchStart = this.sight !== undefined && !touches.isNew(this.sight);
    this.onTouchMove(point);
  }

  /** A finger that was already firing when the weapon arrived neither aims nor fires it. */
  onTouchMove(point: Point) {
    if (!this.isTouchStart || this.cannonFire) return;
    this.weapon.battery.cannon.rotateAt(point);
    this.weapon.aimAt?.(point);
  }

  onTouchEnd(point: Point) {
    if (!this.isTouchStart) return;
    this.onTouchMove(point);
    this.fire();
  }

  fire() {
    if (this.cannonFire) return;
    this.disarm();
    this.weapon.stopCountdown();
    this.weapon.sendFireMsg();
  }

  /** Ends the aiming. Touches are still consumed, so that no bullet is fired. */
  disarm() {
    this.cannonFire = true;
    this.sight?.destroy();
  }

  release() {
    const seat = this.weapon.battery;
    this.disarm();
    seat.offBindToucher(this);
    seat.hideLevelButtons(true);
    seat.setCannonMenuState(true);
    seat.propButtons?.setPropButtonState(true, 'locate');
    seat.propButtons?.setPropButtonsTips();
  }
}

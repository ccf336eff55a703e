import { type Point, type Screen, stage } from '#engine';
import { gx, Sound } from '#framework';
import type { Prop } from '#platform';
import { FISH_BOXED } from '../fish/events.ts';
import type { Fish } from '../fish/fish.ts';
import { CannonLocateMsg } from '../messages/cannons.ts';
import type { FishTarget } from '../messages/records.ts';
import type { CannonBattery, Toucher } from '../seats/battery.ts';
import type { Bullet } from '../weapons/bullet.ts';
import { BULLET_SHOT_DELAY, type Cannon } from '../weapons/cannon.ts';
import LocateLine from './LocateLine.tsx';
import LocateRing from './LocateRing.tsx';
import { PropState } from './prop-state.ts';
import { findFish, targetOf } from './targets.ts';

const TOUCH_PRIORITY = 100;
/** Seconds within which the next prop takes over the target of the one before. */
const TARGET_MEMORY = 2;
/** Other seats' lines are fainter, so that the player finds their own target. */
const OTHERS_OPACITY = 150;

/** The last target of the player's seat, and the stage time at which it is forgotten. */
const lastTargets = new WeakMap<CannonBattery, { target: FishTarget | undefined; until: number }>();

/**
 * Lock-on: every shot of the seat homes on one fish. Rage and clone build on it. A target is only requested here, and
 * changes when the server echoes it, so that all players see the same.
 */
export class PropLocate extends PropState implements Toucher {
  declare battery: CannonBattery;
  /** The cannon that it aims and fires: the seat's, unless another is set. */
  cannon!: Cannon;
  fish: Fish | undefined;
  /** Its bullets that are homing on the fish. */
  bullets: Bullet[] = [];
  /** Seconds since the last timed shot. */
  fireTimer = 0;
  protected startSound = 'sPropLocate';
  protected lineColor = 0xffe04a;
  /** The target's identity when it was chosen, since the fish object is pooled. */
  private target: FishTarget | undefined;

  get isPlayer() {
    return this.battery.isOwn;
  }

  /** The states that each aim one of the seat's cannons. */
  get aims(): readonly PropLocate[] {
    return [this];
  }

  override onLoad() {
    this.cannon ??= this.battery.cannon;
  }

  override onEnable() {
    this.setLocateView();
    this.setCannonView(LocateRing);
  }

  override init(prop: Prop, seconds: number) {
    super.init(prop, seconds);
    this.battery.bindToucher(this, TOUCH_PRIORITY);
    if (!this.isPlayer) return;
    Sound.playSound(this.startSound);
    this.setAutoFireFish();
  }

  override onDisable() {
    this.battery.offBindToucher(this);
  }

  override onDestroy() {
    super.onDestroy();
    // A shadow cannon's state has no prop, and its target is not remembered.
    if (this.isPlayer && this.prop) {
      lastTargets.set(this.battery, { target: this.target, until: stage.time + TARGET_MEMORY });
    }
    this.setLocateFish(undefined);
  }

  // Views

  setLocateView() {
    const { battery } = this;
    const opacity = this.isPlayer ? 255 : OTHERS_OPACITY;
    const node = LocateLine.create({ ...battery.getCannonPosition(), opacity, beamColor: this.lineColor });
    this.views.line = battery.node.parent!.addChild(node, -1).getScript();
  }

  /** Puts a ring behind the cannon. */
  setCannonView(ring: Screen) {
    this.views.ring = this.cannon.node.parent!.addChild(ring.create(), -1);
  }

  // Choosing a target

  /** Makes the player's seat choose its targets automatically. */
  setAutoFireFish() {
    const { FishManager: field, AccountManager: account } = gx;
    if (field && account?.roomConfig.isPearl()) {
      this.listen(field.node, FISH_BOXED, () => {
        if (this.fish && !this.getLocateFish() && !this.isAfterTortoise) {
          this.onFishTouch(field.getMaxValueFish());
        }
      });
    }
    this.onLocateFree();
  }

  /**
   * Requests the last prop's target if it is still there, or else the most valuable fish. After a reconnect it first lets
   * the sea fill again, which takes one frame for each fish.
   */
  onLocateFree() {
    if (gx.FishManager?.fishLayer.fishqueue.length) {
      this.nextFrame(() => this.fish ?? this.onLocateFree());
      return;
    }
    const last = lastTargets.get(this.battery);
    const fish = last && stage.time < last.until ? findFish(last.target) : undefined;
    this.onFishTouch(this.isFishValid(fish) ? fish : gx.FishManager?.getMaxValueFish());
  }

  /** After the pearl room's turtle, no pearls are spent on a fish that the player hasn't chosen. */
  private get isAfterTortoise() {
    return this.fish?.info.type === 'TORTOISE' && gx.account.roomConfig.isPearl();
  }

  onTouchStart(point: Point) {
    this.onFishTouch(gx.FishManager?.getTouchFish(point));
  }

  onTouchMove() {}
  onTouchEnd() {}

  onFishTouch(fish: Fish | undefined) {
    if (fish) this.onLocateTargets([targetOf(fish)]);
  }

  /** Requests targets, one for each cannon. It is called without any when a target is lost. Robots override it. */
  onLocateTargets(targets?: FishTarget[]) {
    if (targets) gx.WSLinkManager?.send(CannonLocateMsg, { targets });
  }

  /** Applies the targets that the server has echoed. */
  onLocateFish([target]: FishTarget[]) {
    this.setLocateFish(findFish(target));
  }

  /** The bullets that were homing on the previous target fly on straight. */
  setLocateFish(fish: Fish | undefined) {
    if (fish !== this.fish) {
      for (const bullet of this.bullets.splice(0)) bullet.locateFish = undefined;
      if (fish && this.isPlayer) Sound.playSound('sLocateTarget');
    }
    this.fish = fish;
    this.target = fish && targetOf(fish);
    if (!fish) this.views.line?.locateFish(undefined);
  }

  isFishValid(fish: Fish | undefined): fish is Fish {
    return fish?.data !== undefined && !fish.caught && fish.anim.visible;
  }

  /** The target, while it can be hit. */
  getLocateFish(): Fish | undefined {
    const { fish, target } = this;
    const isSame = fish?.data?.id === target?.fishId && fish?.order === target?.fishOrder;
    return isSame && this.isFishValid(fish) ? fish : undefined;
  }

  // Firing

  override update(seconds: number) {
    super.update(seconds);
    if (!this.fish) return;
    if (!this.getLocateFish()) {
      this.onTargetLost();
      return;
    }
    const { line } = this.views;
    // The seat moves when the window is resized.
    line?.node.setPosition(this.battery.getCannonPosition());
    line?.locateFish(this.fish);
    this.autoFireFishWhenUpdate(seconds);
  }

  /** Forgets the bullets that have hit, before the pool hands them to another cannon. */
  override lateUpdate() {
    this.bullets = this.bullets.filter(({ locateFish }) => locateFish);
  }

  protected onTargetLost() {
    const choosesNext = this.isPlayer && !this.isAfterTortoise;
    this.setLocateFish(undefined);
    this.onLocateTargets(undefined);
    if (choosesNext) this.onLocateFree();
  }

  /** Only the player's seat fires by a timer. The others fire on the server's messages. */
  autoFireFishWhenUpdate(seconds: number) {
    if (this.isPlayer) this.fireByTimer(seconds);
  }

  protected fireByTimer(seconds: number) {
    this.fireTimer += seconds;
    if (this.fireTimer <= BULLET_SHOT_DELAY) return;
    this.fireTimer = 0;
    this.fireFish();
  }

  /** Called when the server reports a shot of this seat. */
  onFire() {
    this.fireFish();
  }

  fireFish() {
    const fish = this.getLocateFish();
    const bullet = fish && this.cannon.fire(fish.position);
    if (!bullet) return;
    bullet.locateFish = fish;
    this.bullets.push(bullet);
  }
}

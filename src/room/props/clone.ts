import type { Prop } from '#platform';
import type { Fish } from '../fish/fish.ts';
import type { FishTarget } from '../messages/records.ts';
import { PropLocate } from './locate.ts';
import PropCloneRing from './PropCloneRing.tsx';
import PropCloneText from './PropCloneText.tsx';
import { findFish, targetOf } from './targets.ts';

/** The placeholder in a message for a cannon without a target. */
const NO_TARGET: FishTarget = { fishId: -1, fishOrder: -1 };
const SHADOW_OPACITY = 155;
const SHADOW_TINT = 0xe0a0ff;
const LINE_COLOR = 0xd45cff;
/** Degrees between shadow cannons that wait for a target, so that each can be seen. */
const FAN = 38;

/**
 * Aims and fires one shadow cannon. It has no prop, duration or button; the `PropClone` that created it also ends it.
 */
class CloneLocate extends PropLocate {
  protected override lineColor = LINE_COLOR;

  override autoFireFishWhenUpdate(seconds: number) {
    this.fireByTimer(seconds);
  }

  /** Waits for the next target to be assigned. */
  protected override onTargetLost() {
    this.setLocateFish(undefined);
  }

  override cleanButton() {}
}

/** Clone: a lock-on with shadow cannons, each on a fish of its own. */
export class PropClone extends PropLocate {
  /** One state for each cannon: this one first, then those of the shadow cannons. */
  readonly props: PropLocate[] = [this];
  protected override startSound = 'sPropClone';
  protected override lineColor = LINE_COLOR;

  override get aims() {
    return this.props;
  }

  override onEnable() {
    this.setTextView(PropCloneText);
    this.setCannonView(PropCloneRing);
    this.setLocateView();
  }

  /** Another player's clone level is unknown here, so their shadow cannons are added when their targets arrive. */
  override init(prop: Prop, seconds: number) {
    super.init(prop, seconds);
    if (this.isPlayer) this.addCannons(prop.propLevel ?? 1);
  }

  /** Adds shadow cannons until the seat has `count` cannons. */
  addCannons(count: number) {
    while (this.props.length < count) this.addProp();
  }

  addProp(): PropLocate {
    const { battery, props } = this;
    const cannon = this.cannon.clone();
    cannon.node.opacity = SHADOW_OPACITY;
    cannon.node.color = SHADOW_TINT;
    cannon.rotateAngle(Math.ceil(props.length / 2) * (props.length % 2 ? FAN : -FAN));
    const state = this.node.addComponent(CloneLocate, { battery, cannon });
    props.push(state);
    return state;
  }

  override onDisable() {
    super.onDisable();
    for (const shadow of this.props.splice(1)) shadow.destroy();
    this.cannon.cleanClones();
  }

  /** Assigns the fish to one more cannon. */
  override onFishTouch(fish: Fish | undefined) {
    if (!fish) return;
    const fishes = this.props.map((state) => state.getLocateFish());
    const index = chooseCannon(fishes, fish);
    if (index === undefined) this.views.line?.animTarget();
    else this.sendMessage(fishes.map((other, i) => (i === index ? fish : other)));
  }

  sendMessage(fishes: (Fish | undefined)[]) {
    this.onLocateTargets(fishes.map((fish) => (fish ? targetOf(fish) : NO_TARGET)));
  }

  override onLocateFish(targets: FishTarget[]) {
    this.addCannons(targets.length);
    targets.forEach((target, index) => {
      if (target.fishId !== NO_TARGET.fishId) this.props[index]!.setLocateFish(findFish(target));
    });
  }

  /** Clones fire by timer on every seat, since the server's echo doesn't say which cannon fired. */
  override autoFireFishWhenUpdate(seconds: number) {
    this.fireByTimer(seconds);
  }

  override onFire() {}
}

/**
 * Picks the cannon for a new target, given each cannon's present one: an idle cannon, else one that shares another fish,
 * else any that is on another fish. Returns nothing when all are on this fish already.
 */
export function chooseCannon<T>(targets: readonly (T | undefined)[], fish: T): number | undefined {
  const isShared = (target: T | undefined) => targets.indexOf(target) !== targets.lastIndexOf(target);
  return [
    targets.indexOf(undefined),
    targets.findIndex((target) => target !== fish && isShared(target)),
    targets.findIndex((target) => target !== fish),
  ].find((index) => index >= 0);
}

import { call, easings, type Point, scaleTo, sequence } from '#engine';
import type { PathRecord } from '#src/room/paths/bezier.ts';
import { SpecialFish } from './special-fish.ts';

const GROW_SECONDS = 0.5;

/**
 * A boss that stays at one point for a fixed time. Its path only measures that time: the progress stops halfway for the
 * stay, so that the rules about fresh and late fish hold for it too.
 */
export abstract class StationaryBoss extends SpecialFish {
  /** Its lifetime in seconds. */
  abstract readonly INTERVAL: number;
  /** The same on every player's screen, also in a turned field. */
  protected readonly pinnedPoint: Point = { x: 0, y: 0 };
  /** The ages at which the stay begins and ends. */
  stayStartT = 0;
  stayFinishT = 0;

  get stayDuration() {
    return this.stayFinishT - this.stayStartT;
  }

  protected get secondsLeft() {
    return this.INTERVAL - this.timestamp;
  }

  private get isStaying() {
    return this.stayStartT < this.timestamp && this.timestamp < this.stayFinishT;
  }

  override set path(path: PathRecord) {
    super.path = path;
    if (path.stayTime === undefined) return;
    this.stayStartT = this.duration * (path.stayRate ?? 0);
    this.stayFinishT = this.stayStartT + this.INTERVAL - this.duration;
  }

  override get percent() {
    if (this.isStaying) return this.stayStartT / this.duration;
    const stayed = this.timestamp >= this.stayFinishT ? this.stayDuration : 0;
    return (this.timestamp - stayed) / this.duration;
  }

  override transform(point: Point) {
    return Object.assign(point, this.pinnedPoint);
  }

  override updateMove(seconds: number) {
    if (this.isStaying) this.moving(this.pinnedPoint);
    else super.updateMove(seconds);
  }

  override reset() {
    super.reset();
    this.stayStartT = this.stayFinishT = 0;
  }

  /** It stays while a shoal passes. */
  override fadeout() {}

  /**
   * Hides the boss and makes it invulnerable. The returned function scales it up and lets it be hit again. It does
   * nothing once this spawn has ended, since a banner's callback may come after the object has been reused.
   */
  protected prepareArrival(): () => void {
    const { data } = this;
    const isWaiting = () => this.isValid && this.data === data && this.isArriving;
    const arrive = () => {
      if (isWaiting()) this.caught = this.isArriving = false;
    };
    this.caught = this.isArriving = true;
    this.anim.setScale(0, 0);
    return () => {
      if (isWaiting())
        this.anim.runAction(sequence(scaleTo(GROW_SECONDS, 1, easings.back.out), call(arrive)));
    };
  }
}

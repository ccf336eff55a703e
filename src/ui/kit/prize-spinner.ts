import { Component, type Easing, easings } from '#engine';
import { type HttpLink, Sound } from '#framework';

/** Laps per second while the result is unknown, and the seconds to reach that speed. */
const WAITING_SPEED = 1.2;
const RUN_UP = 0.5;
/** Seconds to come to rest after a failure. */
const COAST = 0.9;
/** Ticks closer together than this many seconds would sound like a buzz. */
const TICK_GAP = 0.06;

/** Moves the spinner on by some seconds. */
type Motion = (seconds: number) => void;

/** How far a motion that starts at speed 1 and fades out by time 1 has come. It ends at a third. */
const coasted = (time: number) => (1 - (1 - time) ** 3) / 3;

/**
 * The motion of a prize draw over a circle of cells, shared by `PrizeWheel` and `PrizeRing`. Most screens need only `draw`:
 *
 * ```ts
 * this.wheel.draw(
 *   Linker('GetPayTurntableDraw'),
 *   ({ rewardId }) => this.prizes.findIndex((prize) => prize.rewardId === rewardId),
 *   (reply) => reply && this.showPrize(reply),
 * );
 * ```
 */
export abstract class PrizeSpinner extends Component {
  /** Seconds from the result to the stop, and the whole laps in that time. */
  duration = 5;
  laps = 5;
  easing: Easing = easings.cubic.inOut;
  /** Played as it passes from cell to cell; empty for silence. */
  tickSound = 'sWheelTick';
  /** Whether the cells come in rising or falling order. */
  protected readonly direction: 1 | -1 = 1;
  /** The way it has gone, in cells; whole numbers are the middles of cells. */
  private place = 0;
  /** In cells per second. */
  private speed = 0;
  private motion?: Motion;
  private sinceTick = TICK_GAP;

  /** The number of cells. */
  abstract get count(): number;
  /** Draws it at a place, in cells. */
  protected abstract showPlace(place: number): void;
  /** Runs whenever it reaches another cell. */
  protected abstract onCell(index: number): void;
  /** Runs when it starts to move, comes to rest on a prize, or comes to rest without one. */
  protected abstract onState(state: 'spinning' | 'won' | 'idle'): void;

  get isSpinning() {
    return this.motion !== undefined;
  }

  /** The cell that it is on. */
  get index() {
    return this.wrap(Math.round(this.place) * this.direction);
  }

  /**
   * Sends the request, spins until the response, and stops on the cell that `indexOf` finds. `done` runs at rest: without a
   * reply after a failure, and with it also when no cell shows its prize. While it spins, this sends nothing and is false,
   * so the link needs no lock and must not hold one.
   */
  draw<Reply>(link: HttpLink<Reply>, indexOf: (reply: Reply) => number, done?: (reply?: Reply) => void) {
    if (this.isSpinning) return false;
    let result: Reply | undefined;
    let index = -1;
    this.spin();
    link
      .for(this)
      .finally(this.whileValid(() => this.stopOn(index, () => done?.(result))))
      .request((reply) => {
        result = reply;
        index = indexOf(reply);
      });
    return true;
  }

  /** Spins until `stopOn` or `cancel`. */
  spin() {
    const topSpeed = WAITING_SPEED * this.count;
    this.begin((seconds) => {
      const speed = Math.min(topSpeed, this.speed + (topSpeed * seconds) / RUN_UP);
      this.moveTo(this.place + speed * seconds, seconds);
    });
  }

  /** Spins to a cell, from rest or from `spin`. An index that is no cell ends as `cancel` does. */
  stopOn(index: number, done?: () => void) {
    const { count, duration, easing, place } = this;
    if (!Number.isInteger(index) || index < 0 || index >= count) return this.cancel(done);
    // The present speed fades out while the easing covers the rest of the way, so that the speed never jumps.
    const momentum = this.speed * duration;
    let distance = this.laps * count + this.wrap(index * this.direction - place) + this.landingOffset();
    while (distance < momentum * coasted(1)) distance += count;
    const rest = distance - momentum * coasted(1);
    this.glide(duration, (time) => place + momentum * coasted(time) + rest * easing(time), 'won', done);
  }

  /** Comes to rest without a prize. */
  cancel(done?: () => void) {
    const { place, speed } = this;
    this.glide(speed ? COAST : 0, (time) => place + speed * COAST * coasted(time), 'idle', done);
  }

  /** Puts it on a cell at once, without a prize. The callback of a running spin is dropped. */
  reset(index = 0) {
    this.motion = undefined;
    this.speed = 0;
    this.place = this.wrap(index * this.direction);
    this.showPlace(this.place);
    this.onState('idle');
  }

  /** The steps to a cell from the present one: fewer than a lap. */
  stepsTo(index: number) {
    return this.wrap((index - this.index) * this.direction);
  }

  /** Moves by one cell after each of the delays, in seconds, and ends on a prize: for a draw with a rhythm of its own. */
  step(delays: readonly number[], done?: () => void) {
    let next = 0;
    let waited = 0;
    this.begin((seconds) => {
      waited += seconds;
      for (; next < delays.length && waited >= delays[next]!; next++) {
        waited -= delays[next]!;
        this.moveTo(Math.round(this.place) + 1, 0);
      }
      if (next === delays.length) this.end('won', done);
    });
  }

  override update(seconds: number) {
    this.sinceTick += seconds;
    this.motion?.(seconds);
  }

  /** How far from a cell's middle it stops, in cells. */
  protected landingOffset() {
    return 0;
  }

  private wrap(cells: number) {
    const { count } = this;
    return count ? ((cells % count) + count) % count : 0;
  }

  private glide(
    duration: number,
    placeAt: (time: number) => number,
    state: 'won' | 'idle',
    done?: () => void,
  ) {
    let elapsed = 0;
    this.begin((seconds) => {
      elapsed += seconds;
      const isOver = elapsed >= duration;
      this.moveTo(placeAt(isOver ? 1 : elapsed / duration), seconds);
      if (isOver) this.end(state, done);
    });
  }

  private begin(motion: Motion) {
    if (!this.isSpinning) this.onState('spinning');
    this.motion = motion;
  }

  private end(state: 'won' | 'idle', done?: () => void) {
    this.motion = undefined;
    this.speed = 0;
    this.onState(state);
    done?.();
  }

  private moveTo(place: number, seconds: number) {
    const isNewCell = Math.round(place) !== Math.round(this.place);
    if (seconds > 0) this.speed = (place - this.place) / seconds;
    this.place = place;
    this.showPlace(place);
    if (!isNewCell) return;
    this.onCell(this.index);
    if (!this.tickSound || this.sinceTick < TICK_GAP) return;
    this.sinceTick = 0;
    Sound.playSound(this.tickSound);
  }
}

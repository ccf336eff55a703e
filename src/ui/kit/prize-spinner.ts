import { Component, type Easing, easings } from '#engine';
import { type HttpLink, Sound } from '#framework';

/** Laps per second while the result is unknown, and the seconds to reach that speed. */
const WAITING_SPEED = 1.2;
const RUN_UP = 0.5;
/** Seconds to stop after a failure. */
const COAST = 0.9;
/** Ticks closer together than this many seconds would sound like a buzz. */
const TICK_GAP = 0.06;

/** Advances the spinner by some seconds. */
type Motion = (seconds: number) => void;

/** The distance covered when slowing from speed 1 to a stop at time 1. The total is 1/3. */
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
  /** The seconds from the result to the stop, and the number of full laps in that time. */
  duration = 5;
  laps = 5;
  easing: Easing = easings.cubic.inOut;
  /** Played as it passes from cell to cell; empty for silence. */
  tickSound = 'sWheelTick';
  /** Whether it passes the cells in ascending or descending order. */
  protected readonly direction: 1 | -1 = 1;
  /** The distance travelled, in cells. Integers are the centres of cells. */
  private place = 0;
  /** In cells per second. */
  private speed = 0;
  private motion?: Motion;
  private sinceTick = TICK_GAP;

  /** The number of cells. */
  abstract get count(): number;
  /** Draws it at a position, in cells. */
  protected abstract showPlace(place: number): void;
  /** Runs whenever it reaches another cell. */
  protected abstract onCell(index: number): void;
  /** Runs when it starts to spin, stops on a prize, or stops without one. */
  protected abstract onState(state: 'spinning' | 'won' | 'idle'): void;

  get isSpinning() {
    return this.motion !== undefined;
  }

  /** The current cell. */
  get index() {
    return this.wrap(Math.round(this.place) * this.direction);
  }

  /**
   * Sends the request, spins until the response, and stops on the cell that `indexOf` returns. `done` runs once it has
   * stopped, or has been destroyed since: with the reply, even if no cell matches, or without one after a failure. While it
   * is spinning, this sends nothing and returns false, so the link needs no lock and must not hold one.
   */
  draw<Reply>(
    link: HttpLink<Reply, never>,
    indexOf: (reply: Reply) => number,
    done?: (reply?: Reply) => void,
  ) {
    if (this.isSpinning) return false;
    let result: Reply | undefined;
    let index = -1;
    this.spin();
    link
      .finally(() =>
        this.stopOn(
          index,
          this.inAnyCase(() => done?.(result)),
        ),
      )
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

  /** Spins to a cell, from a standstill or from `spin`. An invalid index behaves like `cancel`. */
  stopOn(index: number, done?: () => void) {
    const { count, duration, easing, place } = this;
    if (!Number.isInteger(index) || index < 0 || index >= count) return this.cancel(done);
    // The current speed decays while the easing covers the remaining distance, so that the speed never jumps.
    const momentum = this.speed * duration;
    let distance = this.laps * count + this.wrap(index * this.direction - place) + this.landingOffset();
    while (distance < momentum * coasted(1)) distance += count;
    const rest = distance - momentum * coasted(1);
    this.glide(duration, (time) => place + momentum * coasted(time) + rest * easing(time), 'won', done);
  }

  /** Stops without a prize. */
  cancel(done?: () => void) {
    const { place, speed } = this;
    this.glide(speed ? COAST : 0, (time) => place + speed * COAST * coasted(time), 'idle', done);
  }

  /** Jumps to a cell without a prize. The callback of a running spin is dropped. */
  reset(index = 0) {
    this.motion = undefined;
    this.speed = 0;
    this.place = this.wrap(index * this.direction);
    this.showPlace(this.place);
    this.onState('idle');
  }

  /** The number of steps from the current cell to another, less than one lap. */
  stepsTo(index: number) {
    return this.wrap((index - this.index) * this.direction);
  }

  /** Moves one cell after each delay, in seconds, and ends on a prize. For draws with custom timing. */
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

  /** The offset from a cell's centre at which it stops, in cells. */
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

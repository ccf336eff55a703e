import { Component, CountingText } from '#engine';

/** Animates a number to its new value. Add it to the label's node. */
export class RollingLabel extends Component {
  /** With `ADD_ROLLING` only increases are animated; decreases show immediately. */
  rollingType: 'ADD_ROLLING' | 'ALL_ROLLING' = 'ADD_ROLLING';
  /** Seconds until the new value is reached. */
  rollingTime = 1.5;
  private target: number | undefined;
  private shown = 0;
  /** The animation's elapsed seconds, or `undefined` when idle. */
  private time: number | undefined;
  private whenStill?: () => void;

  /** Resets it, so that the next number is shown without animation. */
  init() {
    this.target = undefined;
    this.time = undefined;
    this.whenStill = undefined;
  }

  setNum(value: number) {
    const jumps = this.target === undefined || (this.rollingType === 'ADD_ROLLING' && value < this.target);
    this.target = value;
    this.time = jumps ? undefined : 0;
    if (jumps) this.show(value);
  }

  /** Calls back once, as soon as no animation is running. */
  setEndCbk(callback: () => void): this {
    this.whenStill = callback;
    return this;
  }

  /** Displays the number. The owner may replace this, e.g. to add a unit. */
  onSetString(label: CountingText, value: number) {
    label.string = Math.floor(value);
  }

  override update(seconds: number) {
    if (this.time === undefined || this.target === undefined) {
      const callback = this.whenStill;
      this.whenStill = undefined;
      callback?.();
      return;
    }
    this.time += seconds;
    const left = this.rollingTime - this.time;
    if (left <= 0) {
      this.time = undefined;
      this.show(this.target);
    } else {
      this.show(this.shown + (this.target - this.shown) / Math.ceil(left / seconds));
    }
  }

  private show(value: number) {
    this.shown = value;
    const label = this.node.getComponent(CountingText);
    if (label) this.onSetString(label, value);
  }
}

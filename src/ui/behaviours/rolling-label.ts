import { Component, CountingText } from '#engine';

/** Rolls a number to its new value instead of jumping there. It stands on the node of the text. */
export class RollingLabel extends Component {
  /** With `ADD_ROLLING` only a rise rolls, and a fall shows at once. */
  rollingType: 'ADD_ROLLING' | 'ALL_ROLLING' = 'ADD_ROLLING';
  /** Seconds until the new value is reached. */
  rollingTime = 1.5;
  private target: number | undefined;
  private shown = 0;
  /** Seconds into the roll, or nothing when it stands still. */
  private time: number | undefined;
  private whenStill?: () => void;

  /** Forgets the number, so that the next one shows at once. */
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

  /** Calls back once, as soon as nothing rolls. */
  setEndCbk(callback: () => void): this {
    this.whenStill = callback;
    return this;
  }

  /** Writes the number. An owner may replace this, to add a unit for example. */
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

import {
  type Action,
  build,
  Component,
  call,
  Digits,
  delay,
  type Easing,
  easings,
  having,
  Mask,
  type Node,
  sequence,
  tween,
  world,
} from '#engine';
import { Panel } from './panel.tsx';

const DIGITS = 10;

/** An endless strip of the digits 0 to 9, of which at most two are visible. Higher digits come in from above. */
class DigitColumn extends Component {
  pitch = 80;
  private place = 0;

  /** The strip's position in digits: 3 shows the 3, and 13.5 is halfway between the 3 and the 4. */
  get position() {
    return this.place;
  }

  set position(position: number) {
    this.place = position;
    const whole = Math.floor(position);
    for (const [index, child] of this.node.children.entries()) {
      child.getComponent(Digits)!.string = String((((whole + index) % DIGITS) + DIGITS) % DIGITS);
      child.y = (whole + index - position) * this.pitch;
    }
  }

  get digit() {
    return Math.round(this.place) % DIGITS;
  }

  /** An action that rolls it by whole laps and then on to a digit. */
  roll(digit: number, { seconds, laps = 0, easing }: ColumnRoll): Action {
    return tween(
      seconds,
      () => {
        const from = this.place % DIGITS;
        const distance = laps * DIGITS + this.distanceTo(digit);
        return (progress) => {
          this.position = from + distance * progress;
        };
      },
      easing,
    );
  }

  distanceTo(digit: number) {
    return (digit - (this.place % DIGITS) + DIGITS) % DIGITS;
  }
}

/** The animation of one column. */
interface ColumnRoll {
  seconds: number;
  /** Whole turns before the digit. */
  laps?: number;
  easing?: Easing;
}

/**
 * Chooses a column's roll. Column 0 is the ones digit, and `length` is the number of digits. `undefined` means no
 * animation.
 */
export type RollPlan = (column: number, digit: number, length: number) => ColumnRoll | undefined;

/** The columns stop one after another, the ones digit first. */
const oneByOne: RollPlan = (column) => ({
  seconds: 2 + 0.4 * column,
  laps: 2 + column,
  easing: easings.cubic.inOut,
});

const varied = (value: number) => value * (1 + 0.1 * (world.random() * 2 - 1));

/**
 * A number on rolling digit columns, as on a slot machine. A number with more digits than `columns` gets further columns,
 * and all shrink to keep the width. A new roll replaces a running one, whose callbacks are dropped.
 */
export class MultiNumScroller extends Component {
  columns = 4;
  itemWidth = 60;
  itemHeight = 80;
  font = 'gold';
  /** The picture behind each column; empty for none. */
  slotPicture = 'digit-slot';
  /** Seconds before `scrollTo` starts. */
  delay = 0.3;
  /** The speed in units per second and the length of one lap, which together determine a lap's duration. */
  baseSpeed = 800;
  singleContentHeight = 800;
  /** Seconds after which the columns of `scrollTo` finish their lap and stop. */
  baseDuration = 3;
  /** Runs when the last column of `scrollTo` begins its final move. */
  cbk?: () => void;
  /** The columns, ones digit first. */
  nums: DigitColumn[] = [];
  /** The number that it shows or is rolling to. */
  showNum = 0;
  private rolling = 0;
  private slots?: Node;

  override onFilled() {
    this.layOut(this.columns);
  }

  get isScrolling() {
    return this.rolling > 0;
  }

  setDelay(seconds: number): this {
    this.delay = seconds;
    return this;
  }

  setSpeed(speed: number): this {
    this.baseSpeed = speed;
    return this;
  }

  setDuration(seconds: number): this {
    this.baseDuration = seconds;
    return this;
  }

  setItemHeight(height: number): this {
    this.itemHeight = height;
    this.layOut(this.nums.length);
    this.show(this.showNum);
    return this;
  }

  setSingleContentHeight(height: number): this {
    this.singleContentHeight = height;
    return this;
  }

  setCallback(callback: () => void): this {
    this.cbk = callback;
    return this;
  }

  /** Shows a number at once. */
  show(number: number | string) {
    const digits = this.prepare(number);
    for (const [index, column] of this.nums.entries()) column.position = digits[index] ?? 0;
  }

  /** All columns spin at about `baseSpeed` for about `baseDuration`, and then slow down. `done` runs when all are at rest. */
  scrollTo(number: number | string, done?: () => void) {
    const digits = this.prepare(number);
    const { baseSpeed, singleContentHeight: lap, itemHeight } = this;
    let spinning = this.nums.length;
    this.runColumns(done, (column, index) => {
      const digit = digits[index] ?? 0;
      const lapTime = lap / varied(baseSpeed);
      const laps = Math.ceil(varied(this.baseDuration) / lapTime);
      return sequence(
        delay(this.delay),
        column.roll(0, { seconds: laps * lapTime, laps: column.digit ? laps - 1 : laps }),
        call(() => {
          if (--spinning === 0) this.cbk?.();
        }),
        column.roll(digit, {
          seconds: (lap + digit * itemHeight) / baseSpeed,
          laps: 1,
          easing: easings.cubic.out,
        }),
      );
    });
  }

  /** Rolls each column as the plan says. `done` runs when all are at rest. */
  rollTo(number: number | string, done?: () => void, plan = oneByOne) {
    const digits = this.prepare(number);
    this.runColumns(done, (column, index) => {
      const digit = digits[index] ?? 0;
      return column.roll(digit, plan(index, digit, digits.length) ?? { seconds: 0 });
    });
  }

  /** Rolls on from the number shown by the shortest way forward, as when a bonus is added. */
  continueTo(number: number | string, done?: () => void) {
    this.rollTo(number, done, (index, digit) => ({
      seconds: (this.nums[index]!.distanceTo(digit) * this.itemHeight) / varied(this.baseSpeed),
      easing: easings.cubic.inOut,
    }));
  }

  /** Stops a running roll and adds columns if needed. Returns the number's digits, ones digit first. */
  private prepare(number: number | string) {
    const text = typeof number === 'number' ? Math.floor(number).toFixed(0) : number;
    if (!/^\d+$/.test(text)) throw new RangeError(`Digit columns can't show "${number}".`);
    for (const { node } of this.nums) node.stopActions();
    this.rolling = 0;
    this.showNum = Number(text);
    const count = Math.max(this.columns, text.length);
    if (count !== this.nums.length) this.layOut(count);
    return [...text].reverse().map(Number);
  }

  private runColumns(
    done: (() => void) | undefined,
    actionOf: (column: DigitColumn, index: number) => Action,
  ) {
    this.rolling = this.nums.length;
    const land = call(() => {
      if (--this.rolling === 0) done?.();
    });
    for (const [index, column] of this.nums.entries())
      column.node.run(sequence(actionOf(column, index), land));
  }

  private layOut(count: number) {
    const { columns, font, itemWidth, itemHeight, slotPicture } = this;
    const shown = this.nums.map(({ digit }) => digit);
    const places = Array.from({ length: count }, (_, index) => ((count - 1) / 2 - index) * itemWidth);
    const size = Math.min(itemHeight * 0.78, itemWidth * 1.15);
    this.nums = [];
    this.slots?.destroy();
    this.slots = this.node.addChild(
      build(
        <node scale={columns / count}>
          {slotPicture &&
            places.map((x) => (
              <Panel picture={slotPicture} x={x} width={itemWidth - 3} height={itemHeight} />
            ))}
          <node width={count * itemWidth} height={itemHeight * 0.88} also={having(Mask)}>
            {places.map((x) => (
              <DigitColumn x={x} pitch={itemHeight} ref={(it) => this.nums.push(it)}>
                <Digits font={font} size={size} />
                <Digits font={font} size={size} />
              </DigitColumn>
            ))}
          </node>
        </node>,
      ),
    );
    for (const [index, column] of this.nums.entries()) column.position = shown[index] ?? 0;
    this.node.setSize(columns * itemWidth, itemHeight);
  }
}

import {
  Component,
  delay,
  easings,
  type Node,
  scaleTo,
  sequence,
  skewTo,
  type Timer,
  together,
} from '#engine';

const PERIOD = 5;
/** Seconds for one panel to shrink, and again for the next to grow. */
const HALF_FLIP = 0.35;
const NONE = -1;

const turnTo = (scaleX: number, easing: (t: number) => number) =>
  together(scaleTo(HALF_FLIP, scaleX, 1, easing), skewTo(HALF_FLIP, 0, 0, easing));

/** Shows one of several panels at a time, and flips to the next every few seconds or at the switch button. */
export class PanelRotation extends Component {
  /** Visible while there is another panel to flip to. */
  switchBtn!: Node;
  /** The panels in the order in which they joined. */
  readonly operations: Node[] = [];
  /** The index of the visible panel. */
  opIndex = 0;
  /** The index of a panel that the timer doesn't flip away from, or -1. */
  forceIndex = NONE;
  /** Kept after it is cancelled: the timer starts at most once. */
  private autoTimer?: Timer;
  private flipTimer?: Timer;

  get changing() {
    return this.flipTimer !== undefined;
  }

  addOperation(node: Node) {
    const hasOthers = this.operations.push(node) > 1;
    this.switchBtn.active = hasOthers;
    if (!hasOthers) return;
    node.scaleX = 0;
    this.autoTimer ??= this.every(PERIOD, () => {
      if (this.forceIndex !== this.opIndex) this.changeOperation();
    });
  }

  /** Takes a panel out of the rotation; its owner removes the node. If it was visible, the next one shows. */
  removeOperation(node: Node) {
    const { operations } = this;
    const index = operations.indexOf(node);
    if (index === NONE) return;
    const shown = operations[this.opIndex];
    const held = operations[this.forceIndex];
    operations.splice(index, 1);
    this.switchBtn.active = operations.length > 1;
    this.forceIndex = held ? operations.indexOf(held) : NONE;
    if (shown && shown !== node) {
      this.opIndex = operations.indexOf(shown);
      return;
    }
    this.opIndex = index < operations.length ? index : 0;
    const next = operations[this.opIndex];
    next?.stopActions();
    next?.run(turnTo(1, easings.cubic.out));
  }

  /** Flips to a panel. With `force` it stays visible until `cancelForce`. */
  changeTo(node: Node, force = false) {
    const index = this.operations.indexOf(node);
    if (index === NONE) return;
    if (force) this.setForceIndex(index);
    if (index !== this.opIndex) this.doChange(index);
  }

  cancelForce(node: Node) {
    this.cancelForceIndex(this.operations.indexOf(node));
  }

  setForceIndex(index: number) {
    this.forceIndex = index;
  }

  cancelForceIndex(index: number) {
    if (this.forceIndex === index) this.forceIndex = NONE;
  }

  /** A player who flips by hand keeps their choice for the rest of the visit. */
  onChangeClick() {
    this.autoTimer?.cancel();
    this.changeOperation();
  }

  changeOperation() {
    const { length } = this.operations;
    if (!this.changing && length > 1) this.doChange((this.opIndex + 1) % length);
  }

  private doChange(index: number) {
    const shown = this.operations[this.opIndex];
    const target = this.operations[index];
    this.opIndex = index;
    shown?.stopActions();
    shown?.run(turnTo(0, easings.cubic.in));
    target?.run(sequence(delay(HALF_FLIP), turnTo(1, easings.cubic.out)));
    this.flipTimer?.cancel();
    this.flipTimer = this.after(HALF_FLIP * 2, () => {
      this.flipTimer = undefined;
    });
  }
}

import {
  Component,
  Digits,
  easings,
  Label,
  Mask,
  moveTo,
  type Node,
  type NodeProps,
  sequence,
  type Timer,
} from '#engine';
import { colors, text } from '#ui';

const LINE_HEIGHT = 40;
const DIGITS = 9;
const COUNT_SECONDS = 5;
/** Seconds until the hint first shows, for which it stays, and until it shows again. */
const HINT = { first: 5, stays: 3, pause: 120 };

/** The treasure pool, counting up. Near the draw, a hint takes its place now and then. */
export class PoolFigure extends Component {
  shown = 0;
  target = 0;
  private elapsed = 0;
  private nextTurn?: Timer;

  private get label() {
    return this.node.find('window/figure', Digits)!;
  }

  private get hint() {
    return this.node.find('window/hint')!;
  }

  /** Starts or stops alternating between the pool and the hint. */
  setHinting(isHinting: boolean) {
    if (isHinting) {
      this.nextTurn ??= this.after(HINT.first, () => this.showHint());
      return;
    }
    this.nextTurn?.cancel();
    this.nextTurn = undefined;
    for (const [node, y] of [
      [this.label.node, 0],
      [this.hint, -LINE_HEIGHT],
    ] as const) {
      node.stopActions();
      node.y = y;
    }
  }

  override update(seconds: number) {
    const missing = this.target - this.shown;
    this.elapsed += seconds;
    if (missing <= 0 || this.elapsed >= COUNT_SECONDS) {
      this.elapsed = 0;
      this.shown = this.target;
    } else {
      this.shown += Math.ceil(missing / Math.ceil((COUNT_SECONDS - this.elapsed) / seconds));
    }
    this.label.string = String(this.shown).padStart(DIGITS, '0');
  }

  private showHint() {
    replace(this.label.node, this.hint);
    this.nextTurn = this.after(HINT.stays, () => {
      replace(this.hint, this.label.node);
      this.nextTurn = this.after(HINT.pause, () => this.showHint());
    });
  }
}

/** One line leaves at the top and waits below; the other comes up into view. */
function replace(leaving: Node, coming: Node) {
  leaving.run(sequence(moveTo(0.1, 0, LINE_HEIGHT), moveTo(0, 0, -LINE_HEIGHT)));
  coming.run(moveTo(0.2, 0, 0, easings.back.out));
}

export const PoolLine = (props: NodeProps & { ref: (it: PoolFigure) => void }) => (
  <PoolFigure {...props}>
    <Mask name="window" width={270} height={LINE_HEIGHT}>
      <Digits name="figure" font="gold" size={34} fit={260} />
      <Label
        {...text.count}
        name="hint"
        string="宝箱即将开启！"
        size={26}
        color={colors.gold}
        y={-LINE_HEIGHT}
      />
    </Mask>
  </PoolFigure>
);

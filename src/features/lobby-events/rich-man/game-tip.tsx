/*
 * Provides the shared question and the behaviour behind its buttons. A subclass names the events
 * to report and calls `setUp` with the level, the cost and the callback. `TipFrame` draws the
 * question and sends clicks back to the tip, which reports them, runs the callback on consent and
 * destroys itself.
 */
import {
  type Children,
  Component,
  easings,
  Label,
  type Parts,
  Sprite,
  scaleTo,
  TOUCH_START,
  type Toggle,
} from '#engine';
import { newBuryingPoint } from '#framework';
import { CheckBox, FeatureFrame, PushButton, text } from '#ui';

/** Asks before rich-man coins are spent. It lies on the board popup and blocks the touches behind it. */
export abstract class GameTip extends Component {
  cost!: Label;
  hideBox!: Toggle;
  /**
   * `load` is reported when the tip opens, without a level; the other three carry the level from
   * `setUp`.
   */
  protected abstract readonly events: Record<'load' | 'cancel' | 'sure' | 'box', string>;
  private level = 1;
  private onSure?: (hides: boolean) => void;

  override onLoad() {
    newBuryingPoint(this.events.load);
    this.listen(this.node, TOUCH_START, (touch) => touch.stop());
    // Grows the frame from the 0.7 that `TipFrame` sets. The name must match the one given there.
    this.node.find('frame')!.run(scaleTo(0.2, 1, easings.back.out));
  }

  protected setUp(level: number, cost: number, onSure: (hides: boolean) => void) {
    this.level = level;
    this.cost.string = cost;
    this.onSure = onSure;
  }

  /**
   * The box is read before the node is destroyed. It starts ticked, so a plain confirmation passes
   * `true`.
   */
  onSureClick() {
    this.report('sure');
    this.onSure?.(this.hideBox.isChecked);
    this.node.destroy();
  }

  /**
   * The callback is not run, so the state of the box is dropped with the tip.
   */
  onCancelClick() {
    this.report('cancel');
    this.node.destroy();
  }

  report(action: 'cancel' | 'sure' | 'box') {
    newBuryingPoint(this.events[action], { classify: this.level });
  }
}

/** Larger than any screen, also while the popup is still growing. */
const COVER = 4000;

interface TipFrameProps {
  tip: GameTip;
  part: Pick<Parts<GameTip>, 'cost' | 'hideBox'>;
  note: string;
  /** The second line of the question. */
  children?: Children;
}

/**
 * `part` takes the two nodes that the class reads later, the cost label and the box, so a
 * subclass's screen must pass its own parts on.
 */
export const TipFrame = ({ tip, part, note, children }: TipFrameProps) => (
  <node width={COVER} height={COVER}>
    <Sprite picture="white" color={0} opacity={160} width={COVER} height={COVER} />
    <FeatureFrame
      name="frame"
      look="royal"
      title="提示"
      width={620}
      height={440}
      closable={false}
      scale={0.7}
    >
      <Label {...text.heading} string="确定消耗" size={30} anchorX={1} x={0} y={118} />
      <Label {...text.gold} ref={part.cost} size={38} x={42} y={118} fit={72} />
      <Sprite picture="rich_man_coin" width={52} height={52} x={108} y={118} />
      <node y={62}>{children}</node>
      <Label {...text.hint} string={note} y={12} />
      <CheckBox
        ref={part.hideBox}
        text="不再进行提示"
        isChecked
        click={() => tip.report('box')}
        width={210}
        y={-46}
      />
      <PushButton look="plain" text="取消" click={() => tip.onCancelClick()} x={-130} y={-136} />
      <PushButton text="确定" click={() => tip.onSureClick()} x={130} y={-136} />
    </FeatureFrame>
  </node>
);

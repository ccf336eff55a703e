/*
 * A bar of lessons that stays hidden until show is first called with the number of the running
 * step. Lessons below that number count as done, the equal one glows, and later ones are dimmed. A
 * lesson's node is named by its caption and found by it again, so the captions must differ from
 * each other.
 */
import { Component, easings, Label, type NodeProps, Sprite, scaleTo } from '#engine';
import { colors, Panel, text } from '#ui';

/** The steps after the greeting, so the first is step number 1. */
const LESSONS = [
  { picture: 'cannon-base-1', caption: '开炮捕鱼' },
  { picture: 'jewel', caption: '升级炮台' },
  { picture: 'locate', caption: '锁定大鱼' },
];
/**
 * The bar places its lessons at (index - 1) times this, so at -180, 0 and 180, which is centered
 * for three lessons.
 */
const PITCH = 180;

/** Shows which lessons are done, and which one runs. */
export class StepTracker extends Component {
  show(order: number) {
    this.node.active = true;
    LESSONS.forEach(({ caption }, index) => {
      const lesson = this.node.find(caption)!;
      const tick = lesson.find('tick')!;
      const isCurrent = index + 1 === order;
      // With order 2, the first lesson is done, the second runs and the third is dimmed.
      const isDone = index + 1 < order;
      lesson.opacity = isCurrent || isDone ? 255 : 130;
      lesson.find('glow')!.active = isCurrent;
      lesson.find('caption')!.getComponent(Label)!.color = isCurrent ? colors.gold : colors.white;
      // A tick that already shows is left alone, so just the newly finished lesson's tick drops
      // in.
      if (isDone && !tick.active) {
        tick.active = true;
        tick.scale = 3;
        tick.run(scaleTo(0.4, 1, easings.back.out));
      }
    });
  }

  complete() {
    // Order 4 is past the last lesson, so none is current and all are ticked.
    this.show(LESSONS.length + 1);
  }
}

export const StepTrackerBar = (props: NodeProps) => (
  <StepTracker width={PITCH * LESSONS.length + 30} height={68} active={false} {...props}>
    <Panel picture="menu-tray" width={PITCH * LESSONS.length + 30} height={68} />
    {LESSONS.map(({ picture, caption }, index) => (
      <node name={caption} x={(index - 1) * PITCH}>
        <Sprite name="glow" picture="halo" width={130} height={130} x={-52} color={colors.gold} />
        <Sprite picture={picture} width={44} height={44} x={-52} />
        <Label {...text.count} name="caption" string={caption} x={24} />
        <Sprite name="tick" picture="tick" width={36} height={36} x={-40} y={-10} active={false} />
      </node>
    ))}
  </StepTracker>
);

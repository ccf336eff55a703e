/*
 * Draws the two faces of the newbie task bar, one for a running task and one for a finished task,
 * with the awards beside either. `showTask` sets up what stays the same for a task, `showProgress`
 * updates the meter, and `showFinished` switches faces. The class holds no task, so its owner
 * passes one in and sets the click handlers of both buttons.
 */
import {
  Button,
  build,
  Component,
  Digits,
  Label,
  Layout,
  type Node,
  type ProgressBar,
  Sprite,
  scaleTo,
  screen,
  sequence,
} from '#engine';
import type { Task } from '#platform';
import { FishPicture } from '#src/room/art/fish-picture.ts';
import { fishKinds, isFishKind } from '#src/room/fish/kinds.ts';
import { FittedPicture, type ItemCount, itemAmount, Meter, Panel, propById, Sparkles, text } from '#ui';
import { awardsOf } from '../claims.ts';
import { Glow, onPurple } from '../looks.tsx';
import { showProgress } from '../progress.ts';

/**
 * The owner also derives from this height how far up the bar must move to be hidden.
 */
export const BAR = { width: 420, height: 80 };

/** Values of `triggerAction` that have a look of their own. */
const CATCH_FISH = 2;
export const FIRE = 10;

/**
 * The target node enlarges its content 1.25 times, so this box becomes 58.75 by 51.25 on a plate
 * of 68 by 66.
 */
const FISH_BOX = { width: 47, height: 41 };
const AWARD_ICON = 32;

/** What the newbie task bar shows: the task's target and progress, or that it is finished, beside its awards. */
export class BarFace extends Component {
  detail!: Button;
  finish!: Button;
  target!: Node;
  description!: Label;
  meter!: ProgressBar;
  awards!: Node;

  showTask(task: Task) {
    this.description.string = task.taskDesc;
    this.target.destroyChildren();
    this.target.addChild(targetOf(task));
    this.awards.destroyChildren();
    for (const award of awardsOf(task)) this.awards.addChild(awardCell(award));
    // Two cells of 52 fill the 104 wide layout. Four awards are scaled to 0.5 and fit again; one
    // or two keep their full size.
    this.awards.scale = Math.min(1, 2 / this.awards.children.length);
  }

  showProgress({ progress = 0, taskCompletedCondition, triggerAction }: Task) {
    const label = this.meter.node.find('text', Label)!;
    const before = label.string;
    // This calls the imported function, not the method of the same name. It may change the label's
    // text, so the old text is read first.
    showProgress(this.meter, progress, taskCompletedCondition);
    // Only firing tasks pulse, and only when the text has changed, so a repeated message causes no
    // movement.
    if (triggerAction !== FIRE || label.string === before) return;
    // Shots can come faster than the quarter second a pulse takes. Stopping the old one keeps two
    // from scaling the label at once.
    label.node.stopActions();
    label.node.run(sequence(scaleTo(0.15, 1.5), scaleTo(0.1, 1)));
  }

  /**
   * Both buttons cover the whole bar, so exactly one is active at a time.
   */
  showFinished(isFinished: boolean) {
    this.finish.node.active = isFinished;
    this.detail.node.active = !isFinished;
  }
}

/** The picture of a task's target. "fish_rengyiyu" (any fish) is not a fish kind, so it gets the generic icon. */
function targetOf({ triggerAction, taskIcon = '' }: Task) {
  if (triggerAction !== CATCH_FISH || !isFishKind(taskIcon)) {
    const picture =
      triggerAction === CATCH_FISH ? 'icon-fish' : triggerAction === FIRE ? 'crazy' : 'icon-tasks';
    return build(<Sprite picture={picture} width={FISH_BOX.height} height={FISH_BOX.height} />);
  }
  const fish = build(<FishPicture kind={taskIcon} />);
  const { width, height } = fishKinds[taskIcon];
  // Fits the longer side: a fish of 94 by 40 is scaled by 47 / 94 = 0.5, one of 40 by 82 by 41 /
  // 82 = 0.5.
  fish.scale = width >= height ? FISH_BOX.width / width : FISH_BOX.height / height;
  return fish;
}

function awardCell(award: ItemCount) {
  const { icon } = propById(award.propId);
  return build(
    <node width={52} height={60}>
      <FittedPicture picture={icon} size={AWARD_ICON} y={13} />
      <Digits font="white-money" string={String(itemAmount(award))} size={19} y={-16} fit={50} />
    </node>,
  );
}

export const TaskBarFace = screen(BarFace, (_, part) => (
  <node>
    <Button name="detail" ref={part.detail} shrinks={false} {...BAR}>
      <Panel picture="task-plate" {...BAR} />
      <Panel picture="task-row" width={68} height={66} x={-168} y={1} />
      <node ref={part.target} x={-168} y={3} scale={1.25} />
      <Label {...onPurple} ref={part.description} size={21} x={-18} y={18} fit={210} />
      <Meter ref={part.meter} look="gold" text="" width={210} height={30} x={-18} y={-15} />
    </Button>
    <Button name="finish" ref={part.finish} shrinks={false} {...BAR} active={false}>
      <Panel picture="task-plate-gold" {...BAR} />
      <Glow size={130} x={-168} />
      <Sprite picture="icon-gift" width={66} height={66} x={-168} y={3} />
      <Label {...text.gold} string="点击领取奖励" size={30} x={-18} y={2} />
      <Sparkles count={4} {...BAR} />
    </Button>
    <Panel picture="task-well" width={110} height={66} x={148} y={1} />
    <Layout nodeRef={part.awards} width={104} height={60} x={148} y={1} />
  </node>
));

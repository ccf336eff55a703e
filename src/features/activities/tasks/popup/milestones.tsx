/*
 * Draws the boxes of the day's activity points and the bubble that tells what a box holds. A box
 * takes its picture and glow from its task's status and the points of the day. The bubble is a
 * single node that moves from box to box: it remembers the box it stands over, and a timer hides
 * it again.
 */
import { Button, Component, easings, Label, type Node, Sprite, scaleTo, screen, type Timer } from '#engine';
import type { Task } from '#platform';
import { AwardRow, Panel } from '#ui';
import { awardsOf, CLAIMABLE, CLAIMED } from '../claims.ts';
import { Glow, onPurple } from '../looks.tsx';

const BUBBLE_SECONDS = 5;
const BUBBLE_ABOVE = 55;
const CELL = 64;

/** A box that the day's activity points open. */
export class DailyActiveItem extends Component {
  icon!: Sprite;
  glow!: Node;
  points!: Label;
  button!: Button;

  init(task: Task, dayVitality: number, chest: string) {
    const { taskStatus, taskCompletedCondition } = task;
    const isClaimed = taskStatus === CLAIMED;
    this.points.string = taskCompletedCondition;
    this.icon.picture = isClaimed ? `${chest}-open` : chest;
    // A claimed box never glows. Otherwise the points can light it before its status changes: at
    // 60 points, boxes for 30 and 60 glow, and one for 90 does so only if its status is already
    // CLAIMABLE.
    this.glow.active = !isClaimed && (taskStatus === CLAIMABLE || dayVitality >= taskCompletedCondition);
  }
}

export const milestoneScreen = screen(DailyActiveItem, (_, part) => (
  <node>
    <Glow nodeRef={part.glow} size={140} />
    <Button name="box" ref={part.button} width={80} height={80}>
      <Sprite ref={part.icon} width={80} height={80} />
    </Button>
    <Label {...onPurple} ref={part.points} y={-48} />
  </node>
));

/** Shows for a moment what a box holds. */
export class DailyActiveAward extends Component {
  ground!: Node;
  awards!: AwardRow;
  private box?: Node;
  private hiding?: Timer;

  /** Shows the bubble over a box, or hides it if it is already there. */
  toggle(task: Task, box: Node) {
    const wasHere = this.box === box;
    // Cancels the timer of the earlier bubble, which would otherwise close the new one too soon.
    // It also forgets the box, so the comparison has to come first.
    this.hide();
    if (wasHere) return;
    const { node } = this;
    const awards = awardsOf(task);
    this.box = box;
    this.awards.awards = awards;
    this.ground.width = awards.length * (CELL + this.awards.gap) + 20;
    node.setPosition(box.x, box.y + BUBBLE_ABOVE);
    node.active = true;
    node.scale = 0.5;
    node.run(scaleTo(0.2, 1, easings.back.out));
    this.hiding = this.after(BUBBLE_SECONDS, () => this.hide());
  }

  hide() {
    this.hiding?.cancel();
    this.box = undefined;
    this.node.active = false;
  }
}

export const bubbleScreen = screen(DailyActiveAward, (_, part) => (
  <node zOrder={1}>
    <Panel nodeRef={part.ground} picture="task-row-gold" height={CELL + 24} y={30} />
    <AwardRow ref={part.awards} size={CELL} y={32} />
  </node>
));

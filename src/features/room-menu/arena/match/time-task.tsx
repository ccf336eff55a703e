/*
 * Runs a match's timed tasks in a loop: request, count down, finish or fail, hide, request again.
 * The first `updateProgress` after a request builds the target cells and sets the deadline; later
 * ones update the counts and, once all targets are done, claim the award. `onTimeTick` has to be
 * called regularly from outside, since it moves the clock and detects failure. The `state` field
 * decides which of these calls have an effect.
 */
import {
  build,
  Component,
  Digits,
  easings,
  Label,
  Layout,
  moveTo,
  type Node,
  Sprite,
  scaleTo,
  screen,
} from '#engine';
import { gx, newBuryingPoint, Sound, serverClock } from '#framework';
import { FittedFish } from '#src/room/art/sea-window.tsx';
import { isFishKind } from '#src/room/fish/kinds.ts';
import { FightTaskAwardMsg, FightTaskInfoMsg } from '#src/room/messages/index.ts';
import { colors, minutesClock, Panel, text } from '#ui';
import { type FightTask, isDailyRoom } from './room.ts';
import { BANNERS, StateBanner } from './state-banner.tsx';

type Target = FightTask['targetFishes'][number];

/** The panel's y below the top of the screen, and how far above that it waits. */
const SHOWN_Y = -64;
/**
 * The panel waits at y = -64 + 150 = 86, and slides down to -64.
 */
const SLIDE = 150;
const SLIDE_SECONDS = 0.3;
/** Seconds from hiding a task to requesting the next. */
const REST = 1;
const CELL = { width: 84, height: 92 };

const isDone = ({ done, total }: Target) => done >= total;
const marks = () => gx.CannonManager?.bulletLayer.marks;

/**
 * Called with 1 when a task is completed, and with 0 when it fails or the play ends.
 */
const recordState = (state: 0 | 1) =>
  newBuryingPoint(isDailyRoom() ? 'A_VELQUIN0116000997' : 'A_VELQUIN0116001008', { task_state: state });

const TimeTaskItem = ({ name }: Target) => (
  <node {...CELL}>
    <Panel picture="well" {...CELL} />
    {isFishKind(name) && (
      <FittedFish kind={name} width={CELL.width * 0.8} height={CELL.height * 0.6} y={12} />
    )}
    <Label {...text.count} name="count" y={-28} />
    <Sprite name="tick" picture="tick" width={34} height={34} x={26} y={30} active={false} />
  </node>
);

/** The timed hunt of a match, and the banners that announce its changes of state. */
export class FightTimeTask extends Component {
  panel!: Node;
  labelTime!: Label;
  labelScore!: Digits;
  fishItems!: Node;

  /**
   * Goes from `none` to `running` in `init`, to `claimed` when all targets are done, to `leaving`
   * while the panel hides, and back to `none`. Nothing leads out of `over`.
   */
  private state: 'none' | 'running' | 'claimed' | 'leaving' | 'over' = 'none';
  private targetFishes: Target[] = [];
  /** In seconds on the server's clock, which runs on while the game is hidden. */
  private deadline = 0;

  /**
   * A claimed task counts too: its panel is still up, and `playHide` must be able to remove it.
   */
  private get hasTask() {
    return this.state === 'running' || this.state === 'claimed';
  }

  /** The server starts a task only on request, so a lost request would end the tasks for this play. */
  requestTask() {
    gx.WSLinkManager?.sendUntilAnswered(this, FightTaskInfoMsg);
  }

  updateProgress(task: FightTask) {
    // The same message starts a task and reports its progress. `init` comes first because the loop
    // below needs the cells it builds.
    if (this.state === 'none') this.init(task);
    // Drops progress that arrives after the claim, during the hiding or after the end.
    if (this.state !== 'running') return;
    this.targetFishes = task.targetFishes;
    for (const [index, target] of task.targetFishes.entries()) {
      // Cells are matched by index, so the targets must keep the order of the task's first
      // message.
      const cell = this.fishItems.children[index];
      if (cell) showCount(cell, target);
      if (isDone(target)) marks()?.removeFishesLocate(target.name);
    }
    if (!task.targetFishes.every(isDone)) return;
    // Set before the claim is sent, so that another progress message can't claim again.
    this.state = 'claimed';
    gx.WSLinkManager?.sendUntilAnswered(this, FightTaskAwardMsg);
  }

  private init({ timeStart, timeFinish, scoreFinish, targetFishes }: FightTask) {
    this.state = 'running';
    // Counts from the arrival of the message, not from `timeStart`: with a start of 5 and a finish
    // of 90, 85 seconds are left when the start banner appears.
    this.deadline = serverClock.timestamp + timeFinish;
    this.labelScore.string = scoreFinish;
    this.labelTime.string = minutesClock(timeFinish);
    for (const target of targetFishes) this.fishItems.addChild(build(TimeTaskItem(target)));
    this.after(Math.max(0, timeStart), () => {
      // A task that is already under way, with a start of 0 or less, shows its panel without the
      // banner.
      if (timeStart > 0) this.playState('start', () => this.playShow());
      else this.playShow();
    });
  }

  onTimeTick() {
    if (!this.hasTask) return;
    // Clamped, so a clock that jumps past the deadline still gives exactly 0. `onFailed` then
    // leaves the `hasTask` states, and the next tick returns early.
    const left = Math.max(0, this.deadline - serverClock.timestamp);
    this.labelTime.string = minutesClock(left);
    if (left === 0) this.onFailed();
  }

  private playShow() {
    // The start banner calls this when it is done, by which time the task may have ended.
    if (!this.hasTask) return;
    marks()?.locateFishesByName(this.targetFishes.filter((target) => !isDone(target)));
    this.slideTo(SHOWN_Y);
  }

  /** Hides the task, and then requests the next one. */
  playHide() {
    if (!this.hasTask) return;
    // Must precede `after`, since `leave` cancels this component's timers and would cancel the new
    // one too.
    this.leave('leaving');
    // The cells are destroyed 1.3 seconds later, when the panel has finished its slide of 0.3.
    this.after(SLIDE_SECONDS + REST, () => {
      this.state = 'none';
      this.fishItems.destroyChildren();
      this.requestTask();
    });
  }

  private leave(state: 'leaving' | 'over') {
    this.state = state;
    // Drops a start that is still pending and, at the end of the play, the request for a next
    // task, which would otherwise set `state` back to `none`.
    this.cancelTimers();
    marks()?.locateFishesByName();
    this.slideTo(SHOWN_Y + SLIDE);
  }

  private slideTo(y: number) {
    // Stops a slide in progress, so that two moves don't pull the panel to different places.
    this.panel.stopActions();
    this.panel.run(moveTo(SLIDE_SECONDS, 0, y, easings.quart.out));
  }

  private onFailed() {
    recordState(0);
    this.playState('failed');
    this.playHide();
  }

  onComplete(done: () => void) {
    recordState(1);
    this.playState('finish', done);
    this.playHide();
  }

  /** The play is over: no task follows. */
  onGameEnd(done: () => void) {
    recordState(0);
    this.leave('over');
    this.playState('game-end', done);
  }

  private playState(kind: keyof typeof BANNERS, done?: () => void) {
    const { words, color, sound } = BANNERS[kind];
    const banner = this.node.addChildByClone(StateBanner);
    banner.words.string = words;
    banner.words.color = color;
    banner.play(done);
    Sound.playSound(sound);
  }
}

function showCount(cell: Node, target: Target) {
  const label = cell.find('count', Label)!;
  const count = `${target.done}/${target.total}`;
  // An unchanged count returns early, so only the cells whose numbers changed pop.
  if (label.string === count) return;
  label.string = count;
  label.color = isDone(target) ? colors.good : colors.white;
  label.node.scale = 1.8;
  label.node.run(scaleTo(0.3, 1, easings.back.out));
  cell.find('tick')!.active = isDone(target);
}

export const TaskPanel = screen(FightTimeTask, (_, part) => (
  <node fill>
    <node centerX={0} top={0}>
      <Panel nodeRef={part.panel} picture="arena-ground" width={420} height={120} y={SHOWN_Y + SLIDE}>
        <Sprite picture="arena-stopwatch" width={38} height={38} x={-174} y={24} />
        <Label {...text.count} ref={part.labelTime} size={28} anchorX={0} x={-152} y={22} />
        <Sprite picture="star" width={34} height={34} x={-174} y={-22} />
        <Digits ref={part.labelScore} font="gold" size={28} anchorX={0} x={-152} y={-22} fit={76} />
        <Layout nodeRef={part.fishItems} grows gapX={4} height={CELL.height} x={64} />
      </Panel>
    </node>
  </node>
));

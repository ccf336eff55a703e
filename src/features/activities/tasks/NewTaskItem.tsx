/*
 * Shows one task as a row and claims its award. `initView` fills the row from a task, and
 * `setOpen` may lock it afterwards. A claim goes through the claim button to the server; on
 * success `onClaimed` marks the task object, redraws the row, announces the change through two
 * events and then shows the awards. Claims of tasks that are not daily are also recorded for
 * analytics.
 */
import { bus, Component, Label, type Node, type ProgressBar, Sprite, screen } from '#engine';
import { Linker, newBuryingPoint } from '#framework';
import { COIN, JEWEL, type Task } from '#platform';
import {
  AwardRow,
  ClaimButton,
  type ClaimControl,
  Meter,
  Panel,
  PushButton,
  propIds,
  Sparkles,
  text,
} from '#ui';
import { awardsOf, CLAIMABLE, CLAIMED, countIn, showRefusal, showTaskAwards, yuanIn } from './claims.ts';
import { REFRESH_CONTENT, REFRESH_TASK } from './events.ts';
import { goToTask } from './go-actions.ts';
import { showProgress } from './progress.ts';

export const ROW = { width: 830, height: 96 };

const RED_TICKET = propIds.redPacketTicket;
const { warhead1, warhead2, warhead3, warhead4, warhead5, warhead6, warhead7 } = propIds;
/**
 * Counted together as one number in the claim record.
 */
const WARHEADS = [warhead1, warhead2, warhead3, warhead4, warhead5, warhead6, warhead7];
const INK = { open: 0x732cb7, claimed: 0x936554 };

/** One task: its description, progress and awards, and a button that goes to it or claims it. */
export class NewTaskItem extends Component {
  ground!: Sprite;
  description!: Label;
  meter!: ProgressBar;
  awards!: AwardRow;
  goButton!: Node;
  receiveButton!: ClaimControl;
  claimedSign!: Node;
  lockTip!: Node;
  private task?: Task;
  private isDaily = true;

  initView(task: Task, isDaily: boolean) {
    this.task = task;
    this.isDaily = isDaily;
    const { taskStatus = 0, progress = 0 } = task;
    const isClaimed = taskStatus === CLAIMED;
    this.description.string = task.taskDesc;
    this.description.node.color = isClaimed ? INK.claimed : INK.open;
    this.ground.picture = isClaimed ? 'task-row-done' : 'task-row';
    showProgress(this.meter, progress, task.taskCompletedCondition);
    // Moves red tickets to the front. The comparison is 0 for any other pair, and the stable sort
    // leaves those in their given order.
    this.awards.awards = awardsOf(task).sort(
      (a, b) => Number(b.propId === RED_TICKET) - Number(a.propId === RED_TICKET),
    );
    // Below `CLAIMABLE` the row offers the way to the task, at `CLAIMABLE` the claim. A missing
    // status was read as 0 above.
    this.goButton.active = taskStatus < CLAIMABLE;
    this.receiveButton.node.active = taskStatus === CLAIMABLE;
    this.receiveButton.setClaim({
      state: 'ready',
      request: () => Linker('GetTaskAward', { taskId: task.taskId }),
      // Bound to this call's `task`, not to `this.task`, because the row may show another one by
      // the time the reply comes.
      onClaimed: () => this.onClaimed(task, isDaily),
      onFailed(_, code) {
        reportClaim(isDaily, { Receive_state: 0 });
        showRefusal(code);
      },
    });
    this.claimedSign.active = isClaimed;
    // Clears an earlier lock, so `setOpen` has to come after `initView`.
    this.lockTip.active = false;
  }

  /** Locks the row unless it is open or claimed. `lockText` replaces the description of a locked task. */
  setOpen(isOpen: boolean, lockText = '') {
    const isLocked = !isOpen && this.task?.taskStatus !== CLAIMED;
    this.lockTip.active = isLocked;
    // Opening does not bring the buttons back; `initView` sets them by the task's status.
    if (!isLocked) return;
    this.goButton.active = false;
    this.receiveButton.node.active = false;
    if (!lockText) return;
    this.description.string = lockText;
    // The lock text hides what the task asks for, so its progress goes too: 0 of 1 is an empty
    // bar.
    showProgress(this.meter, 0, 1);
  }

  onGo() {
    if (this.task) goToTask(this.task, this.node, this.isDaily);
  }

  private onClaimed(task: Task, isDaily: boolean) {
    // Set before the redraw, since `initView` reads the status from this object.
    task.taskStatus = CLAIMED;
    // The row may be gone or hold another task by now; the event on `bus`, the award display and
    // the record follow in any case.
    if (this.isValid) {
      if (this.task === task) this.initView(task, isDaily);
      this.node.emitEvent(REFRESH_CONTENT);
    }
    bus.emits(REFRESH_TASK);
    showTaskAwards([task]);
    reportClaim(isDaily, {
      Receive_state: 1,
      Gold_numb: countIn(task, COIN),
      Telephone_amount: yuanIn(task),
      diamond_num: countIn(task, JEWEL),
      Warhead_number: countIn(task, ...WARHEADS),
    });
  }
}

function reportClaim(isDaily: boolean, content: Record<string, number>) {
  if (!isDaily) newBuryingPoint('A_VELQUIN0114000891', content);
}

const BUTTON = { width: 150, height: 68, x: 324 };

export default screen(NewTaskItem, (row, part) => (
  <node {...ROW}>
    <Panel ref={part.ground} picture="task-row" {...ROW} />
    <Label ref={part.description} bold size={26} color={0xffffff} anchorX={0} x={-388} y={20} fit={360} />
    <Meter ref={part.meter} look="gold" text="" width={340} height={30} x={-220} y={-18} />
    <AwardRow ref={part.awards} size={78} gap={6} width={250} align="right" quality="epic" x={106} y={2} />
    <PushButton {...BUTTON} nodeRef={part.goButton} text="前往" look="plain" click={() => row.onGo()} />
    <ClaimButton {...BUTTON} ref={part.receiveButton}>
      <Sparkles count={2} width={130} height={50} />
    </ClaimButton>
    <node ref={part.claimedSign} x={BUTTON.x} active={false}>
      <Sprite picture="tick" width={44} height={40} x={-44} />
      <Label {...text.paper} string="已领取" color={INK.claimed} x={20} />
    </node>
    <node ref={part.lockTip} x={BUTTON.x} active={false}>
      <Sprite picture="icon-lock" width={44} height={44} x={-44} />
      <Label {...text.paper} string="未解锁" color={INK.open} x={20} />
    </node>
  </node>
));

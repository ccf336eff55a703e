/*
 * Shows the daily tasks, a row of boxes opened by the day's points, and the progress towards the
 * week's goal. `fill` redraws all of it from the task data in the account and puts the tasks into
 * the caller's list. Claims from a box or from the quick button both go through `claimInTurn`,
 * which sends one request at a time. When a run ends, the view asks its popup to refresh by an
 * event, and that leads to the next `fill`.
 */
import { Component, Digits, Label, type Node, type ProgressBar, Sprite, screen, stage } from '#engine';
import { gx, Linker, newBuryingPoint, Toast } from '#framework';
import { JEWEL, type Task } from '#platform';
import { Meter, Panel, PushButton, Showpiece, text } from '#ui';
import { CLAIMED, countIn, showRefusal, showTaskAwards, yuanIn, yuanOf } from '../claims.ts';
import { REFRESH_CONTENT } from '../events.ts';
import { onPurple } from '../looks.tsx';
import { showProgress } from '../progress.ts';
import type { TaskRows } from '../task-list.tsx';
import { HEADER, SIDE } from './layout.ts';
import { bubbleScreen, type DailyActiveAward, type DailyActiveItem, milestoneScreen } from './milestones.tsx';

/** The `dateType` of tasks that are counted per day. */
const PER_DAY = 1;
/**
 * The day's bar and the node of the boxes are both centred at x -92, so box positions can be
 * worked out from this width alone.
 */
const BAR_WIDTH = 560;
const CHESTS = ['chest-wood', 'chest-silver', 'chest-gold'];

/** The daily page: today's tasks, the boxes that their points open, and the week's goal. */
export class DailyView extends Component {
  dayPoints!: Label;
  dayBar!: ProgressBar;
  milestones!: Node;
  quickClaim!: Node;
  weekGoal!: Label;
  weekPot!: Label;
  weekBar!: ProgressBar;
  finishers!: Label;
  shareGroup!: Node;
  share!: Digits;
  private readonly boxes: DailyActiveItem[] = [];
  private bubble?: DailyActiveAward;
  /**
   * Shared by the boxes and the quick button, so that only one run of claims goes on at a time.
   */
  private isClaiming = false;

  private get model() {
    return gx.account.taskConfig;
  }

  fill(list: TaskRows) {
    this.fillWeek();
    this.fillMilestones();
    this.quickClaim.active = this.model.getIsHaveReceiveByType('daily', PER_DAY);
    list.show(this.model.getDataByTypeAndDataType('daily', PER_DAY), true);
    list.scrollToRow(0);
  }

  private fillWeek() {
    const { weekVitality, weekVitalityTarget, weekVitalityHuaFei, weekVitalityFinishNum } = this.model;
    this.weekGoal.string = `周活跃达到${weekVitalityTarget}`;
    this.weekPot.string = `${yuanOf(weekVitalityHuaFei)}元话费`;
    showProgress(this.weekBar, weekVitality, weekVitalityTarget, String(weekVitality));
    this.finishers.string = `已完成人数:${weekVitalityFinishNum}`;
    this.shareGroup.active = weekVitality >= weekVitalityTarget;
    // A player who has reached the goal is a finisher, even if the server has not counted them yet.
    const tenths = Math.max(1, Math.floor(weekVitalityHuaFei / Math.max(1, weekVitalityFinishNum)));
    // At least one unit is shown. A pot of 5000 units with 300 finishers gives 16 each; with none
    // counted, the divisor is 1 and the player gets the whole pot.
    this.share.string = `${yuanOf(tenths).toFixed(2)}元`;
  }

  private fillMilestones() {
    const { dayVitality } = this.model;
    const tasks = this.model.getDataByTypeAndDataType('active', PER_DAY);
    this.dayPoints.string = `今日活跃：${dayVitality}`;
    // The last task's condition stands for the full bar, so tasks must come in rising order. With
    // 100 as the last one, 60 points fill 0.6. The fallback to 1 avoids a division by zero when
    // there are no tasks.
    this.dayBar.progress = Math.min(1, dayVitality / (tasks.at(-1)?.taskCompletedCondition || 1));
    // The box that the bubble belongs to may be removed or given another task below.
    this.bubble?.hide();
    // Takes the surplus boxes out of the array and destroys them: with five boxes and three tasks,
    // the last two go. The others are reused.
    for (const { node } of this.boxes.splice(tasks.length)) node.destroy();
    for (const [index, task] of tasks.entries()) {
      this.boxes[index] ??= this.milestones.addChildByClone(milestoneScreen);
      const box = this.boxes[index];
      const share = (index + 1) / tasks.length;
      // Boxes are spaced evenly and the last one sits at the bar's right end: four tasks give
      // -140, 0, 140 and 280.
      box.node.x = (share - 0.5) * BAR_WIDTH;
      // Later boxes look richer: four tasks give the indexes 0, 1, 1 and 2, and a single task gets
      // the gold chest.
      box.init(task, dayVitality, CHESTS[Math.floor(share * (CHESTS.length - 1))]!);
      // Set again on every fill, so that a click works with the latest task record.
      box.button.click = () => this.onMilestone(task, box.node);
    }
  }

  private onMilestone(task: Task, box: Node) {
    // The order of the checks matters: a claimed box has its points too, so it must be caught
    // before the claim at the end.
    if (task.taskStatus === CLAIMED) {
      Toast('已经领取过').show();
    } else if (this.model.dayVitality < task.taskCompletedCondition) {
      this.bubble ??= this.milestones.addChildByClone(bubbleScreen);
      this.bubble.toggle(task, box);
    } else if (!this.isClaiming) {
      newBuryingPoint('A_VELQUIN0114000068');
      this.claimInTurn([task]);
    }
  }

  onDailyBottomReceive() {
    if (this.isClaiming) return;
    newBuryingPoint('A_VELQUIN0120001094');
    const tasks = this.model.getCanReceiveDataByType('daily', PER_DAY);
    if (tasks.length) this.claimInTurn(tasks);
    else Toast('暂无奖励可以领取!').show();
  }

  /** Claims the tasks one after another up to the first failure, and then shows all that was granted. */
  private claimInTurn(tasks: Task[], index = 0) {
    // The index must lie within the array, so callers pass at least one task.
    const task = tasks[index]!;
    this.isClaiming = true;
    Linker('GetTaskAward', { taskId: task.taskId })
      .finally((end) => {
        // Counts the tasks granted so far. If the second of three fails, `index` is 1 and stays
        // the count, so the run ends with the first task alone.
        const granted = end === 'success' ? index + 1 : index;
        reportClaim(task, granted > index);
        if (granted > index && granted < tasks.length) this.claimInTurn(tasks, granted);
        else this.endRun(tasks.slice(0, granted));
      })
      .request(
        () => {
          // Marks the local record at once, so that a click before the refresh is answered as
          // already claimed.
          task.taskStatus = CLAIMED;
        },
        (_, code) => showRefusal(code),
      );
  }

  private endRun(granted: Task[]) {
    this.isClaiming = false;
    // The popup may have been closed during the run. The refresh is then left out, but what was
    // granted is still shown.
    if (this.isValid) this.node.emitEvent(REFRESH_CONTENT);
    showTaskAwards(granted);
  }
}

function reportClaim(task: Task, isGranted: boolean) {
  // Claims made in any other scene are not reported.
  if (stage.scene?.name !== 'HomeScene') return;
  newBuryingPoint('A_VELQUIN0114000890', {
    Receive_state: Number(isGranted),
    Telephone_amount: yuanIn(task),
    diamond_num: countIn(task, JEWEL),
  });
}

export const DailyTasks = screen(DailyView, (view, part) => (
  <node>
    <Panel picture="task-plate" {...SIDE}>
      <Showpiece picture="cardHF" size={112} y={126} />
      <Label {...onPurple} ref={part.weekGoal} y={46} fit={200} />
      <Label {...onPurple} string="可瓜分" size={20} y={14} />
      <Label {...text.gold} ref={part.weekPot} size={36} y={-24} fit={200} />
      <Meter ref={part.weekBar} text="" width={170} height={30} x={12} y={-74} />
      <Sprite picture="activityWeek" width={46} height={46} x={-80} y={-72} />
      <Label {...onPurple} ref={part.finishers} size={20} y={-114} fit={200} />
      <Panel nodeRef={part.shareGroup} picture="task-well" width={210} height={60} y={-162} active={false}>
        <Sprite picture="icon-gift" width={42} height={42} x={-72} y={2} />
        <Label {...onPurple} string="你可获得" size={16} x={22} y={15} />
        <Digits ref={part.share} font="gold-money" size={24} x={22} y={-9} fit={130} />
      </Panel>
    </Panel>
    <Panel picture="task-plate" {...HEADER}>
      <Label {...onPurple} ref={part.dayPoints} size={24} anchorX={0} x={-404} y={38} fit={180} />
      <Meter ref={part.dayBar} look="gold" width={BAR_WIDTH} x={-92} y={-6} />
      <Sprite picture="activityDay" width={62} height={62} x={-380} y={-8} />
      <node ref={part.milestones} x={-92} y={6} />
      <PushButton
        nodeRef={part.quickClaim}
        text="快速领取"
        look="green"
        width={168}
        height={72}
        x={330}
        active={false}
        click={() => view.onDailyBottomReceive()}
      />
    </Panel>
  </node>
));

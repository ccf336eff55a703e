/*
 * Leads through the tasks with a bar that slides in, follows the progress of one task and claims
 * its award. A task comes from a request or from the reply to a claim, and `show` puts it on the
 * bar. Progress messages then change that same task object until it is claimable, when `finish`
 * starts the timer for the automatic claim. A successful claim hands the next task to
 * `replaceWith`, which slides the bar out before `show` runs again. `state` keeps a task from
 * being finished twice or claimed twice at once.
 */
import { bus, Component, easings, moveBy, moveTo, type Node, screen, type Timer } from '#engine';
import { gx, Linker, newBuryingPoint, Popup, type ResultOf, Sound } from '#framework';
import { ADD_TAP, EVENT_CANNONLEVEL_CHANGE, NEWBIE_CLICK, SYNTHETIC_SUCCESS, type Task } from '#platform';
import { TaskNewBieMsg } from '#src/room/messages/index.ts';
import { isOn } from '#src/room_menu/helpers.ts';
import { awardsOf, CLAIMABLE, showRefusal } from '../claims.ts';
import { REFRESH_TASK } from '../events.ts';
import FaceScreen, { BAR, type BarFace, FIRE } from './bar-face.tsx';
import { flyAward } from './fly-award.ts';
import { type BannerKind, showTaskBanner } from './task-banner.tsx';

const AUTO_CLAIM_SECONDS = 6;
/** How far the bar moves up when the phone-credit panel above it has gone. */
const RISE = 28;
/** Far enough up to be off the screen, also from under the phone-credit panel. */
const HIDDEN_Y = BAR.height + 70;
const ELASTIC = easings.elastic(3).out;

/** The bar of the first room that leads a new player through the newbie tasks, one at a time. */
export class TaskNewbie extends Component {
  /** The node that moves and hides. The root can't, since the menu pins it in place. */
  holder!: Node;
  private face!: BarFace;
  /**
   * Undefined while there is nothing to show and while the bar slides out, so that presses on the
   * finish button and progress messages have no effect then.
   */
  private task?: Task;
  /** A finished task stays "finished" after a refused claim, so that it is not announced or claimed again by itself. */
  private state: 'running' | 'finished' | 'claiming' = 'running';
  private autoClaim?: Timer;
  private banner?: Node;
  private isFirstBanner = true;
  private animFlag = false;

  override onLoad() {
    const account = gx.AccountManager!;
    this.face = this.holder.addChildByClone(FaceScreen);
    // The bar starts out of sight, so the first task can go straight to `show` without sliding an
    // old one out.
    this.face.node.y = HIDDEN_Y;
    this.face.detail.click = () => this.showTask();
    this.face.finish.click = () => this.onClickFinishTask();
    if (!isOn('newbieTask')) return;
    // This moves the holder, while `slide` moves the face inside it. The two offsets add up, and
    // stopping a slide doesn't undo the rise.
    if (account.phoneConfig.isFirst && isOn('huafei_roomExchange'))
      bus.once(SYNTHETIC_SUCCESS, () => this.holder.run(moveBy(0.2, 0, RISE, ELASTIC)), this);
    Linker('GetNewbieTask')
      .for(this)
      .request((task) => this.show(task));
    this.listen(bus, REFRESH_TASK, () => this.reload());
    this.listen(account, EVENT_CANNONLEVEL_CHANGE, () => this.applyVisibility());
    gx.WSLinkManager?.on(TaskNewBieMsg, (message) => this.onProgress(message), this);
  }

  override onDestroy() {
    bus.offOwner(this);
    // The banner is handed this node's parent, not this node, so it has to be removed separately.
    this.banner?.destroy();
  }

  /** Makes the next task's banner say that a task was received. */
  initAnimFlag(flag = false) {
    this.animFlag = flag;
  }

  showTask() {
    newBuryingPoint('A_VELQUIN0002000074');
    Popup('NewTaskShowPop')
      .outsideClose(false)
      .show((pop) => pop.init(this.task?.taskId));
  }

  onClickFinishTask() {
    const { task } = this;
    if (!task || this.state === 'claiming') return;
    this.state = 'claiming';
    // A press before the timer ends takes over from it; otherwise the timer could claim again
    // after a refusal.
    this.autoClaim?.cancel();
    Linker('GetTaskAward', { taskId: task.taskId })
      .for(this)
      .finally((end) => {
        // A reload may have put another task in place while the claim was under way. The state
        // then belongs to that task and must stay as it is.
        if (end !== 'success' && this.task === task) this.state = 'finished';
      })
      .request(
        (reply) => this.onClaimed(task, reply?.taskResponse),
        (_, code) => showRefusal(code),
      );
  }

  private onClaimed(task: Task, next?: Task) {
    const [award] = awardsOf(task);
    if (award) flyAward(award);
    bus.emits(NEWBIE_CLICK);
    gx.AccountManager!.taskConfig.refreshData();
    newBuryingPoint('A_VELQUIN0002000075');
    // Without a next task the bar slides out, and `show` then hides the holder.
    this.replaceWith(next);
  }

  private reload() {
    Linker('GetNewbieTask')
      .for(this)
      .request((task) => this.replaceWith(task));
  }

  private replaceWith(next?: Task) {
    // The timer claims whatever `task` holds when it fires, so a leftover one could claim the next
    // task too early.
    this.autoClaim?.cancel();
    this.task = undefined;
    this.slide(0.3, HIDDEN_Y, () => this.show(next));
  }

  private show(record?: Task) {
    // A record without an id, or one that comes when the cannon level has reached the limit,
    // counts as no task. It is dropped rather than hidden, so a later level change can't bring it
    // back.
    const task = record?.taskId && mayShow() ? record : undefined;
    this.task = task;
    this.state = 'running';
    this.applyVisibility();
    if (!task) return;
    this.face.showTask(task);
    this.face.showProgress(task);
    this.face.showFinished(task.taskStatus === CLAIMABLE);
    // The status is read when the slide ends, not when it starts. If a message has made the task
    // claimable in between, `finish` has already run and its check of `state` stops the second
    // call.
    this.slide(0.6, 0, () => (task.taskStatus === CLAIMABLE ? this.finish() : this.announce(task)));
  }

  private applyVisibility() {
    this.holder.active = this.task !== undefined && mayShow();
  }

  private slide(seconds: number, y: number, then: () => void) {
    const { node } = this.face;
    node.stopActions();
    // A slide that is cut short by the next one must not go on to its follow-up, or a replaced
    // task would still be announced.
    node.run(moveTo(seconds, 0, y, ELASTIC), (isFinished) => isFinished && then());
  }

  private onProgress({ taskId, taskStatus, progress }: ResultOf<typeof TaskNewBieMsg>) {
    const { task } = this;
    if (!task || task.taskId !== taskId) return;
    // The object is changed in place, because the end of the slide and the reply to a claim both
    // hold on to this same task.
    Object.assign(task, { taskStatus, progress });
    if (taskStatus === CLAIMABLE) this.finish();
    else this.face.showProgress(task);
  }

  private announce({ triggerAction }: Task) {
    // The flag counts for one announcement only and is cleared whether or not it decided the
    // banner.
    this.playBanner(triggerAction === FIRE || this.animFlag ? 'receive' : 'start');
    this.animFlag = false;
  }

  private finish() {
    if (this.state !== 'running') return;
    this.state = 'finished';
    this.playBanner('finish');
    this.face.showFinished(true);
    gx.AccountManager!.taskConfig.refreshData();
    bus.emits(ADD_TAP);
    Sound.playSound('sNewPlayerTaskFinish');
    this.autoClaim = this.after(AUTO_CLAIM_SECONDS, () => this.onClickFinishTask());
  }

  /** The first banner is skipped while the guide shows its hint on how to shoot. */
  private playBanner(kind: BannerKind) {
    const isSkipped = this.isFirstBanner && gx.ControlManager?.menuLayer?.guide?.EventName === 'TAP_HIT_FISH';
    // Cleared even when the banner is skipped, so the hint can hold back the first one only.
    this.isFirstBanner = false;
    if (isSkipped || !this.node.parent) return;
    this.banner?.destroy();
    this.banner = showTaskBanner(this.node.parent, kind);
  }
}

function mayShow() {
  const { cannonLevel, initConfig } = gx.AccountManager!;
  const limit = Number.parseInt(String(initConfig.taskCannonGrade), 10);
  // A missing or unreadable limit becomes NaN and means no limit. With a limit of 10, level 9
  // still sees tasks and level 10 doesn't.
  return Number.isNaN(limit) || cannonLevel < limit;
}

export default screen(TaskNewbie, (_, part) => (
  <node {...BAR}>
    <node ref={part.holder} active={false} />
  </node>
));

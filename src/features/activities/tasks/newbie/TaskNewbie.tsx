import { bus, Component, easings, moveBy, moveTo, type Node, screen, type Timer } from '#engine';
import { gx, Linker, newBuryingPoint, Popup, RequestLock, type ResultOf, Sound } from '#framework';
import {
  ADD_TAP,
  EVENT_CANNONLEVEL_CHANGE,
  isOn,
  NEWBIE_CLICK,
  SYNTHETIC_SUCCESS,
  type Task,
} from '#platform';
import { TaskNewBieMsg } from '#src/room/messages/index.ts';
import { RECONNECTED } from '#src/room/scene/GameScene.tsx';
import { ALREADY_CLAIMED, CLAIMABLE, showRefusal } from '../claims.ts';
import { REFRESH_TASK } from '../events.ts';
import { BAR, type BarFace, FIRE, TaskBarFace } from './bar-face.tsx';
import { showAward } from './show-award.ts';
import { type BannerKind, showTaskBanner } from './task-banner.tsx';

const AUTO_CLAIM_SECONDS = 6;
/** How far the bar moves up when the phone-credit panel above it has gone. */
const RISE = 28;
/** Far enough up to be off the screen, also from under the phone-credit panel. */
const HIDDEN_Y = BAR.height + 70;
const ELASTIC = easings.elastic(3).out;

type Progress = ResultOf<typeof TaskNewBieMsg>;

/** The bar of the first room that leads a new player through the newbie tasks, one at a time. */
export class TaskNewbie extends Component {
  /** The node that moves and hides. The root can't, since the menu pins it in place. */
  holder!: Node;
  private face!: BarFace;
  /**
   * The bar is away while there is no task, and leaving while it slides up to make room for the next one. A finished
   * task stays finished after a refused claim, so that it is not announced or claimed again by itself.
   */
  private state: 'away' | 'leaving' | 'running' | 'finished' = 'away';
  /** The task on the bar, or the next one while the bar is leaving. */
  private task?: Task;
  /** The last progress of a task that the bar doesn't know yet, since the reply that brings it is still on its way. */
  private early?: Progress;
  private readonly claimLock = new RequestLock();
  private autoClaim?: Timer;
  private banner?: Node;
  private isFirstBanner = true;
  private animFlag = false;

  override onLoad() {
    const account = gx.account;
    this.face = this.holder.addChildByClone(TaskBarFace);
    this.face.node.y = HIDDEN_Y;
    this.face.detail.click = () => this.showTask();
    this.face.finish.click = () => this.onClickFinishTask();
    if (!isOn('newbieTask')) return;
    if (account.phoneConfig.isFirst && isOn('huafei_roomExchange'))
      bus.once(SYNTHETIC_SUCCESS, () => this.holder.run(moveBy(0.2, 0, RISE, ELASTIC)), this);
    Linker('GetNewbieTask')
      .for(this)
      .request((task) => this.show(task), 'ignore');
    this.listen(bus, REFRESH_TASK, () => this.reload());
    this.listen(account, EVENT_CANNONLEVEL_CHANGE, () => this.applyVisibility());
    const link = gx.WSLinkManager;
    link?.on(TaskNewBieMsg, (message) => this.onProgress(message), this);
    // The message that the task is finished may have been missed.
    if (link) this.listen(link.node, RECONNECTED, () => this.reload());
  }

  override onDestroy() {
    bus.offOwner(this);
    this.banner?.destroy();
  }

  /** Makes the next task's banner say that a task was received. */
  initAnimFlag(flag = false) {
    this.animFlag = flag;
  }

  showTask() {
    newBuryingPoint('A_VELQUIN0002000074');
    Popup('NewTaskShowPop').show((pop) => pop.init(this.task?.taskId));
  }

  /** The award is shown and the account updated even if the player has left the room meanwhile. */
  onClickFinishTask() {
    const { task } = this;
    if (!task || this.state === 'leaving') return;
    this.state = 'finished';
    this.autoClaim?.cancel();
    Linker('GetTaskAward', { taskId: task.taskId })
      .holding(this.claimLock)
      .request(
        (reply) => {
          if (this.isValid) this.replaceWith(reply?.taskResponse);
          gx.account.taskConfig.refreshData();
          showAward(task);
          bus.emits(NEWBIE_CLICK);
          newBuryingPoint('A_VELQUIN0002000075');
        },
        (_, code) => {
          showRefusal(code);
          // The reply to an earlier claim was lost.
          if (code === ALREADY_CLAIMED && this.isValid) this.reload();
        },
      );
  }

  private reload() {
    Linker('GetNewbieTask')
      .for(this)
      .request((task) => this.replaceWith(task), 'ignore');
  }

  private replaceWith(next?: Task) {
    this.autoClaim?.cancel();
    this.state = 'leaving';
    this.task = next;
    this.applyVisibility();
    this.slide(0.3, HIDDEN_Y, () => this.show(this.task));
  }

  private show(record?: Task) {
    const task = record?.taskId ? record : undefined;
    this.task = task;
    this.state = task ? 'running' : 'away';
    this.applyVisibility();
    if (!task) return;
    const { early } = this;
    if (early?.taskId === task.taskId && early.progress > (task.progress ?? 0)) Object.assign(task, early);
    this.face.showTask(task);
    this.face.showProgress(task);
    this.face.showFinished(task.taskStatus === CLAIMABLE);
    this.slide(0.6, 0, () => (task.taskStatus === CLAIMABLE ? this.finish() : this.announce(task)));
  }

  private applyVisibility() {
    this.holder.active = this.state !== 'away' && mayShow();
  }

  private slide(seconds: number, y: number, then: () => void) {
    const { node } = this.face;
    node.stopActions();
    node.run(moveTo(seconds, 0, y, ELASTIC), (isFinished) => isFinished && then());
  }

  private onProgress(message: Progress) {
    const { task } = this;
    if (task?.taskId !== message.taskId) {
      this.early = message;
      return;
    }
    Object.assign(task, message);
    if (this.state === 'leaving' || !this.holder.active) return;
    if (task.taskStatus === CLAIMABLE) this.finish();
    else this.face.showProgress(task);
  }

  private announce({ triggerAction }: Task) {
    this.playBanner(triggerAction === FIRE || this.animFlag ? 'receive' : 'start');
    this.animFlag = false;
  }

  private finish() {
    if (this.state !== 'running') return;
    this.state = 'finished';
    this.playBanner('finish');
    this.face.showFinished(true);
    gx.account.taskConfig.refreshData();
    bus.emits(ADD_TAP);
    Sound.playSound('sNewPlayerTaskFinish');
    this.autoClaim = this.after(AUTO_CLAIM_SECONDS, () => this.onClickFinishTask());
  }

  /** The first banner is skipped while the guide shows its hint on how to shoot. */
  private playBanner(kind: BannerKind) {
    const isSkipped = this.isFirstBanner && gx.ControlManager?.menuLayer?.guide?.EventName === 'TAP_HIT_FISH';
    this.isFirstBanner = false;
    if (isSkipped || !this.node.parent) return;
    this.banner?.destroy();
    this.banner = showTaskBanner(this.node.parent, kind);
  }
}

function mayShow() {
  const { ownCannonLevel, initConfig } = gx.account;
  const limit = Number.parseInt(String(initConfig.taskCannonGrade), 10);
  return Number.isNaN(limit) || ownCannonLevel < limit;
}

export default screen(TaskNewbie, (_, part) => (
  <node {...BAR}>
    <node ref={part.holder} active={false} />
  </node>
));

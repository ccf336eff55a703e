import { gx, type HttpLink, Linker, type OnFailure, Steps, usableRows } from '#framework';
import { type ItemCount, notifyBadge } from '#ui';
import { ask, requestOnce } from '../ask.ts';
import type { TaskConfig } from './configuration.ts';
import { isOn } from './switch-config.ts';

/** A task as the server describes it. */
export interface TaskRow {
  taskId: number;
  /** The index of its list in `LISTS`, from 1. */
  taskType: number;
  /** 1 for a daily one, 2 for a weekly one. */
  dateType?: number;
  seq: number;
  /** The count required; for "active" tasks, the points required. */
  taskCompletedCondition: number;
  taskDesc: string;
  propInfos?: ItemCount[];
  /** What the button of the task does. */
  triggerAction?: number;
  /** The room that its button leads to. */
  roomId?: number;
  /** The kind of fish that a newbie task asks for. */
  taskIcon?: string;
}

/** The player's progress in a task. */
interface TaskState {
  progress: number;
  /** 0 and 1: in progress, 2: claimable, 3: claimed. */
  taskStatus: number;
}

/** A task with the player's state, if the server has sent one. */
export type Task = TaskRow & Partial<TaskState>;

type TaskLogs = (TaskState & Pick<TaskRow, 'taskId' | 'taskType'>)[];

/** The player's tasks and points. */
export interface TaskLog {
  taskLogs: TaskLogs;
  dayVitality: number;
  weekVitality: number;
  /** The points required for the weekly prize, the prize in tenths of a yuan, and how many players share it so far. */
  finishVitality: number;
  huaFei: number;
  finishNum: number;
}

/** The ladder of tasks for newcomers. */
export interface SproutLog {
  taskLogs: TaskLogs;
  /** How many tickets are paid out at once. */
  drawThreshold: number;
  endTime: string;
}

/** The steps of the newcomers' ladder. */
const LADDER = ['upstar', 'doyen', 'master', 'king'] as const;
const LISTS = ['daily', 'newbie', 'active', ...LADDER, 'sproutAward'] as const;

export type TaskList = (typeof LISTS)[number];

const DAY = 1;
const WEEK = 2;
const CLAIMABLE = 2;
const CLAIMED = 3;

/** Since this version of the tasks, the ladder's last steps stay locked until those before them are done. */
const LOCKING_VERSION = 111;

/** Sort weights of daily tasks, by status. They are multiplied by the task's order number. */
const DAILY_WEIGHTS = [100, 2000, 5, 30_000];
/** Sort keys of ladder tasks, by status: claimable first, claimed last. */
const LADDER_PLACES = [1, 2, 0, 3];

/** The player's tasks. */
export class UserTaskConfig {
  taskConfig: TaskRow[] = [];
  userTaskData?: TaskLog;
  sproutTaskData?: SproutLog;
  /** Tells the next room's menu to open the gift shop. */
  openGameRoom = false;

  dayVitality = 0;
  weekVitality = 0;
  weekVitalityTarget = 0;
  weekVitalityHuaFei = 0;
  weekVitalityFinishNum = 0;
  private tasks: Task[] = [];

  initConfigData({ tasks }: TaskConfig) {
    this.taskConfig = usableRows(tasks) ?? [];
  }

  /** Loads the task definitions, unless the login has brought them. */
  staticData(done?: () => void, failed?: OnFailure) {
    const keep = (config: TaskConfig) => this.initConfigData(config);
    const link = Linker('GetStaticTask').showMessage(false);
    requestOnce(() => this.taskConfig.length, link, keep, done, failed);
  }

  /** Loads the task progress: of all tasks, or only of the general or the newcomer ones. */
  refreshData(done?: () => void, failed?: OnFailure, showLoading = false, only?: 'newbie' | 'sprout') {
    const quiet = <Reply>(link: HttpLink<Reply>) => link.showLoading(showLoading).showMessage(false);
    const requestLog = (next: () => void) => {
      const take = (log?: TaskLog) => {
        if (!log) return failed?.('');
        this.userTaskData = log;
        next();
      };
      ask(quiet(Linker('GetTaskLog')), take, failed);
    };
    const requestLadder = (next: () => void) => {
      const take = (log?: SproutLog) => {
        if (!log) return failed?.('');
        this.sproutTaskData = log;
        next();
      };
      ask(quiet(Linker('GetSproNewTask')), take, failed);
    };
    const steps = Steps();
    steps.then((next) => this.staticData(next, failed));
    if (only !== 'sprout') steps.then(requestLog);
    if (only !== 'newbie' && hasLadder()) steps.then(requestLadder);
    steps.finish(() => {
      this.initData();
      done?.();
    });
  }

  /** Merges the task definitions with the player's progress. */
  private initData() {
    const { userTaskData: log, sproutTaskData: ladder } = this;
    this.dayVitality = log?.dayVitality ?? 0;
    this.weekVitality = log?.weekVitality ?? 0;
    this.weekVitalityTarget = log?.finishVitality ?? 0;
    this.weekVitalityHuaFei = log?.huaFei ?? 0;
    this.weekVitalityFinishNum = log?.finishNum ?? 0;

    const states = [...(log?.taskLogs ?? []), ...(ladder?.taskLogs ?? [])];
    this.tasks = this.taskConfig.map((row) => ({
      ...row,
      ...states.filter(({ taskId, taskType }) => taskId === row.taskId && taskType === row.taskType).at(-1),
    }));
    this.tasks.sort((a, b) => placeOf(a) - placeOf(b) || orderOf(a) - orderOf(b));
    this.refreshBadges();
  }

  private refreshBadges() {
    const hasTasks = isOn('task');
    const isOpen = ({ taskStatus, taskCompletedCondition }: Task) =>
      taskStatus !== CLAIMED && taskCompletedCondition <= this.dayVitality;
    const badges = {
      daily: hasTasks && this.getIsHaveReceiveByType('daily', DAY),
      week: hasTasks && this.getIsHaveReceiveByType('daily', WEEK),
      newbie: hasTasks && this.getIsHaveReceiveByType('newbie'),
      active: hasTasks && this.getDataByTypeAndDataType('active', DAY).some(isOpen),
      weekActive: hasTasks && this.getIsHaveReceiveByType('active', WEEK),
      upstar: hasLadder() && this.getIsHaveReceiveByType('upstar'),
      doyen: hasLadder() && this.getIsHaveReceiveByType('doyen'),
      master: hasLadder() && !this.isMasterLock && this.getIsHaveReceiveByType('master'),
      king: hasLadder() && !this.isKingLock && this.getIsHaveReceiveByType('king'),
    };
    for (const [type, isRaised] of Object.entries(badges)) notifyBadge(type, isRaised);
  }

  // Queries for the screens

  getDataByType(list: TaskList) {
    return this.tasks.filter((task) => listOf(task) === list);
  }

  getDataByTypeAndDataType(list: TaskList, dateType: number) {
    return this.getDataByType(list).filter((task) => task.dateType === dateType);
  }

  /** The tasks whose awards can be claimed. The ladder's final prizes never count: they aren't claimed like tasks. */
  getCanReceiveDataByType(list: TaskList, dateType?: number) {
    if (list === 'sproutAward') return [];
    const tasks = dateType ? this.getDataByTypeAndDataType(list, dateType) : this.getDataByType(list);
    return tasks.filter(({ taskStatus }) => taskStatus === CLAIMABLE);
  }

  getIsHaveReceiveByType(list: TaskList, dateType?: number) {
    return this.getCanReceiveDataByType(list, dateType).length > 0;
  }

  getNewbieTaskById(id: number) {
    return this.getDataByType('newbie').find(({ taskId }) => taskId === id);
  }

  /** The step of the ladder that the newcomer has reached, from 0. */
  getSproutUnlockLevel() {
    const step = LADDER.findIndex((list) =>
      this.getDataByType(list).some(({ taskStatus = CLAIMED }) => taskStatus < CLAIMED),
    );
    return step < 0 ? LADDER.length - 1 : step;
  }

  get isMasterLock() {
    return this.isLocked('master');
  }

  get isKingLock() {
    return this.isLocked('king');
  }

  private isLocked(step: (typeof LADDER)[number]) {
    const { userTaskVersion } = gx.account;
    return userTaskVersion >= LOCKING_VERSION && this.getSproutUnlockLevel() < LADDER.indexOf(step);
  }
}

const listOf = ({ taskType }: TaskRow) => LISTS[taskType - 1];

/** Whether the player is a newcomer with tasks of their own. */
function hasLadder() {
  const { isSprout } = gx.account;
  return isSprout && isOn('sproutTask');
}

/** The ladder's final prizes keep the server's order. */
const orderOf = (task: Task) => (listOf(task) === 'sproutAward' ? 0 : task.seq);

/** A task's sort key. Ties are sorted by order number. */
function placeOf(task: Task): number {
  const { taskStatus = 0, taskCompletedCondition, seq } = task;
  switch (listOf(task)) {
    case 'daily':
      return DAILY_WEIGHTS[taskStatus]! * seq;
    case 'newbie':
      return taskStatus || 1;
    case 'active':
      return taskCompletedCondition;
    case 'sproutAward':
      return 0;
    default:
      return LADDER_PLACES[taskStatus]!;
  }
}

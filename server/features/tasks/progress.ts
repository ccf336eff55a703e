import type { TaskRow } from '#src/platform/account/task-config.ts';
import { dayOf, daysLater, weekOf } from '../../kit/days.ts';
import { countsOf, type Player, playerState } from '../../kit/player.ts';
import { ladder, TASK_TYPES, type Task, type TaskAction, tasks } from '../../tables/tasks.ts';

export const STATUS = { open: 0, finished: 2, claimed: 3 };

/** Error codes of a refused claim. */
export const REFUSED = { unfinished: 26, claimed: 27, unknown: 28 };

/** What a player has done in a day, in a week or ever. */
interface Tally {
  /** The day or week that these counts belong to. */
  of: string;
  actions: { [Key in TaskAction]?: number };
  /** Tasks whose awards were claimed. */
  taken: number[];
  points: number;
}

const periods = { day: dayOf, week: weekOf, ever: () => 'ever' };

const startTally = (): Tally => ({ of: '', actions: {}, taken: [], points: 0 });
const talliesOf = playerState('tasks', () => ({ day: startTally(), week: startTally(), ever: startTally() }));

export function tallyOf(player: Player, period: keyof typeof periods, now: number): Tally {
  const tallies = talliesOf(player);
  const of = periods[period](now);
  if (tallies[period].of !== of) tallies[period] = { ...startTally(), of };
  return tallies[period];
}

/** Newbie tasks count one at a time, each from 0. Claiming the final award ends the newcomer period early. */
export const newcomerOf = playerState('newcomer', () => ({ newbieProgress: 0, hasGraduated: false }));

export type NumberedTask = Task & { id: number };

export const allTasks: NumberedTask[] = Object.entries(tasks).map(([id, task]) => ({
  ...task,
  id: Number(id),
}));
export const newbieTasks = allTasks.filter(({ type }) => type === TASK_TYPES.newbie);

const isDaily = ({ type }: Task) => type === TASK_TYPES.daily || type === TASK_TYPES.box;
export const isOnLadder = ({ type }: Task) => type >= TASK_TYPES.firstLevel;

export const claimedOf = (player: Player, task: Task, now: number) =>
  tallyOf(player, isDaily(task) ? 'day' : 'ever', now).taken;
export const isClaimed = (player: Player, task: NumberedTask, now: number) =>
  claimedOf(player, task, now).includes(task.id);

export const currentNewbieTask = (player: Player, now: number) =>
  newbieTasks.find((task) => !isClaimed(player, task, now));

/** The day on which the newcomer's ladder expires. */
export const ladderEnd = ({ createTime }: Player) => dayOf(daysLater(createTime, ladder.days));
export const isNewcomer = (player: Player, now: number) =>
  dayOf(now) < ladderEnd(player) && !newcomerOf(player).hasGraduated;

/** A task is locked until the newbie tasks before it, or the ladder's lower levels, are done. */
function isUnlocked(player: Player, task: NumberedTask, now: number) {
  if (task.type === TASK_TYPES.newbie) return task === currentNewbieTask(player, now);
  if (!isOnLadder(task)) return true;
  const below = allTasks.filter((other) => isOnLadder(other) && other.type < task.type);
  return isNewcomer(player, now) && below.every((other) => isClaimed(player, other, now));
}

function progressOf(player: Player, task: NumberedTask, now: number) {
  const { type, action, count } = task;
  if (isClaimed(player, task, now)) return count;
  if (action === 'cannonLevel') return player.cannonLevel;
  if (type === TASK_TYPES.newbie)
    return isUnlocked(player, task, now) ? newcomerOf(player).newbieProgress : 0;
  if (type === TASK_TYPES.finalAward) return isUnlocked(player, task, now) ? count : 0;
  const { actions, points } = tallyOf(player, isDaily(task) ? 'day' : 'ever', now);
  return action ? (actions[action] ?? 0) : points;
}

export function stateOf(player: Player, task: NumberedTask, now: number) {
  const progress = progressOf(player, task, now);
  const isFinished = progress >= task.count && isUnlocked(player, task, now);
  const taskStatus = isClaimed(player, task, now)
    ? STATUS.claimed
    : isFinished
      ? STATUS.finished
      : STATUS.open;
  return { taskId: task.id, taskType: task.type, progress, taskStatus };
}

/** The client's `triggerAction`, which chooses a task's look and where its button leads. */
const TRIGGERS: Record<TaskAction, number> = {
  signIn: 1,
  catch: 2,
  catchGold: 2,
  catchBoss: 2,
  cannonLevel: 3,
  fire: 10,
  pay: 13,
};

export const rowOf = (task: NumberedTask): TaskRow => ({
  taskId: task.id,
  taskType: task.type,
  dateType: isDaily(task) ? 1 : undefined,
  seq: allTasks.indexOf(task) + 1,
  taskCompletedCondition: task.count,
  taskDesc: task.text,
  propInfos: countsOf(task.awards),
  triggerAction: task.action && TRIGGERS[task.action],
  roomId: task.roomId,
  taskIcon: task.fish ?? (task.action === 'catch' ? 'fish_rengyiyu' : undefined),
});

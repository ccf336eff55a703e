import type { TaskRow } from '#src/platform/account/task-config.ts';
import { dayOf, daysLater, weekOf } from '../days.ts';
import type { Feature } from '../feature.ts';
import type { GameServer } from '../game-server.ts';
import { countsOf, type Player, playerState } from '../player.ts';
import { Refusal } from '../refusal.ts';
import { typeOf } from '../room/catches.ts';
import { ladder, type Task, type TaskAction, tasks, weekGoal } from '../tables/tasks.ts';

const UNFINISHED = 26;
const TAKEN = 27;
const UNKNOWN = 28;

/** What a player has done in a day, in a week or ever. */
interface Tally {
  /** Names the day or week. */
  of: string;
  actions: { [Key in TaskAction]?: number };
  /** Tasks whose awards were taken. */
  taken: number[];
  points: number;
}

const periods = { day: dayOf, week: weekOf, ever: () => 'ever' };
type Period = keyof typeof periods;

const startTally = (): Tally => ({ of: '', actions: {}, taken: [], points: 0 });
const talliesOf = playerState('tasks', () => ({ day: startTally(), week: startTally(), ever: startTally() }));

function tallyOf(player: Player, period: Period, now: number): Tally {
  const tallies = talliesOf(player);
  const of = periods[period](now);
  if (tallies[period].of !== of) tallies[period] = { ...startTally(), of };
  return tallies[period];
}

/** Where a task's button leads: the sign-in, the offers or a room. */
const triggerOf = ({ action }: Task) => (action === 'signIn' ? 1 : action === 'pay' ? 13 : 2);

const isDaily = ({ type }: Task) => type === 1 || type === 3;

export const taskRows = Object.entries(tasks).map(
  ([id, task], index): TaskRow => ({
    taskId: Number(id),
    taskType: task.type,
    dateType: isDaily(task) ? 1 : undefined,
    seq: index + 1,
    taskCompletedCondition: task.count,
    taskDesc: task.text,
    propInfos: countsOf(task.awards),
    triggerAction: triggerOf(task),
  }),
);

/** Tasks and their awards. */
export default function taskLists({ events, world, players }: GameServer): Feature {
  function recordProgress(player: Player, action: TaskAction) {
    for (const period of ['day', 'ever'] as const) {
      const { actions } = tallyOf(player, period, world.now());
      actions[action] = (actions[action] ?? 0) + 1;
    }
  }

  events.on('shot', ({ player }) => recordProgress(player, 'fire'));
  events.on('cannonUnlocked', ({ player }) => recordProgress(player, 'unlock'));
  events.on('signIn', ({ player }) => recordProgress(player, 'signIn'));
  events.on('payment', ({ player }) => recordProgress(player, 'pay'));
  events.on('catch', ({ player, fish }) => {
    recordProgress(player, 'catch');
    if (typeOf(fish) === 'AWARD') recordProgress(player, 'catchGold');
    if (typeOf(fish) === 'BOSS') recordProgress(player, 'catchBoss');
  });

  function stateOf(player: Player, id: number) {
    const task = tasks[id]!;
    const { actions, taken, points } = tallyOf(player, isDaily(task) ? 'day' : 'ever', world.now());
    const progress = task.action ? (actions[task.action] ?? 0) : points;
    const taskStatus = taken.includes(id) ? 3 : progress >= task.count ? 2 : 0;
    return { taskId: id, taskType: task.type, progress, taskStatus };
  }

  const logOf = (player: Player, isListed: (task: Task) => boolean) =>
    Object.entries(tasks)
      .filter(([, task]) => isListed(task))
      .map(([id]) => stateOf(player, Number(id)));

  const weekPoints = (player: Player) => tallyOf(player, 'week', world.now()).points;

  /** The day on which the newcomer's ladder expires. */
  const ladderEnd = ({ createTime }: Player) => dayOf(daysLater(createTime, ladder.days));

  return {
    forPlayers: {
      // The task table has no newcomer tasks, so none remains.
      GetNewbieTask: () => undefined,
      GetTaskLog: (player) => ({
        taskLogs: logOf(player, ({ type }) => type < 4),
        dayVitality: tallyOf(player, 'day', world.now()).points,
        weekVitality: weekPoints(player),
        finishVitality: weekGoal.points,
        huaFei: weekGoal.cardHF,
        finishNum: players.all.filter((other) => weekPoints(other) >= weekGoal.points).length,
      }),

      GetSproNewTask: (player) => ({
        taskLogs: logOf(player, ({ type }) => type >= 4),
        drawThreshold: ladder.tickets,
        endTime: `${ladderEnd(player)} 00:00:00`,
      }),

      GetTaskAward(player, { taskId }) {
        const id = Number(taskId);
        if (!Object.hasOwn(tasks, id)) throw new Refusal(UNKNOWN);
        const task = tasks[id]!;
        const { taskStatus } = stateOf(player, id);
        if (taskStatus === 3) throw new Refusal(TAKEN);
        if (taskStatus !== 2) throw new Refusal(UNFINISHED);
        const { activityDay = 0, ...awards } = task.awards;
        tallyOf(player, isDaily(task) ? 'day' : 'ever', world.now()).taken.push(id);
        for (const period of ['day', 'week'] as const) {
          tallyOf(player, period, world.now()).points += activityDay;
        }
        return player.change(awards);
      },
    },

    status: (player) => ({ isShowNewUserRedEnvelope: dayOf(world.now()) < ladderEnd(player) }),
  };
}

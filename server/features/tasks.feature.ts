/*
 * Counts what players do, as other features announce it by events, and pays the tasks that result.
 * record feeds the tallies, stateOf reads a task's status from them, and GetTaskAward pays and
 * marks the claim. Claims can also carry activity points for the day and the week. Reaching the
 * week's goal earns a share of a pot, which is mailed once that week is over. Newbie tasks run one
 * at a time on a progress counter of their own.
 */
import { TaskNewBieMsg } from '#src/room/messages/index.ts';
import type { GameServer } from '../game-server.ts';
import { weekOf } from '../kit/days.ts';
import type { Feature } from '../kit/feature.ts';
import { sendMail } from '../kit/mail.ts';
import { type Player, playerState } from '../kit/player.ts';
import { Refusal } from '../kit/refusal.ts';
import { typeOf } from '../room/catches.ts';
import { ladder, newbie, TASK_TYPES, type TaskAction, weekGoal } from '../tables/tasks.ts';
import {
  allTasks,
  claimedOf,
  currentNewbieTask,
  isClaimed,
  isNewcomer,
  isOnLadder,
  ladderEnd,
  type NumberedTask,
  newbieTasks,
  newcomerOf,
  REFUSED,
  rowOf,
  STATUS,
  stateOf,
  tallyOf,
} from './tasks/progress.ts';

export const taskRows = allTasks.map(rowOf);

/** The tasks that the task popup claims. */
const popupTasks = allTasks.filter(
  ({ type }) => type !== TASK_TYPES.newbie && type !== TASK_TYPES.finalAward,
);

/** The weeks whose goal a player has reached and whose share is still to be paid. */
const sharesOf = playerState('weekGoal', () => ({ unpaid: [] as string[] }));

/** Daily, newbie and newcomer tasks: counts what players do, and pays the awards. */
export default function taskLists(server: GameServer): Feature {
  const { events, world } = server;
  /** How many players have reached the goal, by week. */
  const finishers = server.state('weekGoal', (): Record<string, number> => ({}));

  function record(player: Player, action: TaskAction, fish?: string) {
    const now = world.now();
    // Actions are counted for the day and for ever; the week's tally gets only points, in
    // addPoints.
    for (const period of ['day', 'ever'] as const) {
      const { actions } = tallyOf(player, period, now);
      actions[action] = (actions[action] ?? 0) + 1;
    }
    const task = currentNewbieTask(player, now);
    const seat = task && server.rooms.seatOf(player);
    // Newbie progress counts only at a table of the newbie room. The tallies above have risen by
    // then, wherever the player is.
    if (!task || seat?.table.roomId !== newbie.roomId) return;
    // A task that names a fish needs that kind; one that doesn't takes any.
    if (task.action !== action || (task.fish && task.fish !== fish)) return;
    newcomerOf(player).newbieProgress++;
    // Sent after the counter has gone up, so the client sees the new progress.
    seat.send(TaskNewBieMsg, stateOf(player, task, now));
  }

  events.on('shot', ({ player }) => record(player, 'fire'));
  events.on('signIn', ({ player }) => record(player, 'signIn'));
  events.on('payment', ({ player }) => record(player, 'pay'));
  events.on('catch', ({ player, fish }) => {
    // An award or boss fish is recorded twice, under different actions, so a single newbie task
    // advances by one at most.
    record(player, 'catch', fish.kind);
    if (typeOf(fish) === 'AWARD') record(player, 'catchGold');
    if (typeOf(fish) === 'BOSS') record(player, 'catchBoss');
  });
  events.on('cannonUnlocked', ({ player, level }) => {
    if (level >= newbie.lastLevel) mailNewbieAwards(player);
    record(player, 'cannonLevel');
  });
  events.on('login', ({ player }) => payWeekShares(player));

  /** The task bar is hidden from the last level on, so the remaining awards come by mail. */
  function mailNewbieAwards(player: Player) {
    const now = world.now();
    const remaining = newbieTasks.filter((task) => !isClaimed(player, task, now));
    // Every unlock from the last level on leads here. Once all newbie tasks are claimed nothing
    // remains, and no second mail goes out.
    if (!remaining.length) return;
    const attachment: Record<string, number> = {};
    for (const task of remaining) {
      // Each task is marked as claimed while its awards are added up by name: tasks worth 100 and
      // 200 of one item become a single entry of 300.
      claimedOf(player, task, now).push(task.id);
      for (const [name, count] of Object.entries(task.awards))
        attachment[name] = (attachment[name] ?? 0) + count;
    }
    const content = `恭喜您解锁${newbie.lastLevel}级炮倍，这是其余新手任务的全部奖励。`;
    sendMail(server, player, { title: '新手任务奖励', content, attachment });
  }

  function addPoints(player: Player, points: number) {
    const now = world.now();
    const week = tallyOf(player, 'week', now);
    // True only for the claim that crosses the goal, so a player is counted once a week. With a
    // goal of 100, going from 90 to 110 counts and going on to 130 doesn't. The test needs the old
    // points, so they are raised after it.
    if (week.points < weekGoal.points && week.points + points >= weekGoal.points) {
      finishers[week.of] = (finishers[week.of] ?? 0) + 1;
      sharesOf(player).unpaid.push(week.of);
    }
    week.points += points;
    tallyOf(player, 'day', now).points += points;
  }

  /** A week's pot is split once the week is over. */
  function payWeekShares(player: Player) {
    const { unpaid } = sharesOf(player);
    // Weeks are compared as text, which relies on weekOf giving names that sort by time. The
    // current week stays unpaid because its number of finishers can still grow.
    while (unpaid[0] && unpaid[0] < weekOf(world.now())) {
      // A pot of 100 for 3 finishers gives 33 each, and the remainder isn't paid out. With more
      // finishers than units each still gets 1. The shift removes the week, which also moves the
      // loop on.
      const cardHF = Math.max(1, Math.floor(weekGoal.cardHF / (finishers[unpaid.shift()!] ?? 1)));
      const content = '您达成了周活跃目标，这是您瓜分到的话费。';
      sendMail(server, player, { title: '周活跃奖励', content, attachment: { cardHF } });
    }
  }

  const logOf = (player: Player, isListed: (task: NumberedTask) => boolean) =>
    allTasks.filter(isListed).map((task) => stateOf(player, task, world.now()));

  function newbieRecord(player: Player) {
    const task = currentNewbieTask(player, world.now());
    return task && { ...rowOf(task), ...stateOf(player, task, world.now()) };
  }

  return {
    forPlayers: {
      GetTaskLog(player) {
        // Players who stay logged in past the end of a week get their share here, without a new
        // login.
        payWeekShares(player);
        return {
          taskLogs: logOf(player, (task) => !isOnLadder(task)),
          dayVitality: tallyOf(player, 'day', world.now()).points,
          weekVitality: tallyOf(player, 'week', world.now()).points,
          finishVitality: weekGoal.points,
          huaFei: weekGoal.cardHF,
          finishNum: finishers[weekOf(world.now())] ?? 0,
        };
      },

      GetSproNewTask: (player) => ({
        taskLogs: logOf(player, isOnLadder),
        drawThreshold: ladder.tickets,
        endTime: `${ladderEnd(player)} 00:00:00`,
      }),

      GetNewbieTask: newbieRecord,

      GetTaskAward(player, { taskId }) {
        const task = allTasks.find(({ id }) => id === Number(taskId));
        // The final award is refused here because it is claimed with a phone number, through
        // GetSproRedEnvelopes.
        if (!task || task.type === TASK_TYPES.finalAward) throw new Refusal(REFUSED.unknown);
        const { taskStatus } = stateOf(player, task, world.now());
        if (taskStatus === STATUS.claimed) throw new Refusal(REFUSED.claimed);
        if (taskStatus !== STATUS.finished) throw new Refusal(REFUSED.unfinished);
        // activityDay is a number of points and not an item, so it is kept out of the change and
        // goes to addPoints.
        const { activityDay = 0, ...awards } = task.awards;
        const changes = player.change(awards);
        claimedOf(player, task, world.now()).push(task.id);
        addPoints(player, activityDay);
        const isNewbie = task.type === TASK_TYPES.newbie;
        // The newbie tasks share this counter, so it starts again at 0 for the next one, before
        // newbieRecord reads the state for the reply.
        if (isNewbie) newcomerOf(player).newbieProgress = 0;
        return { ...changes, taskResponse: isNewbie ? newbieRecord(player) : undefined };
      },
    },

    status: (player) => ({ isShowNewUserRedEnvelope: isNewcomer(player, world.now()) }),
    userConfig: () => ({ taskCannonGrade: newbie.lastLevel }),
    // Sends 1 while some popup task is ready to claim, otherwise 0.
    heartbeat: (player) => ({
      newTask: Number(
        popupTasks.some((task) => stateOf(player, task, world.now()).taskStatus === STATUS.finished),
      ),
    }),
  };
}

import { ROOM } from '#src/framework/rooms.ts';
import type { FishKind } from '#src/room/fish/kinds.ts';
import type { Items } from '../kit/player.ts';

/** What tasks count. For "cannonLevel" the count is the level to reach. */
export type TaskAction = 'fire' | 'catch' | 'catchGold' | 'catchBoss' | 'cannonLevel' | 'signIn' | 'pay';

/** Where the client lists a task. Boxes are opened by the day's points; 4 to 7 are the levels of the newcomer's ladder. */
export const TASK_TYPES = { daily: 1, newbie: 2, box: 3, firstLevel: 4, finalAward: 8 };

export interface Task {
  /** See `TASK_TYPES`. */
  type: number;
  /** The only kind of fish that counts, for a newbie task. */
  fish?: FishKind;
  /** The room that its button leads to, if not the player's usual one. */
  roomId?: number;
  /** Without an action, the task counts the day's points. */
  action?: TaskAction;
  count: number;
  text: string;
  awards: Items;
}

const daily = (
  action: TaskAction,
  count: number,
  text: string,
  activityDay: number,
  awards: Items,
): Task => ({
  type: TASK_TYPES.daily,
  action,
  count,
  text,
  awards: { ...awards, activityDay },
});
const box = (count: number, awards: Items): Task => ({
  type: TASK_TYPES.box,
  count,
  text: `今日活跃达到${count}`,
  awards,
});

/** Newbie tasks count in one room. From this cannon level on, the remaining awards are given at once. */
export const newbie = { roomId: ROOM.first, lastLevel: 100 };

const step = (action: TaskAction, count: number, text: string, awards: Items, fish?: FishKind): Task => ({
  type: TASK_TYPES.newbie,
  action,
  count,
  text,
  awards,
  fish,
  roomId: newbie.roomId,
});
const rung = (level: number, action: TaskAction, count: number, text: string, awards: Items): Task => ({
  type: TASK_TYPES.firstLevel + level,
  action,
  count,
  text,
  awards,
});

/** All tasks by number. */
export const tasks: Record<number, Task> = {
  101: daily('signIn', 1, '每日签到', 10, { coin: 1000 }),
  102: daily('fire', 500, '发射500发炮弹', 10, { coin: 2000 }),
  103: daily('catch', 100, '捕获100条鱼', 20, { coin: 3000, locate: 1 }),
  104: daily('catchGold', 10, '捕获10条奖金鱼', 20, { coin: 5000, freeze: 1 }),
  105: daily('catchBoss', 1, '捕获1个首领', 20, { jewel: 5 }),
  106: daily('pay', 1, '任意充值一次', 20, { jewel: 10 }),

  201: step('catch', 5, '捕获5条任意鱼', { coin: 1000 }),
  202: step('fire', 50, '发射50发炮弹', { cardHF: 5, coin: 1000 }),
  203: step('catch', 3, '捕获3条小丑鱼', { locate: 2, coin: 2000 }, 'fish_xiaochouyu'),
  204: step('cannonLevel', 20, '解锁20倍炮', { jewel: 5, freeze: 2 }),
  205: step('catch', 50, '捕获50条任意鱼', { crazyFree: 1, coin: 3000 }),
  206: step('catchGold', 1, '捕获1条奖金鱼', { cardHF: 75, jewel: 10 }),

  301: box(25, { coin: 2000 }),
  302: box(50, { coin: 5000, locate: 2 }),
  303: box(75, { coin: 10_000, jewel: 5 }),

  401: rung(0, 'catch', 200, '捕获200条鱼', { coin: 3000, redPacketTicket: 200 }),
  402: rung(0, 'catchGold', 20, '捕获20条奖金鱼', { locate: 2, redPacketTicket: 300 }),
  403: rung(0, 'signIn', 1, '完成1次签到', { coin: 1000, redPacketTicket: 100 }),
  404: rung(0, 'cannonLevel', 50, '解锁50倍炮', { jewel: 5, redPacketTicket: 200 }),
  501: rung(1, 'catch', 1000, '捕获1000条鱼', { coin: 10_000, redPacketTicket: 500 }),
  502: rung(1, 'catchBoss', 3, '捕获3个首领', { freeze: 3, redPacketTicket: 800 }),
  503: rung(1, 'cannonLevel', 100, '解锁100倍炮', { jewel: 10, redPacketTicket: 400 }),
  601: rung(2, 'catchGold', 300, '捕获300条奖金鱼', { coin: 30_000, redPacketTicket: 1500 }),
  602: rung(2, 'signIn', 3, '累计签到3天', { jewel: 10, redPacketTicket: 500 }),
  603: rung(2, 'fire', 20_000, '发射2万发炮弹', { locate: 5, redPacketTicket: 500 }),
  701: rung(3, 'catchBoss', 30, '捕获30个首领', { warhead1: 1, redPacketTicket: 3000 }),
  702: rung(3, 'cannonLevel', 1000, '解锁1000倍炮', { jewel: 50, redPacketTicket: 1000 }),

  801: { type: TASK_TYPES.finalAward, count: 1, text: '完成全部赚金任务', awards: { cardHF: 50 } },
};

/** The points required for the weekly prize, and the phone credit that its winners share, in tenths of a yuan. */
export const weekGoal = { points: 400, cardHF: 1000 };

/** How many days a newcomer's ladder lasts, and how many tickets are paid out at once. */
export const ladder = { days: 7, tickets: 3000 };

import type { Items } from '../player.ts';

/** Actions that tasks count. */
export type TaskAction = 'fire' | 'catch' | 'catchGold' | 'catchBoss' | 'unlock' | 'signIn' | 'pay';

export interface Task {
  /**
   * Where the client lists it: 1 for the day's tasks, 2 for the first steps, 3 for the boxes that the day's points open,
   * 4 to 7 for the newcomer's ladder.
   */
  type: 1 | 2 | 3 | 4 | 5 | 6 | 7;
  /** Without one, the points of the day count. */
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
  type: 1,
  action,
  count,
  text,
  awards: { ...awards, activityDay },
});
const box = (count: number, awards: Items): Task => ({
  type: 3,
  count,
  text: `今日活跃达到${count}`,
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

  201: { type: 2, action: 'catch', count: 5, text: '捕获5条鱼', awards: { coin: 1000 } },
  202: { type: 2, action: 'catch', count: 30, text: '捕获30条鱼', awards: { coin: 2000, locate: 2 } },
  203: { type: 2, action: 'unlock', count: 1, text: '解锁新的炮倍', awards: { coin: 3000, freeze: 2 } },
  204: { type: 2, action: 'catchGold', count: 5, text: '捕获5条奖金鱼', awards: { jewel: 10 } },

  301: box(20, { coin: 2000 }),
  302: box(50, { coin: 5000, locate: 2 }),
  303: box(80, { coin: 10_000, jewel: 5 }),

  401: { type: 4, action: 'catch', count: 200, text: '捕获200条鱼', awards: { redPacketTicket: 200 } },
  402: { type: 4, action: 'catchGold', count: 20, text: '捕获20条奖金鱼', awards: { redPacketTicket: 300 } },
  501: { type: 5, action: 'catch', count: 1000, text: '捕获1000条鱼', awards: { redPacketTicket: 500 } },
  502: { type: 5, action: 'catchBoss', count: 3, text: '捕获3个首领', awards: { redPacketTicket: 800 } },
  601: {
    type: 6,
    action: 'catchGold',
    count: 300,
    text: '捕获300条奖金鱼',
    awards: { redPacketTicket: 1500 },
  },
  701: { type: 7, action: 'catchBoss', count: 30, text: '捕获30个首领', awards: { redPacketTicket: 5000 } },
};

/** The points required for the weekly prize, and the phone credit that its winners share, in tenths of a yuan. */
export const weekGoal = { points: 400, cardHF: 1000 };

/** How many days a newcomer's ladder stands, and how many tickets are paid out at once. */
export const ladder = { days: 7, tickets: 3000 };

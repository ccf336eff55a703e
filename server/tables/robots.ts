import type { Items } from '../kit/player.ts';

/** Computer players. They don't take part in the arena's matches. */
export const robots = {
  /** How many of them may sit at a table. */
  perTable: 3,
  /** Average seconds until a robot takes a free seat, and until it leaves. */
  absence: 4,
  visit: 600,
  names: ['海风', '小渔夫', '浪花一朵', '老船长', '蓝鲸', '追风少年', '水手阿强', '珊瑚', '潮汐', '北岸灯塔'],
  /** A robot's starting coins, as a number of shots. */
  shots: 2000,
  items: { locate: 20, crazy: 20, clone: 20 } satisfies Items,
  /** What each has paid, in tenths of a yuan. Few are VIPs, since a VIP's arrival is announced. */
  paid: [0, 0, 0, 0, 0, 0, 300, 2980],
};

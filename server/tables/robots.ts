import type { Items } from '../player.ts';

/** Computer players. */
export const robots = {
  /** How many of them may sit at a table. None for as long as clients can't play for them: they would never fire. */
  perTable: 0,
  names: ['海风', '小渔夫', '浪花一朵', '老船长', '蓝鲸', '追风少年', '水手阿强', '珊瑚', '潮汐', '北岸灯塔'],
  /** Shots that they can pay for when they come. */
  shots: 2000,
  items: { locate: 20, crazy: 20, clone: 20 } satisfies Items,
  /** In tenths of a yuan: enough for the VIP level that may use all of them. */
  paid: 300,
};

/*
 * Publishes the catch rates as rule texts, worked out once when the module loads.
 */
import { fishKinds } from '#src/room/fish/kinds.ts';
import type { Feature } from '../kit/feature.ts';
import { lowerReturns, returnToPlayers } from '../tables/catches.ts';
import { rooms } from '../tables/rooms.ts';

const VALUES = [2, 5, 10, 20, 50, 100, 200, 500];

/**
 * Number drops trailing zeros: a share of 0.125 becomes "12.50" and is shown as 12.5%.
 */
const percent = (share: number) => `${Number((share * 100).toFixed(2))}%`;

/**
 * Fish without a totalWorth count as 1, their plain multiple.
 */
const MOST_WORTH = Math.max(...Object.values(fishKinds).map(({ totalWorth = 1 }) => totalWorth));

/**
 * Every id in lowerReturns needs a room, or loading this module throws.
 */
const LOWER = Object.entries(lowerReturns)
  .map(([roomId, share]) => `${rooms[Number(roomId)]!.name}${percent(share!)}`)
  .join('，');

/** Publishes the catch rates, computed from the table that decides the hits. */
export default function catchRates(): Feature {
  return {
    rules: {
      'catch-rates': [
        `每发炮弹的捕获概率为${percent(returnToPlayers)}除以鱼的倍数，与炮倍无关。`,
        ...VALUES.map((value) => `${value}倍的鱼：${percent(returnToPlayers / value)}`),
        `另有奖池、返利或宝藏的渔场，上述${percent(returnToPlayers)}改为：${LOWER}。`,
        `附带额外奖励的鱼按总价值计算，总价值最高为其倍数的${MOST_WORTH}倍。`,
      ],
    },
  };
}

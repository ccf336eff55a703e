import { unitsOf } from '#src/ui/items.ts';
import type { GameServer } from '../game-server.ts';
import type { Feature } from '../kit/feature.ts';
import { playerState, propIds } from '../kit/player.ts';
import { Refusal } from '../kit/refusal.ts';
import { typeOf } from '../room/catches.ts';
import { draw } from '../room/chance.ts';
import { type DrawPrize, drawLevels, poolShare, prizeWeights } from '../tables/lucky-draw.ts';

interface Progress {
  kill: number;
  score: number;
  /** The latest draw, for as long as its request may be repeated after a lost response. */
  last?: { type: number; prize: DrawPrize };
}

export const drawProgressOf = playerState('luckyDraw', (): Progress => ({ kill: 0, score: 0 }));

/** The cards show the amount as it is sent, so money goes in yuan. */
const describe = ([item, count]: DrawPrize) => ({
  id: propIds[item],
  count: count / unitsOf(propIds[item]),
});

/** Award fish fill a pool, which pays for a card draw. */
export default function luckyDraw({ events, world }: GameServer): Feature {
  events.on('catch', ({ player, seat, fish, coins, stake }) => {
    if (typeOf(fish) !== 'AWARD' || seat.table.isPearl || !coins) return;
    const progress = drawProgressOf(player);
    progress.kill++;
    // A warhead has no stake: its coins are the item's worth, not the fish's.
    progress.score += stake ? Math.ceil(coins * poolShare) : 1;
  });

  return {
    forPlayers: {
      GetFreeDrawLists(player) {
        // Every new draw starts with this list, so the previous one is not being retried.
        delete drawProgressOf(player).last;
        return drawLevels.map(({ prizes, ...level }, type) => ({
          ...level,
          type,
          props: prizes.map(describe),
        }));
      },

      GetDrawCondition(player) {
        const { kill, score } = drawProgressOf(player);
        return { kill, score };
      },

      GetDrawReward(player, { type }) {
        const level = typeof type === 'number' ? drawLevels[type] : undefined;
        if (!level) throw new Refusal('没有这个抽奖档位');
        const progress = drawProgressOf(player);
        const { last } = progress;
        if (progress.kill < level.kill || progress.score < level.score) {
          if (!last || last.type !== type) throw new Refusal('还未达到抽奖条件');
          return { award: describe(last.prize), ...player.change({ [last.prize[0]]: 0 }) };
        }
        const prize = draw(world, level.prizes, (each) => prizeWeights[level.prizes.indexOf(each)]!);
        const changes = player.change({ [prize[0]]: prize[1] });
        Object.assign(progress, { kill: 0, score: 0, last: { type, prize } });
        return { award: describe(prize), ...changes };
      },
    },
  };
}

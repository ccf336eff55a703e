import type { ActivityReplies } from '#src/framework/http/endpoints.ts';
import type { GameServer } from '../../game-server.ts';
import type { Feature } from '../../kit/feature.ts';
import { type Items, type Player, periodicState, propIds } from '../../kit/player.ts';
import { Refusal } from '../../kit/refusal.ts';
import { ruleUrlOf } from '../../kit/rule-picture.ts';
import { draw } from '../../room/chance.ts';
import { randomGift } from '../../tables/activity-centre.ts';

const { days, multiDraws, lotteries } = randomGift;

/** The player's draws in this round, by lottery id. Lotteries and their prizes are numbered from 1. */
const drawsOf = periodicState('randomGift', days, (): Record<number, number> => ({}));

/** Lotteries whose draws cost coins or diamonds. */
export default function randomGiftLottery({ events, world }: GameServer): Feature {
  const info = (player: Player): ActivityReplies[5] => ({
    LotteryConfigResponses: lotteries.map(
      ({ name, currency, price, multiPrice, guarantee, prizes }, index) => ({
        lotteryId: index + 1,
        lotteryName: name,
        rewardConfigs: prizes.map(({ item, count, rarity = 0 }, cell) => ({
          rewardId: cell + 1,
          propId: propIds[item],
          propNum: count,
          propLv: rarity,
        })),
        mustTime: guarantee.draws,
        mustRewardId: guarantee.cell + 1,
        consumePropId: propIds[currency],
        consumePropNum: price,
        consumePropManyNum: multiPrice,
        lotteryNum: multiDraws,
        lotteriedTime: drawsOf(player, world.now())[index + 1] ?? 0,
      }),
    ),
  });

  return {
    activities: [
      {
        type: 5,
        name: '幸运夺宝',
        days,
        hasTab: true,
        order: 1,
        showStatus: 3,
        ruleUrl: ruleUrlOf('random-gift'),
        info,
      },
    ],

    rules: {
      'random-gift': [
        `消耗金币或钻石抽奖，每次必得一份奖品，${multiDraws}连抽更优惠。`,
        ...lotteries.map(
          ({ name, guarantee }) => `${name}每第${guarantee.draws}次抽奖，必得页面上方所示的奖品。`,
        ),
        `累计抽奖次数每${days}天清零。`,
      ],
    },

    forPlayers: {
      GetLotteryDraw(player, { lotteryId, lotteryType }) {
        const id = Number(lotteryId);
        const lottery = lotteries[id - 1];
        if (!lottery || (lotteryType !== 1 && lotteryType !== 2)) throw new Refusal('抽奖不存在');
        const { currency, guarantee, prizes } = lottery;
        const [count, price] = lotteryType === 1 ? [1, lottery.price] : [multiDraws, lottery.multiPrice];
        // Charged first, so that the prizes can't cover a price that the player can't afford.
        player.change({ [currency]: -price });

        const draws = drawsOf(player, world.now());
        const before = draws[id] ?? 0;
        const won = Array.from({ length: count }, (_, index) =>
          (before + index + 1) % guarantee.draws
            ? draw(world, prizes, ({ weight }) => weight)
            : prizes[guarantee.cell]!,
        );
        // The currency is listed in any case, so that the reply carries its new total.
        const items: Items = { [currency]: 0 };
        for (const { item, count } of won) items[item] = (items[item] ?? 0) + count;
        draws[id] = before + count;
        const rewardIds = won.map((prize) => prizes.indexOf(prize) + 1);
        events.emit('lotteryWon', { player, items });
        return { ...player.change(items), lotteryTime: before + count, rewardIds };
      },
    },
  };
}

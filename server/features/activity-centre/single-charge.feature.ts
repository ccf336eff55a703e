import type { ActivityReplies } from '#src/framework/http/endpoints.ts';
import { COIN_MULTIPLIER, RANDOM_PRIZE } from '#src/ui/items.ts';
import type { GameServer } from '../../game-server.ts';
import type { Feature } from '../../kit/feature.ts';
import type { Goods } from '../../kit/mall.ts';
import { type Items, type Player, playerState, propIds } from '../../kit/player.ts';
import { Refusal } from '../../kit/refusal.ts';
import { ruleUrlOf } from '../../kit/rule-picture.ts';
import { draw, oneOf } from '../../room/chance.ts';
import { singleCharge, type WheelPrize } from '../../tables/activity-centre.ts';

const { days, wheels } = singleCharge;

/** The draws left, by lottery id from 1. They were paid for, so they outlast the round. */
const ticketsOf = playerState('singleCharge', (): Record<number, number> => ({}));

function describe(prize: WheelPrize) {
  if ('oneOf' in prize) return { propId: RANDOM_PRIZE, propNum: 1 };
  if ('multiplier' in prize) return { propId: COIN_MULTIPLIER, propNum: Math.round(prize.multiplier * 100) };
  return { propId: propIds[prize.item], propNum: prize.count };
}

/** Gifts that come with a spin of a prize wheel. */
export default function singleChargeLottery({ world, mall }: GameServer): Feature {
  const goods = wheels.map(
    ({ price, coins, draws }, index): Goods => ({
      id: `draw-gift-${price}`,
      name: `${price}元转盘礼包`,
      price,
      picture: 'chest-gold-open',
      items: { coin: coins },
      onPaid(player) {
        const tickets = ticketsOf(player);
        tickets[index + 1] = (tickets[index + 1] ?? 0) + draws;
      },
    }),
  );

  const info = (player: Player): ActivityReplies[12] => ({
    LotteryConfigResponses: wheels.map(({ name, price, draws, prizes }, index) => ({
      lotteryId: index + 1,
      lotteryName: name,
      restTicket: ticketsOf(player)[index + 1] ?? 0,
      minMoney: price,
      maxMoney: price,
      addNum: draws,
      rewardConfigs: prizes.map((prize, cell) => ({ rewardId: cell + 1, ...describe(prize) })),
    })),
  });

  function itemsOf(prize: WheelPrize, giftCoins: number): Items {
    if ('oneOf' in prize) return oneOf(world, prize.oneOf);
    if ('multiplier' in prize) return { coin: Math.round(giftCoins * prize.multiplier) };
    return { [prize.item]: prize.count };
  }

  return {
    goods,
    activities: [
      {
        type: 12,
        name: '单充大转盘',
        days,
        hasTab: true,
        order: 3,
        showStatus: 1,
        ruleUrl: ruleUrlOf('single-charge'),
        canClaim: (player) => Object.values(ticketsOf(player)).some(Boolean),
        info,
      },
    ],

    rules: {
      'single-charge': [
        '购买本页的礼包，立得金币，并获得该档位转盘的抽奖次数。',
        '抽中金币倍数时，额外获得礼包金币乘以该倍数的金币。',
        '抽中随机奖励时，获得狂暴、影分身、冰冻中的一种。',
        '抽奖次数不会过期，各档位的次数不能通用。',
      ],
    },

    forPlayers: {
      GetOncePayDrawGift: (player) => goods.map((each) => mall.productOf(player, each)),

      GetActivityOncePayLotteryDraw(player, { lotteryId }) {
        const id = Number(lotteryId);
        const wheel = wheels[id - 1];
        const tickets = ticketsOf(player);
        const left = tickets[id];
        if (!wheel || !left) throw new Refusal('抽奖次数不足');
        const prize = draw(world, wheel.prizes, ({ weight }) => weight);
        const changes = player.change(itemsOf(prize, wheel.coins));
        tickets[id] = left - 1;
        return { ...changes, rewardId: wheel.prizes.indexOf(prize) + 1, restTicket: left - 1 };
      },
    },
  };
}

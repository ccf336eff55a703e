import type { GameServer } from '../game-server.ts';
import { DAY, dayOf } from '../kit/days.ts';
import type { Feature } from '../kit/feature.ts';
import { paymentsOf } from '../kit/mall.ts';
import { itemsText, type Player, playerState, propIds } from '../kit/player.ts';
import { Refusal } from '../kit/refusal.ts';
import { randomBetween } from '../room/chance.ts';
import { anyCharge, singleCharge, wheel } from '../tables/charge-awards.ts';
import { vipLevels } from '../tables/vip.ts';

const OPEN = 1;
const TAKEN = 2;

/** The day on which each award was last claimed. */
const claimedDaysOf = playerState('chargeAwards', () => ({ any: '', single: '', wheel: '' }));

/** Bonuses for paying: a prize wheel for some days, and daily awards. */
export default function chargeAwards({ world }: GameServer): Feature {
  const today = () => dayOf(world.now());

  function wheelOf(player: Player) {
    const lastPaid = Math.max(0, ...paymentsOf(player).map(({ paidAt }) => paidAt));
    return {
      // In milliseconds, despite its name.
      remainingSec: Math.max(0, lastPaid + wheel.days * DAY - world.now()),
      isDrawed: claimedDaysOf(player).wheel === today(),
    };
  }

  const paidToday = (player: Player) => paymentsOf(player).filter(({ paidAt }) => dayOf(paidAt) === today());

  /** The VIP level at the start of the day: a payment must not raise the sum that it was meant to reach. */
  function awardVipOf(player: Player) {
    const before = paidToday(player).reduce((paid, { goods }) => paid - 10 * goods.price, player.vipExp);
    return vipLevels.filter(({ paid }) => before >= 10 * paid).length;
  }

  /** The state of the daily award for any payment, or of the one for a single large payment. */
  function stateOf(player: Player, award: 'any' | 'single') {
    if (claimedDaysOf(player)[award] === today()) return TAKEN;
    const least = award === 'any' ? 0 : singleCharge[awardVipOf(player)]!.price;
    return paidToday(player).some(({ goods }) => goods.price >= least) ? OPEN : 0;
  }

  return {
    forPlayers: {
      GetPayTurntableUserInfo: wheelOf,
      GetPayTurntableList: () => ({
        drawRewardConfigs: wheel.fields.map(([name, propNum], index) => ({
          rewardId: index + 1,
          propId: propIds[name],
          propNum,
        })),
      }),
      GetPayTurntableDraw(player) {
        const { remainingSec, isDrawed } = wheelOf(player);
        if (!remainingSec || isDrawed) throw new Refusal('今天的抽奖机会已经用完');
        const drawn = randomBetween(world, 0, wheel.fields.length - 1);
        claimedDaysOf(player).wheel = today();
        return { rewardId: drawn + 1, ...player.change(Object.fromEntries([wheel.fields[drawn]!])) };
      },

      GetDailyChargeStatus: (player) => ({
        anyStatus: stateOf(player, 'any'),
        singleSumStatus: stateOf(player, 'single'),
        awardVip: awardVipOf(player),
        award: `${itemsText(anyCharge)}#${singleCharge
          .map(({ price, items }, level) => `${level}&${price}元&${itemsText(items)}`)
          .join('|')}`,
      }),
      GetDailyChargeAward(player, { type }) {
        const award = type === 2 ? 'single' : 'any';
        if (stateOf(player, award) !== OPEN) throw new Refusal('尚未满足领取条件');
        claimedDaysOf(player)[award] = today();
        return player.change(award === 'any' ? anyCharge : singleCharge[awardVipOf(player)]!.items);
      },
    },

    status: (player) => ({ lottery: wheelOf(player) }),
  };
}

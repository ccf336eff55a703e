import type { ReturnInfo } from '#src/features/activities/centre/endpoints.ts';
import { FEN_PER_YUAN } from '#src/ui/items.ts';
import type { GameServer } from '../../game-server.ts';
import { type Activity, activityIdOf } from '../../kit/activity.ts';
import { roundOf } from '../../kit/days.ts';
import type { Feature } from '../../kit/feature.ts';
import { paymentsOf } from '../../kit/mall.ts';
import { itemsText, type Player, periodicState } from '../../kit/player.ts';
import { Refusal } from '../../kit/refusal.ts';
import { ruleUrlOf } from '../../kit/rule-picture.ts';
import { rechargeReturns } from '../../tables/activity-centre.ts';

/** Awards for the sums that a player has paid today and this week. A tier's id is its sum. */
export default function rechargeReturn({ world }: GameServer): Feature {
  const returns = rechargeReturns.map(({ type, name, days, tiers }, index) => {
    const stateOf = periodicState(`rechargeReturn-${type}`, days, () => ({ claimed: [] as number[] }));
    const claimedOf = (player: Player) => stateOf(player, world.now()).claimed;

    function paidBy(player: Player) {
      const { start } = roundOf(days, world.now());
      const payments = paymentsOf(player).filter(({ paidAt }) => paidAt >= start);
      return (
        payments.reduce((fen, { goods }) => fen + Math.round(goods.price * FEN_PER_YUAN), 0) / FEN_PER_YUAN
      );
    }

    const claimable = (player: Player) =>
      tiers.filter(({ paid }) => paid <= paidBy(player) && !claimedOf(player).includes(paid));

    const activity: Activity = {
      type,
      name,
      days,
      hasTab: true,
      order: 4 + index,
      ruleUrl: ruleUrlOf('recharge-return'),
      canClaim: (player) => claimable(player).length > 0,
      info: (player): ReturnInfo => ({
        cond: tiers.map(({ paid, items }) => ({ id: paid, recharge: paid, award: itemsText(items) })),
        recharge: paidBy(player),
        status: claimedOf(player).join(','),
      }),
    };
    return { activity, claimable, claimedOf };
  });

  return {
    activities: returns.map(({ activity }) => activity),

    rules: {
      'recharge-return': [
        '活动期间的所有充值都会累计，每达到一个档位，可以领取一次奖励。',
        '每日返利每天0:00重置，每周返利每周一0:00重置。',
        '重置后，未领取的奖励不再补发，请及时领取。',
      ],
    },

    forPlayers: {
      GetActivityReward(player, { activityId, param }) {
        const found = returns.find(({ activity }) => activityIdOf(activity) === activityId);
        if (!found) throw new Refusal('活动已关闭');
        const claimed = found.claimedOf(player);
        if (claimed.some((id) => id === param)) throw new Refusal('该奖励已领取');
        const tier = found.claimable(player).find(({ paid }) => paid === param);
        if (!tier) throw new Refusal('未满足领取条件！');
        const changes = player.change(tier.items);
        claimed.push(tier.paid);
        return changes;
      },
    },
  };
}

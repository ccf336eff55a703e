import type { VipClaims } from '#src/platform/account/vip-config.ts';
import type { GameServer } from '../../game-server.ts';
import { dayOf } from '../../kit/days.ts';
import type { Feature } from '../../kit/feature.ts';
import { type Player, playerState } from '../../kit/player.ts';
import { Refusal } from '../../kit/refusal.ts';
import { ruleUrlOf } from '../../kit/rule-picture.ts';
import { vipLevels } from '../../tables/vip.ts';

const claimsOf = playerState('vipAwards', () => ({
  /** When the daily award was last claimed, and at which level. */
  day: '',
  dailyLevel: 0,
  upgrades: [] as number[],
}));

/** An earlier day's claim is left out, so that a device with a wrong date can't mistake it for today's. */
export function vipClaimsOf(player: Player, now: number): VipClaims {
  const { day, dailyLevel, upgrades } = claimsOf(player);
  return { dailyAward: day === dayOf(now) ? `${day}#${dailyLevel}` : '', upgradeAward: upgrades.join(',') };
}

/** The daily award of a VIP level, and the one for reaching it. */
export default function vipPrivileges({ world }: GameServer): Feature {
  return {
    userConfig: (player) => ({ vip: vipClaimsOf(player, world.now()), vipRule: ruleUrlOf('vip') }),
    rules: {
      vip: [
        '在商城每充值1元，即可获得10点VIP经验。',
        '购买任意礼包，同样按支付金额获得VIP经验。',
        '购买周卡、月卡或投资超级基金，也会计入VIP经验。',
        'VIP经验永久累计，VIP等级不会下降。',
      ],
    },
    forPlayers: {
      GetReceiveVipDailyAward(player) {
        const level = vipLevels[player.vipLevel - 1];
        const claims = claimsOf(player);
        const day = dayOf(world.now());
        if (!level) throw new Refusal('成为VIP后才能领取');
        if (claims.day === day) throw new Refusal('今日福利已领取');
        const changes = player.change(level.daily);
        claims.day = day;
        claims.dailyLevel = player.vipLevel;
        return changes;
      },

      GetReceiveVipUpgradeAward(player, body) {
        const level = Number(body.level);
        const award = vipLevels[level - 1]?.upgrade;
        const { upgrades } = claimsOf(player);
        if (!award || level > player.vipLevel) throw new Refusal('VIP等级不足');
        if (upgrades.includes(level)) throw new Refusal('奖励已领取');
        const changes = player.change(award);
        upgrades.push(level);
        return changes;
      },
    },
  };
}

/*
 * Builds one mall item for each row of the skin table, once at set-up, and leaves to functions
 * what depends on the player or the moment: whether the skin can still be bought and what a
 * payment grants.
 */
import type { GameServer } from '../../game-server.ts';
import type { Feature } from '../../kit/feature.ts';
import type { Goods } from '../../kit/mall.ts';
import { grantSkin, ownsSkinForEver } from '../../kit/skins.ts';
import { skinDays, skinGoods } from '../../tables/offers.ts';
import { skinAward } from './awards.ts';

/** Cannon skins for money. Buying a timed skin again extends it. */
export default function skinShop({ mall, world }: GameServer): Feature {
  const goods = skinGoods.map(({ skinId, tag, price }): Goods => {
    const award = skinAward(skinId);
    const days = skinDays[tag];
    return {
      id: `skin-${skinId}-${tag}`,
      name: `${award.awardsName}（${days ? `${days}天` : '永久'}）`,
      price,
      picture: award.awardsImage,
      items: {},
      isAvailable: (player) => !ownsSkinForEver(player, skinId),
      fields: { awardsList: [award], useTime: tag },
      // The clock is read here, at payment. A tag without days passes no term, which is the
      // permanent skin.
      onPaid: (player) => grantSkin(player, skinId, days ? { now: world.now(), days } : undefined),
    };
  });
  return {
    goods,
    forPlayers: { GetBatteryGift: (player) => goods.map((skin) => mall.productOf(player, skin)) },
  };
}

/*
 * Sells coin packs in a fixed order, each once, and multiplies their coins by a factor drawn on
 * payment. The base coins are the product's items, and `onPaid` adds the rest. The endpoint
 * presents the first pack that can be bought.
 */
import { PRODUCT_TYPES } from '#src/platform/pay/goods.ts';
import type { GameServer } from '../../game-server.ts';
import type { Feature } from '../../kit/feature.ts';
import type { Goods } from '../../kit/mall.ts';
import { ruleUrlOf } from '../../kit/rule-picture.ts';
import { oneOf } from '../../room/chance.ts';
import { multiplierGift } from '../../tables/offers.ts';

const { packs, multipliers } = multiplierGift;

/** Coin packs whose coins are multiplied by a factor that is drawn when the order is paid. */
export default function multiplierGifts({ mall, world }: GameServer): Feature {
  const goods: Goods[] = packs.map(({ price, coin }, index) => ({
    id: `multiplier-gift-${index + 1}`,
    name: '新手翻倍礼包',
    price,
    items: { coin },
    shelf: { type: PRODUCT_TYPES.newcomerMultiplier },
    limit: { times: 1 },
    // Each pack opens when the one before it has been used up.
    isAvailable: (player) => index === 0 || mall.remaining(player, goods[index - 1]!) === 0,
    onPaid(player) {
      const multiplier = oneOf(world, multipliers);
      // Pays only the difference, since the base coins come with the items. For 1000 coins and a
      // factor of 1.5 that is 500, and a factor of 1 adds 0. Rounding keeps the coins whole.
      player.change({ coin: Math.round(coin * multiplier) - coin });
    },
  }));

  return {
    goods,
    rules: {
      'multiplier-gift': [
        '购买礼包后转动转盘，获得的金币为基础金币乘以转到的倍数。',
        `每一格的机会均等，最低${Math.min(...multipliers)}倍，最高${Math.max(...multipliers)}倍。`,
        `礼包共${packs.length}档，按顺序购买，每档限购一次。`,
        '活动自首次打开起持续7天。',
      ],
    },
    forPlayers: {
      GetNewerMultiData(player) {
        const index = goods.findIndex((pack) => mall.canBuy(player, pack));
        // A `mark` of 0 tells the client that no pack is on offer. Otherwise the index serves
        // `packs` and `goods` alike, as both have the same order.
        if (index < 0) return { mark: 0 };
        return {
          mark: 1,
          rule: ruleUrlOf('multiplier-gift'),
          coin: packs[index]!.coin,
          timesArr: multipliers,
          shopId: goods[index]!.id,
        };
      },
    },
  };
}

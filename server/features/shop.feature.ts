import { ACTIVITY_TYPES, PRODUCT_TYPES } from '#src/platform/pay/goods.ts';
import type { GameServer } from '../game-server.ts';
import type { Feature } from '../kit/feature.ts';
import { awardsOf, type Goods, ITEM_AWARD } from '../kit/mall.ts';
import { type Items, multiplyItems, type Player } from '../kit/player.ts';
import {
  type Chest,
  chests,
  coinGoods,
  diamondGoods,
  type ShopGoods,
  VIP_GOODS_LEVEL,
  vipGoods,
} from '../tables/shop.ts';

const ONCE_A_DAY = { times: 1, days: 1 };

/** A shop cell shows rows of the coin and diamond types as bonuses, so the product itself is sent as an item. */
const cellRowsOf = (items: Items) =>
  awardsOf(items).map((award, index) => (index === 0 ? { ...award, awardsType: ITEM_AWARD } : award));

const plainOffer = (kind: string, goods: ShopGoods): Goods => ({
  ...goods,
  id: `${kind}-${goods.price}`,
  fields: { awardsList: cellRowsOf(goods.items) },
});

const vipOffer = (goods: ShopGoods, index: number): Goods => ({
  ...goods,
  id: `vip-goods-${index + 1}`,
  items: multiplyItems(goods.items, 2),
  shelf: { type: PRODUCT_TYPES.vipGoods },
  limit: ONCE_A_DAY,
  isAvailable: (player) => player.vipLevel >= VIP_GOODS_LEVEL,
  fields: { awardsList: cellRowsOf(goods.items), activityType: ACTIVITY_TYPES.double, discount: 5 },
});

const treasureOf = (player: Player, chest: Chest) => player.vipLevel * chest.treasurePerLevel;

/** A chest is sold as two goods, so that an order from before the first VIP level can't be paid after it. */
function chestOffers(chest: Chest) {
  const { price, worth } = chest;
  const common = {
    name: `${price}元宝箱礼包`,
    price,
    limit: { ...ONCE_A_DAY, group: `chest-${price}` },
  };
  const forNewcomers: Goods = {
    ...common,
    id: `first-chest-${price}`,
    items: chest.firstCharge,
    isAvailable: ({ vipLevel }) => vipLevel === 0,
    fields: { cornerDesc: worth },
  };
  const forVips: Goods = {
    ...common,
    id: `chest-${price}`,
    // The treasure box is granted with the payment; opening it on the client only reveals it.
    items(player) {
      const { coin = 0, ...others } = chest.items;
      return { coin: coin + treasureOf(player, chest), ...others };
    },
    isAvailable: ({ vipLevel }) => vipLevel > 0,
    fields: { awardsList: awardsOf(chest.items), cornerDesc: worth },
  };
  return { chest, forNewcomers, forVips };
}

/** The shop's four tabs: coins, diamonds, VIP goods and gift chests. */
export default function shop({ mall }: GameServer): Feature {
  const coins = coinGoods.map((goods) => plainOffer('coins', goods));
  const diamonds = diamondGoods.map((goods) => plainOffer('jewels', goods));
  const gifts = chests.map(chestOffers);

  return {
    goods: [
      ...coins,
      ...diamonds,
      ...vipGoods.map(vipOffer),
      ...gifts.flatMap(({ forNewcomers, forVips }) => [forNewcomers, forVips]),
    ],

    forPlayers: {
      GetShopConfigList: (player, _body, { appended }) =>
        (appended === '/2' ? diamonds : coins).map((goods) => mall.productOf(player, goods)),

      GetVipGift: (player) => ({
        dataList: gifts.map(({ forNewcomers, forVips }) =>
          mall.productOf(player, player.vipLevel ? forVips : forNewcomers),
        ),
        treasure: Object.fromEntries(
          gifts.map(({ chest, forVips }) => [forVips.id, treasureOf(player, chest)]),
        ),
      }),
    },
  };
}

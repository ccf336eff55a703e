/*
 * Offers packs that can be bought once a day: a rotating series for each price, and a chance gift
 * for each VIP level. The position in a series isn't stored but follows from the number of
 * payments in its group. The same count decides which card is on sale and which one `GetDailyGift`
 * shows.
 */
import { PRODUCT_TYPES } from '#src/platform/pay/goods.ts';
import type { GameServer } from '../../game-server.ts';
import type { Feature } from '../../kit/feature.ts';
import { type Goods, paymentsOf } from '../../kit/mall.ts';
import type { Player } from '../../kit/player.ts';
import { chanceGifts, dailyTiers } from '../../tables/offers.ts';

/**
 * The position in the table is the VIP level, so the order of the rows matters. A player whose
 * level has no row is offered no chance gift.
 */
const chanceGoods = chanceGifts.map(
  ({ price, worth, items }, vipLevel): Goods => ({
    id: `chance-gift-${vipLevel}`,
    name: '转运礼包',
    price,
    items,
    shelf: { type: PRODUCT_TYPES.chanceGift, sort: vipLevel + 1 },
    limit: { times: 1, days: 1 },
    isAvailable: (player) => player.vipLevel === vipLevel,
    fields: { cornerDesc: worth },
  }),
);

/** Packs that are sold once a day: the daily gift bags, and the chance gift for a player without coins. */
export default function dailyGifts({ mall }: GameServer): Feature {
  const tiers = dailyTiers.map(({ price, isRecommended, days }) => {
    const group = `daily-gift-${price}`;
    const boughtBy = (player: Player) =>
      paymentsOf(player).filter(({ goods }) => goods.group === group).length;
    // Paying for one card makes the next one available, and the limit shared through `group` holds
    // it back until another day.
    const cards = days.map(
      (items, day): Goods => ({
        id: `${group}-${day + 1}`,
        name: `${price}元每日礼包`,
        price,
        items,
        limit: { times: 1, days: 1, group },
        // The series starts over after its last card: with 7 cards, the 7th purchase leads back to
        // index 0.
        isAvailable: (player) => boughtBy(player) % days.length === day,
        fields: { cornerDesc: isRecommended ? '推荐' : '' },
      }),
    );
    return { isRecommended, boughtBy, cards };
  });

  return {
    goods: [...tiers.flatMap(({ cards }) => cards), ...chanceGoods],
    forPlayers: {
      GetDailyGift: (player) =>
        tiers.map(({ isRecommended, boughtBy, cards }) => {
          // The limit belongs to the group, so the first card can answer for all of them. After a
          // third purchase made today, the index below is (3 - 1) % 7 = 2, the card just bought;
          // once buying is possible again it is 3.
          const canBuy = mall.remaining(player, cards[0]!);
          return {
            // Today's card stays the shown one after it has been bought.
            showIndex: (boughtBy(player) - (canBuy ? 0 : 1)) % cards.length,
            defaultShow: isRecommended,
            canBuy,
            productList: cards.map((goods) => mall.productOf(player, goods)),
          };
        }),
    },
  };
}

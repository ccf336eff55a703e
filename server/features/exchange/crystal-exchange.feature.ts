/*
 * Sells offers for crystals and reports the player's balances, the offers and the fish handbook.
 * An exchange checks the request and all balances, draws the prizes, and then changes the player
 * in one call. The day's counter is raised last. Paying with tokens leaves that counter alone and
 * makes every prize certain.
 */
import type { GameServer } from '../../game-server.ts';
import { isCount } from '../../kit/checks.ts';
import type { Feature } from '../../kit/feature.ts';
import { countsOf, type Items, itemEntries, periodicState } from '../../kit/player.ts';
import { Refusal } from '../../kit/refusal.ts';
import { crystalExchanges, crystalFish, crystalOffers, crystalPrizeChance } from '../../tables/exchanges.ts';

const WITH_TIMES = 1;
const WITH_TOKENS = 2;

const exchangesOf = periodicState('crystalExchanges', 1, () => ({ used: 0 }));

/** The crystal room's own exchange, which costs one of the day's exchanges or a token besides the crystals. */
export default function crystalExchange({ world }: GameServer): Feature {
  /** Coins are always granted; any other prize only by chance, unless `isCertain`. */
  function draw(offered: Items, times: number, isCertain: boolean): Items {
    const won: Items = {};
    // Each prize is drawn separately in each round, and repeated wins add up. An offer of 500
    // coins and 2 of another item, taken 3 times, gives 1500 coins and 0, 2, 4 or 6 of the item.
    for (let round = 0; round < times; round++) {
      for (const [name, count] of itemEntries(offered)) {
        const comes = name === 'coin' || isCertain || world.random() < crystalPrizeChance;
        if (comes) won[name] = (won[name] ?? 0) + count;
      }
    }
    return won;
  }

  return {
    forPlayers: {
      GetCrystalInfo: (player) => ({
        crystalNum: player.count('magicCrystal'),
        exchangeToken: player.count('crystalToken'),
        exchangeNum: crystalExchanges[player.vipLevel]!,
        usedExchangeNum: exchangesOf(player, world.now()).used,
      }),
      GetCrystalConfig: () =>
        Object.entries(crystalOffers).map(([id, { crystals, items }]) => ({
          id: Number(id),
          seq: Number(id),
          crystalNum: crystals,
          normalExchange: countsOf(items)
            .map(({ propId, propNum }) => `${propId},${propNum}`)
            .join('#'),
        })),
      GetCrystalHandbook: () => crystalFish.map((fish, index) => ({ id: index + 1, ...fish })),

      GetCrystalExchange(player, { exchangeId, num, type }) {
        const offer = crystalOffers[Number(exchangeId)];
        // `type` is compared strictly, so a number sent as text is refused.
        if (!offer || !isCount(num) || (type !== WITH_TIMES && type !== WITH_TOKENS))
          throw new Refusal('兑换信息有误');
        const today = exchangesOf(player, world.now());
        // For a `num` of 3, tokens give `[0, 3]` and the day's exchanges give `[3, 0]`. The checks
        // and deductions below then work for both ways to pay.
        const [times, tokens] = type === WITH_TOKENS ? [0, num] : [num, 0];
        const price = offer.crystals * num;
        if (player.count('magicCrystal') < price) throw new Refusal('您的魔晶余额不足');
        if (player.count('crystalToken') < tokens) throw new Refusal('兑换令不足');
        // With 4 of 5 exchanges used, asking for 2 makes 6 and is refused as a whole.
        if (today.used + times > crystalExchanges[player.vipLevel]!) throw new Refusal('今日兑换次数不足');
        const won = draw(offer.items, num, type === WITH_TOKENS);
        // The costs follow the prizes in the object, so a prize with the same name as a cost would
        // be overwritten, not added.
        const changes = player.change({ ...won, magicCrystal: -price, crystalToken: -tokens });
        // Counted after the change, so if that throws, the day's exchange isn't used up.
        today.used += times;
        return { ...changes, addInfo: countsOf(won) };
      },
    },
  };
}

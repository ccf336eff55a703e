/*
 * Sells gift packs in tiers, draws lucky buyers for each day and hands out daily extras by VIP
 * level. Purchase counts, the buyers in a draw and the right to extras are all derived from the
 * recorded payments, by product id and day. A day's first purchase of a tier leaves an open entry,
 * which `mailPrizes` settles at a later login or when the info is requested. `winnersOf` works out
 * the winners afresh each time, so no list of them is stored.
 */
import { TIER_NAMES } from '#src/features/lobby-events/month-end/tiers.ts';
import { PRODUCT_TYPES } from '#src/platform/pay/goods.ts';
import type { GameServer } from '../game-server.ts';
import { dayOf, daysLater, roundOf } from '../kit/days.ts';
import type { Feature } from '../kit/feature.ts';
import { sendMail } from '../kit/mail.ts';
import { type Goods, paymentsOf } from '../kit/mall.ts';
import {
  type Items,
  itemsText,
  multiplyItems,
  type Player,
  periodicState,
  playerState,
} from '../kit/player.ts';
import { Refusal } from '../kit/refusal.ts';
import { type SeededPlayer, seededPlayers, seededShare } from '../kit/seeded-players.ts';
import {
  MONTH_END_DAYS,
  type MonthEndTier,
  monthEndTiers,
  monthEndVipExtras,
  RIVALS_PER_WINNER,
} from '../tables/month-end.ts';

type Tier = MonthEndTier & { id: string; name: string };

/**
 * The id comes from the position in the table, and payments, claims and open entries refer to it.
 * Reordering the tiers would attach them to another pack. `TIER_NAMES` has to follow the same
 * order.
 */
const tiers = monthEndTiers.map(
  (tier, index): Tier => ({ ...tier, id: `month-end-${index + 1}`, name: `${TIER_NAMES[index]}礼包` }),
);

/** The VIP levels claimed today, by tier. */
const claimsOf = periodicState('monthEndClaims', 1, (): Record<string, number[]> => ({}));
/** The draws that the player has entered and that are not settled yet. */
const entriesOf = playerState('monthEndDraws', () => ({ open: [] as { id: string; day: string }[] }));

function tierOf(code: unknown) {
  const tier = tiers.find(({ id }) => id === code);
  if (!tier) throw new Refusal('礼包不存在');
  return tier;
}

const purchasesOf = (player: Player, { id }: Tier, day: string) =>
  paymentsOf(player).filter(({ goods, paidAt }) => goods.id === id && dayOf(paidAt) === day).length;

/**
 * The extras grow with the price, in whole steps of 6: a price of 30 multiplies them by 5, and 98
 * by 16. Object keys are strings, so the level is converted before it is compared with numbers.
 */
const extrasOf = ({ price }: Tier) =>
  Object.entries(monthEndVipExtras).map(([level, items]): { level: number; items: Items } => ({
    level: Number(level),
    items: multiplyItems(items, Math.floor(price / 6)),
  }));

/** Eight gift packs with daily limits. A purchase enters the night's draw and unlocks the day's VIP extras. */
export default function monthEnd(server: GameServer): Feature {
  const { world } = server;
  const today = () => dayOf(world.now());

  /** The same day always gives the same winners, so a draw needs no timer. */
  function winnersOf(tier: Tier, day: string) {
    // Gives each candidate a lot and keeps the highest ones, or everyone if there are fewer than
    // `count`. The seed contains the purpose, tier and day, so the same player gets separate lots
    // for being a rival and for winning.
    const drawn = (from: readonly SeededPlayer[], count: number, seed: string) =>
      from
        .map((player) => ({ player, lot: seededShare(`${seed} ${tier.id} ${day}`, player) }))
        .sort((a, b) => b.lot - a.lot)
        .slice(0, count)
        .map(({ player }) => player);
    const rivals = drawn(seededPlayers, tier.winners * RIVALS_PER_WINNER, 'buyers');
    // A buyer is one candidate however many packs they bought that day. Each new buyer enlarges
    // the field, so the result is settled only once the day is over.
    const buyers = server.players.all.filter((player) => purchasesOf(player, tier, day));
    return drawn([...buyers, ...rivals], tier.winners, 'winners');
  }

  function mailPrizes(player: Player) {
    const entries = entriesOf(player);
    // Today's entries stay open because the buyers can still change. The days are strings, so this
    // comparison relies on a format that sorts by date.
    const due = entries.open.filter(({ day }) => day < today());
    // The due entries are taken out before the prizes are sent, so each is settled once, whether
    // it wins, loses or names a tier that no longer exists.
    entries.open = entries.open.filter((entry) => !due.includes(entry));
    for (const { id, day } of due) {
      const tier = tiers.find((each) => each.id === id);
      if (!tier || !winnersOf(tier, day).includes(player)) continue;
      sendMail(server, player, {
        title: '月末礼包幸运奖',
        content: `恭喜您在${day}购买的${tier.name}抽中了幸运奖！`,
        attachment: tier.prize,
      });
    }
  }

  const goodsOf = (tier: Tier): Goods => ({
    id: tier.id,
    name: tier.name,
    price: tier.price,
    items: tier.items,
    picture: 'icon-gift',
    shelf: { type: PRODUCT_TYPES.monthEndGift },
    limit: { times: tier.limit, days: 1 },
    fields: { cornerDesc: tier.worth },
    onPaid(player) {
      // Relies on the payment being recorded before this runs: the first purchase of the day
      // counts 1 and enters the draw, while a second counts 2 and adds nothing.
      if (purchasesOf(player, tier, today()) === 1)
        entriesOf(player).open.push({ id: tier.id, day: today() });
    },
  });

  server.events.on('login', ({ player }) => mailPrizes(player));

  return {
    activities: [{ type: 23, name: '月末礼包', days: MONTH_END_DAYS, hasTab: false }],
    goods: tiers.map(goodsOf),

    forPlayers: {
      GetMonthEndGiftInfo(player, { prodcutCode }) {
        const tier = tierOf(prodcutCode);
        const { start, end } = roundOf(MONTH_END_DAYS, world.now());
        // Also settles the draws of a player who has stayed logged in since the day of the
        // purchase.
        mailPrizes(player);
        return {
          startDateTime: start,
          endDateTime: end,
          buyCount: purchasesOf(player, tier, today()),
          awardStatus: claimsOf(player, world.now())[tier.id] ?? [],
          config: {
            giftBuyNumber: tier.limit,
            drawNumber: tier.winners,
            drawAwardConfigs: itemsText(tier.prize),
            vipAwardConfigs: extrasOf(tier)
              .map(({ level, items }) => `${level}#${itemsText(items)}`)
              .join('&'),
          },
        };
      },

      GetMonthEndAwardList(_player, { prodcutCode }) {
        const tier = tierOf(prodcutCode);
        // Yesterday's draw is the latest one whose buyers are complete.
        const winners = winnersOf(tier, dayOf(daysLater(world.now(), -1)));
        return { roster: winners.map(({ name }) => name), award: itemsText(tier.prize) };
      },

      DrawMonthEndVipAward(player, { prodcutCode, vipLv }) {
        const tier = tierOf(prodcutCode);
        // The comparison is strict, so a level sent as a string finds no extra and is refused
        // below.
        const extra = extrasOf(tier).find(({ level }) => level === vipLv);
        const claims = claimsOf(player, world.now());
        const claimed = claims[tier.id] ?? [];
        if (!extra) throw new Refusal('奖励不存在');
        if (extra.level > player.vipLevel) throw new Refusal('VIP等级不足');
        if (!purchasesOf(player, tier, today())) throw new Refusal('今天还没有购买该档礼包');
        if (claimed.includes(extra.level)) throw new Refusal('今天已经领取过了');
        const changes = player.change(extra.items);
        // Recorded after the payout, so a change that throws leaves the extra unclaimed. The new
        // array has to be stored back, since `claimed` may be the fallback that isn't part of the
        // state.
        claims[tier.id] = [...claimed, extra.level];
        return changes;
      },
    },
  };
}

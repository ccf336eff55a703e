/*
 * Sells funds during a limited buying window and pays their awards by the number of days on which
 * the holder logged in. Asking for the fund info opens the window, a payment adds a holding with
 * its own expiry, and heartbeats and requests record today's date in the running holdings. A draw
 * compares the award's day number with the count of recorded dates and marks it as drawn. All of
 * this rests on one state per player, which a new window partly resets.
 */
import type { BoughtFund, FundConfig } from '#src/platform/account/super-fund.ts';
import type { GameServer } from '../../game-server.ts';
import { dayOf, daysLater, HOUR, timeText } from '../../kit/days.ts';
import type { Feature } from '../../kit/feature.ts';
import type { Goods } from '../../kit/mall.ts';
import { itemsText, type Player, playerState } from '../../kit/player.ts';
import { Refusal } from '../../kit/refusal.ts';
import { type Fund, funds, fundTerms } from '../../tables/vip.ts';

interface Holding {
  fundId: number;
  /**
   * Logins are counted and awards are drawn only before this time.
   */
  expiresAt: number;
  /** The dates on which the player has been in the game since buying. */
  logins: string[];
  /** Day numbers, from 1. */
  drawn: number[];
}

const stateOf = playerState('superFund', () => ({ openedAt: 0, holdings: [] as Holding[] }));

const productCodeOf = ({ id }: Fund) => `fund-${id}`;

/**
 * The id joins fund and day, so a draw request needs only one number: day 3 of fund 2 is 203. Ids
 * stay unique as long as no fund has more than 100 days.
 */
const allDays = funds.flatMap((fund) =>
  fund.days.map((items, index) => ({ id: 100 * fund.id + index + 1, fund, day: index + 1, items })),
);

const fundConfigs = funds.map(
  (fund): FundConfig => ({
    fundId: fund.id,
    productCode: productCodeOf(fund),
    fundShowStatus: Number(fund.isRecommended ?? false),
    fundAwardResponses: allDays
      .filter((each) => each.fund === fund)
      .map(({ id, day, items }) => ({
        id,
        fundDayIndex: day,
        fundAward: itemsText(items),
        showStatus: Object.keys(items).some((name) => name !== 'coin'),
      })),
  }),
);

const describe = ({ fundId, logins, drawn, expiresAt }: Holding): BoughtFund => ({
  fundId,
  loginTimes: logins.length,
  fundDrawInfo: drawn.join(',') || undefined,
  fundExpireTime: timeText(expiresAt),
});

/** Funds that are paid once and return an award for each day of logging in. */
export default function superFund({ mall, world }: GameServer): Feature {
  // Before the first offer `openedAt` is 0, which puts this end far in the past, so nothing can be
  // bought until the info has been requested.
  const buyingEndOf = (player: Player) => stateOf(player).openedAt + fundTerms.buyingHours * HOUR;
  const canStillBuy = (player: Player) => world.now() < buyingEndOf(player);
  const isRunning = ({ expiresAt }: Holding) => world.now() < expiresAt;
  const holdingOf = (player: Player, { id }: Fund) =>
    stateOf(player).holdings.find(({ fundId }) => fundId === id);

  /** The buying window opens when the player first sees the offer, so nobody misses it while away. */
  function openOffer(player: Player) {
    const state = stateOf(player);
    // The initial 0 also passes this check, so the first request opens the window at once.
    if (world.now() < daysLater(state.openedAt, fundTerms.offeredAgainAfterDays)) return;
    state.openedAt = world.now();
    // Clearing the holdings lets each fund be bought again, with its logins and draws starting
    // from nothing.
    state.holdings = [];
  }

  // Each date is added once, so the length of `logins` is a number of distinct days. They need not
  // be consecutive, and a missed day only delays the later awards.
  function countLogin(player: Player) {
    const today = dayOf(world.now());
    for (const { logins } of stateOf(player).holdings.filter(isRunning)) {
      if (!logins.includes(today)) logins.push(today);
    }
  }

  const goods = funds.map(
    (fund): Goods => ({
      id: productCodeOf(fund),
      name: `${fund.price}元超级基金`,
      price: fund.price,
      items: {},
      // A holding blocks its fund even after it has expired, until the next window clears it.
      isAvailable: (player) => canStillBuy(player) && !holdingOf(player, fund),
      onPaid(player) {
        const expiresAt = daysLater(world.now(), fundTerms.drawingDays);
        stateOf(player).holdings.push({
          fundId: fund.id,
          expiresAt,
          logins: [dayOf(world.now())],
          drawn: [],
        });
      },
    }),
  );

  return {
    goods,
    heartbeat(player) {
      countLogin(player);
      return {};
    },
    forPlayers: {
      GetSuperFundPayInfo: (player) => goods.map((each) => mall.productOf(player, each)),

      GetSuperFundInfo(player) {
        // This must come before the holdings are read, because opening a new window replaces the
        // list.
        openOffer(player);
        countLogin(player);
        const { holdings } = stateOf(player);
        // After the window closes, only players with a running holding still get the info, so that
        // they can go on drawing.
        if (!canStillBuy(player) && !holdings.some(isRunning)) return {};
        return {
          buyEndTime: timeText(buyingEndOf(player)),
          fundConfigs,
          userFundInfo: holdings.length ? holdings.map(describe) : undefined,
        };
      },

      DrawSuperFundAward(player, { drawId }) {
        // Today is counted first, so a draw that arrives before the day's first heartbeat isn't
        // one login short.
        countLogin(player);
        const award = allDays.find(({ id }) => id === Number(drawId));
        const holding = award && holdingOf(player, award.fund);
        if (!award || !holding) throw new Refusal('请先投资该基金');
        if (!isRunning(holding)) throw new Refusal('领取时间已结束');
        // Three recorded dates open days 1 to 3, which can be drawn in any order.
        if (award.day > holding.logins.length) throw new Refusal('登录天数不足');
        if (holding.drawn.includes(award.day)) throw new Refusal('奖励已领取');
        const changes = player.change(award.items);
        holding.drawn.push(award.day);
        return { ...changes, userDrawFundAwardInfo: describe(holding) };
      },
    },
  };
}

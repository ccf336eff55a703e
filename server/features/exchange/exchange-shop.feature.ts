/*
 * Lists the shop's prizes and exchanges them for `cardHF`, coins or crystals. Synthesis and gold
 * prizes both go through `exchange`, which checks limits, levels and receiver, charges the player,
 * and only then updates the tallies and records. Crystal prizes take a shorter path without
 * tallies. The tallies cover a player's lifetime, a player's day and everybody's day, and
 * `remaining` picks the one that applies to a prize. Shots raise `staked`, which `UpdateUserProp`
 * converts into the `exchangeTimes` that exchanges use up.
 */
import {
  ALLOTMENT_FLAG,
  ALLOTMENT_TYPES,
  isSmallCash,
  PRIZE_TYPES,
  STORM_CORNER,
} from '#src/platform/prize-types.ts';
import type { GameServer } from '../../game-server.ts';
import { inWan } from '../../kit/amounts.ts';
import { checkWeChat, recordWithdrawal } from '../../kit/cash.ts';
import { dayOf } from '../../kit/days.ts';
import type { Feature } from '../../kit/feature.ts';
import { pageOf } from '../../kit/leaderboard.ts';
import { type Items, type Player, periodicState, playerState, propIds } from '../../kit/player.ts';
import { receiverFor, recordPrize } from '../../kit/prize-records.ts';
import { Refusal } from '../../kit/refusal.ts';
import {
  crystalPrizes,
  exchangeTimes,
  GOAL_CREDIT_ID,
  goldPrizes,
  type ShopPrize,
  synthesisPrizes,
  TRIAL_CREDIT_ID,
} from '../../tables/exchange-shop.ts';
import { switches } from '../../tables/switches.ts';

const PHONE_USED = 302;
/** The warhead storm finds its guide's warhead in this list, so that prize stays listed, sold out, until it is used. */
const isAwaitedByStorm = ({ preferences }: Player, { corner }: ShopPrize) =>
  corner === STORM_CORNER && preferences.WARHEAD_STORM_USER_TYPE === 'NEW' && !preferences.USE_GUIDE_WARHEAD;

/** The switch "exchangeLimit", which is on unless the table says otherwise. */
const LIMIT_SWITCH = 117;
const PIECES_PER_YUAN = 10;

/** How often each prize was taken, by its id. */
type Tally = Record<number, number>;

/**
 * `staked` starts as if a new player had already fired enough for the gift, so the first
 * conversion grants it. With a gift of 3 and a stake of 10,000 it starts at 30,000.
 */
const historyOf = playerState('exchangeShop', () => ({
  taken: {} as Tally,
  /** Coins fired that have not been converted into `exchangeTimes` yet. */
  staked: exchangeTimes.atFirst * exchangeTimes.stake,
}));
const takenToday = periodicState('exchangeShopToday', 1, (): Tally => ({}));

const rules = [
  '1. 在兑换商城每兑换一件商品，消耗1次兑换次数。',
  `2. 新玩家赠送${exchangeTimes.atFirst}次；在渔场每发射${inWan(exchangeTimes.stake)}金币的炮弹，再获得1次。`,
  '3. 兑换次数不会过期，打开兑换商城时自动到账。',
  '4. 商品库存和个人限额每天0点恢复。',
].join('<br/>');

/** The exchange shop: prizes for phone credit, crystals and coins. */
export default function exchangeShop(server: GameServer): Feature {
  const { world, events } = server;
  // Shared by all players. `day` tells which day `taken` belongs to, while `trialPhones` is kept
  // across days.
  const shop = server.state('exchangeShop', () => ({
    day: '',
    taken: {} as Tally,
    trialPhones: [] as string[],
  }));

  events.on('shot', ({ player, seat, stake }) => {
    // Shots at pearl tables don't earn exchanges.
    if (!seat.table.isPearl) historyOf(player).staked += stake;
  });

  function takenByAll() {
    const day = dayOf(world.now());
    // The first call on a new day replaces the tally with an empty one. Callers should fetch it
    // each time, because a reference held overnight would be the old object.
    if (shop.day !== day) Object.assign(shop, { day, taken: {} });
    return shop.taken;
  }

  /** How many more the player can have today; `undefined` without a limit. */
  function remaining(player: Player, { id, once, allotment, stock }: ShopPrize) {
    // The first limit that is set decides: `once` for the player's lifetime, then `allotment` for
    // the player's day, then `stock` for everybody's day. A prize with both an allotment and a
    // stock is limited by the allotment alone.
    if (once) return 1 - (historyOf(player).taken[id] ?? 0);
    if (allotment) return allotment - (takenToday(player, world.now())[id] ?? 0);
    // Without a stock this gives undefined, and a stock of 0 gives 0, which means sold out. A
    // stock of 20 with 5 taken leaves 15.
    return stock && stock - (takenByAll()[id] ?? 0);
  }

  // A one-time prize disappears from the list once it has been taken, apart from the awaited
  // warhead. Others stay listed when they run out.
  const listedFor = (player: Player, prizes: ShopPrize[]) =>
    prizes.filter((prize) => !prize.once || remaining(player, prize) || isAwaitedByStorm(player, prize));

  /** The `exchangeTimes` that one exchange costs. Refuses a player who has none left. */
  function countCost(player: Player): Items {
    // The result is spread into a balance change, so an empty object means that the exchange is
    // free. Nothing is deducted here.
    if (switches[LIMIT_SWITCH] === 0) return {};
    if (!player.count('exchangeTimes')) throw new Refusal('兑换次数不足，参与游戏可获得兑换次数');
    return { exchangeTimes: -1 };
  }

  // `priceOf` turns the prize's price into a negative balance change, which is how the two callers
  // charge different currencies.
  function exchange(player: Player, prize: ShopPrize | undefined, priceOf: (price: number) => Items) {
    if (!prize) throw new Refusal('商品不存在');
    const { id, name, type, items, price, vipLevel = 0, cannonLevel = 0 } = prize;
    // Compared with 0 because undefined means no limit and has to pass.
    if (remaining(player, prize) === 0) throw new Refusal('当前商品库存不足，请您明天再来兑换！');
    if (player.vipLevel < vipLevel) throw new Refusal(`需要VIP${vipLevel}及以上用户才可兑换`);
    if (player.cannonLevel < cannonLevel) throw new Refusal(`解锁${cannonLevel}炮后才可兑换`);
    if (type === PRIZE_TYPES.cash) checkWeChat(player);
    // Prizes with `items` go straight into the player's balance and need no receiver. The others
    // are recorded for delivery below.
    const receiver = items ? undefined : receiverOf(player, prize);
    const isTrial = receiver && id === TRIAL_CREDIT_ID;
    // The trial credit is limited by phone number as well, so a second player with the same number
    // is refused.
    if (isTrial && shop.trialPhones.includes(receiver.phone))
      throw new Refusal('该手机号已领取过', PHONE_USED);
    // The storm's warhead costs no exchange, so a player with none left can still get it.
    const count = prize.corner === STORM_CORNER ? {} : countCost(player);

    // Everything that can refuse the exchange above has run by now. The tallies and records follow
    // this call, so if it throws, the prize doesn't count as taken.
    const changes = player.change({ ...items, ...priceOf(price), ...count });
    // Each tally is raised whichever limit the prize has. `GetPhChargeProgress`, for one, reads
    // the lifetime tally for prizes of any kind.
    for (const tally of [historyOf(player).taken, takenToday(player, world.now()), takenByAll()]) {
      tally[id] = (tally[id] ?? 0) + 1;
    }
    if (isTrial) shop.trialPhones.push(receiver.phone);
    if (receiver) recordPrize(server, player, { name, type, receiver });
    // Turns yuan into fen: a price of 5 is recorded as 500.
    if (type === PRIZE_TYPES.cash) recordWithdrawal(server, player, 'redPacket', price * 100);
    return changes;
  }

  return {
    userConfig: () => ({ duiHuanGuiZe: rules }),

    forPlayers: {
      GetPhChargeProgress(player) {
        // Both flags come from the lifetime tally, so they stay false on later days once a
        // matching prize has been taken.
        const { taken } = historyOf(player);
        return {
          fragmentNum: player.count('cardHF'),
          isFirst: !taken[GOAL_CREDIT_ID],
          isSumFirst: !synthesisPrizes.some(({ id }) => taken[id]),
        };
      },

      UpdateUserProp(player) {
        const history = historyOf(player);
        // Whole stakes become exchanges and the rest is kept for next time. With a stake of
        // 10,000, a `staked` of 25,000 gives 2 exchanges and leaves 5,000. The remainder must be
        // taken after the division, or the exchanges would be lost.
        player.change({ exchangeTimes: Math.floor(history.staked / exchangeTimes.stake) });
        history.staked %= exchangeTimes.stake;
        return { userProp: player.props };
      },

      // Prizes are filtered before they are paged, so hidden ones leave no gaps on a page.
      GetSynthesisList: (player, { page, pageSize }) =>
        pageOf(listedFor(player, synthesisPrizes), page, pageSize).map((prize) => ({
          awardsId: prize.id,
          fragmentId: propIds.cardHF,
          awardsName: prize.name,
          awardsImage: prize.picture,
          awardsType: prize.type,
          rmbAmount: prize.price,
          repoNum: remaining(player, prize),
          vipLevel: prize.vipLevel ?? 0,
          cannonLevel: prize.cannonLevel,
          // The client checks the balance itself, which may grow while the shop is open.
          composeState: true,
          cornerDesc: prize.corner,
          extParam: { needFishHandle: Boolean(prize.allotment) },
        })),

      GetExchangeList: (player, { page, pageSize }) => ({
        list: pageOf(listedFor(player, goldPrizes), page, pageSize).map((prize) => ({
          bizId: prize.id,
          name: prize.name,
          amount: prize.price,
          surplus: remaining(player, prize),
          vipLimit: prize.vipLevel ?? 0,
          cornerDesc: prize.corner,
          awardsList: [
            {
              awardsId: prize.id,
              awardsName: prize.name,
              awardsImage: prize.picture,
              awardsType: prize.type,
              remark: prize.allotment ? ALLOTMENT_FLAG : '',
            },
          ],
        })),
      }),

      GetCrystalList: (_, { page, pageSize }) =>
        pageOf(Object.entries(crystalPrizes), page, pageSize).map(([id, { item, count, crystals }]) => ({
          id: Number(id),
          normalExchange: `${propIds[item]},${count}`,
          crystalNum: crystals,
        })),

      GetExchangeInfo(player) {
        // Keeps only the prizes with an allotment, the ones that a player can run out of
        // individually each day.
        const rows = (prizes: ShopPrize[], type: number) =>
          prizes
            .filter(({ allotment }) => allotment)
            .map((prize) => ({ type, awardIds: prize.id, allotNum: remaining(player, prize) ?? 0 }));
        return {
          mark: true,
          list: [
            ...rows(synthesisPrizes, ALLOTMENT_TYPES.synthesis),
            ...rows(goldPrizes, ALLOTMENT_TYPES.gold),
          ],
        };
      },

      GetNewSynthesis(player, { awardsId }) {
        const prize = synthesisPrizes.find(({ id }) => id === awardsId);
        // The price is in yuan, so a prize of 5 yuan costs 50 `cardHF`.
        return exchange(player, prize, (yuan) => ({ cardHF: -yuan * PIECES_PER_YUAN }));
      },

      GetExchange(player, { productId }) {
        // Only the gold prizes require a bound account at this point.
        if (!player.account) throw new Refusal('您是游客状态，需要先绑定账号才能兑奖哦');
        const prize = goldPrizes.find(({ id }) => id === productId);
        return exchange(player, prize, (coins) => ({ coin: -coins }));
      },

      GetCrystalOut(player, { exchangeId }) {
        const prize = crystalPrizes[Number(exchangeId)];
        if (!prize) throw new Refusal('商品不存在');
        // `countCost` is evaluated before `change` is called, so a player without exchanges is
        // refused while the crystals are untouched. The prize, the crystals and the exchange then
        // change together.
        return player.change({
          [prize.item]: prize.count,
          magicCrystal: -prize.crystals,
          ...countCost(player),
        });
      },
    },
  };
}

/** A small cash prize goes to the account's own WeChat, without a receiver form. */
const receiverOf = (player: Player, { type, price }: ShopPrize) =>
  isSmallCash(type, price)
    ? { name: player.name, phone: player.account?.phone ?? '', address: '' }
    : receiverFor(player, type);

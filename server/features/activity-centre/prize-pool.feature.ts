import type { PoolInfo, PoolStandings } from '#src/features/activities/centre/endpoints.ts';
import { LotteryDropMsg } from '#src/room/messages/index.ts';
import { POOL_SHARE } from '#src/ui/items.ts';
import type { GameServer } from '../../game-server.ts';
import { dayOf, HOUR, type Round, roundOf } from '../../kit/days.ts';
import type { Feature } from '../../kit/feature.ts';
import { Leaderboard, type Standing } from '../../kit/leaderboard.ts';
import { type Player, periodicState } from '../../kit/player.ts';
import { Refusal } from '../../kit/refusal.ts';
import { ruleUrlOf } from '../../kit/rule-picture.ts';
import { draw, randomBetween } from '../../room/chance.ts';
import type { Seat } from '../../room/seat.ts';
import { prizePool } from '../../tables/activity-centre.ts';

/** The ranking is a weekly one, so a round is a week. */
const DAYS = 7;
/** The number of ranking rows in the response to opening tickets. */
const FIRST_PAGE = 10;
/** Milliseconds between two drops at a seat. A high-level cannon earns a ticket with every shot. */
const DROP_GAP = 30_000;
const NAME = '百万奖池';
const RULES = ruleUrlOf('prize-pool');
const { coinsPerTicket, seed, growthPerHour, stakeShare, points, topScore, shares, prizes } = prizePool;

const progressOf = periodicState('prizePool', DAYS, () => ({ staked: 0, opened: 0 }));

/** Adds a place's share of the pool to its award text. */
function withShare(row: Standing): Standing {
  const share = shares[row.rank - 1];
  return share ? { ...row, award: `${POOL_SHARE}:${share},${row.award}` } : row;
}

/** Shots earn tickets, tickets win points, and the best of the week share the pool. */
export default function prizePoolLottery(server: GameServer): Feature {
  const { events, world } = server;
  /** The coins fired by all players, by the start of the round. */
  const stakes = server.state('prizePool', (): Record<number, number> => ({}));

  function poolAt(time: number) {
    const { start } = roundOf(DAYS, time);
    return Math.floor(seed + ((time - start) / HOUR) * growthPerHour + (stakes[start] ?? 0) * stakeShare);
  }

  const board = new Leaderboard(server, 'prizePool', {
    topScore,
    prizes,
    mail: {
      title: NAME,
      period: 'week',
      bonusCoins: (rank, time) => Math.floor((poolAt(time) * (shares[rank - 1] ?? 0)) / 100),
    },
  });

  const announcements = new WeakMap<Seat, { quietUntil: number; tickets: number }>();

  /** Shows new tickets dropping at the seat. Those earned during the gap are shown with the next drop. */
  function announce(seat: Seat, tickets: number) {
    const last = announcements.get(seat) ?? { quietUntil: 0, tickets: 0 };
    last.tickets += tickets;
    if (world.now() < last.quietUntil) return;
    seat.send(LotteryDropMsg, { lotteryNum: last.tickets });
    announcements.set(seat, { quietUntil: world.now() + DROP_GAP, tickets: 0 });
  }

  events.on('shot', ({ player, seat, stake }) => {
    if (seat.table.isPearl) return;
    const { start } = roundOf(DAYS, world.now());
    stakes[start] = (stakes[start] ?? 0) + stake;
    const before = ticketsOf(player);
    progressOf(player, world.now()).staked += stake;
    const lotteryNum = ticketsOf(player) - before;
    if (lotteryNum) announce(seat, lotteryNum);
  });

  function ticketsOf(player: Player) {
    const { staked, opened } = progressOf(player, world.now());
    return Math.floor(staked / coinsPerTicket) - opened;
  }

  function openTicket() {
    const { from, to } = draw(world, points, ({ weight }) => weight);
    return randomBetween(world, from, to);
  }

  function standings(player: Player, page: unknown, count: unknown): PoolStandings {
    const ranking = board.ranking('week');
    const { rank, score, award } = withShare(ranking.own(player));
    return {
      rankAwardResponses: ranking.page(page, count).map(withShare),
      selfRank: rank,
      selfIntegral: score,
      award,
    };
  }

  const info = (player: Player, body: Record<string, unknown>, { start, end }: Round): PoolInfo => ({
    ...standings(player, body.pageNum, body.pageCount),
    convertLotteryAmount: coinsPerTicket,
    convertLotteryNum: 1,
    millionYuanUserAmount: progressOf(player, world.now()).staked,
    millionYuanLottery: ticketsOf(player),
    millionYuanAwardPool: poolAt(world.now()),
    rulesImg: RULES,
    date: `${dayOf(start)}~${dayOf(end - 1)}`,
  });

  return {
    activities: [
      {
        type: 9,
        name: NAME,
        days: DAYS,
        hasTab: true,
        order: 2,
        showStatus: 2,
        ruleUrl: RULES,
        canClaim: (player) => ticketsOf(player) > 0,
        info,
      },
    ],

    rules: {
      'prize-pool': [
        `捕鱼每消耗${coinsPerTicket}金币，获得1张奖券。`,
        '开启奖券可以获得积分，积分决定您本周的名次。',
        `前${shares.length}名按榜上的比例瓜分奖池中的金币。`,
        '每周一0:00结算，奖励通过邮件发放，未开启的奖券届时作废。',
      ],
    },

    forPlayers: {
      GetActivityRefreshPool: () => ({ awardPool: poolAt(world.now()) }),
      GetActivityMillionRfeshRank: (player, { pageNum, pageCount }) => standings(player, pageNum, pageCount),

      GetActivityMillionLotteryDraw(player, { param }) {
        const tickets = ticketsOf(player);
        if (tickets < 1) throw new Refusal('奖券不足，打鱼可获得奖券！');
        const count = param === undefined ? tickets : 1;
        let won = 0;
        for (let opened = 0; opened < count; opened++) won += openTicket();
        progressOf(player, world.now()).opened += count;
        board.add(player, won);
        return { ...standings(player, 1, FIRST_PAGE), convertIntegral: won, currLottery: tickets - count };
      },
    },
  };
}

/*
 * Turns the stakes of counted shots into merit on a weekly leaderboard and splits a coin pool
 * among the ranked players by their share of it. The pool is not stored: it is worked out on
 * demand from the time and the scores, for the client's requests as well as for the mailed bonus.
 */
import type { GameServer } from '../../game-server.ts';
import { roundOf } from '../../kit/days.ts';
import type { Feature } from '../../kit/feature.ts';
import { Leaderboard, type Ranking } from '../../kit/leaderboard.ts';
import { ruleUrlOf } from '../../kit/rule-picture.ts';
import { seaReward } from '../../tables/sea-events.ts';
import { countsForSeaEvents } from './counted-rooms.ts';

const NAME = '深海悬赏';
const DAYS = 7;

const totalOf = ({ rows }: Ranking) => rows.reduce((sum, { score }) => sum + score, 0);

/** A weekly ranking by merit, whose best players share a growing pool. */
export default function seaRewards(server: GameServer): Feature {
  const { world } = server;
  const board: Leaderboard = new Leaderboard(server, 'seaReward', {
    ...seaReward,
    mail: {
      title: NAME,
      period: 'week',
      bonusCoins(rank, time) {
        const ranking = board.ranking('week', time);
        // The share is measured against all rows of the ranking, not just the winners: with a pool
        // of 1,000 and 30 of 120 merit, the bonus is 250. Rounding down keeps the shares from
        // exceeding the pool.
        return Math.floor((poolAt(time) * ranking.rows[rank - 1]!.score) / totalOf(ranking));
      },
    },
  });

  function poolAt(time: number) {
    const seconds = (time - roundOf(DAYS, time).start) / 1000;
    // The given time picks the week for both the elapsed seconds and the scores, so an ended week
    // can still be worked out. Each point of merit adds one coin to the pool.
    const merit = server.players.all.reduce((sum, player) => sum + board.scoreOf(player, 'week', time), 0);
    return seaReward.basePool + Math.floor(seconds * seaReward.poolPerSecond) + merit;
  }

  server.events.on('shot', ({ player, seat: { table }, stake }) => {
    // Pearl stakes are left out because merit is priced in coins.
    if (countsForSeaEvents(table) && !table.isPearl) board.add(player, stake / seaReward.coinsPerMerit);
  });

  return {
    activities: [{ type: 24, name: NAME, days: DAYS, hasTab: false }],

    forPlayers: {
      GetSeaRewardInfo(player, { start, count }) {
        const round = roundOf(DAYS, world.now());
        const ranking = board.ranking('week');
        const own = ranking.own(player);
        return {
          startDateTime: round.start,
          endDateTime: round.end,
          rule: ruleUrlOf('sea-reward'),
          info: {
            pool: poolAt(world.now()),
            totalFlowWater: totalOf(ranking),
            myRank: own.rank,
            myFlowWater: own.score,
            myAward: own.award,
            rankAwards: ranking.page(start, count),
          },
        };
      },

      RefreshSeaRewardPool: () => ({ pool: poolAt(world.now()) }),
    },

    rules: {
      'sea-reward': [
        `开炮每消耗${seaReward.coinsPerMerit}金币获得1点功勋，首个渔场、北冥海域和竞技场不计入。`,
        '全服玩家获得的功勋越多，悬赏奖池越大。',
        `前${seaReward.prizes.at(-1)!.upTo}名获得名次奖励，并按功勋占比分得奖池中的金币。`,
        '每周一0:00结算，奖励通过邮件发放。',
      ],
    },
  };
}

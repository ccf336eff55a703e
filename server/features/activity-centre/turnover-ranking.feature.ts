import type { ActivityReplies } from '#src/framework/http/endpoints.ts';
import type { GameServer } from '../../game-server.ts';
import type { Feature } from '../../kit/feature.ts';
import { Leaderboard } from '../../kit/leaderboard.ts';
import { ruleUrlOf } from '../../kit/rule-picture.ts';
import { turnoverRanking } from '../../tables/activity-centre.ts';

const NAME = '流水争霸';

/** The weekly ranking of the coins fired. */
export default function turnover(server: GameServer): Feature {
  const board = new Leaderboard(server, 'turnover', {
    ...turnoverRanking,
    mail: { title: NAME, period: 'week' },
  });

  server.events.on('shot', ({ player, seat, stake }) => {
    if (!seat.table.isPearl) board.add(player, stake);
  });

  return {
    activities: [
      {
        type: 4,
        name: NAME,
        days: 7,
        hasTab: true,
        order: 6,
        ruleUrl: ruleUrlOf('turnover'),
        info(player, { pageNum, pageCount }): ActivityReplies[4] {
          const ranking = board.ranking('week');
          const { rank, score, award } = ranking.own(player);
          return {
            rankAwardResponses: ranking.page(pageNum, pageCount),
            selfRank: rank,
            selfAmount: score,
            award,
          };
        },
      },
    ],

    rules: {
      turnover: ['按本周开炮消耗的金币总数排名，消耗的珍珠不计入。', '每周一0:00结算，奖励通过邮件发放。'],
    },
  };
}

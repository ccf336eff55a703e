/*
 * Totals the coins players fire in the table's rooms on a weekly leaderboard and returns a
 * percentage of each total, with a minimum. Shots feed the board, its mail settings turn scores
 * into coins, and the activity page reads the same board through the same formula.
 */
import type { ActivityReplies } from '#src/framework/http/endpoints.ts';
import type { GameServer } from '../../game-server.ts';
import { dayOf, roundOf } from '../../kit/days.ts';
import type { Feature } from '../../kit/feature.ts';
import { Leaderboard } from '../../kit/leaderboard.ts';
import { itemsText } from '../../kit/player.ts';
import { seaRebate } from '../../tables/sea-events.ts';

const NAME = '深海返利';
const DAYS = 7;
const { rooms, percent, leastCoins, pearlWorth, topScore } = seaRebate;

const rebateOf = (score: number) => Math.max(leastCoins, Math.floor((score * percent) / 100));
/**
 * A score of 0 shows no award, as the formula alone would promise the minimum.
 */
const awardOf = (score: number) => (score ? itemsText({ coin: rebateOf(score) }) : '');

/** Mails back a part of the coins fired in a week. */
export default function rebate(server: GameServer): Feature {
  const board: Leaderboard = new Leaderboard(server, 'seaRebate', {
    topScore,
    prizes: [{ upTo: Number.POSITIVE_INFINITY, items: { coin: leastCoins } }],
    mail: {
      title: NAME,
      period: 'week',
      // The prize itself already holds leastCoins, so only the excess is added: at 5 percent with
      // a minimum of 100, a score of 10,000 gives a rebate of 500 and a bonus of 400.
      bonusCoins: (rank, time) => rebateOf(board.ranking('week', time).rows[rank - 1]!.score) - leastCoins,
    },
  });

  server.events.on('shot', ({ player, seat: { table }, stake }) => {
    if (rooms.includes(table.roomId)) board.add(player, table.isPearl ? stake * pearlWorth : stake);
  });

  return {
    activities: [
      {
        type: 25,
        name: NAME,
        days: DAYS,
        hasTab: false,
        info(player, { pageNum, pageCount }, round): ActivityReplies[25] {
          const standingsAt = (time: number) => {
            const { start, end } = roundOf(DAYS, time);
            const ranking = board.ranking('week', time);
            const own = ranking.own(player);
            return {
              rank: ranking.page(pageNum, pageCount).map((row) => ({ ...row, award: awardOf(row.score) })),
              date: `${dayOf(start)} 至 ${dayOf(end - 1)}`,
              selfRank: own.rank,
              selfScore: own.score,
              selfAward: awardOf(own.score),
            };
          };
          // One millisecond before this round's start lies in the previous round, which selects
          // both its dates and its ranking.
          return { ...standingsAt(server.world.now()), previous: standingsAt(round.start - 1) };
        },
      },
    ],
  };
}

/*
 * Serves the daily ranking of room 2, filled from catches by roomBoard. The reply joins a page of
 * rows with the player's own standing, whose prize is sent as JSON text.
 */
import type { Feature } from '../../feature.ts';
import type { GameServer } from '../../game-server.ts';
import { countsOf } from '../../player.ts';
import { roomBoard } from './room-board.ts';

export default function pokerRanking(server: GameServer): Feature {
  const { board, activities } = roomBoard(server, 2, 15, '扑克积分榜');
  return {
    activities,
    forPlayers: {
      GetTodayRankList(player, { page, count }) {
        const ranking = board.ranking();
        const { rank, score } = ranking.own(player);
        const award = JSON.stringify(countsOf(ranking.prizeOf(rank)));
        return { rank: ranking.page(page, count), idx: rank, points: score, award };
      },
    },
  };
}

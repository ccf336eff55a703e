/*
 * Serves the daily ranking of room 5, filled from catches by roomBoard. Rows are mapped to the
 * field names of this reply and get the prize of their rank, while the player's own award is
 * passed on as the ranking gives it.
 */
import type { Feature } from '../../feature.ts';
import type { GameServer } from '../../game-server.ts';
import { countsOf } from '../../player.ts';
import { roomBoard } from './room-board.ts';

export default function stoneRanking(server: GameServer): Feature {
  const { board, activities } = roomBoard(server, 5, 17, '原石积分榜');
  return {
    activities,
    forPlayers: {
      GetBoxTodayRank(player, { page, count }) {
        const ranking = board.ranking();
        const own = ranking.own(player);
        const rows = ranking.page(page, count).map(({ rank, userId, userName, score }) => ({
          index: rank,
          userId,
          nickName: userName,
          integral: score,
          propInfos: countsOf(ranking.prizeOf(rank)),
        }));
        return { rank: rows, idx: own.rank, integral: own.score, award: own.award };
      },
    },
  };
}

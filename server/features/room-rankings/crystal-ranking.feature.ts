/*
 * Serves the daily ranking of room 3, whose points roomBoard collects from catches. The handler
 * takes the player's own standing and the first page from one ranking object, and adds to each row
 * the prize of its rank.
 */
import type { Feature } from '../../feature.ts';
import type { GameServer } from '../../game-server.ts';
import { countsOf } from '../../player.ts';
import { roomBoard } from './room-board.ts';

/** The ranking has a single page. */
const ROWS = 50;

export default function crystalRanking(server: GameServer): Feature {
  const { board, activities } = roomBoard(server, 3, 16, '魔晶猎人榜');
  return {
    activities,
    forPlayers: {
      GetCrystalRank(player) {
        const ranking = board.ranking();
        const { rank, score } = ranking.own(player);
        const rows = ranking
          .page(1, ROWS)
          .map((row) => ({ ...row, propInfoList: countsOf(ranking.prizeOf(row.rank)) }));
        return { rankAwardResponses: rows, selfRank: rank, selfCrystal: score };
      },
    },
  };
}

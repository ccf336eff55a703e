/*
 * Serves the ranking of room 6. Catches feed the board through roomBoard, and the type in the
 * request selects the period that is shown.
 */
import type { Feature } from '../../feature.ts';
import type { GameServer } from '../../game-server.ts';
import { periodOfType } from '../../leaderboard.ts';
import { roomBoard } from './room-board.ts';

export default function pirateRanking(server: GameServer): Feature {
  const { board, activities } = roomBoard(server, 6, 18, '海盗积分榜');
  return {
    activities,
    forPlayers: {
      GetPirateRank: (player, { pageIdx, pageNum, type }) =>
        board.ranking(periodOfType(type)).reply(player, pageIdx, pageNum),
    },
  };
}

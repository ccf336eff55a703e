import type { Activity } from '../../activity.ts';
import type { GameServer } from '../../game-server.ts';
import { Leaderboard } from '../../leaderboard.ts';
import { roomRankings } from '../../tables/room-rankings.ts';

/** The daily ranking of the coins won in a room, and its tab in the activity centre. */
export function roomBoard(server: GameServer, roomId: number, type: number, name: string) {
  const { topScore, prizes, coinsPerPoint } = roomRankings;
  const board = new Leaderboard(server, `room-${roomId}`, {
    topScore,
    prizes,
    mail: { title: name, period: 'today' },
  });
  server.events.on('catch', ({ player, seat, coins }) => {
    if (seat.table.roomId === roomId) board.add(player, coins / coinsPerPoint);
  });
  const activities: Activity[] = [{ type, name, days: 1, hasTab: true }];
  return { board, activities };
}

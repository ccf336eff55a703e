import { fishKinds, isFishKind } from '#src/room/fish/kinds.ts';
import type { GameServer } from '../game-server.ts';
import type { Feature } from '../kit/feature.ts';
import { luck } from '../tables/catches.ts';
import { fishValues } from '../tables/fish.ts';
import { rooms } from '../tables/rooms.ts';

/** The fish table shows the lowest and the highest payout of a ladder in place of the average. */
function remarkOf(name: string, score: number) {
  if (!isFishKind(name) || !fishKinds[name].ladder) return {};
  const payouts = luck.map(({ factor }) => factor * score);
  return { remark: `${Math.min(...payouts)}-${Math.max(...payouts)}` };
}

export const ROOM_SOCKET = '/ws/room';

export const fishConfig = Object.entries(fishValues).map(([name, score]) => ({
  name,
  score,
  ...remarkOf(name, score),
}));

/** What the lobby needs to know about the rooms before a player enters one. */
export default function entrances(server: GameServer): Feature {
  return {
    forPlayers: {
      GetWebSocketUrl: () => ({ ws: ROOM_SOCKET }),
      GetFishConfig: () => ({ fish: fishConfig }),

      GetSelectRoomConfig: () => ({
        ws: ROOM_SOCKET,
        room: Object.entries(rooms).flatMap(([roomId, { tables = 0 }]) =>
          Array.from({ length: tables }, (_, index) => ({
            id: index + 1,
            roomConfigId: Number(roomId),
            user: server.rooms.seated(Number(roomId), index + 1),
          })),
        ),
      }),

      // No match is being advertised.
      FightRoomMessage: () => ({}),
    },
  };
}

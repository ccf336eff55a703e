import type { Feature } from '../feature.ts';
import type { GameServer } from '../game-server.ts';
import { fishValues } from '../tables/fish.ts';
import { rooms } from '../tables/rooms.ts';

export const ROOM_SOCKET = '/ws/room';

const fish = Object.entries(fishValues).map(([name, score]) => ({ name, score }));

/** What the lobby needs to know about the rooms before a player enters one. */
export default function entrances(server: GameServer): Feature {
  return {
    forPlayers: {
      GetWebSocketUrl: () => ({ ws: ROOM_SOCKET }),
      GetFishConfig: () => ({ fish }),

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

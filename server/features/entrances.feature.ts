import type { Feature } from '../feature.ts';
import type { GameServer } from '../game-server.ts';
import { Refusal } from '../refusal.ts';
import { fishValues } from '../tables/fish.ts';
import { pots } from '../tables/pots.ts';
import { rooms } from '../tables/rooms.ts';

export const ROOM_SOCKET = '/ws/room';
const POT_STEP = 20_000;
const ROOM_POT = 3;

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

      /** The pots grow by the clock, as if many were playing here. */
      GetPoolInfo(_, { roomId }) {
        const pot = pots[Number(roomId)];
        // The lobby checks for exactly this text.
        if (!pot) throw new Refusal('当前房间没有奖池');
        const steps = (pot.end - pot.start) / pot.growth;
        const pool = pot.start + pot.growth * ((server.world.now() / POT_STEP) % steps);
        return { type: ROOM_POT, pool: Math.floor(pool) };
      },

      // No match is being advertised.
      FightRoomMessage: () => ({}),
    },
  };
}

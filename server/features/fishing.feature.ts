/*
 * Seats players at tables and ties their sockets to those seats. Entering a room reuses the
 * player's current seat if room and table match, and otherwise passes the entry checks before
 * taking a new one. Entering and reconnecting both end in `welcome`, which waits for the table's
 * full second. Logging out closes the connection and gives up the seat.
 */
import { EnterRoomMsg, ExitRoomMsg, HeartBeatMsg, ReconnectMsg } from '#src/room/messages/index.ts';
import type { GameServer } from '../game-server.ts';
import { timestampOf } from '../kit/days.ts';
import type { Feature } from '../kit/feature.ts';
import type { Player } from '../kit/player.ts';
import { Refusal, TOO_LOW_CANNON, TOO_LOW_VIP } from '../kit/refusal.ts';
import { byId, Connection, type Handler, on } from '../room/connection.ts';
import { diceHandlers } from '../room/dice.ts';
import { senderOf } from '../room/login.ts';
import { propHandlers } from '../room/props.ts';
import { robotHandlers } from '../room/robots.ts';
import type { Seat } from '../room/seat.ts';
import { setLevel, shootingHandlers } from '../room/shooting.ts';
import { weaponHandlers } from '../room/weapons.ts';
import { rooms } from '../tables/rooms.ts';

const NO_SUCH_ROOM = 3;
const TOO_FEW_COINS = 4;
const NOT_SEATED = 9;

function checkEntry(player: Player, roomId: number, number: number) {
  const room = rooms[roomId];
  // A room without tables accepts any number. The range test is negated as a whole so that a
  // missing number, for which every comparison is false, is refused too. With 4 tables, 1 to 4
  // pass and 0 or 5 do not.
  if (!room || (room.tables && !(number > 0 && number <= room.tables))) throw new Refusal(NO_SUCH_ROOM);
  if (player.cannonLevel < room.levels[0]) throw new Refusal(TOO_LOW_CANNON);
  if (player.vipLevel < (room.vip ?? 0)) throw new Refusal(TOO_LOW_VIP);
  if (player.coins < (room.coins ?? 0)) throw new Refusal(TOO_FEW_COINS);
}

/** The rooms in which the players fish. */
export default function fishing(server: GameServer): Feature {
  const { events, players, world } = server;
  const { plugins } = server.rooms;

  /** Connects the seat and sends the table's state. */
  function welcome(connection: Connection, seat: Seat, message: typeof EnterRoomMsg | typeof ReconnectMsg) {
    const { table } = seat;
    table.atFullSecond(() => {
      // The player may have left in the meantime.
      if (!connection.isOpen || !table.seats.has(seat)) return;
      seat.connect(connection);
      // The reply has the type of the request, so one function serves both entering and
      // reconnecting. `seatReady` follows only after the table's state has been sent.
      connection.send(message, table.describe(seat));
      events.emit('seatReady', { player: seat.player, seat });
    });
  }

  const connectionHandlers: Handler<Connection>[] = [
    on(EnterRoomMsg, (connection, { accessToken, enterRoomId, cannonLevel, selectRoomId }) => {
      const player = senderOf(players, accessToken);
      // Rooms without tables use 0 whatever the client sent, so that the comparison with the
      // seat's table number below still matches.
      const number = rooms[enterRoomId]?.tables ? selectRoomId : 0;
      let seat = server.rooms.seatOf(player);
      if (seat?.table.roomId === enterRoomId && seat.table.number === number) {
        // The client has rebuilt the room and has forgotten any running prop.
        seat.prop = undefined;
        setLevel(seat, cannonLevel);
      } else {
        // All checks, and the search for a table, come before `leave`. A player who is refused
        // thus keeps the old seat.
        checkEntry(player, enterRoomId, number);
        for (const plugin of plugins) plugin.checkEntry?.(player, enterRoomId);
        const table = server.rooms.findTable(enterRoomId, number);
        seat?.leave();
        seat = table.join(player, cannonLevel);
        seat.reserve();
      }
      welcome(connection, seat, EnterRoomMsg);
    }),

    on(ReconnectMsg, (connection, { accessToken }) => {
      const seat = server.rooms.seatOf(senderOf(players, accessToken));
      if (!seat) throw new Refusal(NOT_SEATED);
      welcome(connection, seat, ReconnectMsg);
    }),

    on(HeartBeatMsg, (connection) => connection.send(HeartBeatMsg, { timestamp: timestampOf(world.now()) })),

    on(ExitRoomMsg, (connection) => {
      // A connection without a seat gets the same answer, so repeating the exit does no harm.
      connection.seat?.leave();
      connection.send(ExitRoomMsg, { code: 0 });
    }),
  ];

  events.on('loggedOut', ({ player }) => {
    const seat = server.rooms.seatOf(player);
    seat?.connection?.close();
    seat?.leave();
  });

  return {
    room: {
      connectionHandlers,
      handlers: [...shootingHandlers, ...propHandlers, ...weaponHandlers, ...diceHandlers, ...robotHandlers],
    },

    sockets: {
      '/ws/room': (client) => {
        // Collected when a client connects, not when the feature is created, so the lists reflect
        // the plugins present at that moment.
        const forAnyone = byId(plugins.flatMap((plugin) => plugin.connectionHandlers ?? []));
        const forSeats = byId(plugins.flatMap((plugin) => plugin.handlers ?? []));
        new Connection(world, client, forAnyone, forSeats);
      },
    },
  };
}

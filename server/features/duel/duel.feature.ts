/*
 * Seats players at duel tables over a socket and answers requests for the duel's history. A
 * message is matched to a seat by the connection it came from, and the seat's table then takes the
 * bet or broadcasts the change. One `Rounds` object is shared by the tables, the scripted bettors
 * and the history, so everybody plays the same round. A timer fires about once a second to drop
 * closed connections, settle the stakes and place scripted bets. It stops when there is nothing to
 * do, so `enter` has to start it again.
 */
import { DuelConstant } from '#src/features/duel/constants.ts';
import {
  DuelBetMsg,
  DuelCannonLevelMsg,
  DuelEnterRoomMsg,
  DuelInfoMsg,
  DuelResultMsg,
  WorldPlayersMsg,
} from '#src/features/duel/messages.ts';
import type { AnyMessage, Received } from '#src/framework/wire/message.ts';
import { EnterRoomMsg, HeartBeatMsg } from '#src/room/messages/index.ts';
import type { GameServer } from '../../game-server.ts';
import { timestampOf } from '../../kit/days.ts';
import type { Feature } from '../../kit/feature.ts';
import { pageOf } from '../../kit/leaderboard.ts';
import type { Player } from '../../kit/player.ts';
import { Refusal, TOO_LOW_CANNON } from '../../kit/refusal.ts';
import { byId, Connection, on } from '../../room/connection.ts';
import { NOT_LOGGED_IN } from '../../room/login.ts';
import { duel, duelBets } from '../../tables/duel.ts';
import { Rounds } from './rounds.ts';
import { ScriptedBettors } from './scripted-bettors.ts';
import { type DuelSeat, DuelTable, PLACES } from './table.ts';

const DUEL_SOCKET = '/ws/duel';
const WRONG_LEVEL = 11;

/** The duel: its tables on a socket of their own, and its histories. */
export default function abyssDuel(server: GameServer): Feature {
  const { world, players } = server;
  const rounds = new Rounds(server);
  const scripted = new ScriptedBettors(world, rounds);
  const tables = new Set<DuelTable>();
  // Built afresh on each call, so a loop over the result can remove seats. It includes the
  // scripted bettors, whose `connection` is undefined.
  const allSeats = () => [...tables].flatMap(({ seats }) => [...seats]);
  const seatOf = (id: number) => allSeats().find(({ player }) => player.id === id);
  let isTicking = false;

  // Scripted winners are found by their seat. One who has given it up before the round is settled
  // is no longer found, and nothing is paid.
  rounds.payScripted = (id, coin) => seatOf(id)?.player.change({ coin });
  server.events.on('loggedOut', ({ player }) => seatOf(player.id)?.connection?.close());
  // Stakes loaded from the saved state may still be open, so the clock can be needed before
  // anybody enters.
  keepTicking();

  /** The clock runs while somebody is seated or a stake is unsettled. */
  function keepTicking() {
    // `isTicking` keeps a second timer from starting when several players enter within one second.
    if (isTicking || !(tables.size || rounds.hasOpenStakes)) return;
    isTicking = true;
    // Waits for the next full second: at 12,300 ms the delay is 700 ms, at exactly 12,000 ms it is
    // 1000 ms.
    world.after(1000 - (world.now() % 1000), () => {
      isTicking = false;
      // The comparison with `false` spares scripted bettors, for whom the expression is undefined.
      for (const seat of allSeats()) if (seat.connection?.isOpen === false) leave(seat);
      rounds.settle();
      if (tables.size) scripted.tick(tables);
      keepTicking();
    });
  }

  function leave(seat: DuelSeat) {
    seat.table.leave(seat);
    // `people` leaves out scripted bettors, so a table where only they remain is dropped.
    if (!seat.table.people.length) tables.delete(seat.table);
  }

  function sitDown(player: Player, connection: Connection) {
    // A table with one person and three scripted bettors counts as open; `join` then removes a
    // bettor to make room.
    const open = [...tables].find(({ people }) => people.length < PLACES.length);
    if (open) return open.join(player, connection);
    const table = new DuelTable(rounds);
    const seat = table.join(player, connection);
    // The new table isn't in `tables` yet, so the ids passed on are those seated at the other
    // tables.
    scripted.fill(
      table,
      allSeats().map((each) => each.player.id),
    );
    tables.add(table);
    return seat;
  }

  function enter(connection: Connection, token: string) {
    const player = players.byToken(token);
    // Only `EnterRoomMsg` has an error code, so the duel's client listens to that message too.
    if (!player) return connection.send(EnterRoomMsg, { code: NOT_LOGGED_IN });
    if (player.cannonLevel < duel.minCannonLevel)
      return connection.send(EnterRoomMsg, { code: TOO_LOW_CANNON });
    // A connection can enter again with another player's token. The first player's seat is given
    // up, so that one connection never holds two seats.
    const earlier = allSeats().find((seat) => seat.connection === connection);
    if (earlier && earlier.player !== player) leave(earlier);
    // A player who is still seated keeps the place and bet size, and only the connection is
    // exchanged. The old one is dismissed before it is overwritten, while the seat still refers to
    // it.
    const seat = seatOf(player.id) ?? sitDown(player, connection);
    if (seat.connection !== connection) seat.connection?.dismiss();
    seat.connection = connection;
    // Comes after the new connection is set, because the broadcast is also the newcomer's own
    // answer.
    seat.table.announce(player);
    keepTicking();
  }

  /** Declares the handler of a message that is ignored unless its sender is seated. */
  const onSeat = <M extends AnyMessage>(
    message: M,
    handle: (seat: DuelSeat, fields: Received<M['send']>) => void,
  ) =>
    on(message, (connection: Connection, fields) => {
      // Looked up for each message, so a connection that has been replaced finds no seat and its
      // messages are ignored.
      const seat = allSeats().find((each) => each.connection === connection);
      if (seat) handle(seat, fields);
    });

  const handlers = byId<Connection>([
    on(HeartBeatMsg, (connection) => connection.send(HeartBeatMsg, { timestamp: timestampOf(world.now()) })),
    on(DuelEnterRoomMsg, (connection, { accessToken }) => enter(connection, accessToken)),
    onSeat(DuelBetMsg, (seat, { betId, betCoins }) => seat.table.bet(seat, betId, betCoins)),
    onSeat(DuelInfoMsg, ({ table, player, connection }) =>
      connection?.send(DuelInfoMsg, table.describeRound(player)),
    ),

    onSeat(DuelCannonLevelMsg, (seat, { level }) => {
      // `bet` accepts only stakes equal to the seat's level, so checking the level here also
      // limits the size of bets.
      if (!DuelConstant.DUEL_CANNON_LEVEL.some((each) => each === level)) throw new Refusal(WRONG_LEVEL);
      seat.level = level;
      seat.table.send(DuelCannonLevelMsg, { place: seat.place, level });
    }),

    onSeat(DuelResultMsg, ({ table, connection }, { roundNum }) => {
      // This settles the round first, so the `coins` read below already include the gains.
      const round = rounds.resultOf(roundNum);
      if (!round) return;
      const [result, weaponRed, weaponBlue] = round.won;
      const awardPlayers = [...table.seats].map(({ place, player: { id, coins } }) => ({
        id,
        place,
        gainCoins: round.gains[id] ?? 0,
        coins,
      }));
      connection?.send(DuelResultMsg, { result, weaponRed, weaponBlue, awardPlayers });
    }),

    onSeat(WorldPlayersMsg, ({ connection }) => {
      const seated = allSeats().map(({ player }) => player);
      // Crowd members who have a seat are left out, or they would be listed twice.
      const everybody = [...seated, ...scripted.crowd.filter(({ id }) => !seatOf(id))].sort(
        (a, b) => b.coins - a.coins,
      );
      connection?.send(WorldPlayersMsg, {
        data: everybody.map(({ name, head, coins }) => `${name},${head},${coins}`),
      });
    }),
  ]);

  return {
    baseConfig: { abyssDuelPlayConfigs: duelBets.map(({ chance, ...entry }) => entry) },
    userConfig: () => ({ abyssScore: String(duel.minCannonLevel) }),
    sockets: { [DUEL_SOCKET]: (client) => new Connection(world, client, handlers, new Map()) },

    forPlayers: {
      GetAbyssWebSocketUrl: () => ({ ws: DUEL_SOCKET }),

      GetAbyssHistoryInfo() {
        const { history } = rounds;
        // Counts the rounds since each bet last won. The history has the newest round first, so a
        // bet that won in the latest round gets 0 and one that last won two rounds earlier gets 2.
        // A bet that is not found gets the length of the history.
        const missed = duelBets.map(({ id }) => {
          const age = history.findIndex((round) =>
            [round.playConfigA, round.playConfigB, round.playConfigC].includes(id),
          );
          return age < 0 ? history.length : age;
        });
        return { abyssDuelGameConfigs: history, missedValue: [0, ...missed] };
      },

      GetDuelSelfFigthHistory: (player, { page, count }) =>
        pageOf(rounds.historyOf(player), page, count).map(({ betIds, ...record }) => record),
      // An unknown issue gives an empty list.
      GetDuelSelfFigthDetail: (player, { issue }) =>
        rounds.historyOf(player).find((round) => round.issue === issue)?.betIds ?? [],
    },
  };
}

import { DuelConstant } from '#src/features/duel/constants.ts';
import { DuelBetMsg, DuelEnterRoomMsg, DuelUserQuitMsg } from '#src/features/duel/messages.ts';
import type { AnyMessage, Sent } from '#src/framework/wire/message.ts';
import type { Player } from '../../kit/player.ts';
import { Refusal } from '../../kit/refusal.ts';
import type { Connection } from '../../room/connection.ts';
import { duel, duelBets } from '../../tables/duel.ts';
import { type Rounds, roundNumOf, sumOf } from './rounds.ts';

export const PLACES = [0, 1, 2, 3];
const LIMIT_REACHED = 101;

export interface DuelSeat {
  table: DuelTable;
  place: number;
  player: Player;
  /** The bet size. */
  level: number;
  /** Absent for a scripted bettor. */
  connection?: Connection | undefined;
}

/** Four seats. All tables bet on the same round. */
export class DuelTable {
  readonly seats = new Set<DuelSeat>();

  constructor(private readonly rounds: Rounds) {}

  get people() {
    return [...this.seats].filter(({ connection }) => connection);
  }

  send<M extends AnyMessage>(message: M, values: Sent<M['receive']>) {
    for (const { connection } of this.seats) connection?.send(message, values);
  }

  /** Seats a player. At a full table a scripted bettor gives up their seat. */
  join(player: Player, connection?: Connection): DuelSeat {
    const seats = [...this.seats];
    const free = PLACES.find((place) => seats.every((seat) => seat.place !== place));
    if (free === undefined) {
      this.seats.delete(seats.find((seat) => !seat.connection)!);
      return this.join(player, connection);
    }
    const seat = { table: this, place: free, player, level: DuelConstant.DUEL_CANNON_LEVEL[0], connection };
    this.seats.add(seat);
    return seat;
  }

  leave(seat: DuelSeat) {
    this.seats.delete(seat);
    this.send(DuelUserQuitMsg, { place: seat.place });
  }

  /** The round as one player sees it. */
  describeRound({ id }: Player) {
    const { rounds } = this;
    return {
      roundNum: roundNumOf(rounds.index),
      remainTimeSec: rounds.secondsLeft,
      lastMatchInfo: rounds.history
        .slice(0, duel.history.panel)
        .map(({ issue, playConfigA }) => ({ roundNum: issue, result: playConfigA })),
      betInfos: duelBets.map((bet) => rounds.totalsOf(id, bet.id)),
    };
  }

  /** Broadcasts that a player has entered. */
  announce(newcomer: Player) {
    const round = this.describeRound(newcomer);
    const roomPlayers = [...this.seats].map(({ place, level, player }) => {
      const { id, coins, vipLevel, name, cannonLevel } = player;
      return { place, id, level, coins, jewels: player.count('jewel'), vipLevel, name, cannonLevel };
    });
    this.send(DuelEnterRoomMsg, {
      ...round,
      roomPlayers,
      enterUserId: newcomer.id,
      commonSkinId: duel.skinId,
    });
  }

  /** Takes a bet. An invalid one is ignored; one that the player can't afford is refused. */
  bet({ player, place, level }: DuelSeat, betId: number, coins: number) {
    const { rounds } = this;
    if (!duelBets.some(({ id }) => id === betId)) return;
    // An honest client can be just too late, or bet before its level change is confirmed.
    if (!rounds.isBetting || coins !== level) return;
    if (sumOf(rounds.stakesOf(player.id)) + coins > duel.roundLimit) throw new Refusal(LIMIT_REACHED);
    player.change({ coin: -coins });
    rounds.addStake(betId, coins, player.id);
    this.send(DuelBetMsg, {
      userId: player.id,
      place,
      coins: player.coins,
      ...rounds.totalsOf(player.id, betId),
    });
  }
}

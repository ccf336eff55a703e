/*
 * Computes a room's pot from the clock and lets single players win parts of it. Nothing ticks the
 * pot: each read derives its size from the world's time, less the coins paid in the current round,
 * which are kept in server state. onShot counts a player's shots until an opening is due, pays a
 * multiple of their average stake out of the pot, stores the opening and tells the seat. The
 * record mixes these stored openings with others worked out from the time.
 */
import type { PotOpening } from '#src/features/room-events/room-pots/endpoints.ts';
import { RoomPoolOpenMsg } from '#src/room/messages/index.ts';
import type { GameServer } from '../../game-server.ts';
import { MINUTE } from '../../kit/days.ts';
import { playerState } from '../../kit/player.ts';
import { seededPlayers, seededShare } from '../../kit/seeded-players.ts';
import { draw, randomBetween } from '../../room/chance.ts';
import type { Seat } from '../../room/seat.ts';
import { potOpening, roomPots } from '../../tables/pots.ts';
import { rooms } from '../../tables/rooms.ts';

const GROWTH_STEP = 20_000;

type TimedOpening = PotOpening & { time: number };

/** The shots towards a player's next opening, in any of the pots' rooms. */
const progressOf = playerState('roomPots', () => ({ shots: 0, fired: 0, dueAt: 0 }));

/** The pot of one room. It grows over time, as if many were playing, minus what real players have won. */
export class RoomPot {
  private readonly state;

  constructor(
    private readonly server: GameServer,
    private readonly roomId: number,
  ) {
    this.state = server.state(`roomPot-${roomId}`, () => ({
      round: 0,
      paid: 0,
      openings: [] as TimedOpening[],
    }));
  }

  /**
   * The pot climbs from start to end, then begins a new round. With start 1000, end 5000 and
   * growth 40, a round takes 100 steps; after 250 steps rounds is 2.5, so the pot is 1000 + 2000 =
   * 3000, less what was paid. It doesn't fall below start.
   */
  get pool() {
    const { start, growth, end } = roomPots[this.roomId]!;
    const rounds = ((this.server.world.now() / GROWTH_STEP) * growth) / (end - start);
    const round = Math.floor(rounds);
    // Reading the pot is what notices a new round and forgets the coins paid in the old one.
    if (round !== this.state.round) Object.assign(this.state, { round, paid: 0 });
    return start + Math.max(0, Math.floor((rounds - round) * (end - start)) - this.state.paid);
  }

  /** The latest openings, of real and of made-up players. */
  get record(): PotOpening[] {
    const { recordsKept, othersEvery } = potOpening;
    const latest = Math.floor(this.server.world.now() / (othersEvery * MINUTE));
    // Each turn number stands for one made-up opening, so counting back from the latest turn gives
    // enough of them to fill the list even without real ones.
    const others = Array.from({ length: recordsKept }, (_, age) => this.madeUpOpening(latest - age));
    return [...this.state.openings, ...others]
      .sort((a, b) => b.time - a.time)
      .slice(0, recordsKept)
      .map(({ time, ...opening }) => opening);
  }

  onShot(seat: Seat, stake: number) {
    const { player } = seat;
    const { world } = this.server;
    const progress = progressOf(player);
    progress.fired += stake;
    // dueAt is 0 until the first opening, which therefore comes after firstAfter shots and uses
    // firstOdds below.
    if (++progress.shots < (progress.dueAt || potOpening.firstAfter)) return;

    const averageStake = Math.round(progress.fired / progress.shots);
    const drawn = progress.dueAt
      ? draw(world, potOpening.odds, ({ chance }) => chance).odds
      : potOpening.firstOdds;
    // The cap keeps the gain within the pot: with 1050 coins in it, an average stake of 100 and
    // drawn odds of 20, the odds become 10 and the gain 1000. Reading the pool here also starts a
    // due round before the gain is added to paid.
    const odds = Math.min(drawn, Math.floor(this.pool / averageStake));
    const gainCoins = odds * averageStake;
    const [fewest, most] = potOpening.every;
    seat.earn(gainCoins);
    Object.assign(progress, {
      shots: 0,
      fired: 0,
      dueAt: randomBetween(world, fewest, most - 1),
    });

    const { state } = this;
    const opening = {
      drawUserName: player.name,
      extension: String(odds),
      poolAwardCoin: gainCoins,
      time: world.now(),
    };
    state.paid += gainCoins;
    state.openings = [opening, ...state.openings].slice(0, potOpening.recordsKept);
    seat.send(RoomPoolOpenMsg, {
      gainCoins,
      odds,
      coins: seat.coins,
      guide: !player.preferences.ROOM_POT_GUIDE,
    });
  }

  private madeUpOpening(turn: number): TimedOpening {
    // The player, odds and stake are derived from the turn and the room, so these openings need no
    // storage.
    const player = seededPlayers[(turn * 37 + this.roomId * 11) % seededPlayers.length]!;
    // The fourth root moves shares towards 1, and so towards the end of the odds list. With ten
    // entries, a share of 0.0625 gives luck 0.5 and index 4.
    const luck = seededShare(`pot ${turn}`, player) ** 0.25;
    const { odds } = potOpening.odds[Math.ceil(luck * potOpening.odds.length) - 1]!;
    const stake = rooms[this.roomId]!.levels[turn % 2]!;
    return {
      drawUserName: player.name,
      extension: String(odds),
      poolAwardCoin: odds * stake,
      time: turn * potOpening.othersEvery * MINUTE,
    };
  }
}

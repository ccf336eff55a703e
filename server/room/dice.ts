import { DiceAwardMsg, DiceGuessMsg } from '#src/room/messages/index.ts';
import { MAX_TOTAL } from '../player.ts';
import { on } from './connection.ts';
import type { Seat } from './seat.ts';

const TURNS = 8;
/** Milliseconds for which the game waits for its player. */
const TIMEOUT = 60_000;

/** The double-or-nothing game that a dice fish starts. */
export class DiceGame {
  private turn = 0;
  private stopWaiting = () => {};

  constructor(
    private readonly seat: Seat,
    private prize: number,
  ) {
    this.wait();
  }

  private wait() {
    this.stopWaiting();
    this.stopWaiting = this.seat.table.world.after(TIMEOUT, () => this.pay());
  }

  /** Throws the dice. The client shows a face that fits the player's guess and the result. */
  guess() {
    if (this.turn === TURNS) return;
    this.turn++;
    const hasWon = this.seat.table.world.random() < 0.5;
    this.prize = hasWon ? Math.min(2 * this.prize, MAX_TOTAL) : 0;
    this.seat.send(DiceGuessMsg, { coins: this.prize });
    if (hasWon) this.wait();
    else this.end();
  }

  pay() {
    const { player, place, table } = this.seat;
    this.end();
    this.seat.earn(this.prize);
    table.send(DiceAwardMsg, {
      gainCoins: this.prize,
      coins: this.seat.coins,
      place,
      userId: player.id,
    });
  }

  private end() {
    this.stopWaiting();
    this.seat.dice = undefined;
  }
}

export const diceHandlers = [
  on(DiceGuessMsg, ({ dice }: Seat) => dice?.guess()),
  on(DiceAwardMsg, ({ dice }: Seat) => dice?.pay()),
];

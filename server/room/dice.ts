import { DiceAwardMsg, DiceGuessMsg } from '#src/room/messages/index.ts';
import { MAX_TOTAL } from '../kit/player.ts';
import { on } from './connection.ts';
import type { Seat } from './seat.ts';

const TURNS = 8;
/** Milliseconds for which the game waits for its player. The client leaves the room after five idle minutes. */
const TIMEOUT = 240_000;
/** Milliseconds for which the client shows a lost guess. Meanwhile another dice fish starts no game, and pays at once. */
const LOSS_SHOW = 3500;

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

  private wait(milliseconds = TIMEOUT) {
    this.stopWaiting();
    this.stopWaiting = this.seat.table.world.after(milliseconds, () => this.pay());
  }

  /** Throws the dice. The client shows a face that fits the player's guess and the result. */
  guess() {
    if (this.turn === TURNS || !this.prize) return;
    this.turn++;
    const hasWon = this.seat.table.world.random() < 0.5;
    this.prize = hasWon ? Math.min(2 * this.prize, MAX_TOTAL) : 0;
    this.seat.send(DiceGuessMsg, { coins: this.prize });
    this.wait(hasWon ? TIMEOUT : LOSS_SHOW);
  }

  pay() {
    const { player, place, table } = this.seat;
    this.stopWaiting();
    this.seat.dice = undefined;
    if (!this.prize) return;
    this.seat.earn(this.prize);
    table.send(DiceAwardMsg, {
      gainCoins: this.prize,
      coins: this.seat.coins,
      place,
      userId: player.id,
    });
  }
}

export const diceHandlers = [
  on(DiceGuessMsg, ({ dice }: Seat) => dice?.guess()),
  on(DiceAwardMsg, ({ dice }: Seat) => dice?.pay()),
];

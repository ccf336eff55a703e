import type { FishSpawn } from '#src/room/messages/index.ts';
import type { Fish } from '../room/sea.ts';
import type { Seat } from '../room/seat.ts';
import type { Table } from '../room/table.ts';
import type { OrderedGoods } from './mall.ts';
import type { Items, Player } from './player.ts';

interface AtSeat {
  player: Player;
  seat: Seat;
}

export interface CatchEvent extends AtSeat {
  fish: Fish;
  by: 'bullet' | 'drill' | 'bomb' | 'warhead';
  /** The cost of the shot; 0 for a warhead. */
  stake: number;
  /** The payout, in the table's currency. */
  coins: number;
}

/**
 * Server events and their payloads. Robots cause none. A feature adds its own with
 * `declare module '#server/kit/events.ts' { interface ServerEvents { … } }`.
 */
interface ServerEvents {
  login: { player: Player };
  /** The player's tokens were revoked. Whoever has a connection of theirs closes it. */
  loggedOut: { player: Player };
  /** An order was paid and its goods were delivered. The price is in yuan. */
  payment: { player: Player; price: number; goods: OrderedGoods };
  signIn: { player: Player };
  /** The prizes of a draw of the random gift lottery. */
  lotteryWon: { player: Player; items: Items };
  cannonUnlocked: { player: Player; level: number };
  /** Emitted before the entry reply is sent, so the seat has no connection yet. */
  seatTaken: AtSeat;
  /** The client has received the entry reply, also after a reconnect. Messages to the seat arrive from now on. */
  seatReady: AtSeat;
  seatLeft: AtSeat;
  /** The stake is 0 where shots are free. */
  shot: AtSeat & { stake: number };
  /** Emitted after the payout and before the catch is broadcast to the table. */
  catch: CatchEvent;
  /** A catch that is worth announcing; see `bigWin` in `tables/catches.ts`. */
  bigWin: CatchEvent;
  fishSpawned: { table: Table; spawn: FishSpawn };
  /** Once a second for every table in use, except while it is frozen. */
  tableTick: { table: Table };
}

type Listener<Name extends keyof ServerEvents> = (event: ServerEvents[Name]) => void;

/**
 * Lets features react to each other without importing each other. Listeners run synchronously and must not throw a
 * `Refusal`.
 */
export class Events {
  private readonly listeners = new Map<keyof ServerEvents, Listener<never>[]>();

  on<Name extends keyof ServerEvents>(name: Name, listener: Listener<Name>) {
    this.listeners.set(name, [...(this.listeners.get(name) ?? []), listener]);
  }

  emit<Name extends keyof ServerEvents>(name: Name, event: ServerEvents[Name]) {
    for (const listener of this.listeners.get(name) ?? []) (listener as Listener<Name>)(event);
  }
}

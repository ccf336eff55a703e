import type { Changes, Player } from '../kit/player.ts';
import { Refusal } from '../kit/refusal.ts';
import { robots } from '../tables/robots.ts';
import type { RoomHost, RoomPlugin } from './plugin.ts';
import type { Seat } from './seat.ts';
import { Table } from './table.ts';

const ROOM_IS_FULL = 5;

/** The tables in use, in all rooms. */
export class Rooms implements RoomHost {
  readonly plugins: RoomPlugin[] = [];
  /** Tests set it to 0 to keep the other seats empty. */
  robotsPerTable = robots.perTable;
  private opened: Table[] = [];

  constructor(
    readonly world: RoomHost['world'],
    readonly events: RoomHost['events'],
  ) {}

  /** The occupied tables of one room, or of all rooms. */
  tables(roomId?: number): Table[] {
    return this.opened.filter((table) => table.people.length && (roomId ?? table.roomId) === table.roomId);
  }

  seatOf(player: Player): Seat | undefined {
    return this.opened.flatMap(({ people }) => people).find((seat) => seat.player === player);
  }

  /** How many players sit at a numbered table. */
  seated(roomId: number, number: number): number {
    return this.tables(roomId).find((table) => table.number === number)?.people.length ?? 0;
  }

  /** Sends new totals to the player's room, if they are in one. */
  report(player: Player, changes: Changes) {
    this.seatOf(player)?.report(changes);
  }

  /** Finds or opens the chosen table. For number 0 (no choice), the fullest table with a free seat. */
  findTable(roomId: number, number: number): Table {
    this.opened = this.tables();
    const known = this.tables(roomId).filter((table) => table.number === number);
    const [best] = known.filter(({ hasRoom }) => hasRoom).sort((a, b) => b.people.length - a.people.length);
    if (best) return best;
    if (number && known.length) throw new Refusal(ROOM_IS_FULL);
    const table = new Table(this, roomId, number);
    this.opened.push(table);
    return table;
  }
}

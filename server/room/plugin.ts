import type { World } from '#src/engine/world.ts';
import type { Sent } from '#src/framework/wire/message.ts';
import type { FishKind } from '#src/room/fish/kinds.ts';
import type { BulletHitFishMsg, ChangeRoomMsg, EnterRoomMsg } from '#src/room/messages/index.ts';
import type { Events } from '../kit/events.ts';
import type { Player } from '../kit/player.ts';
import type { Connection, Handler } from './connection.ts';
import type { Fish } from './sea.ts';
import type { Seat } from './seat.ts';
import type { Table } from './table.ts';

/** A fish that a bullet has caught. */
export interface Catch {
  seat: Seat;
  fish: Fish;
  /** The cost of the shot. */
  stake: number;
  /** The fish's value times the stake. */
  worth: number;
}

/** Fields of the response to a hit. */
export type HitFields = Sent<typeof BulletHitFishMsg.receive> & { gainCoins?: number };

/** What a feature adds to the rooms. Its hooks run in every room: check `seat.table.roomId`. */
export interface RoomPlugin {
  /** Messages from seated players. Each message has one handler. */
  handlers?: Handler<Seat>[];
  /** Messages that need no seat. The sender is not authenticated. */
  connectionHandlers?: Handler<Connection>[];
  /** Throws a `Refusal` with a numeric code to keep a player out of a room. */
  checkEntry?(player: Player, roomId: number): void;
  /** Returning false drops a shot before it is paid for. */
  mayShoot?(seat: Seat): boolean;
  /** Fields for the entry and reconnect replies. */
  entry?(seat: Seat): Sent<typeof EnterRoomMsg.receive> | undefined;
  /** Fields for every seat list. Parallel lists follow the order of `table.seats`. */
  seatList?(table: Table): Sent<typeof ChangeRoomMsg.receive> | undefined;
  /** Pays for a catch, also a robot's, in place of the usual prize. If it returns nothing, the usual prize is paid. */
  prizes?: { [Kind in FishKind]?: (caught: Catch) => HitFields | undefined };
  /** Pays for a hit, also a robot's, that does not catch its fish. */
  misses?: { [Kind in FishKind]?: (hit: Catch) => HitFields | undefined };
  /** Grants extras on top of a real player's prize. `props` and `gainCoins` add up; other fields are set. */
  drops?(caught: Catch): HitFields | undefined;
  /** Fields for the response to every hit, caught or not, such as running totals. */
  hitFields?(seat: Seat): HitFields | undefined;
}

/** What a table needs of the server. */
export interface RoomHost {
  readonly world: Pick<World, 'now' | 'random' | 'after'>;
  readonly events: Events;
  readonly plugins: readonly RoomPlugin[];
  readonly robotsPerTable: number;
}

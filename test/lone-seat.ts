import { type Items, propIds } from '#server/kit/player.ts';
import { award } from '#server/room/prizes.ts';
import type { Seat } from '#server/room/seat.ts';
import { calls } from '#server/tables/props.ts';
import { rooms } from '#server/tables/rooms.ts';
import { seas } from '#server/tables/spawns.ts';
import { type FishKind, fishKinds, isFishKind } from '#src/room/fish/kinds.ts';
import type { PropName } from '#src/ui/items.ts';
import { LocalServer } from './local-server.ts';
import { TestWorld } from './world.ts';

/** Seats a player without a client in a room, with its strongest cannon. All features of the server are installed. */
export function sitDown(roomId: number): Seat {
  const server = new LocalServer();
  new TestWorld(1, server);
  const player = server.game.players.add();
  const { levels, tables } = rooms[roomId]!;
  player.change({}, { cannonLevel: levels[1] });
  return server.game.rooms.findTable(roomId, tables ? 1 : 0).join(player, levels[1]);
}

/** Catches a fish, and returns what the player has won, also with the game or the weapon that it brings. */
export function catchOne(seat: Seat, kind: FishKind): Items {
  const { player, level } = seat;
  const names = Object.keys(propIds) as PropName[];
  const before = names.map((name) => player.count(name));
  award(seat, { id: 1, order: 0, kind, value: fishKinds[kind].value }, level);
  seat.dice?.pay();
  seat.weapon?.end();
  return Object.fromEntries(names.map((name, index) => [name, player.count(name) - before[index]!]));
}

/** The fish that spawn in a room or can be summoned there. */
export const fishIn = (roomId: number) => [
  ...seas[roomId]!.flatMap(({ fish }) => Object.keys(fish)).filter(isFishKind),
  ...Object.values(calls).flatMap(({ fish, rooms }) => (rooms.includes(roomId) ? [fish as FishKind] : [])),
];

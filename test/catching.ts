import { vi } from 'vitest';
import { gx } from '#framework';
import type { Fish } from '#src/room/fish/fish.ts';
import type { FishName } from '#src/room/fish/tables.ts';
import { hit } from '../server/room/shooting.ts';
import type { Session } from './session.ts';

/** Makes the server spawn a fish at the player's table, and waits until it can be hit on the client. */
export function summon({ game, server, player }: Session, name: FishName): Promise<Fish> {
  server.game.rooms.seatOf(player)!.table.sea.call(name);
  const isReady = (fish: Fish) => fish.info.name === name && fish.timestamp > 0 && !fish.caught;
  const known = new Set(gx.scene.FishManager.fishLayer.fishes.map(({ data }) => data));
  return game.until(() =>
    gx.scene.FishManager.fishLayer.fishes.find((it) => !known.has(it.data) && isReady(it)),
  );
}

/** Runs server code with a fixed random number. With 0, every chance succeeds. */
export function withLuck({ server, player }: Session, random: number, action: () => void) {
  const spy = vi.spyOn(server.game.rooms.seatOf(player)!.table.world, 'random').mockReturnValue(random);
  action();
  spy.mockRestore();
}

/** Fires a paid shot on the server and makes it catch the fish. */
export async function catchFish(session: Session, { data, order }: Fish) {
  const seat = session.server.game.rooms.seatOf(session.player)!;
  seat.shoot();
  withLuck(session, 0, () => hit(seat, { fishId: data!.id, fishOrder: order, level: seat.level }));
  await session.game.step(0.2);
}

/** Fires the client's cannon at a fish until the server says that it is caught. Shots that hit other fish miss. */
export async function shootFish({ game, server, player }: Session, fish: Fish) {
  const { sea, world } = server.game.rooms.seatOf(player)!.table;
  const find = sea.find.bind(sea);
  const spies = [
    vi
      .spyOn(sea, 'find')
      .mockImplementation((id, order) => (id === fish.data!.id ? find(id, order) : undefined)),
    vi.spyOn(world, 'random').mockReturnValue(0),
  ];
  const own = gx.scene.CannonManager.own!;
  own.onTouchStart(fish.position);
  await game.until(() => {
    own.onTouchMove(fish.position);
    return fish.caught;
  });
  own.onTouchEnd(fish.position);
  for (const spy of spies) spy.mockRestore();
}

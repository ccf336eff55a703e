import { fishGroups } from '#src/room/fish/groups.ts';
import { type FishKind, type FishType, fishKinds } from '#src/room/fish/kinds.ts';
import { fishShoals } from '#src/room/fish/shoals.ts';
import type { spawnTypes } from '#src/room/fish/spawn-types.ts';
import type { SpawnerName } from '#src/room/fish/species/species.ts';
import { FishInfo, type FishName } from '#src/room/fish/tables.ts';
import { rooms } from './rooms.ts';

type SpawnCode = keyof typeof spawnTypes;

const codes: Record<FishType | 'GROUP' | 'WARHEAD', SpawnCode> = {
  NORMAL: 1,
  AWARD: 2,
  BOSS: 3,
  SHOAL: 4,
  GROUP: 5,
  HUAFEI: 7,
  WARHEAD: 8,
  CRYSTAL: 10,
  POKER: 11,
  SPECIAL: 12,
  PIRATE: 13,
  PIRATEBOX: 14,
  DRILL: 15,
  DICE: 17,
  TORTOISE: 19,
  MERMAID: 20,
  BOMB: 22,
};

/** The type code that a spawn is sent with. */
export function spawnCode(name: FishName): SpawnCode {
  if (name in fishGroups) return codes.GROUP;
  const { type, spawnType = type } = fishKinds[FishInfo[name]!.name as FishKind];
  return codes[spawnType];
}

/** Spawns one of its fish, chosen by weight, about every `every` seconds on a random path. */
export interface Spawner {
  every: number;
  fish: Partial<Record<FishName, number>>;
}

/**
 * The seconds between two spawns of each spawner. A boss takes a minute or more to cross, so that one is present for over
 * a third of the time. The mermaid stays for three minutes.
 */
const intervals: Record<SpawnerName, number> = {
  small: 1.2,
  medium: 4.5,
  large: 13,
  golden: 12,
  suits: 20,
  crystals: 14,
  pirates: 10,
  special: 35,
  bosses: 140,
  mermaids: 600,
};

const groups: Spawner = {
  every: 12,
  fish: Object.fromEntries(Object.entries(fishGroups).map(([name, { weight }]) => [name, weight])),
};

const shoals: Spawner = {
  every: 300,
  fish: Object.fromEntries(Object.keys(fishShoals).map((name) => [name, 1])),
};

/** The spawners of a room, with the fish whose records name them. */
function spawnersOf(roomId: number): Spawner[] {
  const spawnerOf = (name: SpawnerName): Spawner => ({
    every: intervals[name],
    fish: Object.fromEntries(
      Object.entries(fishKinds)
        .filter(([, { spawner, rooms }]) => spawner === name && (rooms?.includes(roomId) ?? true))
        .map(([kind, { weight = 1 }]) => [kind, weight]),
    ),
  });
  return [
    spawnerOf('small'),
    groups,
    spawnerOf('medium'),
    spawnerOf('large'),
    spawnerOf('golden'),
    shoals,
    ...(rooms[roomId]!.isGolden ? [spawnerOf('golden')] : []),
    ...(['suits', 'crystals', 'pirates', 'special', 'bosses', 'mermaids'] as const).map(spawnerOf),
  ].filter(({ fish }) => Object.keys(fish).length);
}

/** The spawners of each room. */
export const seas: Record<number, Spawner[]> = Object.fromEntries(
  Object.keys(rooms).map((id) => [id, spawnersOf(Number(id))]),
);

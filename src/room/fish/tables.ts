import type { PathRecord } from '../paths/bezier.ts';
import { pointsToCurve, readPoints } from '../paths/polygon.ts';
import { type FishGroup, fishGroups } from './groups.ts';
import { type FishDeath, type FishKind, type FishType, fishKinds } from './kinds.ts';
import { fishShoals, SHOAL_DURATION, type Stream } from './shoals.ts';
import type { Species } from './species/species.ts';

interface Entry {
  /** The kind that is drawn: the fish itself, a group's members or a shoal's carrier. */
  name: string;
  /** What a catch pays, times the cannon's level. Comes from the server; without it the fish doesn't spawn. */
  value?: number;
  /** Shown to players instead of the value. */
  remark?: string;
}

export interface KindInfo extends Entry {
  type: FishType;
  /** Stays upright instead of rotating along its path. */
  stand: boolean;
  death: FishDeath;
  shadow: boolean;
  group?: undefined;
}

interface GroupInfo extends Entry {
  group: FishGroup;
}

export interface ShoalInfo extends Entry {
  /** The shoal's queues. Each swims on the path with the same index. */
  group: (FishGroup & { name: string })[];
  duration: number;
}

export type FishInfo = KindInfo | GroupInfo | ShoalInfo;

/** Every name that the server can spawn. */
export type FishName = FishKind | keyof typeof fishGroups | keyof typeof fishShoals;

/** Names come from the network, so these tables have no prototype to inherit keys from. */
const table = <Value>(...parts: Record<string, Value>[]): Record<string, Value> =>
  Object.assign(Object.create(null), ...parts);

const mapValues = <From, To>(from: Record<string, From>, to: (value: From, name: string) => To) =>
  Object.fromEntries(Object.entries(from).map(([name, value]) => [name, to(value, name)]));

/** Numbers the fish of a shoal's streams consecutively. */
export function queuesOf(streams: (Pick<Stream, 'count' | 'delay'> & { name: string })[]) {
  let first = 0;
  return streams.map(({ name, count, delay }) => {
    const index: FishGroup['index'] = [first, count];
    first += count;
    return { index, delay, name };
  });
}

/**
 * All fish, groups and shoals, by spawn name. The server's values are written into it, and the path editor writes its
 * drafts.
 */
export const FishInfo = table<FishInfo>(
  mapValues(fishKinds, ({ type, stand = false, death, shadowless }, name) => ({
    type,
    stand,
    death,
    shadow: !shadowless,
    name,
  })),
  mapValues(fishGroups, ({ name, group }) => ({ name, group })),
  mapValues(fishShoals, (streams) => ({
    name: 'fish_shoal',
    group: queuesOf(streams),
    duration: SHOAL_DURATION,
  })),
);

/** Builds the paths of a fish or a group. A visitor stops halfway. */
const pathsOf = ({ velocity, paths, visit }: Pick<Species, 'velocity' | 'paths' | 'visit'>): PathRecord[] =>
  paths.map((points) => ({
    velocity,
    ...pointsToCurve(readPoints(points)),
    ...(visit && { stayRate: 0.5, stayTime: visit.pause }),
  }));

/** The path variants by spawn name. A shoal's variant is a list: one path for each of its queues. */
export const FishPath = table<PathRecord[] | PathRecord[][]>(
  mapValues(fishKinds, pathsOf),
  mapValues(fishGroups, pathsOf),
  mapValues(fishShoals, (streams) => [streams.map((stream) => stream.path)]),
);

/** A spawn's path. Falls back to the first variant if the requested one doesn't exist. */
export function pathOf({ name, path }: { name: string; path: number }) {
  const variants = FishPath[name]!;
  if (!variants[path]) console.warn(`"${name}" has no path ${path}.`);
  return variants[path] ?? variants[0]!;
}

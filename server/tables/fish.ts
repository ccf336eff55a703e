import { fishGroups } from '#src/room/fish/groups.ts';
import { fishKinds } from '#src/room/fish/kinds.ts';
import { fishShoals } from '#src/room/fish/shoals.ts';
import type { FishName } from '#src/room/fish/tables.ts';

/**
 * What a catch pays, times the level of the cannon that caught it. Members of a group or a shoal pay as their kind does:
 * the spawn itself never pays, but clients create only fish that have a value.
 */
export const fishValues = Object.fromEntries([
  ...Object.entries(fishKinds).map(([kind, { value }]) => [kind, value]),
  ...Object.entries(fishGroups).map(([name, group]) => [name, fishKinds[group.name].value]),
  ...Object.keys(fishShoals).map((name) => [name, fishKinds.fish_shoal.value]),
]) as Record<FishName, number>;

import { bosses } from './species/bosses.ts';
import { common } from './species/common.ts';
import { golden } from './species/golden.ts';
import { special } from './species/special.ts';
import type { Species } from './species/species.ts';
import { themed } from './species/themed.ts';

/** The fish types. Their order sets how far below a fish its shadow falls. */
export const FishType = [
  'NORMAL',
  'AWARD',
  'SPECIAL',
  'HUAFEI',
  'CRYSTAL',
  'POKER',
  'BOSS',
  'PIRATE',
  'PIRATEBOX',
  'DRILL',
  'DICE',
  'BOMB',
] as const;

export type FishType = (typeof FishType)[number] | 'MERMAID' | 'TORTOISE' | 'SHOAL';

/** Higher is drawn above lower. Types that aren't listed have 0, unless their fish class sets an order. */
export const fishDrawOrder: Partial<Record<FishType, number>> = {
  CRYSTAL: 100,
  POKER: 100,
  SPECIAL: 200,
  HUAFEI: 200,
  DRILL: 200,
  DICE: 200,
  BOMB: 200,
  AWARD: 280,
  BOSS: 300,
  PIRATE: 350,
  PIRATEBOX: 1000,
};

/** How a fish dies: S swells, M also turns over, L also tumbles. */
export type FishDeath = 'S' | 'M' | 'L';

const table = { ...common, ...golden, ...special, ...themed, ...bosses };

/** Every kind that can be drawn in the fish field. */
export type FishKind = keyof typeof table;

export const fishKinds: Readonly<Record<FishKind, Readonly<Species>>> = table;

export const isFishKind = (name: string): name is FishKind => Object.hasOwn(fishKinds, name);

/** How long a visitor stays. Other fish have none. */
export const visitOf = (name: string) => (isFishKind(name) ? fishKinds[name].visit : undefined);

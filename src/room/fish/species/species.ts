import type { CatchSound } from '#src/ui/sounds/fishes.ts';
import type { FishMotion } from '../../art/motions.ts';
import type { FishDeath, FishType } from '../kinds.ts';

/** The spawners of the rooms (`server/tables/spawns.ts`). Each regularly spawns one of its fish, chosen by weight. */
export type SpawnerName =
  | 'small'
  | 'medium'
  | 'large'
  | 'golden'
  | 'suits'
  | 'crystals'
  | 'pirates'
  | 'special'
  | 'bosses'
  | 'mermaids';

/**
 * Everything that describes a kind of fish. The client, the local server and the sounds read it from here. Its picture
 * is in `assets/pictures/room`, under the name of its kind.
 */
export interface Species {
  /** What players read. */
  name: string;
  /** Determines how its catch is celebrated, and where it is drawn and listed. */
  type: FishType;
  /** The type that the server sends it with, if it isn't its `type`. A warhead fish's coins fly above the seats. */
  spawnType?: 'WARHEAD';
  death: FishDeath;
  /** Stays upright instead of rotating along its path. */
  stand?: true;
  /** Casts no shadow, since it glows or hovers. */
  shadowless?: true;
  /** The drawn size, which is also the hit box. More valuable fish are larger. */
  width: number;
  height: number;

  /** What a catch pays, times the level of the cannon that caught it. */
  value: number;
  /**
   * The average worth of a catch with its prizes and drops, as a multiple of the value. The more it is worth, the less
   * likely a hit catches it. 1 by default.
   */
  totalWorth?: number;
  /** A player has paid to summon it, for a prize of their own. Neither robots nor weapons catch it. */
  reserved?: true;
  /** A catch climbs a ladder of payouts instead of showing a wheel. The fish table shows the lowest and the highest. */
  ladder?: true;

  /** Without a spawner, it appears only when summoned. */
  spawner?: SpawnerName;
  /** How often its spawner chooses it, compared with the others. 1 by default. */
  weight?: number;
  /** The rooms where it spawns. All by default. */
  rooms?: number[];
  /** The rooms that load a special fish's picture before they open. By default, those where it spawns. */
  preloadIn?: number[];
  /** It stops halfway for `pause` seconds, and the server removes it after `lasts` seconds. It stays during a shoal. */
  visit?: { pause: number; lasts: number };

  /** Units per second. */
  velocity: number;
  /**
   * The control points of each path that it may take, with the origin in the centre and y pointing up. They begin and
   * end off screen: at x = ±937 or y = ±645. Upright fish that have a face only swim to the right.
   */
  paths: string[];

  motion: FishMotion;
  /** Seconds per cycle of its tail, wings or breathing. Small fish are fast, large ones slow. */
  beat: number;
  /** The brightness of its periodic gleam: 0.9 for gold, 0.6 for silver. None by default. */
  gleam?: number;
  /** The sound of its catch. Bosses share `sBossDie`. */
  sound?: CatchSound;

  /** Its script announces it, in place of the banner that other bosses share. */
  ownBanner?: true;
  /** May be a target of an arena hunt. */
  huntable?: true;
  /** Not in the fish table. */
  unlisted?: true;
}

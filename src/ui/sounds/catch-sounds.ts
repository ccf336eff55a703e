import type { CatchSound } from './fishes.ts';

/**
 * The catch sounds, by kind of fish. The worker knows all other sounds by name; for these it is sent the description. The
 * room fills this table, so that neither the first screen nor the worker has to load the fish.
 */
export const catchSounds = new Map<string, CatchSound>();

import type { CatchSound } from './fishes.ts';

/**
 * The catch sounds, by kind of fish. The worker doesn't know the fish, so it is sent the description with the name. The
 * room fills this table.
 */
export const catchSounds = new Map<string, CatchSound>();

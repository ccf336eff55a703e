import type { Received } from '#src/framework/wire/message.ts';

/** Identifies one fish. The members of a group share their spawn's id and differ in their order. */
export const fishTarget = { fishId: 'int', fishOrder: 'int' } as const;

/** A bullet's hit, as reported to the server. `level` is the cannon level that it was fired with. */
export const hitReport = { ...fishTarget, level: 'int' } as const;

export const hitResult = {
  place: 'byte',
  ...hitReport,
  gainCoins: 'int',
  isCaught: 'byte',
  /** The seat's new totals. */
  coins: 'int',
  jewels: 'int',
} as const;

export const fishSpawn = {
  /** The server's classification of the spawn. */
  type: 'byte',
  id: 'int',
  /** A key of the fish tables: a kind, a group or a shoal. */
  name: 'string',
  /** Its spawn time on the room clock, in seconds. */
  time: 'int',
  /** Which of the key's path variants it swims along. */
  path: 'short',
  /** Orders of its group that have already been caught. */
  dead: { order: 'int' },
} as const;

export type FishTarget = Received<typeof fishTarget>;

/** One scheduled fish, group or shoal. */
export type FishSpawn = Received<typeof fishSpawn> & {
  /** The prize of a pirate treasure box. */
  maxReward?: number;
};

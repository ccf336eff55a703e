import type { ScreenName, ScriptOf } from '#framework';

/**
 * How to fill screens for a look at them, by their names. Each folder keeps those of its own screens in a file called
 * `samples.ts`; a screen without one is just opened.
 *
 * ```ts
 * export default {
 *   ChargeTipsPop: (pop) => pop.init('cancel'),
 * } satisfies Samples;
 * ```
 */
export type Samples = { [Name in ScreenName]?: (script: ScriptOf<Name>) => void };

// biome-ignore lint/suspicious/noExplicitAny: which script a sample fills is checked where it is written.
export type Sample = (script: any) => void;

const files = import.meta.glob<Record<string, Sample>>(['../**/samples.ts', '!./samples.ts'], {
  eager: true,
  import: 'default',
});

export const samples: Record<string, Sample> = Object.assign({}, ...Object.values(files));

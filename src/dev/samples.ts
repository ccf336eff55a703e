import type { ScreenName, ScriptOf } from '#framework';

/**
 * Functions that fill screens with sample data for previews, by screen name. Each folder keeps those of its own screens
 * in a `samples.ts`; a screen without one is just opened.
 *
 * ```ts
 * export default {
 *   ChargeTipsPop: (pop) => pop.init('cancel'),
 * } satisfies Samples;
 * ```
 */
export type Samples = { [Name in ScreenName]?: (script: ScriptOf<Name>) => void };

// biome-ignore lint/suspicious/noExplicitAny: each sample's script type is checked where it is written.
export type Sample = (script: any) => void;

const files = import.meta.glob<Record<string, Sample>>(['../**/samples.ts', '!./samples.ts'], {
  eager: true,
  import: 'default',
});

export const samples: Record<string, Sample> = Object.assign({}, ...Object.values(files));

import type { Recording } from '#engine';
import { effects } from './effects.ts';
import { type CatchSound, catchEffect } from './fishes.ts';
import type { Effect } from './foley.ts';
import { perform } from './mixer.ts';
import { themes } from './music.ts';
import { lengthOf, partsOf } from './score.ts';
import { RATE } from './synth.ts';

/** The target loudness of music and effects, in decibels relative to full scale. */
const MUSIC_LEVEL = -26;
const EFFECT_LEVEL = -18;
/** Seconds of reverb after a sound's end. */
const ECHO_LENGTH = 0.8;

/** A feature's effects are the default export of a `sounds.ts` in its folder. It runs in the worker: no game code. */
const featureSounds = import.meta.glob<Record<string, Effect>>('/src/**/sounds.ts', {
  eager: true,
  import: 'default',
});
const effectLists = [effects, ...Object.values(featureSounds)];
const shortSounds: Record<string, Effect> = Object.assign({}, ...effectLists);

export const soundNames = [themes, ...effectLists].flatMap(Object.keys);

/**
 * Synthesises a sound or a music theme into samples. A fish's catch is described, the others are known by name. Returns
 * nothing for an unknown name.
 */
export async function record(name: string, caught?: CatchSound): Promise<Recording | undefined> {
  // The servers number the rooms' music and may have more rooms than there are themes.
  const theme = themes[name] ?? (name.startsWith('mGameRoom') ? themes.mGameRoom1 : undefined);
  if (theme) return perform(partsOf(theme), lengthOf(theme), true, MUSIC_LEVEL);
  const effect = caught ? catchEffect(caught) : shortSounds[name];
  if (effect) return perform(effect.parts, endOf(effect), false, EFFECT_LEVEL + effect.level);
}

const endOf = ({ parts }: Effect) =>
  Math.max(
    ...parts.flatMap(({ voice, notes, echo }) =>
      notes.map(({ at, hz, length }) => at + voice(hz, length).length / RATE + (echo > 0 ? ECHO_LENGTH : 0)),
    ),
  );

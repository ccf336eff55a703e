import type { Recording } from '#engine';
import { effects } from './effects.ts';
import { fishes } from './fishes.ts';
import type { Effect } from './foley.ts';
import { perform } from './mixer.ts';
import { themes } from './music.ts';
import { lengthOf, partsOf } from './score.ts';
import { RATE } from './synth.ts';

/** How loud music and effects are to the ear, in decibels below the loudest that a device can play. */
const MUSIC_LEVEL = -26;
const EFFECT_LEVEL = -18;
/** Seconds of reverb after a sound's end. */
const ECHO_LENGTH = 0.8;

const shortSounds = { ...effects, ...fishes };

export const soundNames = [...Object.keys(themes), ...Object.keys(shortSounds)];

/** Plays a sound for the record. */
export async function record(name: string): Promise<Recording | undefined> {
  // The servers number the rooms' music, and may know more rooms than we have themes for.
  const theme = themes[name] ?? (name.startsWith('mGameRoom') ? themes.mGameRoom1 : undefined);
  if (theme) return perform(partsOf(theme), lengthOf(theme), true, MUSIC_LEVEL);
  const effect = shortSounds[name];
  if (effect) return perform(effect.parts, endOf(effect), false, EFFECT_LEVEL + effect.level);
}

const endOf = ({ parts }: Effect) =>
  Math.max(
    ...parts.flatMap(({ voice, notes, echo }) =>
      notes.map(({ at, hz, length }) => at + voice(hz, length).length / RATE + (echo > 0 ? ECHO_LENGTH : 0)),
    ),
  );

import { celesta, flute, marimba } from './band.ts';
import type { Part } from './mixer.ts';
import { pitch } from './score.ts';
import { blown, rushing, struck, type Voice } from './synth.ts';

/** A short sound. */
export interface Effect {
  /** Its loudness relative to other effects, in decibels. */
  level: number;
  parts: Part[];
}

interface PlayOptions {
  /** The start time of the first note, in seconds. */
  at?: number;
  /** Seconds from one note to the next; with 0 they are a chord. */
  gap?: number;
  /** Seconds for which each note is held. */
  hold?: number;
  /** Its loudness relative to the effect's other parts, in decibels. */
  level?: number;
  echo?: number;
}

/** Plays notes such as "C5 E5", or pitches in hertz. */
export function play(voice: Voice, notes: string, options: PlayOptions = {}): Part {
  const { at = 0, gap = 0.08, hold = 0.1, level = 0, echo = 0 } = options;
  return {
    voice,
    notes: notes.split(' ').map((note, index) => ({
      at: at + index * gap,
      hz: Number(note) || pitch(note),
      length: hold,
      gain: 1,
    })),
    level,
    pan: 0,
    echo,
  };
}

/** Plays a fixed-pitch instrument a number of times. */
export const beat = (voice: Voice, times: number, options?: PlayOptions) =>
  play(voice, Array(times).fill('1').join(' '), options);

export const effect = (level: number, ...parts: Part[]): Effect => ({ level, parts });

// Building blocks of the effects.

/** A tap on wood. */
export const tap = struck([1, 1, 0.16], [3.93, 0.4, 0.06], [9.4, 0.12, 0.03]);
export const bubble = blown({ harmonics: [1, 0.12], attack: 0.008, release: 0.09, glide: 2.1 });
export const drop = blown({ harmonics: [1, 0.12], attack: 0.006, release: 0.1, glide: 0.45 });
export const rise = blown({
  harmonics: [1, 0.3, 0.12],
  attack: 0.08,
  release: 0.15,
  glide: 3,
  chorus: 0.006,
});
export const fall = blown({
  harmonics: [1, 0.3, 0.12],
  attack: 0.02,
  release: 0.25,
  glide: 0.3,
  chorus: 0.006,
});
export const coin = struck([1, 1, 0.42], [1.5, 0.45, 0.3], [2.42, 0.2, 0.16]);
export const glass = struck([1, 1, 1], [2.71, 0.22, 0.45], [4.9, 0.07, 0.15]);
export const steel = struck([1, 1, 0.5], [1.41, 0.7, 0.4], [2.2, 0.4, 0.3], [3.3, 0.2, 0.15]);
/** A deep thud with enough overtones to be audible on a phone's speaker. */
export const thud = blown({
  harmonics: [1, 0.7, 0.5, 0.3, 0.2, 0.1],
  attack: 0.003,
  release: 0.5,
  glide: 0.3,
});
export const splash = rushing({ width: 1.3, attack: 0.012, ring: 0.28, glide: 0.55 });
export const swish = rushing({ width: 0.8, attack: 0.07, ring: 0.16, glide: 2.2 });
export const wave = rushing({ width: 1.2, attack: 0.4, ring: 1.3, glide: 0.6 });
export const blast = rushing({ width: 1.6, attack: 0.003, ring: 0.9, glide: 0.25 });
export const crack = rushing({ width: 1.4, attack: 0.001, ring: 0.07, glide: 0.6 });

export const boom = (at = 0, level = 0) => [
  play(thud, '270', { at, level, hold: 0.02, echo: 0.1 }),
  play(blast, '1000', { at, level: level - 3, echo: 0.2 }),
];
export const coins = (at = 0, level = 0) => [
  play(coin, 'E6 B5 G6 D6 E6 A6 B5 E6', { at, gap: 0.055, level }),
  play(coin, 'G5 D6 B5 G6 E6 D6', { at: at + 0.03, gap: 0.083, level: level - 4 }),
];
export const fanfare = (voice: Voice, at = 0, level = 0) => [
  play(voice, 'G4 C5 E5', { at, level, gap: 0.1, hold: 0.09, echo: 0.3 }),
  play(voice, 'E5 G5 C6', { at: at + 0.3, level, gap: 0, hold: 0.45, echo: 0.3 }),
];
export const sparkle = (at: number, level = -7) =>
  play(celesta, 'C6 E6 G6 C7', { at, level, gap: 0.06, echo: 0.5 });

/** A short melody used instead of a voice-over. */
export const call = (notes: string) =>
  effect(
    -3,
    play(marimba, notes, { gap: 0.15, echo: 0.3 }),
    play(flute, notes, { gap: 0.15, hold: 0.14, level: -7, echo: 0.4 }),
  );

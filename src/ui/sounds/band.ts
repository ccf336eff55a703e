/*
 * Builds each instrument once, as a voice that turns a pitch and a held length into samples.
 * Struck and plucked ones are lists of partials, given as frequency ratio, strength and ring time;
 * blown ones have harmonic strengths with an attack and a release. Drums and shakers are mostly
 * wrapped to a fixed pitch, and some are layered from several voices by weight.
 */
import { blown, fixed, rushing, struck, together, type Voice } from './synth.ts';

/** The instruments that the game's sounds are played on. */

export const marimba = struck([1, 1, 0.9], [2, 0.08, 0.4], [3.93, 0.35, 0.24], [9.4, 0.16, 0.08]);
/**
 * The partials at 1 and 1.003 lie so close that they beat: at 440 Hz they differ by 1.32 Hz, a
 * slow shimmer.
 */
export const vibraphone = struck([1, 1, 1.9], [1.003, 0.4, 1.9], [4, 0.25, 0.7], [10, 0.08, 0.15]);
export const celesta = struck([1, 1, 1.3], [2, 0.25, 0.8], [4.1, 0.22, 0.5], [6.8, 0.1, 0.2]);
export const steelDrum = struck(
  [1, 1, 0.8],
  [1.004, 0.4, 0.7],
  [2, 0.6, 0.55],
  [3.01, 0.4, 0.35],
  [4.1, 0.25, 0.25],
  [6.2, 0.12, 0.12],
);

/** A plucked string. The nearer to its middle it is plucked, the fuller it sounds. */
const plucked = (place: number, dullness: number, ring: number) =>
  struck(
    ...Array.from({ length: 14 }, (_, k): [number, number, number] => [
      (k + 1) * (1 + 0.0003 * k * k),
      Math.sin((k + 1) * Math.PI * place) * (k + 1) ** -dullness,
      ring / (1 + 0.4 * k),
    ]),
  );
/**
 * Higher partials are slightly sharp and die sooner. The last of the 14 has ratio 14.7 instead of
 * 14 and rings for 1.4 / 6.2, about 0.23 seconds.
 */
export const guitar = plucked(0.22, 0.8, 1.4);
export const harp = plucked(0.34, 1.05, 2.2);
export const zither = plucked(0.14, 0.9, 1.9);
/**
 * Plucking at a quarter of the string silences the 4th, 8th and 12th partials, since the sine of a
 * multiple of pi is zero.
 */
export const pizzicato = plucked(0.25, 0.9, 0.42);
export const bass = plucked(0.27, 0.8, 1.6);

export const flute = blown({
  harmonics: [1, 0.4, 0.22, 0.1, 0.05, 0.03],
  attack: 0.05,
  release: 0.12,
  vibrato: 0.004,
});
export const whistle = blown({
  harmonics: [1, 0.14, 0.08, 0.03],
  attack: 0.035,
  release: 0.08,
  vibrato: 0.006,
});
export const accordion = blown({
  harmonics: [1, 0.6, 0.45, 0.35, 0.2, 0.15, 0.1, 0.07],
  attack: 0.03,
  release: 0.07,
  chorus: 0.005,
});
export const horn = blown({
  harmonics: [1, 0.75, 0.55, 0.36, 0.24, 0.15, 0.09, 0.05],
  attack: 0.05,
  release: 0.15,
  vibrato: 0.003,
  chorus: 0.002,
});
export const strings = blown({
  harmonics: [1, 0.5, 0.33, 0.25, 0.2, 0.16, 0.13, 0.11, 0.09, 0.07],
  attack: 0.04,
  release: 0.12,
  chorus: 0.004,
});
export const pad = blown({
  harmonics: [1, 0.5, 0.33, 0.22, 0.14, 0.1, 0.06, 0.04],
  attack: 0.4,
  release: 0.7,
  chorus: 0.003,
});

/** A drum with a loose skin, whose pitch falls after the stroke. */
function thump(hz: number, glide: number, ring: number): Voice {
  // The returned voice ignores the pitch and length it is called with. The note is held for zero
  // seconds, so `ring` alone sets how long it fades.
  const skin = blown({ harmonics: [1], attack: 0.002, release: ring, glide });
  return () => skin(hz, 0);
}
export const kick = thump(130, 0.35, 0.24);
/**
 * Unlike its neighbours this drum follows the note's pitch, so it needs real pitches; `beat` would
 * play it at 1 Hz.
 */
export const conga = struck([1, 1, 0.24], [1.6, 0.35, 0.12], [2.4, 0.15, 0.06]);
export const taiko = together(
  [1, thump(120, 0.5, 0.7)],
  [0.25, fixed(210, struck([1, 1, 0.35], [1.6, 0.6, 0.25], [2.3, 0.4, 0.15]))],
  [0.3, fixed(500, rushing({ width: 1, attack: 0.001, ring: 0.09 }))],
);
/**
 * The slower attack, 0.018 against the hat's 0.001 seconds, gives a soft onset instead of a tick.
 */
export const shaker = fixed(6500, rushing({ width: 0.9, attack: 0.018, ring: 0.07 }));
export const hat = fixed(8000, rushing({ width: 0.8, attack: 0.001, ring: 0.06 }));
export const brush = together(
  [1, fixed(2400, rushing({ width: 1.2, attack: 0.003, ring: 0.16 }))],
  [0.25, fixed(190, struck([1, 1, 0.12]))],
);
export const snap = fixed(1700, rushing({ width: 0.5, attack: 0.001, ring: 0.09 }));
export const woodblock = fixed(880, struck([1, 1, 0.09], [2.42, 0.35, 0.05]));
export const clave = fixed(1250, struck([1, 1, 0.1], [2.7, 0.1, 0.04]));
/**
 * Contains the shaker itself, so a change to the shaker is heard here too.
 */
export const tambourine = together(
  [1, shaker],
  [0.3, fixed(5200, struck([1, 1, 0.12], [1.31, 0.8, 0.1], [1.58, 0.6, 0.1]))],
);

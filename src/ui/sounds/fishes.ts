/*
 * Turns the description of a catch into a playable effect. A description is either the name of a
 * complete effect or a pitch for the splash, with an optional accent or a tune and its notes.
 * Tunes are functions because their notes differ per fish; accents and complete effects are built
 * once on loading and shared between calls, so their parts must not be modified.
 */
import { accordion, clave, flute, harp, marimba, snap, vibraphone, woodblock, zither } from './band.ts';
import {
  beat,
  blast,
  boom,
  bubble,
  coins,
  drop,
  type Effect,
  effect,
  fall,
  glass,
  play,
  sparkle,
  splash,
  steel,
} from './foley.ts';
import type { Part } from './mixer.ts';

/** What plays along with the splash of a catch, with notes such as "C5 E5". */
const tunes = {
  // Starts at 0.08 seconds, just after the second bubble of the splash at 0.06.
  golden: (notes) => [play(vibraphone, notes, { at: 0.08, gap: 0.07, level: 1, echo: 0.4 })],
  crystal: (notes) => [play(glass, notes, { at: 0.05, gap: 0.055, level: 2, echo: 0.5 })],
  card: (notes) => [
    beat(snap, 2, { gap: 0.07, level: -2 }),
    play(vibraphone, notes, { at: 0.1, level: 1, echo: 0.3 }),
  ],
  // The knocks fall at 0 and 0.08 seconds, before the accordion enters at 0.1. Each note is held
  // 0.11 of the 0.12 seconds to the next, which keeps the melody nearly unbroken.
  pirate: (notes) => [
    beat(woodblock, 2, { level: -4 }),
    play(accordion, notes, { at: 0.1, gap: 0.12, hold: 0.11, echo: 0.2 }),
  ],
} satisfies Record<string, (notes: string) => Part[]>;

/** The same for sounds that are always the same. */
const accents = {
  puff: play(drop, '700', { at: 0.05, hold: 0.12, level: -3 }),
  chime: play(glass, 'G5', { level: -5, echo: 0.4 }),
  blade: play(steel, '900', { level: -9 }),
  shell: beat(clave, 2, { level: -8 }),
  lamp: play(vibraphone, 'D5', { level: -5, echo: 0.3 }),
  knock: beat(woodblock, 1, { level: -6 }),
  surge: play(blast, '500', { level: -4 }),
  wave: play(blast, '400', { level: -3 }),
  zither: play(zither, 'G4 A4 C5 D5 E5 G5 A5 C6', { gap: 0.05, level: 3, echo: 0.4 }),
  ring: play(marimba, 'E6 C6 E6 C6', { gap: 0.09, level: 1, echo: 0.2 }),
  beam: play(fall, '1100', { hold: 0.15, level: 0, echo: 0.2 }),
  dice: beat(woodblock, 5, { gap: 0.06, level: 0 }),
};

/** Catches without a splash. */
const others = {
  explosion: effect(0, ...boom(), ...boom(0.12, -4)),
  treasure: effect(0, beat(woodblock, 2, { level: -3 }), ...boom(0.12, -2), ...coins(0.2), sparkle(0.35, -4)),
  mermaid: effect(
    -1,
    play(harp, 'E4 G4 B4 D5 E5 G5 B5 D6 E6', { gap: 0.05, echo: 0.5 }),
    play(flute, 'E5 B5', { at: 0.4, gap: 0.2, hold: 0.25, level: -5, echo: 0.6 }),
  ),
};

/** The sound of a catch: a splash of some pitch, which is lower for bigger fish, and what plays along. */
export type CatchSound =
  | { hz: number; accent?: keyof typeof accents }
  | { hz: number; tune: keyof typeof tunes; notes: string }
  | keyof typeof others;

export function catchEffect(sound: CatchSound): Effect {
  // A plain name bypasses the splash, and the effect keeps its own level.
  if (typeof sound === 'string') return others[sound];
  const { hz } = sound;
  // `tune` tells the two object forms apart; with neither tune nor accent only the splash is
  // heard.
  const more = 'tune' in sound ? tunes[sound.tune](sound.notes) : sound.accent ? [accents[sound.accent]] : [];
  // At 400 Hz the bubbles sound at 400 and 540 Hz and the splash is centred on 1200, so one number
  // shifts the whole splash. Accents and tunes keep their own pitches.
  return effect(
    -4,
    play(bubble, `${hz} ${hz * 1.35}`, { gap: 0.06, hold: 0.03 }),
    play(splash, `${hz * 3}`, { level: -6 }),
    ...more,
  );
}

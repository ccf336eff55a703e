/*
 * Composes the sounds of the weapons from shared instruments and exports them by the names under
 * which the game plays them, such as `sWeaponTick` in the last seconds of a countdown. Most
 * entries layer several voices, with `at` delaying the ones that should come in later.
 */
import { horn, taiko, woodblock } from '#src/ui/sounds/band.ts';
import {
  beat,
  blast,
  boom,
  crack,
  effect,
  fall,
  glass,
  play,
  rise,
  steel,
  swish,
  thud,
  wave,
} from '#src/ui/sounds/foley.ts';
import { blown } from '#src/ui/sounds/synth.ts';

/**
 * Shared by the long run of `sDrillFire` and the short touch of `sDrillHit`, so a change to it
 * alters both.
 */
const motor = blown({
  harmonics: [1, 0.8, 0.7, 0.6, 0.5, 0.4, 0.3],
  attack: 0.04,
  release: 0.4,
  glide: 3.2,
  chorus: 0.05,
});
/**
 * Three of these notes follow each other in `sWarheadAim`, 0.11 apart. A hold of 0.06 and this
 * release of 0.05 let each one end just as the next begins.
 */
const beep = blown({ harmonics: [1, 0, 0.2], attack: 0.004, release: 0.05 });

export default {
  sWeaponArmed: effect(
    -2,
    play(steel, '310 470', { gap: 0.09, echo: 0.2 }),
    play(horn, 'G4 C5', { at: 0.18, gap: 0.12, hold: 0.16, level: -3, echo: 0.3 }),
  ),
  sWeaponTick: effect(-8, beat(woodblock, 1), play(beep, 'A5', { hold: 0.05, level: -4 })),

  sDrillFire: effect(
    -1,
    play(motor, '110', { hold: 0.9, echo: 0.2 }),
    play(swish, '900', { level: -4 }),
    play(thud, '240', { hold: 0.02, level: -4 }),
  ),
  sDrillBounce: effect(
    -5,
    play(steel, '440 655', { gap: 0.02, echo: 0.25 }),
    play(crack, '1800', { level: -5 }),
  ),
  sDrillHit: effect(
    -8,
    play(crack, '2200 1700 2400', { gap: 0.03 }),
    play(motor, '260', { hold: 0.04, level: -7 }),
  ),
  sDrillBoom: effect(0, ...boom(), play(glass, 'E6 B5 G6 D6', { at: 0.05, gap: 0.04, level: -6, echo: 0.5 })),

  sBombThrow: effect(
    -4,
    play(thud, '330', { hold: 0.02, level: -2 }),
    play(fall, '1500', { at: 0.08, hold: 0.5, level: -4 }),
  ),
  sBombBoom: effect(
    1,
    ...boom(),
    ...boom(0.14, -3),
    ...boom(0.3, -7),
    beat(taiko, 1, { level: -3, echo: 0.4 }),
  ),

  sWarheadAim: effect(-6, play(beep, 'E5 E5 B5', { gap: 0.11, hold: 0.06, echo: 0.3 })),
  sWarheadLaunch: effect(
    -2,
    play(wave, '700', { echo: 0.2 }),
    play(rise, '120', { hold: 0.8, level: -3 }),
    play(fall, '1800', { at: 1, hold: 0.2, level: -8 }),
  ),
  sWarheadBoom: effect(
    1,
    play(crack, '2400', { level: -3 }),
    ...boom(0.02),
    play(blast, '420', { at: 0.15, level: -2, echo: 0.5 }),
    play(wave, '380', { at: 0.1, level: -5 }),
  ),
};

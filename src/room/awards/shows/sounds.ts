/*
 * Defines the sounds of the koi and mermaid shows as layered instrument parts, keyed by sound
 * name. The three koi sounds share one builder, in which drum and gong both strike at 1.6 seconds.
 */
import { celesta, flute, harp, taiko, woodblock } from '#src/ui/sounds/band.ts';
import { beat, effect, play, splash, steel, thud } from '#src/ui/sounds/foley.ts';

/** A splash, a run up the pentatonic scale while the amount counts, and a gong when it lands. */
const koiLeap = (run: string, gong: string) =>
  effect(
    -2,
    play(splash, '1100', { at: 0.1, level: -5 }),
    play(harp, run, { at: 0.35, gap: 0.15, echo: 0.4 }),
    beat(taiko, 1, { at: 1.6, level: -3 }),
    play(steel, gong, { at: 1.6, level: -3, echo: 0.6 }),
  );

/**
 * From the first koi sound to the third, both the run and the gong start higher, so a later one
 * sounds like a bigger win.
 */
export default {
  sKoiLeap1: koiLeap('C4 D4 E4 G4 A4 C5 D5 E5', '262'),
  sKoiLeap2: koiLeap('G4 A4 C5 D5 E5 G5 A5 C6', '330'),
  sKoiLeap3: koiLeap('C5 D5 E5 G5 A5 C6 D6 E6', '392'),
  sMermaidSong: effect(
    -3,
    play(flute, 'E5 G5 B5 A5', { gap: 0.18, hold: 0.2, echo: 0.6 }),
    play(celesta, 'E5 B5 E6 G6', { gap: 0.09, level: -6, echo: 0.6 }),
  ),
  sReelStop: effect(
    -4,
    beat(woodblock, 1),
    play(thud, '320', { hold: 0.02, level: -3 }),
    play(celesta, 'B5', { level: -5, echo: 0.3 }),
  ),
};

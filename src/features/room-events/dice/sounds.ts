/*
 * Builds two effects: a quick run of woodblock beats that ends in four slower ones, and a falling
 * two-note phrase.
 */
import { woodblock } from '#src/ui/sounds/band.ts';
import { beat, effect, fall, play } from '#src/ui/sounds/foley.ts';

export default {
  sDiceRoll: effect(
    -4,
    beat(woodblock, 10, { gap: 0.08, level: -4 }),
    beat(woodblock, 4, { at: 0.87, gap: 0.22 }),
  ),
  sDiceLose: effect(-5, play(fall, 'E5 C5', { gap: 0.25, hold: 0.25 })),
};

/*
 * Layers a crack beat, a rising harp run and a sparkle into one effect.
 */
import { harp } from '#src/ui/sounds/band.ts';
import { beat, crack, effect, play, sparkle } from '#src/ui/sounds/foley.ts';

export default {
  sWordDrop: effect(
    -3,
    beat(crack, 4, { gap: 0.07, level: -6 }),
    play(harp, 'C5 D5 E5 G5 A5 C6', { at: 0.2, gap: 0.06 }),
    sparkle(0.55),
  ),
};

/*
 * Two scratch-card sound effects, mixed from the shared swish, sparkle and celesta sounds.
 */
import { celesta } from '#src/ui/sounds/band.ts';
import { effect, play, sparkle, swish } from '#src/ui/sounds/foley.ts';

export default {
  sScratch: effect(-10, play(swish, '2600')),
  sScratchReveal: effect(-3, play(celesta, 'E5 G5 B5 E6', { gap: 0.07, echo: 0.4 }), sparkle(0.3)),
};

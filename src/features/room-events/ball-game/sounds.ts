/*
 * Defines the ball game's two sounds, one for a pick and one for the result.
 */
import { celesta, harp } from '#src/ui/sounds/band.ts';
import { bubble, effect, fanfare, play, sparkle } from '#src/ui/sounds/foley.ts';

export default {
  sBallPick: effect(-4, play(bubble, '520'), play(celesta, 'G5 D6', { at: 0.05, gap: 0.07, echo: 0.4 })),
  sBallResult: effect(-2, ...fanfare(harp), sparkle(0.4)),
};

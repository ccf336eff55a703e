/*
 * Composes the event's sounds from shared instruments and effects. The keys are the names passed
 * to `Sound.playSound`.
 */
import { woodblock } from '#src/ui/sounds/band.ts';
import { beat, bubble, coin, effect, play, sparkle } from '#src/ui/sounds/foley.ts';

export default {
  sRichRoll: effect(
    -4,
    beat(woodblock, 6, { gap: 0.08, level: -4 }),
    beat(woodblock, 2, { at: 0.55, gap: 0.22 }),
  ),
  sRichHop: effect(-8, play(bubble, 'G4', { hold: 0.05 })),
  sRichPrize: effect(-5, play(coin, 'E6 A6', { gap: 0.08 }), sparkle(0.15)),
};

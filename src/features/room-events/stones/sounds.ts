/*
 * Builds the key-forging sound from glass notes, steel and a sparkle.
 */
import { effect, glass, play, sparkle, steel } from '#src/ui/sounds/foley.ts';

export default {
  sForgeKey: effect(-5, play(glass, 'C5 E5 G5', { gap: 0.15 }), play(steel, 'C6', { at: 0.8 }), sparkle(0.9)),
};

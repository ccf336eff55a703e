/*
 * Builds the feature's three sounds from shared building blocks; the winning one layers two.
 */
import { coin, crack, drop, effect, play, tap } from '#src/ui/sounds/foley.ts';

export default {
  sPacketTick: effect(-6, play(tap, 'A5')),
  sPacketWin: effect(-6, play(crack, '2400', { level: -6 }), play(coin, 'C6 E6 G6', { gap: 0.05 })),
  sPacketEmpty: effect(-10, play(drop, 'E5', { hold: 0.06 })),
};

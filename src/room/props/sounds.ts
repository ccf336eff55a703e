import { celesta, horn, taiko, zither } from '#src/ui/sounds/band.ts';
import { beat, blast, effect, glass, play, rise, steel, swish, tap } from '#src/ui/sounds/foley.ts';

export default {
  /** A rising whir and a beep. */
  sPropLocate: effect(
    -3,
    play(rise, '300', { hold: 0.18, level: -7 }),
    play(glass, 'A5 A5 E6', { at: 0.16, gap: 0.11, echo: 0.3 }),
  ),
  sLocateTarget: effect(-8, play(steel, '1250', { level: -5 }), play(tap, 'B5 E6', { gap: 0.05 })),
  /** Flames, war drums and a low horn. */
  sPropCrazy: effect(
    -3,
    play(blast, '1300', { level: -4, echo: 0.3 }),
    beat(taiko, 3, { gap: 0.12, echo: 0.2 }),
    play(horn, 'D3 A3 D4', { at: 0.3, gap: 0, hold: 0.55, level: -2, echo: 0.3 }),
  ),
  /** Three whooshes, each with an echoing pluck. */
  sPropClone: effect(
    -2,
    play(swish, '700 1000 1400', { gap: 0.13, level: -3 }),
    play(zither, 'E4 B4 E5', { at: 0.08, gap: 0.13, echo: 0.6 }),
    play(celesta, 'B5 E6', { at: 0.45, gap: 0.06, level: -6, echo: 0.6 }),
  ),
};

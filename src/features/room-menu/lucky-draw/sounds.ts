import { effect, play, swish } from '#src/ui/sounds/foley.ts';

export default {
  /** Six cards that slide over the table. */
  sDrawShuffle: effect(-6, play(swish, '1400 1700 1500 1900 1600 2100', { at: 0.2, gap: 0.11 })),
};

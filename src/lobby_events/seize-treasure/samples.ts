/*
 * Shows a fixed summary at once and three codes half a second later.
 */
import type { Samples } from '#src/dev/samples.ts';

export default {
  SeizeTreasureMyCodePop(pop) {
    pop.summary.string = '本期获得3个夺宝码，幸运券一致则中奖!';
    pop.after(0.5, () => pop.list.show([61_866_408, 97_300_769, 12_678_917]));
  },
} satisfies Samples;

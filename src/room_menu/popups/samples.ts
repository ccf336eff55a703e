/*
 * Maps popup names to callbacks that fill them with sample values.
 */
import type { Samples } from '#src/dev/samples.ts';

export default {
  UnlockNewRoomPop: (pop) => pop.init(10),
  ChangeRoomPop(pop) {
    pop.init(2);
    pop.initAward();
  },
} satisfies Samples;

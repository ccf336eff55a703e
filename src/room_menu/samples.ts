import type { Samples } from '#src/dev/samples.ts';

export default {
  ReliefBagPop: (pop) => pop.init(5000),
} satisfies Samples;

/*
 * Maps component names to the calls that set each one up as a sample.
 */
import type { Samples } from '#src/dev/samples.ts';

export default {
  NorthSeaActivity: (page) => page.initUI(),
  NorthSeaActivityPop: (pop) => pop.initUI(),
  PearlCoralButton: (horn) => horn.init(95),
} satisfies Samples;

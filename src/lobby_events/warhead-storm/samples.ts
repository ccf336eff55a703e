/*
 * Opens the popup by calling its `init` without any arguments.
 */
import type { Samples } from '#src/dev/samples.ts';

export default {
  WarheadStormPop: (pop) => pop.init(),
} satisfies Samples;

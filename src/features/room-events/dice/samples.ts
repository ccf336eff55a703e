/*
 * Gives the dice pop-up a sample value of 25,000.
 */
import type { Samples } from '#src/dev/samples.ts';

export default { FishDicePop: (pop) => pop.init(25_000) } satisfies Samples;

/*
 * Opens the wardrobe without a seat, so the noble skin appears locked.
 */
import type { Samples } from '#src/dev/samples.ts';

export default { CannonSkinPop: (pop) => pop.init() } satisfies Samples;

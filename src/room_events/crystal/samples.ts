/*
 * Gives the popup a fixed sample value through `init`.
 */
import type { Samples } from '#src/dev/samples.ts';

export default { CrystalExchangePop: (pop) => pop.init(1) } satisfies Samples;

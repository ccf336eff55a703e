/*
 * Opens CannonDiceCoin as a development sample with a prize of 18,880,000.
 */
import type { Samples } from '#src/dev/samples.ts';

export default { CannonDiceCoin: (prize) => prize.show(18_880_000) } satisfies Samples;

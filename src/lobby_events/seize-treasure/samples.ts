import { Linker } from '#framework';
import type { Samples } from '#src/dev/samples.ts';

export default {
  SeizeTreasureMyCodePop: (pop) =>
    Linker('GetTreasureRecord').request(({ records }) => pop.init(records?.[0]?.id ?? 0)),
} satisfies Samples;

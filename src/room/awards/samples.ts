/*
 * Gives example arguments with which a prize popup can be shown.
 */
import type { Samples } from '#src/dev/samples.ts';

export default {
  PrizePop: (pop) => pop.show('mermaid', 128_000, true, '80倍奖励+12%奖金'),
} satisfies Samples;

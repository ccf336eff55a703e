/*
 * Fills each pop-up with sample data; the koi's burst is retried every 0.1 s.
 */
import type { Samples } from '#src/dev/samples.ts';

export default {
  AnimPhoneBillAward: (pop) => pop.init(12, () => {}),
  AwardTortoisePop: (pop) => pop.init(1688, true, (shadow) => shadow?.destroy()),
  CannonCrystalCoin: (card) => card.show(128),
  JinLiCoinBoom: (boom) => boom.every(0.1, () => boom.play()),
} satisfies Samples;

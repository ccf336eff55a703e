/*
 * Each entry fills its popup through `init`, with a bare number or a whole award record.
 */
import type { Samples } from '#src/dev/samples.ts';

export default {
  TreasuresPop: (pop) => pop.init(1_768_800),
  TreasuresRulePop: (pop) => pop.init(1),
  TreasuresAwardPop: (pop) =>
    pop.init({
      userId: 900_001,
      userName: '深海船长',
      awardDesc: '2:2000000',
      voucherNum: 10_027,
      issueNum: 12,
      rewardsPoolNumber: 0,
    }),
} satisfies Samples;

/*
 * Maps screens to functions that fill them with fixed example data; `satisfies` checks the entries
 * against `Samples`.
 */
import type { Samples } from '#src/dev/samples.ts';

export default {
  KingCardButton: (button) => button.init(),
  LuckyScorePop: (pop) => pop.initView({ luckScore: 18_650 }),
  PokerColorGame: (pop) => pop.init({ patternGroupName: '同花顺', patternGroupDetail: ['11,12,13'] }, 9600),
  PokerQueenGiftPop: (pop) => pop.init('6,7', 4800),
} satisfies Samples;

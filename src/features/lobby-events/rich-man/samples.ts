/*
 * Gives the event's popups and parts fixed example data, mostly through their own `init`.
 */
import type { Samples } from '#src/dev/samples.ts';

export default {
  RichManPlayPop(pop) {
    pop.init(2, 2, 3);
    pop.setUserInfo(7, 1250);
  },
  // `Object.assign` returns its first argument, so the item also serves as its own second
  // argument, with the needed fields added.
  RichManGameItem: (item) =>
    item.init(
      { id: 3, seq: 3, coin: 10, score: 120, bestReward: '29:1' },
      Object.assign(item, { userCoin: 7, userScore: 1250, getData() {} }),
    ),
  OnceGameTip: (tip) => tip.init(1, 3, () => {}),
  AllGameTip: (tip) => tip.init(1, 6, 2, () => {}),
  RichManRulePop: (pop) =>
    pop.init({ dropRichCoinRecharge: 50, dropRichCoinHitFish: 300_000, scoreData: [10, 35, 120] }),
  RichManPreviewPop: (pop) => pop.init('29:1,28:1,27:1,3:5,2:1000,1:5,11:1,12:1'),
} satisfies Samples;

/*
 * Opens the scratch card popups with sample data; the event's main popup gets its data from a
 * request, with some card counts replaced.
 */
import { gx, Linker } from '#framework';
import { ACTIVITY } from '#platform';
import type { Samples } from '#src/dev/samples.ts';

/**
 * Stands in for the popup that displays the counts, so updates go nowhere.
 */
const counts = { setCount() {} };

export default {
  MysteriousShopPop(pop) {
    const activityId = gx.account.getActivityIdByType(ACTIVITY.scratchCards)!;
    Linker('GetGuaGuaKaUrl', { activityId, activityType: ACTIVITY.scratchCards }).request(
      (info) => info && pop.init({ ...info, userSupperScratchNum: 25, userMiddleScratchNum: 3 }),
      'ignore',
    );
  },
  ScrapingCardPlayerPop: (pop) => pop.init('super', counts),
  ScratcherExchangePop: (pop) => pop.init(100_000, counts),
  ScratcherBoxInfo: (pop) =>
    pop.init(
      pop.node,
      [
        { propId: 2, propNum: 1_000_000 },
        { propId: 3, propNum: 55 },
      ],
      0,
    ),
  ScratcherRulePop: (pop) => pop.init('5万', 30, '10万'),
} satisfies Samples;

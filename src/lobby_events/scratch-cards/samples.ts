/*
 * Opens the scratch-card popups with fixed counts and awards. Only the shop needs a request first,
 * for the settings of the running activity.
 */
import { gx, Linker } from '#framework';
import type { Samples } from '#src/dev/samples.ts';
import { SCRATCH_CARDS } from './card-types.ts';

/**
 * Takes the place of the opener and ignores the counts reported to it.
 */
const counts = { setCount() {} };

export default {
  MysteriousShopPop(pop) {
    const activityId = gx.AccountManager!.getActivityIdByType(SCRATCH_CARDS)!;
    // The two counts follow the spread, so they replace any in the reply.
    Linker('GetGuaGuaKaUrl', { activityId, activityType: SCRATCH_CARDS }).request((info) =>
      pop.init({ ...info, userSupperScratchNum: 25, userMiddleScratchNum: 3 }),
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

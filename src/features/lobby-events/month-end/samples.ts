/*
 * Requests the month-end tiers and fills the award list with them, or with none if the reply is
 * undefined.
 */
import { SdkLinker } from '#framework';
import { PRODUCT_TYPES } from '#platform';
import type { Samples } from '#src/dev/samples.ts';

export default {
  MonthEndAwardListPop: (pop) =>
    SdkLinker('GetGiftInfoByType', { productType: PRODUCT_TYPES.monthEndGift, sort: 0 }).request(
      (tiers = []) => pop.init(tiers, 2),
      'ignore',
    ),
} satisfies Samples;

/*
 * Fills three of the shop's screens with sample content, each through the method that the running
 * shop calls too.
 */
import type { Samples } from '#src/dev/samples.ts';

export default {
  GiftPanel: (panel) => panel.init(),
  GoodsShelf(shelf) {
    const sold = { awardsType: 2, awardsNum: 60_000, awardsName: '金币', awardsImage: 'coin' };
    const awardsList = [sold, { ...sold, awardsType: 0, awardsNum: 6 }];
    const promotions = [
      {},
      { activityType: 1, discount: 5 },
      { activityType: 2, amount: 2000, cornerDesc: 3 },
    ];
    // Seven goods need a second page, and their prices reach all three card looks of `lookOf`.
    const products = [6, 18, 30, 98, 198, 328, 648].map((price, index) => ({
      bizId: `sample-${price}`,
      name: '',
      price,
      icon: `coins-${1 + Math.floor(index / 2)}`,
      awardsList,
      ...promotions[index % promotions.length],
    }));
    shelf.show(products, Object.assign(shelf, { refreshCommonAfterBuy() {} }));
  },
  VipBoxAwardPop: (pop) => pop.initView(2, 36_000),
} satisfies Samples;

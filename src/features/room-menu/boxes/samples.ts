/*
 * Fills two box popups with made-up data, keyed by popup name, and takes the level fields they
 * share from one helper.
 */
import { gx } from '#framework';
import type { Samples } from '#src/dev/samples.ts';
import { propById } from '#ui';

const level = (picture: string, boxRule: string) => ({
  grade: 40,
  diamond: 10,
  coin: 3000,
  boxIcon: `items/${picture}.svg`,
  boxRule,
});

export default {
  NewPlayerGiftPop(pop) {
    const props = [11, 12].map((propId) => ({
      propId,
      propNum: propById(propId).propNum + 5,
    }));
    gx.account.propsConfig.onPropsChange(props);
    pop.initData(
      { upGradeData: { props }, nowCannonLvConfig: level('chest-silver', '5倍奖励,白银宝箱,1,2') },
      () => {},
    );
  },
  // Without `boxAward` the popup has no prop to aim, so its button only closes it.
  NewWarheadPop: (pop) =>
    pop.init({ upGradeData: {}, nowCannonLvConfig: level('warheadChuJi', '1倍奖励,初级弹头,2') }),
} satisfies Samples;

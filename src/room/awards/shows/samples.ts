/*
 * Starts each popup or effect with fixed data. Each entry is handed its object ready-made and only
 * has to feed it, and `satisfies Samples` checks the table against that type.
 */
import { Clips } from '#engine';
import { gx } from '#framework';
import type { Samples } from '#src/dev/samples.ts';

export default {
  AccountUpgradePop: (pop) =>
    pop.show([
      { propId: 2, propNum: 5000 },
      { propId: 1, propNum: 10 },
    ]),
  AnimMermaidsPop(pop) {
    // The digits 1, 3 and 5 are the symbols on which the three reels stop.
    pop.init(135, true);
    pop.node.getComponent(Clips)!.play();
  },
  AwardSkinTipsPop: (pop) =>
    pop.init(
      [
        { propDesc: '30天' },
        { propId: 2, propNumAdd: 300_000, propAddRate: 0.5 },
        { propId: 1, propNumAdd: 60 },
        { propId: 27, propNumAdd: 2 },
      ],
      5002,
    ),
  BubbleBoxPrefeb(bubble) {
    // The bubble removes itself unless the player's cannon level has a box.
    const { cannonConfig, cannonLevel: grade } = gx.account;
    const box = {
      boxRule: '10倍奖励,黄金宝箱,1,3',
      boxIcon: 'items/chest-gold.svg',
      boxDescr: '内含锁定X20、冰冻X20',
    };
    cannonConfig.data = [{ grade, diamond: 0, coin: 0, lock: true, ...box }];
    bubble.onBubbleClick();
  },
  // The prize equals the highest tier, so the count climbs through all three.
  JinLiDeadEffect: (effect) =>
    effect.init({ place: 0, awardType: 390_000, awardConfig: [65_000, 130_000, 390_000] }),
} satisfies Samples;

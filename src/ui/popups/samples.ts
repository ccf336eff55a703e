/*
 * Maps popup names to callbacks that fill an already created popup with example content.
 */
import { Node, stage } from '#engine';
import type { Samples } from '#src/dev/samples.ts';
import { catalogue } from '#ui';

export default {
  AwardTipsPop: (pop) => {
    pop.init(0);
    pop.UpdatePop([
      { propImg: 'coin', propNumAdd: 12800, propAddRate: 0.5 },
      { propImg: 'jewel', propNumAdd: 60 },
      { propImg: 'warhead3', propNumAdd: 1, name: '黄金弹头' },
    ]);
    pop.showTips('奖励已放入背包');
  },
  // The popup is handed a fresh node in the current scene, so a scene must be present.
  DesViewPop: (pop) => pop.init(stage.scene!.addChild(new Node()), { propId: 29 }),
  GameExitPop: (pop) => pop.init('exitRoom'),
  GameDialogPop: (pop) => pop.setContent('确定要删除这封邮件吗？').setPositiveBtnTxt('删除'),
  RulePop: (pop) => pop.initView('collectWordRedBagRule'),
  // The page's address serves as base, since `new URL` rejects a relative address alone.
  WideRulePop: (pop) => pop.init(new URL(catalogue.bay?.url ?? '', location.href).href),
} satisfies Samples;

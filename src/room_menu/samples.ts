/*
 * Each entry brings one menu part to a sample state through the part's own methods.
 */
import { gx } from '#framework';
import type { Samples } from '#src/dev/samples.ts';
import { GUIDE_TYPE } from './guides/GuideBox.tsx';

export default {
  FreePhoneCharge: (panel) => panel.updateState(),
  GuideBox: (box) => box.init(GUIDE_TYPE.FIRE, 0, 0),
  GuidePiecesTips: (tips) => tips.showTips(),
  GuideSpeakPop: (pop) =>
    pop
      .addText('您获得了足够的钻石！')
      .addText('使用钻石可以升级炮台战力哦！', '#ffd200')
      .setDuration(0.5)
      .speak(),
  GuideTextTips: (tips) => tips.showTips('txtTapToHit', 0, 0),
  RoomGiftButton: (button) => {
    // `initForPop` takes no argument, so the room is set first, in shared account state that this
    // entry doesn't restore.
    gx.AccountManager!.roomConfig.enterRoomId = 3;
    button.initForPop();
  },
  ReliefBagPop: (pop) => pop.init(5000),
} satisfies Samples;

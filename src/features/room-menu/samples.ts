/*
 * Sets up the room menu's panels, tips and guides with fixed values as samples.
 */
import { gx, ROOM } from '#framework';
import type { Samples } from '#src/dev/samples.ts';
import { GUIDE_TYPE } from '#src/room/overlays/GuideBox.tsx';

export default {
  CannonUpCoinAnim: (coins) => coins.play({ x: -300, y: -280 }),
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
    gx.account.roomConfig.enterRoomId = ROOM.crystal;
    button.initForPop();
  },
  // `refresh` is bound before the handler is replaced, so it still reaches the panel's own method
  // instead of calling itself. The last cannon level gets its `lock` set to false before each
  // refresh, because the panel would otherwise find nothing left to unlock.
  UnlockPanel(panel) {
    // The panel removes itself when no level is left to unlock, as for a veteran.
    const refresh = panel.onJewelsChange.bind(panel);
    panel.onJewelsChange = () => {
      gx.account.cannonConfig.data.at(-1)!.lock = false;
      refresh();
    };
  },
  ReliefBagPop: (pop) => pop.init(5000),
} satisfies Samples;

/*
 * Fills three overlays with sample content; the player card's labels are set directly, so it needs
 * no seat to read from.
 */
import { sliceName } from '#framework';
import type { Samples } from '#src/dev/samples.ts';

export default {
  MaxLevelTip: (tip) => tip.showTips(100, '新手港湾', '珊瑚浅滩'),
  FishChatLayer: (bubble) => bubble.show('这条金鲨是我的，谁也别抢！'),
  PlayerInfoPopup({ labelName, labelLevel, labelVipLv }) {
    labelName.string = sliceName('横扫七大洋的传奇捕鱼大王', 9);
    labelLevel.string = 500;
    labelVipLv.string = 3;
  },
} satisfies Samples;

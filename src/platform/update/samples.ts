/*
 * Fills both update views with sample content: an optional update, and a running download.
 */
import type { Samples } from '#src/dev/samples.ts';

export default {
  UpdatePop: (pop) =>
    pop.initView({
      force: 0,
      url: '',
      description:
        '<color=#FFE04A>全新版本来啦！</color><br/>1. 新增<b>人鱼宝藏</b>玩法，奖池等你来开<br/>2. 优化捕鱼手感，炮台更灵敏<br/>3. 修复已知问题',
    }),
  HotUpdateTransferLayer: (layer) => {
    layer.init();
    layer.setText('正在更新：4.20MB/12.5MB');
    // Matches the text: 4.20 of 12.5 is about 0.34.
    layer.setProgress(0.34);
  },
} satisfies Samples;

/*
 * Fills the banner and the good news list with sample content. The banner shows `win` as a still
 * text, and the list adds it to the fetched messages, so it has a row even when the reply is
 * empty.
 */
import { Linker } from '#framework';
import type { Samples } from '#src/dev/samples.ts';

const win =
  '恭喜<color=#ffe04a>深海船长</color>在珊瑚浅海捕获金鲨鱼，获得<color=#ffe04a>1200000</color>金币！';

export default {
  HorseRaceLamp: (banner) =>
    // Outside the lobby and the rooms, the banner hides itself when it starts.
    banner.after(0.1, () => {
      banner.strip.y = -100;
      banner.node.zOrder = 1;
      banner.strip.active = true;
      banner.label.string = win;
      banner.label.node.x = -200;
    }),
  GameGoodNewsPop: (pop) =>
    Linker('GetHorseLampMsg').request(
      ({ messages = [] } = {}) => pop.initView([...messages, { id: 0, type: 2, priority: 0, content: win }]),
      'ignore',
    ),
} satisfies Samples;

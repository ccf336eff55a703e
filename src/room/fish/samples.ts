/*
 * Maps component names to calls that start each one for a sample.
 */
import type { Samples } from '#src/dev/samples.ts';

export default {
  FishEmojiPop: (pop) => pop.show(0, 'hit', 0, 60),
  FishSpeakPop: (pop) => pop.show('使用弹头参与《弹头风暴》获得丰厚奖励', 60),
  FreezeLayer: (layer) => layer.play(60),
} satisfies Samples;

/*
 * Opens the draw screens with made-up data.
 */
import type { Samples } from '#src/dev/samples.ts';
import type { DrawLevel } from './endpoints.ts';

const level: DrawLevel = {
  type: 1,
  desc: '青铜抽奖',
  kill: 5,
  score: 20_000,
  props: [
    { id: 3, count: 0.5 },
    { id: 1, count: 15 },
    { id: 2, count: 25_000 },
    { id: 12, count: 2 },
    { id: 2, count: 5000 },
    { id: 11, count: 3 },
  ],
};

export default {
  FreeDrawPanel: (panel) => panel.onFoldClick(),
  DrawAnimation: (cards) => cards.initAnim(level),
  // Enough kills but too few points, so the coin and a lack of 7600 are shown.
  FreeDrawTips: (pop) => pop.initTips(level, { kill: 6, score: 12_400 }, { kill: 5, score: 4_000_000 }),
} satisfies Samples;

/*
 * Sample data that shows the red pack's panel and popup without a server.
 */
import { serverClock } from '#framework';
import type { Samples } from '#src/dev/samples.ts';

/**
 * The goal is 500, so 320 shows the panel with 180 to go and 500 shows the popup ready to draw.
 */
const info = (curWaterFlow: number) => ({
  isFinish: 0,
  jumpRoomId: 0,
  endTime: serverClock.timestamp + 97_530,
  curWaterFlow,
  needWaterFlow: 500,
  remainDrawTimes: 3,
  awards: [3, 5, 8, 12, 20, 88].map((propNum, awardId) => ({ awardId, propId: 3, propNum })),
});

export default {
  NewPlayerRedPackPanel: (panel) => panel.onNewPlayerFireInfo(info(320)),
  NewPlayerRedPackPop: (pop) => pop.init(info(500)),
} satisfies Samples;

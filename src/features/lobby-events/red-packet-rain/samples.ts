/*
 * Opens the rain's layer, countdown and summary with fixed values, so each can be looked at
 * without a server.
 */
import type { Samples } from '#src/dev/samples.ts';
import { parseAwards } from '#ui';

export default {
  RedPacketLayer: (layer) => layer.initCountDown(0, 18),
  RedPacketCountDown: (countdown) => countdown.countFrom(10),
  RedPacketResultPop: (pop) => pop.init(parseAwards('58:18,2:2664,1:2,11:1')),
} satisfies Samples;

/*
 * Fills three cash popups with fixed data; the 6880 fen of the first equal the 68.8 yuan in the
 * records.
 */
import type { Samples } from '#src/dev/samples.ts';

export default {
  RedPacketPop: (pop) => pop.initRedPacketView({ propNum: 6880 }, true),
  CollectWordRedPacketPop: (pop) => pop.init(1, '0'),
  CashRecordPop(pop) {
    pop.list.show([
      { createTime: '2025-03-08 12:00:00', sendMoney: 68.8, sendStatus: 2 },
      { createTime: '2025-02-21 20:41:07', sendMoney: 50, sendStatus: 3 },
    ]);
  },
} satisfies Samples;

/*
 * Fills the two record popups with fixed rows, so they can be looked at without a real lottery
 * behind them. The rows cover a won, a lost and a failed issue.
 */
import type { Samples } from '#src/dev/samples.ts';
import { PagedListView } from '#ui';
import { DRAWN, FAILED } from './terms.ts';

const record = {
  issue: 128,
  resultNo: 61_866_408,
  resultUserInfo: '横扫七大洋的传奇捕鱼大王,3,10',
  updateTime: '2025-12-28 20:45:00',
};

export default {
  // Index 0 is the record list, which stands before the prize list in the popup. The drawn rows
  // set `isWon`, so their flags don't request any codes.
  SeizeTreasureMyRecordPop: (pop) =>
    pop.after(0.5, () =>
      pop.node.getComponentsBelow(PagedListView)[0]!.show([
        { ...record, id: 3, award: '2:1000000', status: DRAWN, isWon: true },
        { ...record, id: 2, award: '3:500', status: DRAWN, isWon: false },
        { ...record, id: 1, award: '1:100', status: FAILED },
      ]),
    ),
  SeizeTreasureMyCodePop(pop) {
    pop.summary.string = '本期获得3个夺宝码，幸运券一致则中奖!';
    pop.after(0.5, () => pop.list.show([61_866_408, 97_300_769, 12_678_917]));
  },
} satisfies Samples;

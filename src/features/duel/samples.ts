/*
 * Puts the duel's screens into a filled state with made-up data. Each entry is keyed by a screen's
 * name, receives its instance and calls the methods that fill it.
 */
import type { Samples } from '#src/dev/samples.ts';
import { PagedListView } from '#ui';
import type { OwnDuelRecord } from './endpoints.ts';

/**
 * Newest first: ids run from 42 down to 36, and the start times fall by a minute each.
 */
const records = [1, 2, 3, 2, 1, 1, 2].map(
  (outcome, index): OwnDuelRecord => ({
    id: 42 - index,
    issue: String(2025030700042 - index),
    startTime: `2025-03-07 20:${48 - index}:00`,
    playConfigA: outcome,
    playConfigB: 4 + (index % 3),
    playConfigC: 9 - (index % 3),
  }),
);

export default {
  DuelDrawerMenu: (menu) => menu.showMenu(),
  DuelMenuLayer({ infoPanel, worldOverview }) {
    infoPanel.updateHistoryInfo(
      [1, 2, 2, 3, 1].map((result, index) => ({ roundNum: String(index), result })),
    );
    // Above the last three seconds, so the number stands still and no timer starts.
    infoPanel.showDecTimeLabel(18);
    // Over one 亿, so it reads "1.23亿".
    worldOverview.setTotalValue(123_456_789);
  },
  DuelButtonLayer: (table) =>
    table.showMatch({ result: 1, weaponRed: 4, weaponBlue: 8, awardPlayers: [] }, 10),
  AbyssPlayersPop(pop) {
    pop.init();
    pop.showPlayers(['深海船长纵横四海八荒无人,1,1888888888', '追风小鲨鱼,2,9150000', '月光钓客,5,320000']);
  },
  DuelSelfHistoryRecordPop: (pop) => pop.getComponentsBelow(PagedListView)[0]!.show(records),
  DuelFightDetailPop(pop) {
    pop.init(records[1]!);
    pop.showBets([1, 2, 3, 4, 5, 6, 7, 8, 9]);
  },
} satisfies Samples;

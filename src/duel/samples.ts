/*
 * Puts sample content into duel screens so that they can be looked at without a running duel. Each
 * entry receives its screen's object and calls that object's own methods.
 */
import type { Samples } from '#src/dev/samples.ts';

export default {
  DuelDrawerMenu: (menu) => menu.showMenu(),
  DuelMenuLayer({ infoPanel, worldOverview }) {
    // The index serves as round number, so the rounds run from "0" to "4".
    infoPanel.updateHistoryInfo(
      [1, 2, 2, 3, 1].map((result, index) => ({ roundNum: String(index), result })),
    );
    infoPanel.showDecTimeLabel(18);
    worldOverview.setTotalValue(123_456_789);
  },
  DuelButtonLayer: (table) =>
    table.showMatch({ result: 1, weaponRed: 4, weaponBlue: 8, awardPlayers: [] }, 10),
  AbyssPlayersPop(pop) {
    pop.init();
    pop.showPlayers(['深海船长,1,48200000', '追风小鲨鱼,2,9150000', '月光钓客,5,320000']);
  },
  DuelFightDetailPop: (pop) =>
    pop.init({ issue: '2025030700042', playConfigA: 2, playConfigB: 5, playConfigC: 7 }),
} satisfies Samples;

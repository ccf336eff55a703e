/*
 * Feeds fixed data to this folder's components. SharePotPop gets its room id before init, because
 * its requests read it from the account.
 */
import { gx, ROOM } from '#framework';
import type { Samples } from '#src/dev/samples.ts';

const pot = { type: 2, pool: 12_680_000, rankMark: 1 };

export default {
  SharePot: (panel) => panel.init(pot, 4),
  RoomScrollSharePot: (panel) => panel.init(pot, 4),
  SharePotPop(pop) {
    gx.account.roomConfig.enterRoomId = ROOM.dragonBall;
    pop.init(1);
  },
  SharePotPrizeRulePop: (pop) => pop.showRulesOf(4),
  SharePotAwardPop: (pop) => pop.init({ awardDesc: '2:128000' }),
} satisfies Samples;

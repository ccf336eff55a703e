/*
 * Maps screen names to functions that fill those screens for a preview. The activity pages go
 * through `pageOf`, which takes their data from the account's configuration, while the popups and
 * the tab are filled by calls of their own.
 */
import { gx } from '#framework';
import type { ActivityContent } from '#platform';
import type { Samples } from '#src/dev/samples.ts';
import { fillActivityPop } from '#src/platform/popups/activities.ts';
import { ActivityType } from './pages.ts';

const activities = () => gx.account.initConfig.activity ?? [];

/** Fills a page as the centre does. */
const pageOf = (type: number) => (page: ActivityContent) => {
  // The fields must be there before `initUI` reads them. If no activity has the type, nothing is
  // copied and `initUI` still runs.
  Object.assign(
    page,
    activities().find(({ activityType }) => activityType === type),
  );
  page.initUI();
};

export default {
  ActivityPop: (pop) => fillActivityPop(pop),
  ActivityTab: (tab) =>
    tab.initView({ activityId: 1, activityType: 5, activityName: '幸运夺宝', showStatus: 3 }),
  NewActivityPop: (pop) => pop.init(activities()),
  RandomGiftNode: pageOf(ActivityType.randomGift),
  TenThousandAward: pageOf(ActivityType.prizePool),
  OncePayRandAward: pageOf(ActivityType.singleCharge),
  ReturnGoldNode: pageOf(ActivityType.dailyReturn),
  GoldRankNode: pageOf(ActivityType.turnoverRanking),
  LimitSale: pageOf(ActivityType.limitedSale),
  RedeemCode: pageOf(ActivityType.redeemCode),
  RoomRankList: pageOf(ActivityType.crystalRanking),
  RoomRankRulePop: (pop) => pop.init(ActivityType.crystalRanking),
} satisfies Samples;

import type { ScreenName, ScriptOf } from '#framework';

/** The screens whose script can be a page. Most extend `ActivityContent`. */
type PageName = {
  [Name in ScreenName]: ScriptOf<Name> extends { initUI(): void } ? Name : never;
}[ScreenName];

/** The servers' codes of the activities that have a page. */
export const ActivityType = {
  redeemCode: 1,
  turnoverRanking: 4,
  randomGift: 5,
  weeklyReturn: 6,
  limitedSale: 7,
  prizePool: 9,
  singleCharge: 12,
  northSea: 13,
  pokerRanking: 15,
  crystalRanking: 16,
  stoneRanking: 17,
  pirateRanking: 18,
  dailyReturn: 21,
} as const;

const PAGES = {
  [ActivityType.redeemCode]: 'RedeemCode',
  [ActivityType.turnoverRanking]: 'GoldRankNode',
  [ActivityType.randomGift]: 'RandomGiftNode',
  [ActivityType.weeklyReturn]: 'ReturnGoldNode',
  [ActivityType.limitedSale]: 'LimitSale',
  [ActivityType.prizePool]: 'TenThousandAward',
  [ActivityType.singleCharge]: 'OncePayRandAward',
  [ActivityType.northSea]: 'NorthSeaActivity',
  [ActivityType.pokerRanking]: 'RoomRankList',
  [ActivityType.crystalRanking]: 'RoomRankList',
  [ActivityType.stoneRanking]: 'RoomRankList',
  [ActivityType.pirateRanking]: 'RoomRankList',
  [ActivityType.dailyReturn]: 'ReturnGoldNode',
} satisfies Record<number, PageName>;

/** The screen of an activity type. A type without a screen gets the placeholder. */
export function pageOfType(type: number) {
  const pages: Partial<Record<number, (typeof PAGES)[keyof typeof PAGES]>> = PAGES;
  return pages[type] ?? ('NoneActivityTips' satisfies PageName);
}

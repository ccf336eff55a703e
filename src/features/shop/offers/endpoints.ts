import type { MallProduct } from '#platform';
import type { Gains } from '#src/platform/popups/awards.ts';

/** One price of the daily gift bags, with its run of day cards. */
export interface DailyGiftTier {
  /** The index of today's card. It also orders the tiers. */
  showIndex: number;
  defaultShow?: boolean | number;
  /** 1 while today's card can be bought. */
  canBuy: number;
  productList?: MallProduct[];
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    /** `countDown` is in milliseconds. */
    GetNewFirstCharge: { reply: { list: MallProduct[]; countDown: number } };
    GetDailyGift: { reply: DailyGiftTier[] | undefined };
    /** The gold and the diamond pack of the room whose id is appended. */
    GetNewRoomMail: { reply: MallProduct[] | undefined };
    /** The level-up gift of the shop whose id is appended. */
    GetUpToThreeHundred: { reply: MallProduct[] | undefined };
    GetPayTurntableDraw: { reply: Gains & { rewardId: number } };
  }
}

import type { Gains } from '#src/platform/popups/awards.ts';

export interface TierState {
  /** In milliseconds. */
  startDateTime: number;
  endDateTime: number;
  /** Today's purchases of this tier. */
  buyCount: number;
  /** The VIP levels claimed today, as a list or as one text. */
  awardStatus?: (number | string)[] | string;
  config: {
    giftBuyNumber: number;
    /** The number of lucky winners, and their prize. */
    drawNumber: number;
    drawAwardConfigs?: string;
    /** As in "3#2:5000,11:1&6#2:9000": VIP levels with their awards. */
    vipAwardConfigs?: string;
  };
}

/** The misspelling is the server's. */
interface OfTier {
  prodcutCode: string | undefined;
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    GetMonthEndGiftInfo: { body: OfTier; reply: TierState };
    /** Yesterday's winners, and what each of them got. */
    GetMonthEndAwardList: { body: OfTier; reply: { roster?: string[]; award?: string } };
    DrawMonthEndVipAward: { body: OfTier & { vipLv: number }; reply: Gains };
  }
}

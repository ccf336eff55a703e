import type { ActivityQuery } from '#framework';
import type { PropCount } from '../account/props-config.ts';
import type { MallProduct } from '../pay/goods.ts';

/** The sign-in calendar. */
export interface SignInInfo {
  /** Only for newcomers, who have a calendar of their own. */
  isNewSevenSign?: unknown;
  /** The awards: `signType` 1 for a weekday, 2 for a total of days. */
  signConfigs: { signType: number; signCondition: number; propInfos: PropCount[] }[];
  /** The weekdays signed in this week, joined by ",". */
  fishDaySignInfo?: { signInfo?: string };
  /** The total of days, and the totals whose award was claimed, joined by ",". */
  fishAccumulatedInfo?: { signTime: number; drawStatus?: string };
}

/** The newcomers' gift. */
export interface NewerMultiData {
  /** Set while the gift is on offer. */
  mark?: number;
  /** The address of the rule picture, if there is one. */
  rule?: string;
  /** The coins that are multiplied. */
  coin?: number;
  /** The multipliers, in the order of the wheel's sectors. */
  timesArr?: number[];
  /** The `productCode` of the product to pay for. */
  shopId?: string;
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    /** 1 while the cannon may fire by itself. */
    EnableAutoFire: { reply: { mark: number } };

    /** The gifts on offer; none when all are bought. */
    GetCalabash: { reply: MallProduct[] | undefined };
    GetNewerMultiData: { reply: NewerMultiData | undefined };
    GetSeaGodCoin: { reply: { awardCoin: number } | undefined };
    GetSignInInfo: { reply: SignInInfo };
    GetTotalSignAward: { body: { accumulatedTime: number } };
    GetGuaGuaKaUrl: { body: ActivityQuery; reply: ActivityReplies[19] };
  }
}

import type { ActivityQuery } from '#framework';
import type { ItemCount } from '#ui';
import type { MallProduct } from '../pay/goods.ts';

/** A day or a milestone of a sign-in calendar. Its numbers may arrive as texts. */
export interface SignRow {
  /** 1 for a day, 2 for a total of days. */
  signType: number | string;
  signCondition: number | string;
  propInfos?: ItemCount[];
  /** VIP players get the award twice. */
  vipDouble?: boolean | number;
  /** New-star plan: the first entry is the price of making up the day, as a negative count. */
  mendCondition?: ItemCount[];
}

/** The sign-in calendar. */
export interface SignInInfo {
  /** Only for newcomers, who have a calendar of their own. */
  isNewSevenSign?: unknown;
  /** The current day of the newcomers' calendar, from 1. */
  playDay?: number;
  signConfigs: SignRow[];
  /** The days signed, joined by ",": this week's weekdays, or the days of the newcomers' calendar. */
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
    /** 1 while auto fire is allowed. Any other reply, or none, means that it isn't. */
    EnableAutoFire: { reply: { mark?: number } | undefined };

    /** The gifts on offer; none when all are bought. */
    GetCalabash: { reply: MallProduct[] | undefined };
    GetNewerMultiData: { reply: NewerMultiData | undefined };
    GetSeaGodCoin: { reply: { awardCoin: number } | undefined };
    GetSignInInfo: { reply: SignInInfo };
    GetGuaGuaKaUrl: { body: ActivityQuery; reply: ActivityReplies[19] };
  }
}

import type { MallProduct } from '#platform';

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    /** The cannon skins on sale. */
    GetBatteryGift: { reply: MallProduct[] | undefined };
    GetPiggyBank: { reply: PiggyBankInfo };
  }

  interface ActivityReplies {
    14: RichManInfo;
  }
}

export interface RichManInfo {
  /** The player's tokens for throwing the dice. */
  userCoin: number;
  /** Yuan of payments per token, and the yuan paid towards the next one. */
  dropRichCoinRecharge: number;
  userRechargeProgress: number;
  /** A date text, or milliseconds. */
  endTime: string | number;
}

export interface PiggyBankInfo {
  /** The coins saved yesterday, which can be taken out today. */
  yesterdayMoney: number;
  /** The coins saved today, which can be taken out tomorrow. */
  todayMoney: number;
}

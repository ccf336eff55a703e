import type { MallProduct } from '#platform';

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    /** The cannon skins on sale. */
    GetBatteryGift: { reply: MallProduct[] | undefined };
    GetPiggyBank: { reply: PiggyBankInfo };
  }
}

export interface PiggyBankInfo {
  /** The coins saved yesterday, which can be taken out today. */
  yesterdayMoney: number;
  /** The coins saved today, which can be taken out tomorrow. */
  todayMoney: number;
}

import type { BoughtFund, Gains, MallProduct } from '#platform';
import type { PiggyBankInfo } from '#src/platform/account/endpoints.ts';

/** The most coins that a VIP level may take out of the piggy bank in a day. */
export interface PiggyBankLimit {
  vipLevel: number;
  moneyBoxLimit: number;
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    GetReceiveVipDailyAward: { reply: Gains };
    GetReceiveVipUpgradeAward: { body: { level: number }; reply: Gains };
    GetWeekCardAward: { reply: MallProduct[] };
    GetMonthCardAward: { reply: MallProduct[] };
    GetMoneyLimit: { reply: PiggyBankLimit[] };
    GetPiggyBankMoney: { reply: PiggyBankInfo & Gains };
    GetSuperFundPayInfo: { reply: MallProduct[] };
    DrawSuperFundAward: { body: { drawId: number }; reply: Gains & { userDrawFundAwardInfo: BoughtFund } };
  }
}

declare module '#src/platform/account/configuration.ts' {
  interface UserConfig {
    /** The address of a picture that tells the other ways to earn VIP experience. */
    vipRule?: string;
  }
}

declare module '#src/platform/pay/goods.ts' {
  interface MallProduct {
    /** Week and month cards: the daily grants still to come; 0 or absent for a card that is not owned. */
    vipLeftDays?: number;
  }
}

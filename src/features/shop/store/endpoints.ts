import type { MallProduct } from '#platform';

export interface GiftChests {
  /** The silver chest and the gold chest. */
  dataList: MallProduct[];
  /** By `bizId`: the coins in the treasure box that comes with a chest. Absent or 0 where there is no box. */
  treasure?: Record<string, number>;
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    /** Append "/1" for coins and "/2" for diamonds. */
    GetShopConfigList: { reply: MallProduct[] | undefined };
    GetVipGift: { reply: GiftChests };
  }
}

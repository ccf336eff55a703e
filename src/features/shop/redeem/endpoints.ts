import type { Award } from '#ui';

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    /** The reply carries no new totals: refresh the account afterwards. */
    ShopCodeChange: { body: { platform: string; redeemCode: string }; reply: Award[] };
  }
}

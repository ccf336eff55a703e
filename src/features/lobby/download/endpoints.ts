/*
 * Adds the requests for phone binding and the download prize to the shared Endpoints interface by
 * declaration merging, which types their bodies and replies.
 */
import type { ItemCount } from '#ui';

export interface DownloadPrize extends ItemCount {
  rewardId: number;
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    SendUpgradeSMS: { body: { phone: string } };
    BindPhone: { body: { phone: string; sms: string } };
    bdDownloadAwardInfo: { reply: { awards: DownloadPrize[] } };
    bdDownloadAwardResult: { reply: { awardId: number; props?: ItemCount[] } };
  }
}

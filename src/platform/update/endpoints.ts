/*
 * Adds the update address request to the typed endpoints.
 */
import type { HotUpdateAddressReply } from './check-version.ts';

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    HotUpdateNew: { body: { channelId?: number }; reply: HotUpdateAddressReply };
  }
}

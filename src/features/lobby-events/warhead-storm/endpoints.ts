import type { Gains } from '#platform';
import type { ItemCount, NewsReply } from '#ui';

/** A prize of the forge. */
export interface ForgeEntry {
  id: number;
  seq: number;
  targetPropId: number;
  targetPropNum: number;
  /** Its cost in fragments. */
  sourcePropNum: number;
}

/** `type` is the day: 1 for today, up to 3. */
type GiftLog = { body: { type: number }; reply: { date: string | number; resultList?: ItemCount[] } };

declare module '#src/platform/account/configuration.ts' {
  interface UserConfig {
    /** The address of the storm's rule picture. */
    warheadStormRule?: string;
    warheadStormPropExchangess?: ForgeEntry[];
  }
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    WarheadStormBoomBox: { body: { propId: number }; reply: Gains };
    WarheadStormForge: { body: { id: number }; reply: Gains };
    WarheadHorseRace: { reply: NewsReply };
    WarheadGiveLog: GiftLog;
    WarheadReceiveLog: GiftLog;
  }
}

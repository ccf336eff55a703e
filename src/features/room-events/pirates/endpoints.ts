import type { Gains } from '#platform';
import type { ItemCount, NewsReply } from '#ui';

export interface PirateConfig {
  /** The player's gems. */
  seaGem: number;
  /** The boat levels, each with the gems that it takes and a rich text about its cargo. */
  corsairInfoResponses: { level: number; seaGem: number; descr: string }[];
  fishIllustratedConfigs?: { fishConfigId: number; description: string }[];
  /** About the wheel, and about the treasure box. */
  corsair_event_1?: string;
  corsair_event_2?: string;
}

export interface TreasureInfo {
  treasureCore: number;
  /** The bonus on a drawn number: 0.1 raises it by 10%. */
  addRate: number;
  consumePropId: number;
  consumePropNum: number;
  /** `descr` is the range of numbers that wins the prize. */
  lotteryAwards: (ItemCount & { rewardId: number; descr: string })[];
}

export interface TreasureDraw extends Gains {
  /** The cores that are left. */
  pirateCore: number;
  /** Includes the bonus. */
  randomNumber: number;
  rewardId: number;
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    GetPirateConfigInfo: { reply: PirateConfig };
    GetPirateBoxInfo: { reply: TreasureInfo };
    DrawPirateBox: { reply: TreasureDraw };
    PirateHorseLamp: { reply: NewsReply };
  }
}

declare module '#src/platform/account/configuration.ts' {
  interface UserConfig {
    /** When the pirate treasure opens, as in "2025-03-08 12:00:00". */
    pirateTime?: string;
  }
}

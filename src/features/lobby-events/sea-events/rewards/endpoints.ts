import type { RankEntry } from '#src/ui/lists/ranking-list.tsx';

export interface SeaRewardInfo {
  /** In milliseconds. */
  startDateTime: number;
  endDateTime: number;
  /** The address of the rule picture. */
  rule?: string;
  info: {
    pool: number;
    /** The merit of all players together. */
    totalFlowWater: number;
    /** 0 or less when not ranked. */
    myRank: number;
    myFlowWater: number;
    myAward?: string;
    rankAwards?: RankEntry[];
  };
}

export interface RebateStandings {
  rank?: RankEntry[];
  /** The period, as it is shown. */
  date: string;
  selfRank?: number | '';
  /** The coins fired. */
  selfScore?: number;
  selfAward?: string;
}

declare module '#src/framework/http/endpoints.ts' {
  interface ActivityReplies {
    /** Without `previous`, the last period's tab is empty. */
    25: RebateStandings & { previous?: RebateStandings };
  }

  interface Endpoints {
    /** `start` is the page, from 1. */
    GetSeaRewardInfo: { body: { start: number; count: number }; reply: SeaRewardInfo };
    RefreshSeaRewardPool: { body: Record<string, never>; reply: { pool: number } };
  }
}

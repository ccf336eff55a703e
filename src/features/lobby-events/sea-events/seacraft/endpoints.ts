import type { Gains } from '#src/platform/popups/awards.ts';
import type { RankEntry } from '#src/ui/lists/ranking-list.tsx';

export interface Zone {
  rankType: number;
  minVip: number;
  maxVip: number;
}

export interface SeasonOverview {
  startTime?: number | string;
  endTime?: number | string;
  /** The address of the rule picture. */
  rule?: string;
  /** Absent while the season has no ranking. */
  rankList?: Zone[];
  /** The `rankType` of the player's zone, and a text for the bubble over its card. */
  userDayRank: number;
  bubbleMsg?: string;
  /** The title award is claimable (0), claimed (1), or the player has no title (2). */
  titleStatus: 0 | 1 | 2;
  titleIdx: number;
  titleAward?: string;
  /** The season's leader. */
  sumBigHeadImg?: string;
  sumBigNickName?: string;
  sumBigFlow?: number;
  sumBigAward?: string;
}

export interface SeasonRanking {
  rankAwardResponses?: RankEntry[];
  selfRank?: number;
  /** The player's competitiveness. */
  selfIntegral?: number;
}

export interface SeasonRecord {
  activityId: number;
  issue: number;
  startTime: number | string;
  endTime: number | string;
  /** `idx` is the place, `userFlow` the competitiveness. */
  userHistoryRanks?: { userId: number; idx: number; userFlow: number }[];
}

declare module '#src/framework/http/endpoints.ts' {
  interface ActivityReplies {
    20: SeasonOverview;
  }

  interface Endpoints {
    DrawSeacraftTitleAward: { reply: Gains };
    /** `rankId` is the season and `type` the zone. A score of 0 marks a place that nobody holds. */
    GetSeacraftDailyRank: {
      body: { pageIdx: number; pageNum: number; rankId: number; type: number };
      reply: SeasonRanking & { award?: string };
    };
    /** `moreSumBigAward` joins the titles' daily awards with "#". */
    GetSeacraftTotalRank: {
      body: { activityId: number };
      reply: SeasonRanking & { moreSumBigAward?: string; bannerImg?: string };
    };
    GetSeacraftMyRecord: { reply: SeasonRecord[] | undefined };
    /** Days joined by "#", each "zone,date,place,competitiveness". */
    GetSeacraftRecordDetail: { body: { activityId: number }; reply: string | undefined };
  }
}

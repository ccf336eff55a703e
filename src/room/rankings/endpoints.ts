import type { ItemCount } from '#ui';

/** A row of a special room's daily ranking. Each room names its fields differently; all of them are listed here. */
export interface RoomRankRow {
  index?: number;
  rank?: number;
  /** 0 marks a place that nobody holds. */
  userId?: number;
  userName?: string;
  nickName?: string;
  integral?: number;
  pokerPoints?: number;
  score?: number;
  /** The bonus on the score. */
  addScore?: number;
  addPoints?: number;
  propInfos?: ItemCount[];
  propInfoList?: ItemCount[];
  /** As in "2:5000". */
  award?: string;
}

/** The reply of the poker room and of the stone room. */
export interface PointsRankReply {
  rank?: RoomRankRow[];
  /** The player's place; 0 for none. */
  idx?: number;
  /** The player's score: `points` in the poker room, `integral` in the stone room. */
  points?: number;
  integral?: number;
  /** The player's award: a list of items as JSON, or an award text. */
  award?: string;
  /** As in "2025-03-07". */
  date?: string;
  /** The address of the rules' picture. */
  rule?: string;
}

export interface CrystalRankReply {
  rankAwardResponses?: RoomRankRow[];
  lastDayRank?: RoomRankRow[];
  selfRank?: number;
  selfCrystal?: number;
}

export interface PirateRankReply {
  rankAwardResponses?: RoomRankRow[];
  selfRank?: number;
  selfScore?: number;
  selfAward?: string;
  /** The address of the rule picture. */
  rule?: string;
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    GetTodayRankList: { body: { page: number; count: number }; reply: PointsRankReply };
    GetCrystalRank: { reply: CrystalRankReply };
    /** `type` is 1 for today and 2 for yesterday. */
    GetPirateRank: { body: { pageIdx: number; pageNum: number; type: number }; reply: PirateRankReply };
  }
}

import type { RankDay, RankReply } from '#ui';

export interface Celebrity {
  /** The rank, from 1. */
  index: number;
  nickName: string;
  headImg: string;
}

export interface WarheadCelebrity extends Celebrity {
  userId: number;
  diamondWarheadNum: number;
  blackGoleWarheadNum: number;
  platinaWarheadNum: number;
}

export interface RichCelebrity extends Celebrity {
  roleId: number;
  /** Coins. */
  amount: number;
}

export type AnyCelebrity = WarheadCelebrity | RichCelebrity;

export interface CelebrityReply<Row> {
  rank?: Row[];
  /** The player's own rank; 0 or less without one. */
  self?: number;
}

/** One list of a ranking event, such as its daily or weekly one. */
export interface SubRanking {
  rankId: number;
  rankName: string;
  rankOrder: number;
  /** "yyyy-MM-dd", as is `endTime`. */
  startTime: string;
  endTime: string;
  /** Changes when the list has news for the player. */
  updateTime: string | number;
}

export interface RankEvent {
  activityName: string;
  /** 1 while it runs, 0 when it has stopped. */
  status: number;
  /** The address of a picture with the rules. */
  rule?: string;
  rankInfoResponseList?: SubRanking[];
}

declare module '#src/platform/account/configuration.ts' {
  interface UserConfig {
    rankActivity?: RankEvent[];
  }
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    GetBombList: { body: { page: number; count: number }; reply: CelebrityReply<WarheadCelebrity> };
    GetRankList: { body: { page: number; count: number }; reply: CelebrityReply<RichCelebrity> };
    GetFishRankTabList: { reply: RankEvent[] };
    GetFishRankDetail: {
      body: { pageIdx: number; pageNum: number; rankId: number; type: RankDay };
      reply: RankReply;
    };
    /** A player's signature. */
    GetUserSign: { body: { sign: 0; userId: number }; reply: { message?: string } | undefined };
  }
}

import type { RankEntry } from '#ui';

interface PotRankRequest {
  roomId: number;
  /** 1 for this period or today, 2 for the last period or yesterday. */
  type: number;
  /** The page, from 1. */
  pageNum: number;
  /** The page's size. */
  pageCount: number;
}

interface ShareReply {
  rank?: RankEntry[];
  selfRank?: number;
  selfAward?: string;
}

export interface FirepowerReply extends ShareReply {
  /** The prizes by ranges of ranks, as in "1-1&2:5000,11:3@2-3&2:1000". */
  award?: string;
  selfScore?: number;
  /** The address of the rule picture. */
  rule?: string;
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    GetPoolAward: { body: PotRankRequest; reply: ShareReply };
    GetPoolRank: { body: PotRankRequest; reply: FirepowerReply };
  }
}

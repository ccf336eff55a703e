import type { PointsRankReply } from '#src/room/rankings/endpoints.ts';
import type { ItemCount, RankEntry, RankReply } from '#ui';

export interface StoneEventConfig {
  /** The pool size at which the treasure is drawn. */
  awardsPoolNum: number;
  /** The pool size at which the coming draw is announced. */
  hintAwardsPoolNum: number;
}

export interface PastDraw {
  issue: number;
  createTime: string;
  /** The winning key's number. */
  voucher: number;
  userName: string;
  /** The coins won. */
  awardsDesc: string;
}

export interface TreasureBox {
  voucherUserCount: number;
  voucherCount: number;
  nextAward?: ItemCount[];
  /** The latest first. */
  awardInfo?: PastDraw[];
}

export interface TreasureKey {
  /** 0: waits for its draw; 1: has lost; 2: has won. */
  voucherStatus: number;
  issue: number;
  voucher: number;
  createTime: string;
}

export interface StoneRankEntry extends RankEntry {
  addScore?: number;
}

export interface LuckyRankReply extends RankReply<StoneRankEntry> {
  /** The player's lucky points by the item id of the stone. */
  selfLuckyIntegral?: Record<string, number>;
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    GetStoneConfig: { reply: { config: StoneEventConfig } };
    GetStonePoolNumber: { reply: { stoneAwardsPoolNum: number } };
    GetTreasureBox: { reply: TreasureBox };
    /** `type` is 1 for the current issue and 2 for the previous one. */
    GetStoneVoucherInfo: { body: { page: number; count: number; type: number }; reply: TreasureKey[] };
    GetBoxTodayRank: { body: { page: number; count: number }; reply: PointsRankReply };
    GetBoxYesterdayRank: { body: { page: number; count: number }; reply: PointsRankReply };
    /** `type` is 1 for today and 2 for yesterday. */
    GetBoxLuckRank: { body: { pageIdx: number; pageNum: number; type: number }; reply: LuckyRankReply };
  }
}

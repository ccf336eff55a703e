import type { Gains } from '#src/platform/popups/awards.ts';
import type { PointsRankReply, RoomRankRow } from '#src/room/rankings/endpoints.ts';
import type { RankReply } from '#ui';

export interface PokerExchangeReply extends Gains {
  /** 1 opens the suit table and 2 the queen's gift. Anything else means plain awards. */
  eventType?: number;
  /** The suit table's pattern. */
  eventId?: number;
  /** What the game pays, however it is played. */
  eventCoin?: number;
  /** The least and the most picks of the queen's gift, as in "4,6". */
  eventRule?: string;
  /** The game's multiplier. */
  eventScore?: number;
  /** Coins paid beside the game. */
  noEventCoin?: number;
  luckScore?: number;
  pokerPoints?: number;
  /** The bonus on the points: 0.5 is 50%. */
  addRate?: number;
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    /** `type` 1 exchanges once, 2 as often as the cards allow. */
    GetExchangePoker: { body: { id: number; type: 1 | 2 }; reply: PokerExchangeReply };
    GetYesterdayRankList: { body: { page: number; count: number }; reply: PointsRankReply };
    /** `type` is 1 for today and 2 for yesterday. */
    GetLuckyScoreRankList: {
      body: { pageIdx: number; pageNum: number; type: number };
      reply: RankReply<RoomRankRow> & { date?: string };
    };
  }
}

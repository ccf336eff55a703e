import type { Gains } from '#src/platform/popups/awards.ts';
import type { NewsReply, RankReply } from '#ui';

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    DrawRichFreeCoin: { body: { activityId: number }; reply: { userCoin: number } };
    GetRichGameInfo: {
      body: { richGameId: number };
      /** `path` is the next game: positions in the sorted awards, counted from 1 and joined by "+". */
      reply: { awardConfigs: { seq: number; bountyTaskAward: string }[]; path: string };
    };
    PlayRichGameOnce: { body: { richGameId: number }; reply: PlayResult & { nextPath: string } };
    PlayRichGameAll: { body: { richGameId: number }; reply: PlayResult };
    GetRichManRank: { body: { pageIdx: number; pageNum: number; type: 1 }; reply: RankReply };
    GetRichManHorseLampMsg: { reply: NewsReply };
  }

  interface ActivityReplies {
    14: RichManInfo;
  }
}

interface PlayResult extends Gains {
  /** The rich-man coins left. */
  coin: number;
  selfScore: number;
}

export interface RichManLevel {
  id: number;
  /** The level, 1 to 3. */
  seq: number;
  /** Rich-man coins per game. */
  coin: number;
  /** Points per game. */
  score: number;
  bestReward: string;
}

export interface RichManInfo {
  /** A date text, or milliseconds. */
  startTime: string | number;
  endTime: string | number;
  /** The player's rich-man coins. */
  userCoin: number;
  selfScore: number;
  /** 0 or less when the player is not ranked. */
  selfRank: number;
  /** The prize that this rank would earn. */
  userAward?: string;
  /** 0 while the free coins can be claimed. */
  drawStatus: number;
  /** Yuan of payments per coin, and the yuan paid towards the next one. */
  dropRichCoinRecharge: number;
  userRechargeProgress: number;
  /** Game coins fired per coin. */
  dropRichCoinHitFish: number;
  richGame: RichManLevel[];
  awardPreview?: string;
}

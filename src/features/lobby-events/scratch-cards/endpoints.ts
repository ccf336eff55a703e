import type { ItemCount, NewsReply } from '#ui';

export interface ScratchInfo {
  userSupperScratchNum: number;
  userMiddleScratchNum: number;
  userCommonScratchNum: number;
  /** The most cards that one use takes. */
  openScratchMaxCount: number;
  /** Coins per super card. */
  coinConvertAmount: number;
  /** Yuan of payments per medium card, and the yuan paid towards the next one. */
  dropRechargeAmount: number;
  userRechargeProgress: number;
  /** The normal cards of today's free claim; 0 once claimed. */
  DayGetCommonScratchNum: number;
  rulesImg?: string;
  /** The prizes by grade. */
  oneProps: ItemCount[];
  twoProps: ItemCount[];
  threeProps: ItemCount[];
  partakeProps: ItemCount[];
  /** A date text, or milliseconds. */
  endTime: string | number;
}

export interface ScratchAwards {
  UserScratchInfos: { reward: string }[];
  /** Despite its name: the cards left of the kind that was used. */
  userCommonScratchNum: number;
}

export interface ScratchRecord {
  updateTime: string | number;
  /** The card's kind, as in `TypeMap`. */
  drawType: number;
  reward: string;
}

declare module '#src/framework/http/endpoints.ts' {
  interface ActivityReplies {
    19: ScratchInfo;
  }

  interface Endpoints {
    /** Append the number of cards, "&scratchType=" and their kind to the URL. */
    GetGuaGuaKaAwardUrl: { reply: ScratchAwards };
    /** Append the card's kind to the URL. Returns the grade of the next card. */
    GetGuaGuaKaEndingUrl: { reply: { awardGrade: number } };
    GetGuaGuaKaReciveUrl: { reply: { userCommonScratchNum: number } };
    /** Append "?convertNum=" and the number to the URL. */
    ExchangeGuaGuaKaUrl: {
      body: { convertNum: number };
      reply: { userCurrCoin: number; userSupperScratchNum: number };
    };
    /** Each text joins time, player name, kind and reward with commas. */
    GetGuaGuaKaHistoryUrl: { body: { page: number; count: number }; reply: string[] | undefined };
    GetGuaGuaKaMyHistoryUrl: {
      body: { activityId: number; page: number; count: number };
      reply: ScratchRecord[] | undefined;
    };
    GetGuaGuaKaHorseUrl: { reply: NewsReply };
  }
}

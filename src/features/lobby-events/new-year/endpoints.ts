import type { NewsReply, RankReply } from '#ui';

export interface NewYearInfo {
  activityId: number;
  /** Whether the event is open. */
  status: boolean;
  /** In yuan. */
  jackpot: number;
  userWordTagInfos: { wordTag: number; wordNum: number }[];
  /** The complete sets of all players together. */
  sumWordTagNum: number;
  /** As in "2021-01-05". */
  startDate: string;
  endDate: string;
  description: string;
  awardDescription: string;
  /** The address of the rule picture. */
  rule: string;
  signDays: number;
  invitationNum: number;
}

/** A way to earn a word. */
export interface WordWay {
  /** One of `CHANNELS`. */
  channel: number;
  descr: string;
  /** A `WordCondition` as JSON. */
  wordCondition: string;
  /** The most words that can be earned this way. */
  maxNum?: number;
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    GetNewYearInfo: { body: { activityId: number }; reply: NewYearInfo };
    GetNewWordConfig: { body: { tagId: number }; reply: WordWay[] | undefined };
    GetNewYearRank: { body: { activityId: number; page: number; count: number }; reply: RankReply };
    GetNewYearHorseRaceLamp: { reply: NewsReply };
  }
}

import type { Gains } from '#platform';
import type { ItemCount } from '#ui';

/** One round of the lottery, for one prize. */
export interface TreasureIssue {
  /** Bets and code queries send this as their `treasureId`. */
  id: number;
  /** The kind of prize. */
  treasureId: number;
  issue: number | string;
  treasureName?: string;
  icon: string;
  /** "item:count". */
  award?: string;
  /** Tickets for one code. */
  needTickets: number;
  /** The most codes that one player may take, and the total number of codes that a draw needs. */
  userMaxNo: number;
  gameMinNo: number;
  sumluckyCodeNum: number;
  userLuckyCodeNum: number;
  gameOrder: number;
  /** JSON with `vipLv` and `batteryGrade`. */
  treasureCondition?: string;
  startTime: string;
  endTime: string;
  /** Seconds until the draw. */
  resstSeconds: number;
  status: number;
  resultNo?: number;
  resultUserId?: number;
  /** The winner as "name,head,count": `userInfo` in polls, where the count may be missing, and `resultUserInfo` in lists. */
  userInfo?: string;
  resultUserInfo?: string;
}

export interface TreasureRecordRow
  extends Pick<TreasureIssue, 'id' | 'award' | 'issue' | 'status' | 'resultUserInfo' | 'resultNo'> {
  updateTime: string;
}

interface Claim {
  /** 1 once claimed. */
  drawStatus: number;
  /** The delivery's record. */
  sendId?: number;
}

export interface TreasureAwardRow
  extends Claim,
    Pick<TreasureIssue, 'id' | 'endTime' | 'issue' | 'award' | 'treasureId'> {
  awardType: number;
}

export interface TreasureInfo {
  latestTreasureInfos?: TreasureIssue[];
  historyTreasureInfos?: TreasureIssue[];
  userTreasureTicket: number;
}

type IssueKey = Pick<TreasureIssue, 'issue' | 'treasureId'>;

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    GetTreasureInfoUrl: { reply: TreasureInfo };
    GetTreasureQueryInfoUrl: { body: IssueKey[]; reply: { userTreasureInfos?: TreasureIssue[] } };
    GetTreasureBetUrl: {
      body: { treasureId: number; treasureNum: number };
      reply: { selfCount: number; totalCount: number; props?: ItemCount[] };
    };
    GetTreasureWinnerUrl: {
      body: { treasureId: number; page: number; count: number };
      reply: TreasureIssue[] | undefined;
    };
    GetTreasureLuckyCode: { body: { treasureId: number }; reply: { codes?: (number | string)[] } };
    GetTreasureRecord: { reply: { records?: TreasureRecordRow[] } };
    GetTreasureAwardHistory: { reply: TreasureAwardRow[] | undefined };
    GetTreasureLuckyAward: { body: IssueKey & { phone: string | 0 }; reply: Gains & { treasureInfo: Claim } };
  }
}

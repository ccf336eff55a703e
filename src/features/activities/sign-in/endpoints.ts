import type { Gains, SignInInfo } from '#platform';

export interface SignReply extends Gains, Pick<SignInInfo, 'fishDaySignInfo' | 'fishAccumulatedInfo'> {
  /** A New Year word that was won with the sign-in. */
  wordTag?: number | string;
}

/** An outside partner's exchange code that the player has received. */
export interface CodeRecord {
  createTime: string;
  bttExchangeCode: string | number;
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    GetDaySignAward: { reply: SignReply };
    /** The day is appended to the address. */
    MendSign: { reply: SignReply };
    GetTotalSignAward: { body: { accumulatedTime: number }; reply: SignReply & { accumulatedTime: number } };
    GetThreeDaysGift: { reply: Gains | undefined };
    GetCodeList: { reply: CodeRecord[] | undefined };
  }
}

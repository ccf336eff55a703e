export interface Withdrawal {
  /** Such as "2025-03-08 12:00:00". */
  createTime: string;
  /** In yuan. */
  sendMoney: number;
  /** 3 once it has arrived. */
  sendStatus: number;
}

/** `mark` is 0, or absent, when the money was paid. */
type Payout = { mark?: number } | undefined;

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    /** 1 when the account is bound to WeChat. */
    GetWeChatBindStatus: { reply: number };
    /** The master's remaining balance in fen; negative after a failure. */
    GetGameRecruitDrawCash: { reply: { restMoney?: number } | undefined };
    /** `cash` is in fen. */
    DrawCashRedPacket: { body: { cash: number }; reply: Payout };
    GetRedPacketNumber: { body: { activityId: number }; reply: { cash: number } };
    GetRedPacketMoney: { body: { activityId: number }; reply: Payout };
    GetGameRecruitCashRecord: { reply: { record?: Withdrawal[] } };
    GetRedPacketRecord: { reply: { record?: Withdrawal[] } };
  }
}

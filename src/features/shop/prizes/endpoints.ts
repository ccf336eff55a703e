/**
 * Describes a prize record and the two requests for it: one reads a page, the other claims a
 * record by its id and activityId. Both are merged into the shared Endpoints interface.
 */
export interface PrizeRecord {
  id: number;
  activityId: number;
  createTime: string;
  awardsName: string;
  awardsType: number;
  receiverMobile?: string;
  /** One of `RECEIVE_STATUS`. */
  receiveStatus: number;
  /** Delivery details, joined by full-width commas. */
  receiveRemark?: string;
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    GetRecordAward: {
      body: { page: number; pageSize: number; sendLogId?: number };
      reply: PrizeRecord[] | undefined;
    };
    GetReceiveAward: { body: { activityId: number; id: number }; reply: { isSuccess?: boolean } };
  }
}

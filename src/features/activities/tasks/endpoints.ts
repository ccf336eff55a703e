import type { MallProduct } from '#src/platform/pay/goods.ts';

/** A task of the hundred mission. */
export interface BountyTask {
  id: number;
  seq: number;
  bountyTaskDescr: string;
  /** The turnover needed. */
  bountyCondition: { flow: number | string };
  /** An item's id and its count, joined by ":". */
  bountyTaskAward: string;
}

export interface BountyInfo {
  /** The player's turnover. */
  flow: number;
  /** The player's phone-credit vouchers, in tenths. */
  fee: number;
  /** The ids of the claimed tasks, joined by ",". */
  userBountyTaskInfo?: { drawBountyTaskId?: string };
  bountyTask: BountyTask[];
  /** Pictures: the missions' title, the pack's title and subtitle, and the pack. */
  panelTitle?: string;
  title?: string;
  content?: string;
  gift?: string;
  /** The phone credit that the pack's text announces, in yuan. */
  awardFee: number;
  productCode?: string;
}

/** A prize that vouchers are exchanged for. */
export interface BountyPrize {
  id: number;
  seq: number;
  targetPropId: number;
  /** How many are left. */
  remindNum: number;
  sourcePropId: number;
  sourcePropNum: number;
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    /** `mark` is 1 when the code was sent. */
    GetIndentifyingCode: { body: { phone: string }; reply: { mark: number } };
    DrawNewUserRedTicket: { body: { convertTypeId: string; phone: string; indentifyCode: string } };
    GetSproRedEnvelopes: { body: { taskId: number; receiverPhone: string } };

    GetBountyInfo: { reply: BountyInfo };
    DrawBountyAward: { body: { bountyTaskId: number } };
    InversionGift: { reply: { list?: MallProduct[] } };
    GetBountyExchangeConfig: { reply: { config?: BountyPrize[] } };
    /** `mark` is 1 when the prize was ordered; otherwise `msg` says why not. */
    DrawBountyExchange: {
      body: { id: number; phone: string };
      reply: { mark: number; msg?: string; config?: BountyPrize[] };
    };
  }
}

declare module '#src/platform/account/configuration.ts' {
  interface UserConfig {
    /** The cannon level from which the newbie task bar is hidden. */
    taskCannonGrade?: number | string;
  }
}

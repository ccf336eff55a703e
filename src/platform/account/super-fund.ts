import { serverClock } from '#framework';

/** A fund on offer: one payment, then an award for each of its days. */
export interface FundConfig {
  fundId: number;
  /** Identifies its product in the mall. */
  productCode: string;
  /** 1 marks its tab. */
  fundShowStatus?: number;
  fundAwardResponses: {
    id: number;
    fundDayIndex: number | string;
    fundAward: string;
    showStatus?: boolean;
  }[];
}

/** A fund that the player has bought. */
export interface BoughtFund {
  fundId: number;
  /** The days logged in since the purchase. Each has an award to claim. */
  loginTimes?: number;
  /** The days already claimed, joined by ",". */
  fundDrawInfo?: string;
  fundExpireTime?: string;
}

export interface SuperFundInfo {
  /** The deadline for buying funds. */
  buyEndTime?: string;
  fundConfigs?: FundConfig[];
  /** Absent while the player has bought none. */
  userFundInfo?: BoughtFund[];
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    GetSuperFundInfo: { reply: SuperFundInfo };
  }
}

/** Whether the super fund has a button: as long as it can be bought, or a bought fund has unclaimed days. */
export function isSuperFundOffered({ fundConfigs, buyEndTime, userFundInfo }: SuperFundInfo): boolean {
  if (!fundConfigs) return false;
  if (!userFundInfo || (buyEndTime && serverClock.secondsUntil(buyEndTime) > 0)) return true;
  return userFundInfo.some(({ fundId, fundDrawInfo }) => {
    const fund = fundConfigs.find((config) => config.fundId === fundId);
    return fund && (!fundDrawInfo || fundDrawInfo.split(',').length !== fund.fundAwardResponses.length);
  });
}

/** Whether a bought fund has a day that can be claimed. It raises the badge "fund". */
export const hasFundAward = ({ fundConfigs = [], userFundInfo = [] }: SuperFundInfo) =>
  userFundInfo.some(({ fundId, fundDrawInfo, loginTimes = 0 }) => {
    const days = fundConfigs.find((config) => config.fundId === fundId)?.fundAwardResponses.length ?? 0;
    return Math.min(loginTimes, days) > (fundDrawInfo ? fundDrawInfo.split(',').length : 0);
  });

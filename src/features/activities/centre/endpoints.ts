import type { ActivityQuery } from '#framework';
import type { MallProduct } from '#platform';
import type { ItemCount, RankEntry } from '#ui';

export interface LotteryPrize extends ItemCount {
  rewardId: number;
  /** Its rarity; 0 for none. */
  propLv?: number;
}

interface Lottery {
  lotteryId: number;
  lotteryName: string;
  /** In the order of the cells. */
  rewardConfigs: LotteryPrize[];
}

/** A lottery whose draws cost an item. */
export interface GiftLottery extends Lottery {
  /** Every so many draws, the prize is `mustRewardId`. */
  mustTime: number;
  mustRewardId: number;
  consumePropId: number;
  /** The prices of a single draw and of a multi-draw. */
  consumePropNum: number;
  consumePropManyNum: number;
  /** The number of prizes of a multi-draw. */
  lotteryNum: number;
  /** The player's draws so far. */
  lotteriedTime: number;
}

/** A lottery whose draws come with a purchase. */
export interface ChargeLottery extends Lottery {
  restTicket: number;
  /** The price range of the gift that gives `addNum` draws. */
  minMoney: number;
  maxMoney: number;
  addNum: number;
}

/** A ranking row. `award` is an award text. */
export interface ActivityRank extends RankEntry {
  award?: string;
}

/** The first page of a ranking, and the player's place (0 for none) with its award. */
interface Standings {
  rankAwardResponses?: ActivityRank[];
  selfRank: number;
  award?: string;
}

export interface PoolStandings extends Standings {
  selfIntegral: number;
}

export interface PoolInfo extends PoolStandings {
  /** Every `convertLotteryAmount` coins fired give `convertLotteryNum` tickets. */
  convertLotteryAmount: number;
  convertLotteryNum: number;
  /** The coins that the player has fired, and the tickets that they hold. */
  millionYuanUserAmount: number;
  millionYuanLottery: number;
  millionYuanAwardPool: number;
  rulesImg?: string;
  /** As in "2025-01-13~2025-01-19". */
  date: string;
}

export interface PoolOpening extends PoolStandings {
  /** The points won, and the tickets left. */
  convertIntegral: number;
  currLottery: number;
}

export interface ReturnTier {
  id: number;
  /** The threshold, in yuan. */
  recharge: number;
  award: string;
}

export interface ReturnInfo {
  cond?: ReturnTier[];
  /** What the player has paid in the period. */
  recharge: number;
  /** The ids of the claimed tiers, joined by ",". */
  status?: string;
}

/** What a draw has granted. It has already been applied to the account. */
export interface Granted {
  props?: ItemCount[];
  propertyChange?: { propertys?: { propertyType: number; changeValue: number }[] };
}

declare module '#src/framework/http/endpoints.ts' {
  interface ActivityReplies {
    4: Standings & { selfAmount: number };
    5: { LotteryConfigResponses?: GiftLottery[] };
    /** Also the reply of the daily return, type 21. */
    6: ReturnInfo;
    9: PoolInfo;
    12: { LotteryConfigResponses?: ChargeLottery[] };
  }

  interface Endpoints {
    /** `lotteryType` is 1 for a single draw and 2 for a multi-draw. */
    GetLotteryDraw: {
      body: { lotteryId: number; lotteryType: 1 | 2 };
      reply: { lotteryTime: number; rewardIds: number[] };
    };
    GetOncePayDrawGift: { reply: MallProduct[] };
    GetActivityOncePayLotteryDraw: {
      body: { lotteryId: number };
      reply: Granted & { rewardId: number; restTicket: number };
    };
    /** `param` 1 opens one ticket; without it all are opened. */
    GetActivityMillionLotteryDraw: {
      body: Omit<ActivityQuery, 'pageNum'> & { pageNum: ''; param?: 1 };
      reply: PoolOpening;
    };
    GetActivityRefreshPool: { body: ActivityQuery; reply: { awardPool?: number } };
    GetActivityMillionRfeshRank: { body: ActivityQuery; reply: Pick<Standings, 'rankAwardResponses'> };
    /** `param` is the id of a tier. */
    GetActivityReward: { body: { activityId: number; param: number } };
  }
}

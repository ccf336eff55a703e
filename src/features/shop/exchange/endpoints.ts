/** The fields of a prize that the exchange shop displays and sends to the server. */
export interface Prize {
  awardsId: number;
  awardsName: string;
  awardsImage: string;
  /** One of `PRIZE_TYPES`; any other value is goods. */
  awardsType: number;
}

/** A prize that costs phone credit. */
export interface SynthesisEntry extends Prize {
  fragmentId: number;
  /** The price in yuan. */
  rmbAmount: number;
  /** The remaining stock; absent without a limit. */
  repoNum?: number;
  vipLevel?: number;
  /** The lowest cannon level for the one-yuan cash prize. */
  cannonLevel?: number;
  /** Whether the player may exchange it. */
  composeState?: boolean;
  /** The number of its corner flag, from 1. */
  cornerDesc?: string;
  activityParam?: { activityTips?: string; isGray?: boolean };
  /** `needFishHandle`: its stock is set for each player. */
  extParam?: { needFishHandle?: boolean };
}

/** A prize that costs coins. */
export interface GoldEntry {
  bizId: number;
  name?: string;
  /** The price. */
  amount: number;
  surplus?: number;
  vipLimit?: number;
  /** The number of its corner flag, or `STORM_CORNER`. */
  cornerDesc?: string;
  /** Only the first is read. */
  awardsList: [Prize & { remark?: string }, ...Prize[]];
}

/** An item that costs crystals. */
export interface CrystalEntry {
  id: number;
  /** An item and its count, as "3,50". Anything after a "#" is ignored. */
  normalExchange: string;
  crystalNum: number;
}

/** Names a prize whose stock is set for each player. `type` is one of `ALLOTMENT_TYPES`. */
export interface AllottedPrize {
  type: number;
  awardIds: number;
}

type Paged<Reply> = { body: { page: number; pageSize: number }; reply: Reply };

/** What is reserved for the player of each prize. A prize without `allotNum` keeps its stock. */
export interface Allotments {
  /** The allotments of the gold prizes apply to this player. */
  mark?: boolean;
  list?: (AllottedPrize & { allotNum?: number })[];
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    GetSynthesisList: Paged<SynthesisEntry[] | undefined>;
    GetCrystalList: Paged<CrystalEntry[] | undefined>;
    GetExchangeList: Paged<{ list?: GoldEntry[] } | undefined>;
    GetExchangeInfo: { body: { list: (AllottedPrize & { num: number })[] }; reply: Allotments | undefined };

    GetNewSynthesis: { body: { awardsId: number; fragmentId: number } };
    GetExchange: { body: { platform: string; productId: number } };
    GetCrystalOut: { body: { exchangeId: number } };
    /** The crystal room's exchange. `type` 1 pays with the day's exchanges, 2 with tokens. */
    GetCrystalExchange: {
      body: { exchangeId: number; num: number; type: 1 | 2 };
      reply: { addInfo?: { propId: number; propNum: number }[] } | undefined;
    };
  }
}

declare module '#src/platform/account/configuration.ts' {
  interface UserConfig {
    /** The rules of the exchange count, as rich text. */
    duiHuanGuiZe?: string;
  }
}

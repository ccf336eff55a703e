/** One conversion takes `sourcePropNum` of the source, and gives `targetPropNum` of the target. */
export interface Conversion {
  id: number;
  /** 1 converts warheads, 2 pearls. */
  type: number;
  sourcePropId: number;
  sourcePropNum: number;
  targetPropId: number;
  targetPropNum: number;
}

export interface TurtleWinner {
  rank: number;
  userName: string;
  awardDate: string;
  /** As in "82:5000,11:4". */
  award: string;
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    NorthSeaWinningListGet: { body: { pageIndex: number; pageNum: number }; reply: TurtleWinner[] };
  }

  interface ActivityReplies {
    /** The banners and `rule` are addresses of pictures; dates are as in "2025-06-01". */
    13: { awardBanner?: string; flowBanner?: string; rule?: string; startDate: string; endDate: string };
  }
}

declare module '#src/platform/account/configuration.ts' {
  interface UserConfig {
    propExchangess?: Conversion[];
  }
}

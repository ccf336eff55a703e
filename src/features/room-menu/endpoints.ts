export {};

declare module '#src/platform/account/configuration.ts' {
  interface UserConfig {
    /** The lowest cannon level that may use warheads. */
    bulletGrade?: number;
    /** The seconds of play for which a newcomer earns red tickets, and the seconds between two gains. */
    autoSendRedTickterSumTime?: number | string;
    autoSendRedTickterTime?: number | string;
  }
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    /** Gives the player's new total. */
    GetReliveCoins: { reply: number };
    /** `price` is how many of a fragment the player has. */
    GetMineBagList: {
      body: { page: number; pageSize: number };
      reply: { fragmentBag?: { fragmentId: number; price: number }[] };
    };
  }
}

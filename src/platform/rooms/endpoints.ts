/** A fish's payout as a multiple of the cannon level, and an optional text shown in place of the number. */
export interface FishValue {
  name: string;
  score: number;
  remark?: string;
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    /** The room server's URL. */
    GetWebSocketUrl: { body: { gameType?: number }; reply: { ws?: string } | undefined };
    GetAbyssWebSocketUrl: { body: { gameType?: number }; reply: { ws?: string } | undefined };
    GetArenaSingUp: { body: { matchId: number }; reply: { ws?: string } };
    GetFishConfig: { reply: { fish?: FishValue[] } };
  }
}

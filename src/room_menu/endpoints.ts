export {};

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    /** Gives the player's new total. */
    GetReliveCoins: { reply: number };
  }
}

export {};

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    /** Whether a player without coins gets help: how much, or what he has to use up before. */
    CanReliveCoins: { reply: { mark: number; canRevive: number } };
  }
}

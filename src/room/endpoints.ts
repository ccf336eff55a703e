export {};

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    /** Whether a player without coins gets help: how much, or what they must use up first. */
    CanReliveCoins: { reply: { mark: number; canRevive: number } };
  }
}

/**
 * Types two prop requests by augmenting the shared `Endpoints` interface; it adds no runtime code.
 */
export {};

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    /** `recharge` is the new VIP experience. */
    GetSendVipProp: {
      body: { propId: number; propNum: number };
      reply: { vipLevel: number; recharge: number };
    };
    GetSendWarhead: { body: { propId: number; propNum: string; targetUserId: string } };
  }
}

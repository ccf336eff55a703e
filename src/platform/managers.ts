import type { MiddleWare } from '#framework';
import type { MallProduct } from './pay/goods.ts';

/**
 * Managers that are already used but not yet implemented. Move a declaration to its implementation when that is
 * written.
 */
declare module '#src/framework/gx.ts' {
  interface Registry {
    /** Parts of the account that other features bring along. Each new account makes one of each. */
    ChargeHandler?: new () => {
      initChargeHandler(): void;
      /** What events give for a payment, one after the other. The time is the server's, in seconds. */
      handler?: MiddleWare<[goods: MallProduct, now: number]>;
    };
    UserStoneConfig?: new () => {
      updateStoneNumHttp(stone: { red?: number; golden?: number; purple?: number }): void;
    };
  }
}

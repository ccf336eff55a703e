import type { TokenReply } from './host/operations.ts';
import type { MallProduct } from './pay/goods.ts';

/**
 * Managers that are asked for already and still to be written. Whoever writes one takes its lines from here and declares
 * the real thing beside it.
 */
declare module '#src/framework/gx.ts' {
  interface Registry {
    GameManager?: {
      /** The host has changed to another account. */
      onAccountSwitch(login: TokenReply): void;
      onUserLogout(): void;
    };
    PopupManager?: {
      /** Shows what a payment has brought. Calls back when the player has seen it. */
      showChargeTips(goods: MallProduct, done: () => void): void;
      /** Tells that a payment came to nothing and offers to pay again. Ends in one of the callbacks. */
      showChargeCancelOrFail(
        reason: string,
        goods: MallProduct,
        onPaid: () => void,
        onFailed: () => void,
      ): void;
    };
  }
}

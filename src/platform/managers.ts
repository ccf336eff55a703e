import type { MallProduct } from './pay/goods.ts';

/**
 * Managers that are asked for already and still to be written. Whoever writes one takes its lines from here and declares
 * the real thing beside it.
 */
declare module '#src/framework/gx.ts' {
  interface Registry {
    PopupManager?: {
      /** Shows what the player has got. Calls back when he has seen it. */
      showAwardTips(awards: { propId: number; propNumAdd: number }[], done?: () => void): void;
      /** Shows what a payment has brought. Calls back when the player has seen it. */
      showChargeTips(goods: MallProduct, done: () => void): void;
      /** Tells that a payment came to nothing and offers to pay again. Ends in one of the callbacks. */
      showChargeCancelOrFail(
        reason: string,
        goods: MallProduct,
        onPaid: () => void,
        onFailed: () => void,
      ): void;
      /** Opens the shop, on a page of its own choice or on this one. */
      showShopPop(page?: string): void;
      /** Makes offers to a player without coins. Calls back when he has seen them, or when there are none now. */
      showShopPopWhenBroken(skipsChanceGift: boolean, done: () => void): void;
      onUserLogout(): void;
    };

    /** Parts of the account that other features bring along. Each new account makes one of each. */
    ChargeHandler?: new () => { initChargeHandler(): void };
    UserStoneConfig?: new () => {
      updateStoneNumHttp(stone: { red?: number; golden?: number; purple?: number }): void;
    };
    UserArenaRankConfig?: new () => object;
  }
}

import type { PropCount } from './account/props-config.ts';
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
      onUserLogout(): void;
    };
    ControlManager?: {
      /** The player's own seat. */
      battery?: { level: number };
    };
    AwardManager?: {
      /** Celebrates a new player level with what it has brought. */
      onLevelUpgrade(props: PropCount[]): void;
    };

    /** Parts of the account that other features bring along. Each new account makes one of each. */
    ChargeHandler?: new () => { initChargeHandler(): void };
    UserStoneConfig?: new () => {
      updateStoneNumHttp(stone: { red?: number; golden?: number; purple?: number }): void;
    };
    UserArenaRankConfig?: new () => object;
  }
}

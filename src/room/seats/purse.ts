import { gx } from '#framework';
import { COIN, JEWEL, PEARL, PendingCredit } from '#platform';
import type { CannonBattery, Totals } from './battery.ts';

/** The coins and diamonds of another player, which only their seat shows. */
export class SeatPurse {
  constructor(protected readonly seat: CannonBattery) {}

  /** Applies the totals of a message. */
  setTotals({ coins = this.seat.coins, jewels = this.seat.jewels }: Partial<Totals>) {
    this.seat.coins = coins;
    this.seat.jewels = jewels;
    this.seat.state.onCoinsChange();
  }

  /** Adds a gain that the server sends without the new total. */
  addCoins(gain: number) {
    this.setTotals({ coins: this.seat.coins + gain });
  }

  /**
   * For a prize that is paid at the end of an animation. Call the returned function then, once, to get the totals to
   * apply.
   */
  deferTotals({ coins, jewels }: Totals): () => Totals {
    return () => ({ coins, jewels });
  }
}

/**
 * The player's own coins and diamonds; in the pearl room, their pearls take the place of the coins. They are kept in the
 * account, whose events update the seat.
 */
export class AccountPurse extends SeatPurse {
  protected readonly account = gx.account;

  override setTotals({ coins, jewels }: Partial<Totals>) {
    const { account, currencyId } = this;
    if (coins !== undefined) {
      account.noteTotals(currencyId);
      account[currencyId === PEARL ? 'pearls' : 'coins'] = coins;
    }
    if (jewels !== undefined) {
      account.noteTotals(JEWEL);
      account.jewels = jewels;
    }
  }

  private get currencyId() {
    return this.account.roomConfig.isPearl() ? PEARL : COIN;
  }

  /** This is no total, so that a prize whose show is running is still credited at its end. */
  override addCoins(gain: number) {
    new PendingCredit().pay([{ propId: this.currencyId, propNum: gain }]);
  }

  /** Totals that arrive during the animation must not be undone by the prize's older ones. */
  override deferTotals({ coins, jewels }: Totals): () => Totals {
    const { account } = this;
    const credit = new PendingCredit();
    const gains = [
      { propId: this.currencyId, propNum: coins - account.cannonCoins },
      { propId: JEWEL, propNum: jewels - account.jewels },
    ];
    return () => {
      credit.pay(gains);
      return { coins: account.cannonCoins, jewels: account.jewels };
    };
  }
}

import { gx, trycatch, Waiting } from '#framework';
import type { MallProduct } from './goods.ts';

/** The callbacks with which a host ends a payment. Only the first call counts. */
export interface PayAnswer {
  /**
   * "waiting" for one of them, "answered" while its awards show or the player is asked to pay again, and "ended" when the
   * buyer has been told or the player has logged out.
   */
  readonly state: 'waiting' | 'answered' | 'ended';
  paid(): void;
  /** A failure after which the player is offered a retry. */
  failed(reason?: string): void;
  /** A failure that needs no more words: the player has seen the reason, or has begun another payment. */
  refused(): void;
}

/** The number of payments so far. */
let payments = 0;

/** Builds a host's `gameOpenPay` from its payment method. Every attempt ends in exactly one of the buyer's callbacks. */
export function payThrough(
  takeMoney: (goods: MallProduct, answer: PayAnswer) => void,
  { waitsForAccount = true, showsLoading = false } = {},
) {
  return (goods: MallProduct, onPaid?: () => void, onFailed?: () => void) => {
    const { AccountManager: account, PopupManager: popups } = gx;
    const payment = ++payments;
    let state: PayAnswer['state'] = 'waiting';

    const answer = (next: () => void) => {
      if (state !== 'waiting') return;
      state = 'answered';
      if (showsLoading) Waiting.hide();
      // A logout ends a payment: nothing of it may open over the login screen or for the next player.
      if (account?.isLoggedIn) next();
      else failed();
    };
    const end = (callback?: () => void) => {
      if (state === 'ended') return;
      state = 'ended';
      callback?.();
    };
    const paid = () => end(onPaid);
    const failed = () => end(onFailed);
    const refresh = () => {
      trycatch(() => (gx.AccountManager ? gx.AccountManager.refreshAccount(undefined, paid) : paid()), paid);
      if (!waitsForAccount) paid();
    };
    const celebrate = () => trycatch(() => popups.showChargeTips(goods, refresh), refresh);
    const offerRetry = (reason = '') => {
      // Over a newer payment, the player would take the offer for that one and pay twice.
      if (payment !== payments) failed();
      else trycatch(() => popups.showChargeCancelOrFail(reason, goods, paid, failed), failed);
    };

    if (showsLoading) Waiting.show();
    trycatch(
      () =>
        takeMoney(goods, {
          get state() {
            return account?.isLoggedIn ? state : 'ended';
          },
          paid: () => answer(celebrate),
          failed: (reason) => answer(() => offerRetry(reason)),
          refused: () => answer(failed),
        }),
      () => answer(offerRetry),
    );
  };
}

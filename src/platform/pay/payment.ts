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
    const { AccountManager: account } = gx;
    let hasEnded = false;
    const toBuyer = (callback?: () => void) => () => {
      if (hasEnded) return;
      hasEnded = true;
      callback?.();
    };
    const paid = toBuyer(onPaid);
    const failed = toBuyer(onFailed);
    const celebrate = () =>
      runStep(showAwards(goods), () => {
        runStep(refreshAccount, paid);
        if (!waitsForAccount) paid();
      });
    const payment = ++payments;
    const offerRetry = (reason = '') => {
      // Over a newer payment, the player would take the offer for that one and pay twice.
      if (payment === payments) runStep(offerAgain(reason, goods, paid), failed);
      else failed();
    };

    if (showsLoading) Waiting.show();
    let isAnswered = false;
    const whenAnswered = (next: () => void) => () => {
      if (isAnswered) return;
      isAnswered = true;
      if (showsLoading) Waiting.hide();
      // A logout ends a payment: nothing of it may open over the login screen or for the next player.
      if (account?.isLoggedIn) next();
      else failed();
    };
    trycatch(
      () =>
        takeMoney(goods, {
          get state() {
            if (hasEnded || !account?.isLoggedIn) return 'ended';
            return isAnswered ? 'answered' : 'waiting';
          },
          paid: whenAnswered(celebrate),
          failed: (reason) => whenAnswered(() => offerRetry(reason))(),
          refused: whenAnswered(failed),
        }),
      whenAnswered(offerRetry),
    );
  };
}

/** An asynchronous step that calls back when it is done. */
type Step = (done: () => void) => void;

const showAwards =
  (goods: MallProduct): Step =>
  (done) =>
    gx.PopupManager.showChargeTips(goods, done);

const refreshAccount: Step = (done) =>
  gx.AccountManager ? gx.AccountManager.refreshAccount(undefined, done) : done();

const offerAgain =
  (reason: string, goods: MallProduct, paid: () => void): Step =>
  (failed) =>
    gx.PopupManager.showChargeCancelOrFail(reason, goods, paid, failed);

/** Calls `next` exactly once, even if the step throws. */
function runStep(step: Step, next: () => void) {
  let isDone = false;
  const done = () => {
    if (isDone) return;
    isDone = true;
    next();
  };
  trycatch(() => step(done), done);
}

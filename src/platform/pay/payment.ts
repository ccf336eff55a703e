import { gx, trycatch, Waiting } from '#framework';
import type { MallProduct } from './goods.ts';

/** The callbacks with which a host ends a payment. Only the first call counts. */
export interface PayAnswer {
  paid(): void;
  /** A failure after which the player is offered a retry. */
  failed(reason?: string): void;
  /** A failure whose reason the player has already seen. */
  refused(): void;
}

/**
 * Builds a host's `gameOpenPay` from its payment method. Every attempt ends in exactly one of the buyer's callbacks.
 * The next payment may begin as soon as the host has responded.
 */
export function payThrough(
  takeMoney: (goods: MallProduct, answer: PayAnswer) => void,
  { waitsForAccount = true, showsLoading = false } = {},
) {
  return (goods: MallProduct, onPaid?: () => void, onFailed?: () => void) => {
    const ending = firstOnly();
    const paid = ending(onPaid);
    const failed = ending(onFailed);
    const celebrate = () =>
      runStep(showAwards(goods), () => {
        runStep(refreshAccount, paid);
        if (!waitsForAccount) paid();
      });
    const offerRetry = (reason = '') => runStep(offerAgain(reason, goods, paid), failed);

    const account = gx.AccountManager;
    if (account) account.isOpenPayCalled = true;
    if (showsLoading) Waiting.show();
    const answering = firstOnly();
    const answer = (follow: () => void) =>
      answering(() => {
        if (account) account.isOpenPayCalled = false;
        if (showsLoading) Waiting.hide();
        follow();
      });
    trycatch(
      () =>
        takeMoney(goods, {
          paid: answer(celebrate),
          failed: (reason) => answer(() => offerRetry(reason))(),
          refused: answer(failed),
        }),
      answer(offerRetry),
    );
  };
}

/** An asynchronous step that calls back when it is done. */
type Step = (done: () => void) => void;

const showAwards =
  (goods: MallProduct): Step =>
  (done) =>
    gx.PopupManager ? gx.PopupManager.showChargeTips(goods, done) : done();

const refreshAccount: Step = (done) =>
  gx.AccountManager ? gx.AccountManager.refreshAccount(undefined, done) : done();

const offerAgain =
  (reason: string, goods: MallProduct, paid: () => void): Step =>
  (failed) =>
    gx.PopupManager ? gx.PopupManager.showChargeCancelOrFail(reason, goods, paid, failed) : failed();

/** Calls `next` exactly once, even if the step throws. */
function runStep(step: Step, next: () => void) {
  const done = firstOnly()(next);
  trycatch(() => step(done), done);
}

/** Wraps callbacks so that only the first one called runs, and only once. */
function firstOnly() {
  let isCalled = false;
  return (callback?: () => void) => () => {
    if (isCalled) return;
    isCalled = true;
    callback?.();
  };
}

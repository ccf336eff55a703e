import { gx, trycatch } from '#framework';
import type { MallProduct } from './goods.ts';

/** How a host answers a payment. Only its first answer counts. */
export interface PayAnswer {
  paid(): void;
  /** The player is offered to pay again. */
  failed(reason?: string): void;
  /** It has failed too, but the player knows all there is to know. */
  refused(): void;
}

/**
 * Makes a host's `gameOpenPay` of the way in which it takes money. Whatever happens on that way and after it, every attempt
 * ends in exactly one of the buyer's callbacks. The next payment may begin as soon as the host has answered.
 */
export function payThrough(
  takeMoney: (goods: MallProduct, answer: PayAnswer) => void,
  { waitsForAccount = true } = {},
) {
  return (goods: MallProduct, onPaid?: () => void, onFailed?: () => void) => {
    const ending = firstOnly();
    const paid = ending(onPaid);
    const failed = ending(onFailed);

    const showAwards = () =>
      take(
        (done) => (gx.PopupManager ? gx.PopupManager.showChargeTips(goods, done) : done()),
        () => {
          take(
            (done) => (gx.AccountManager ? gx.AccountManager.refreshAccount(undefined, done) : done()),
            paid,
          );
          if (!waitsForAccount) paid();
        },
      );
    const offerAgain = (reason: string) =>
      take(
        (done) =>
          gx.PopupManager ? gx.PopupManager.showChargeCancelOrFail(reason, goods, paid, done) : done(),
        failed,
      );

    const account = gx.AccountManager;
    if (account) account.isOpenPayCalled = true;
    const answering = firstOnly();
    const answer = (follow: () => void) =>
      answering(() => {
        if (account) account.isOpenPayCalled = false;
        follow();
      });
    trycatch(
      () =>
        takeMoney(goods, {
          paid: answer(showAwards),
          failed: (reason = '') => answer(() => offerAgain(reason))(),
          refused: answer(failed),
        }),
      answer(() => offerAgain('')),
    );
  };
}

/** Makes callbacks of which only one runs, and only once: the first to be called. */
function firstOnly() {
  let isCalled = false;
  return (callback?: () => void) => () => {
    if (isCalled) return;
    isCalled = true;
    callback?.();
  };
}

/** Takes a step that says when it is done, and goes on exactly once, also when the step fails. */
function take(step: (done: () => void) => void, next: () => void) {
  const done = firstOnly()(next);
  trycatch(() => step(done), done);
}

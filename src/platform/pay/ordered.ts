import { isOutOfService, stage, world } from '#engine';
import { gx, type OnFailure, SdkLinker, Transfer, Waiting } from '#framework';
import { ask } from '../ask.ts';
import type { MallProduct } from './goods.ts';
import type { PayAnswer } from './payment.ts';

const PAID = 3;

interface OpenOrder {
  sn: string;
  /** The player and the goods. */
  key: string;
  goods: MallProduct;
  /** Ends the payment that created it. */
  answer: PayAnswer;
  isPaid: boolean;
}

/**
 * Orders that were unpaid when last checked, by number. They may have been paid since. There can be several for the same
 * goods: a payment page may stay open behind a newer one, and browsers let no page close that of another site. A platform
 * may also return the same order again.
 */
export const openOrders = new Map<string, OpenOrder>();

/** How many of them are remembered for the same goods. */
const KEPT = 3;

/** While the player waits, a check that has failed after this many milliseconds is not repeated. */
const SLOW = 5000;

/** Milliseconds after which an unknown status is requested again. The pause doubles each time, up to the longest. */
const FIRST_PAUSE = 5000;
const LONGEST_PAUSE = 60_000;

let cancelNextCheck = () => {};

const keyOf = ({ bizId }: MallProduct) => `${gx.AccountManager?.userId} ${bizId}`;

/** Whether a check that has failed with this code leaves the order's status unknown. */
const isUnknown = (code?: number) => !code || isOutOfService(code);

/**
 * Completes payments that were given up, or never answered by the host, and have been paid since, as on a payment page
 * that was left open. Without this, the next purchase of the same goods would show these awards in place of new ones.
 */
export function completeLatePayments(pause = FIRST_PAUSE) {
  cancelNextCheck();
  const { AccountManager: account } = gx;
  if (!account?.isLoggedIn || account.isOpenPayCalled) return;
  const { scene } = stage;
  const checkAgain: OnFailure = (_reason, code) => {
    if (!isUnknown(code)) return;
    cancelNextCheck();
    cancelNextCheck = world.after(pause, () => {
      // While another scene opens, the awards could close unseen. The end of the lobby's greetings calls this again.
      if (stage.scene === scene && !Transfer.transfer)
        completeLatePayments(Math.min(2 * pause, LONGEST_PAUSE));
    });
  };
  for (const order of openOrders.values()) {
    if (order.key !== keyOf(order.goods)) continue;
    SdkLinker('WebcheckOrder')
      .append(order.sn)
      .showMessage(false)
      .request(({ payStatus }) => {
        if (Number(payStatus) !== PAID || openOrders.get(order.sn) !== order || gx.AccountManager !== account)
          return;
        const { state, paid } = order.answer;
        if (state === 'waiting') {
          openOrders.delete(order.sn);
          paid();
        } else if (state === 'ended') {
          order.isPaid = true;
          account.openGamePay(order.goods);
        }
        // Otherwise the player is being asked to pay again, and the order is checked after either answer.
      }, checkAgain);
  }
}

/**
 * A payment that creates an order on the platform. An earlier order is checked first, so that a slow payment is never
 * made twice.
 */
export abstract class OrderedPayment {
  private readonly account = gx.AccountManager;
  private readonly key: string;
  private ownOrder?: OpenOrder;

  constructor(
    protected readonly goods: MallProduct,
    protected readonly answer: PayAnswer,
  ) {
    this.key = keyOf(goods);
  }

  start() {
    this.unlessPaid(() => this.order());
  }

  /**
   * Goes on unless an earlier order of the player for these goods has been paid since, or that can't be told. Then the
   * payment ends, after `stop` has run.
   */
  protected unlessPaid(goOn: () => void, stop?: () => void) {
    // The last one is checked first.
    const earlier = this.keptOrders()
      .filter((order) => order !== this.ownOrder)
      .sort((a, b) => Number(a.isPaid) - Number(b.isPaid));
    const checkNext = () => {
      const order = earlier.pop();
      if (!order) {
        goOn();
        return;
      }
      const takeOver = () => {
        stop?.();
        if (!openOrders.has(order.sn)) {
          // `completeLatePayments` has shown its awards meanwhile.
          this.answer.refused();
          return;
        }
        // The payment that created the order may still wait for the host.
        order.answer.refused();
        this.succeed(order);
      };
      if (order.isPaid) {
        takeOver();
        return;
      }
      const fail: OnFailure = (reason, code) => {
        if (!isUnknown(code)) {
          checkNext();
          return;
        }
        stop?.();
        this.answer.failed(reason);
      };
      this.checkOrder(order.sn, 1, 0, (isPaid) => (isPaid ? takeOver() : checkNext()), fail);
    };
    checkNext();
  }

  /** Creates a new order and starts its payment. */
  protected abstract order(): void;

  protected keep(sn: string) {
    const { key, goods, answer } = this;
    this.ownOrder = { sn, key, goods, answer, isPaid: false };
    openOrders.set(sn, this.ownOrder);
    for (const order of this.keptOrders().slice(0, -KEPT)) openOrders.delete(order.sn);
  }

  /** The player's open orders for these goods, the oldest first. */
  private keptOrders() {
    return [...openOrders.values()].filter(({ key }) => key === this.key);
  }

  protected succeed(order = this.ownOrder) {
    if (order) openOrders.delete(order.sn);
    this.answer.paid();
  }

  /** Ends the payment as the status of its order says, or of an earlier one. `stop` runs first. */
  protected confirm(sn: string, looks: number, pause: number, stop?: () => void) {
    const fail = (reason?: string) => {
      stop?.();
      this.answer.failed(reason);
    };
    const end = (isPaid: boolean) => {
      if (!isPaid) {
        this.unlessPaid(fail, stop);
        return;
      }
      stop?.();
      this.succeed();
    };
    this.checkOrder(sn, looks, pause, end, fail);
  }

  /** Checks whether an order has been paid, retrying a number of times. The pause is in milliseconds. */
  private checkOrder(
    order: string,
    looks: number,
    pause: number,
    done: (isPaid: boolean) => void,
    failed: OnFailure,
  ) {
    // After a logout, `completeLatePayments` checks it when the player has come back.
    if (!this.account?.isLoggedIn) {
      failed('');
      return;
    }
    const lookAgain = () => {
      Waiting.show();
      world.after(pause, () => {
        Waiting.hide();
        this.checkOrder(order, looks - 1, pause, done, failed);
      });
    };
    const sentAt = world.uptime();
    ask(
      SdkLinker('WebcheckOrder').append(order).showLoading(true),
      ({ payStatus }) => {
        const isPaid = Number(payStatus) === PAID;
        if (isPaid || looks === 1) done(isPaid);
        else lookAgain();
      },
      (reason, code) => {
        const isSlow = world.uptime() - sentAt >= SLOW;
        if (looks > 1 && isUnknown(code) && !isSlow) lookAgain();
        else failed(reason, code);
      },
    );
  }
}

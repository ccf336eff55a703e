import { world } from '#engine';
import { gx, type OnFailure, SdkLinker } from '#framework';
import { ask } from '../ask.ts';
import type { MallProduct } from './goods.ts';
import type { PayAnswer } from './payment.ts';

const PAID = 3;

interface OpenOrder {
  sn: string;
  goods: MallProduct;
  /** Ends the payment that created it. */
  answer: PayAnswer;
  isPaid?: boolean;
}

/** Orders that were unpaid when last checked, by player and goods. They may have been paid since. */
export const openOrders = new Map<string, OpenOrder>();

const keyOf = ({ bizId }: MallProduct) => `${gx.AccountManager?.userId} ${bizId}`;

/**
 * Completes payments that were given up, or never answered by the host, and have been paid since, as on a payment page
 * that was left open. Without this, the next purchase of the same goods would show these awards in place of new ones.
 */
export function completeLatePayments() {
  const { AccountManager: account } = gx;
  if (!account || account.isOpenPayCalled) return;
  for (const [key, order] of openOrders) {
    if (key !== keyOf(order.goods)) continue;
    SdkLinker('WebcheckOrder')
      .append(order.sn)
      .showMessage(false)
      .request(({ payStatus }) => {
        if (Number(payStatus) !== PAID || openOrders.get(key) !== order || gx.AccountManager !== account)
          return;
        const { state, paid } = order.answer;
        if (state === 'waiting') {
          openOrders.delete(key);
          paid();
        } else if (state === 'ended') {
          order.isPaid = true;
          account.openGamePay(order.goods);
        }
        // Otherwise the player is being asked to pay again, and the order is checked after either answer.
      }, 'ignore');
  }
}

/**
 * A payment that creates an order on the platform. An earlier order is checked first, so that a slow payment is never
 * made twice.
 */
export abstract class OrderedPayment {
  private readonly account = gx.AccountManager;
  private readonly key: string;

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
   * Goes on unless the player's last order of these goods has been paid since, or that can't be told. Then the payment ends,
   * after `stop` has run.
   */
  protected unlessPaid(goOn: () => void, stop?: () => void) {
    const order = openOrders.get(this.key);
    if (!order) {
      goOn();
      return;
    }
    const takeOver = () => {
      stop?.();
      // The payment that created the order may still wait for the host.
      order.answer.refused();
      this.succeed();
    };
    if (order.isPaid) {
      takeOver();
      return;
    }
    const fail: OnFailure = (reason, code) => {
      if (code) {
        goOn();
        return;
      }
      stop?.();
      this.answer.failed(reason);
    };
    this.checkOrder(order.sn, 1, 0, (isPaid) => (isPaid ? takeOver() : goOn()), fail);
  }

  /** Creates a new order and starts its payment. */
  protected abstract order(): void;

  protected keep(sn: string) {
    openOrders.set(this.key, { sn, goods: this.goods, answer: this.answer });
  }

  protected succeed() {
    openOrders.delete(this.key);
    this.answer.paid();
  }

  /** Ends the payment as the order's status says. */
  protected confirm(order: string, looks: number, pause: number) {
    const { failed } = this.answer;
    this.checkOrder(order, looks, pause, (isPaid) => (isPaid ? this.succeed() : failed()), failed);
  }

  /** Checks whether an order has been paid, retrying a number of times. The pause is in milliseconds. */
  protected checkOrder(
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
    ask(
      SdkLinker('WebcheckOrder').append(order),
      ({ payStatus }) => {
        const isPaid = Number(payStatus) === PAID;
        if (isPaid || looks === 1) done(isPaid);
        else world.after(pause, () => this.checkOrder(order, looks - 1, pause, done, failed));
      },
      failed,
    );
  }
}

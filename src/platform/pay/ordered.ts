import { world } from '#engine';
import { gx, SdkLinker } from '#framework';
import { ask, type OnFailure } from '../ask.ts';
import type { MallProduct } from './goods.ts';
import type { PayAnswer } from './payment.ts';

const PAID = 3;

/** Orders that were unpaid when last checked, by player and goods. They may have been paid since. */
export const openOrders = new Map<string, string>();

/**
 * A payment that creates an order on the platform. An earlier order is checked first, so that a slow payment is never
 * made twice.
 */
export abstract class OrderedPayment {
  private readonly key: string;

  constructor(
    protected readonly goods: MallProduct,
    protected readonly answer: PayAnswer,
  ) {
    this.key = `${gx.AccountManager?.userId} ${goods.bizId}`;
  }

  start() {
    const order = openOrders.get(this.key);
    if (!order) {
      this.order();
      return;
    }
    checkOrder(
      order,
      1,
      0,
      (isPaid) => (isPaid ? this.succeed() : this.order()),
      (reason, code) => (code ? this.order() : this.answer.failed(reason)),
    );
  }

  /** Creates a new order and starts its payment. */
  protected abstract order(): void;

  protected keep(order: string) {
    openOrders.set(this.key, order);
  }

  protected succeed() {
    openOrders.delete(this.key);
    this.answer.paid();
  }
}

/** Checks whether an order has been paid, retrying a number of times. The pause is in milliseconds. */
export function checkOrder(
  order: string,
  looks: number,
  pause: number,
  done: (isPaid: boolean) => void,
  failed: OnFailure,
) {
  ask(
    SdkLinker('WebcheckOrder').append(order),
    ({ payStatus }) => {
      const isPaid = Number(payStatus) === PAID;
      if (isPaid || looks === 1) done(isPaid);
      else world.after(pause, () => checkOrder(order, looks - 1, pause, done, failed));
    },
    failed,
  );
}

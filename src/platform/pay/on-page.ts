import { bus, GAME_HIDE, GAME_SHOW, type OtherPage, world } from '#engine';
import { CCGlobal, gx, Popup, type ReplyOf, SdkLinker, Toast, Waiting } from '#framework';
import { ask, type OnFailure } from '../ask.ts';
import type { MallProduct } from './goods.ts';
import { type PayAnswer, payThrough } from './payment.ts';

/** A way to pay that the platform offers. */
export interface PayMethod {
  name: string;
  /** A picture's address. */
  icon: string;
  value: string;
}

/** What the player chooses a way to pay for. */
export interface PayOrder {
  platform: string;
  productId: string;
  price: number;
  payTypeBeans: PayMethod[];
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    WebGetPayBrand: { reply: string };
    WebGetPayType: { body: { brand: string }; reply: PayMethod[] };
    WebCreateOrder: {
      body: { productId: string; platform: string; payMethod: string };
      /** The page to pay on, and the order's number. */
      reply: { url: string; platformOrderSn: string };
    };
    WebcheckOrder: { reply: { payStatus: number } };
  }
}

const PAID = 3;
/** How often a new order is looked at: the money may arrive a little later than the player. */
const LOOKS = 3;
const SECOND = 1000;

/** Orders that weren't paid when they were last looked at, by player and goods. They may have been paid since. */
const openOrders = new Map<string, string>();
const keyOf = (goods: MallProduct) => `${gx.AccountManager?.userId} ${goods.bizId}`;

/** In a browser the player pays on a page beside the game. */
export const payOnPage = payThrough((goods, answer) => {
  const order = openOrders.get(keyOf(goods));
  const goOn = () => chooseMethod(goods, answer);
  if (!order) {
    goOn();
    return;
  }
  // Nobody shall pay twice because the first payment was slow.
  lookAt(
    order,
    1,
    (isPaid) => (isPaid ? answer.paid() : goOn()),
    (reason, code) => (code ? goOn() : answer.failed(reason)),
  );
});

function chooseMethod(goods: MallProduct, answer: PayAnswer) {
  const offer = (payTypeBeans: PayMethod[]) => {
    if (!payTypeBeans.length) {
      answer.failed();
      return;
    }
    const order = { platform: CCGlobal.platform, productId: goods.bizId, price: goods.price, payTypeBeans };
    let isChosen = false;
    Popup('WebPayMethodPop')
      .outsideClose(false)
      .finally(() => isChosen || answer.failed())
      .show((pop) =>
        pop.init(order, (payMethod) => {
          isChosen = true;
          pay(goods, payMethod, answer);
        }),
      );
  };
  ask(
    SdkLinker('WebGetPayBrand').showLoading(true),
    (brand) => ask(SdkLinker('WebGetPayType', { brand }).showLoading(true), offer, answer.failed),
    answer.failed,
  );
}

/** Runs within the player's tap, or else the browser won't open the page. */
function pay(goods: MallProduct, payMethod: string, answer: PayAnswer) {
  const page = world.openPage('正在打开支付页面…');
  if (!page) {
    Toast('浏览器拦截了支付页面，请允许弹出窗口后重试').show();
    answer.failed();
    return;
  }
  Waiting.show();
  const paid = () => {
    Waiting.hide();
    openOrders.delete(keyOf(goods));
    answer.paid();
  };
  const failed = (reason?: string) => {
    Waiting.hide();
    answer.failed(reason);
  };

  let order: ReplyOf<'WebCreateOrder'> | undefined;
  let isBack = false;
  const check = () => {
    if (!order || !isBack) return;
    lookAt(order.platformOrderSn, LOOKS, (isPaid) => (isPaid ? paid() : failed()), failed);
  };
  whenBack(page, () => {
    isBack = true;
    check();
  });
  ask(
    SdkLinker('WebCreateOrder', { productId: goods.bizId, platform: CCGlobal.platform, payMethod }),
    (reply) => {
      if (!reply.url) throw new Error('The platform has given no page to pay on.');
      page.show(reply.url);
      openOrders.set(keyOf(goods), reply.platformOrderSn);
      order = reply;
      check();
    },
    (reason) => {
      page.close();
      failed(reason);
    },
  );
}

/** Asks whether an order has been paid, and up to so many times while it hasn't. */
function lookAt(order: string, looks: number, done: (isPaid: boolean) => void, failed: OnFailure) {
  ask(
    SdkLinker('WebcheckOrder').append(order),
    ({ payStatus }) => {
      const isPaid = payStatus === PAID;
      if (isPaid || looks === 1) done(isPaid);
      else world.after(SECOND, () => lookAt(order, looks - 1, done, failed));
    },
    failed,
  );
}

/** Calls back once when the player has returned to the game, or has closed the page beside it. */
function whenBack(page: OtherPage, done: () => void) {
  const watcher = {};
  // While the game is hidden the player is elsewhere, even if the page seems closed: some let nobody see that they are open.
  let isHidden = false;
  const end = () => {
    bus.offOwner(watcher);
    stopWatching();
    done();
  };
  const watch = () => {
    if (page.isClosed && !isHidden) end();
    else stopWatching = world.after(SECOND, watch);
  };
  let stopWatching = world.after(SECOND, watch);
  bus
    .on(
      GAME_HIDE,
      () => {
        isHidden = true;
      },
      watcher,
    )
    .on(GAME_SHOW, end, watcher);
}

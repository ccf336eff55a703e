import { bus, GAME_HIDE, GAME_SHOW, type OtherPage, world } from '#engine';
import { CCGlobal, Popup, SdkLinker, Toast, Waiting } from '#framework';
import { ask } from '../ask.ts';
import { OrderedPayment } from './ordered.ts';
import { payThrough } from './payment.ts';

/** A payment method that the platform offers. */
export interface PayMethod {
  name: string;
  /** The icon's URL. */
  icon: string;
  value: string;
}

/** The order for which the player chooses a payment method. */
export interface PayOrder {
  /** In yuan. */
  price: number;
  payTypeBeans: PayMethod[];
}

/** How often a new order's status is checked: the payment may be confirmed after the player returns. */
const STATUS_CHECKS = 3;
const SECOND = 1000;

/** In a browser the player pays on a separate page. */
export const payOnPage = payThrough((goods, answer) => new PagePayment(goods, answer).start());

class PagePayment extends OrderedPayment {
  protected order() {
    const { failed } = this.answer;
    ask(
      SdkLinker('WebGetPayBrand').showLoading(true),
      (brand) =>
        ask(
          SdkLinker('WebGetPayType', { brand }).showLoading(true),
          (methods) => (methods.length ? this.offer(methods) : failed()),
          failed,
        ),
      failed,
    );
  }

  private offer(payTypeBeans: PayMethod[]) {
    const { price } = this.goods;
    let isChosen = false;
    const giveUp = () => isChosen || this.answer.failed();
    Popup('WebPayMethodPop')
      // The popup may also fail to open, or be removed by a scene change.
      .finally(giveUp)
      .show((pop) => {
        pop.setCloseCbk(giveUp);
        pop.init({ price, payTypeBeans }, (payMethod) => {
          isChosen = true;
          this.pay(payMethod);
        });
      });
  }

  /** Runs within the player's tap, or else the browser won't open the page. */
  private pay(payMethod: string) {
    const page = world.openPage('正在打开支付页面…');
    if (!page) {
      Toast('浏览器拦截了支付页面，请允许弹出窗口后重试').show();
      this.answer.failed();
      return;
    }
    Waiting.show();
    const fail = (reason?: string) => {
      Waiting.hide();
      this.answer.failed(reason);
    };
    let order = '';
    let isBack = false;
    const check = () => {
      if (order && isBack) this.confirm(order, STATUS_CHECKS, SECOND, () => Waiting.hide());
    };
    onReturn(page, () => {
      isBack = true;
      check();
    });
    const { bizId: productId } = this.goods;
    const create = () =>
      ask(
        SdkLinker('WebCreateOrder', { productId, platform: CCGlobal.platform, payMethod }),
        ({ url, platformOrderSn }) => {
          if (!url || !platformOrderSn) throw new Error('The platform returned no order.');
          page.show(url);
          this.keep(platformOrderSn);
          order = platformOrderSn;
          check();
        },
        (reason) => {
          page.close();
          fail(reason);
        },
      );
    // The last order's page may still be open, and the player may have paid there before choosing a method here.
    this.unlessPaid(create, () => {
      page.close();
      Waiting.hide();
    });
  }
}

/** Calls back once when the player has returned to the game, or has closed the payment page. */
function onReturn(page: OtherPage, done: () => void) {
  // Keep waiting while the game is hidden, even if the page seems closed: some pages report that while they are open.
  let isHidden = false;
  const hide = () => {
    isHidden = true;
  };
  const end = () => {
    bus.off(GAME_HIDE, hide).off(GAME_SHOW, end);
    stopWatching();
    done();
  };
  const watch = () => {
    if (page.isClosed && !isHidden) end();
    else stopWatching = world.after(SECOND, watch);
  };
  let stopWatching = world.after(SECOND, watch);
  bus.on(GAME_HIDE, hide).on(GAME_SHOW, end);
}

/*
 * Pays for mall products inside WeChat, Baidu and JD. Each way asks the platform for a payment
 * method, takes the first one offered and creates an order. WeChat and Baidu then open the host's
 * own payment, while JD opens the `JoinPayPop` form. Baidu's result is final as the host reports
 * it, whereas WeChat and JD can have the order's status decide through `confirm`.
 */
import { type HttpLink, type OnFailure, Popup, SdkLinker, Toast } from '#framework';
import { ask } from '../ask.ts';
import type { BaiduHost } from '../host/baidu.ts';
import { requestFromHost } from '../host/mini-game.ts';
import { bridge } from '../host/proxy.ts';
import type { WechatHost } from '../host/wechat.ts';
import type { MallProduct } from './goods.ts';
import type { PayMethod } from './on-page.ts';
import { OrderedPayment } from './ordered.ts';
import { type PayAnswer, payThrough } from './payment.ts';

/** An order for WeChat. The platform creates it and expects it back unchanged. */
export interface WechatOrder {
  requestSn: string;
  platform: string;
  attach: string;
  brand: string;
  ip: string;
  money: number;
  sign: string;
}

/** The order fields that Baidu needs. */
export interface BaiduOrder {
  dealId: string;
  appKey: string;
  totalAmount: string;
  tpOrderId: string;
  dealTitle: string;
  signFieldsRange: string;
  rsaSign: string;
}

export interface NewOrder {
  productId: string;
  platform: string;
}

/** The platform's name for these hosts. */
const platform = 'WAP';

/** How often a new order's status is checked: usually, and once the host has reported success. */
const STATUS_CHECKS = { usual: 2, paid: 7 };
/** The milliseconds between checks. */
const PAUSE = 1500;

export const payInWechat = (host: WechatHost) =>
  payThrough(
    (goods, answer) => {
      // Stops before any order is created. `WechatPayment` relies on this, as it names `android`
      // as the platform in its request to the host.
      if (bridge.isType('WEIXIN_IOS')) {
        Toast('IOS用户暂时无法充值！').show();
        answer.refused();
      } else {
        new WechatPayment(host, goods, answer).start();
      }
    },
    { waitsForAccount: false, showsLoading: true },
  );

class WechatPayment extends OrderedPayment {
  constructor(
    private readonly host: WechatHost,
    goods: MallProduct,
    answer: PayAnswer,
  ) {
    super(goods, answer);
  }

  /**
   * Creates the order first, because its reply names the brand for which the methods are
   * requested. A failure of either request ends the payment.
   */
  protected order() {
    const { failed } = this.answer;
    ask(
      SdkLinker('WXCreateOrder', { platform, productId: this.goods.bizId }),
      (order) =>
        ask(
          SdkLinker('WXTradType', { brand: order.brand }),
          ([method]) => this.pay(order, method!.value),
          failed,
        ),
      failed,
    );
  }

  /**
   * The parameter `platform` hides the constant of that name, so the order's own value goes back
   * to the platform.
   */
  private pay({ requestSn, platform, attach, brand, ip, money, sign }: WechatOrder, payMethod: string) {
    const { host, answer } = this;
    const order = { payMethod, requestSn, platform, attach, brand, ip, money, sign };
    ask(
      SdkLinker('WXCreateTradOrder', order),
      ({ attach: { needPay, sandbox, offerId, price } }) => {
        // Kept before the host is asked for money, and also when no payment is needed.
        this.keep(requestSn);
        // The host has nothing to do here, so only the order's status can tell the result. Two
        // checks are enough, 1.5 seconds apart.
        if (!needPay) {
          this.confirm(requestSn, STATUS_CHECKS.usual, PAUSE);
          return;
        }
        // The quantity is the price from the reply, not `goods.price`.
        const payment = {
          mode: 'game',
          env: sandbox,
          offerId,
          currencyType: 'CNY',
          buyQuantity: price,
          platform: 'android',
          zoneId: 1,
        };
        // The host's success only starts the status checks: seven of them, whose six pauses add up
        // to 9 seconds. On failure the host's arguments are dropped, so they can't pass for a
        // reason to show.
        requestFromHost(
          (question) => host.requestMidasPayment({ ...payment, ...question }),
          () => this.confirm(requestSn, STATUS_CHECKS.paid, PAUSE),
          () => answer.failed(),
        );
      },
      answer.failed,
    );
  }
}

export const payInBaidu = (host: BaiduHost) =>
  payThrough(
    ({ bizId: productId }, { paid, failed }) => {
      if (bridge.isType('BAIDU_IOS')) {
        Toast('iOS用户暂时无法充值！').show();
        failed();
        return;
      }
      const pay = ({ attach }: { attach: BaiduOrder }) => {
        const { dealId, appKey, totalAmount, tpOrderId, dealTitle, signFieldsRange, rsaSign } = attach;
        const tpData = { appKey, dealId, tpOrderId, rsaSign, totalAmount };
        // Five of the fields go out twice, at the top level and again in `bizInfo.tpData`. The
        // title and `signFieldsRange` appear only at the top.
        const orderInfo = { ...tpData, dealTitle, signFieldsRange, bizInfo: { tpData } };
        requestFromHost(
          (question) => host.requestPolymerPayment({ orderInfo, ...question }),
          paid,
          () => failed(),
        );
      };
      // The order is created last, as it needs the method, which in turn depends on the brand.
      requestFirstMethod(
        SdkLinker('bdGetBrand', {}),
        (brand) => SdkLinker('bdInitPayType', { brand }),
        (payMethod) => ask(SdkLinker('bdCreateOrder', { payMethod, platform, productId }), pay, failed),
        failed,
      );
    },
    { waitsForAccount: false, showsLoading: true },
  );

/** In JD's app, the player pays by bank card in the game's own form. */
export const payInJd = payThrough((goods, answer) => new JdPayment(goods, answer).start(), {
  waitsForAccount: false,
});

class JdPayment extends OrderedPayment {
  /** The order for which the form has sent a payment. Unless that succeeds, only the order's status tells its end. */
  private sentOrder?: string;
  /**
   * The form's callbacks and the popup's `finally` both lead to `end`, and only the first call
   * counts. The `finally` covers a popup that goes away without either callback.
   */
  private hasEnded = false;

  protected order() {
    const { bizId } = this.goods;
    requestFirstMethod(
      SdkLinker('jdGetBrand', {}),
      (brand) => SdkLinker('jdInitPayType', { brand }),
      (payMethod, brand) =>
        Popup('JoinPayPop')
          .finally(() => this.end(false))
          .show((pop) => {
            pop.init(
              bizId,
              { payMethod, brand, platform },
              () => this.end(true),
              () => this.end(false),
            );
            // `JoinPayPop` calls this just before it sends the payment. Creating an order for a
            // code doesn't set `sentOrder`, so closing the form at that point is a plain failure.
            pop.onSending = (order) => {
              this.sentOrder = order;
              this.keep(order);
            };
          }),
      this.answer.failed,
    );
  }

  /**
   * Success needs no check. After a wrong code or a lost response `sentOrder` is set, so the
   * order's status decides. If nothing was sent, no money can have moved and the payment fails at
   * once.
   */
  private end(isPaid: boolean) {
    if (this.hasEnded) return;
    this.hasEnded = true;
    if (isPaid) this.succeed();
    else if (this.sentOrder) this.confirm(this.sentOrder, STATUS_CHECKS.usual, PAUSE);
    else this.answer.failed();
  }
}

/** Requests the first payment method that the platform offers for this host. */
function requestFirstMethod(
  askBrand: HttpLink<string>,
  askMethods: (brand: string) => HttpLink<PayMethod[]>,
  done: (payMethod: string, brand: string) => void,
  failed: OnFailure,
) {
  // Both requests share `failed`, and `done` runs only if both succeed. It also receives the
  // brand, which JD's form needs.
  ask(askBrand, (brand) => ask(askMethods(brand), ([method]) => done(method!.value, brand), failed), failed);
}

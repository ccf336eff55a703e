import type { MallProduct } from './goods.ts';
import type { BaiduOrder, NewOrder, WechatOrder } from './in-mini-games.ts';
import type { PayMethod } from './on-page.ts';

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    /** `productType` is one of `PRODUCT_TYPES`. */
    GetGiftInfoByType: { body: { productType: number; sort: number }; reply: MallProduct[] | undefined };

    /** The cannon skins on sale. */
    GetBatteryGift: { reply: MallProduct[] | undefined };

    WXCreateOrder: { body: NewOrder; reply: WechatOrder };
    WXTradType: { body: { brand: string }; reply: PayMethod[] };
    WXCreateTradOrder: {
      body: WechatOrder & { payMethod: string };
      reply: { attach: { needPay: boolean; sandbox: number; offerId: string; price: number } };
    };
    bdGetBrand: { body: object; reply: string };
    bdInitPayType: { body: { brand: string }; reply: PayMethod[] };
    bdCreateOrder: { body: NewOrder & { payMethod: string }; reply: { attach: BaiduOrder } };
    jdGetBrand: { body: object; reply: string };
    jdInitPayType: { body: { brand: string }; reply: PayMethod[] };
    joinCreateOrder: {
      /** `thirdParams` is a JSON text with the payer's name, identity number, card number and mobile number. */
      body: NewOrder & { payMethod: string; gameId: string; thirdParams: string };
      reply: { orderNum: string };
    };
    joinPay: { body: { orderNum: string; smsCode: string }; reply: unknown };

    WebGetPayBrand: { reply: string };
    WebGetPayType: { body: { brand: string }; reply: PayMethod[] };
    WebCreateOrder: {
      body: { productId: string; platform: string; payMethod: string };
      /** The payment page's URL, and the order number. */
      reply: { url: string; platformOrderSn: string };
    };

    WebcheckOrder: { reply: { payStatus: number | string } };
  }
}

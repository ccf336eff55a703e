import { CCGlobal, gx, Toast } from '#framework';
import { bridge } from '../host/proxy.ts';
import type { MallProduct } from './goods.ts';
import { type PayAnswer, payThrough } from './payment.ts';

/** Error codes that the Android app appends to the message of a failed payment. */
const NEEDS_STORE_ACCOUNT = '301';
const NO_SECOND_TRY = '1010';

/** Pays through the native app. */
function pay({ bizId, price }: MallProduct, paid: () => void, failed: (reason: string) => void) {
  const order = { platform: CCGlobal.platform, productId: bizId, price };
  let reason = '';
  bridge('openPay', JSON.stringify(order))
    .listen('RES_PAY')
    // The success response's payload is not needed, so it doesn't matter if it can't be parsed.
    .finally((end) => (end === 'success' ? paid() : failed(reason)))
    .called(undefined, ({ detail }) => {
      reason = detail ?? '';
    });
}

export const payInIosApp = payThrough((goods, { paid, failed }) => pay(goods, paid, failed), {
  waitsForAccount: false,
});

export const payInAndroidApp = payThrough(payOnAndroid);

function payOnAndroid(goods: MallProduct, answer: PayAnswer) {
  pay(goods, answer.paid, (reason) => {
    const [message, code] = reason.split('|');
    if (code === NEEDS_STORE_ACCOUNT) {
      bindStoreAccount(() => payOnAndroid(goods, answer), answer.refused);
    } else if (code === NO_SECOND_TRY) {
      Toast(message).show();
      answer.refused();
    } else {
      answer.failed(code ? message : reason);
    }
  });
}

/** Binds the player's account to their account at the app store. */
function bindStoreAccount(done: () => void, failed: () => void) {
  bridge('bindToThirdAccount')
    .listen('RES_THIRD_SDK_ACCOUNT_BIND')
    .finally((end) => (end === 'success' ? done() : failed()))
    .called(
      ({ detail }) => {
        Toast('绑定成功').show();
        gx.AccountManager?.onGetToken(detail);
      },
      ({ detail }) => Toast(detail).show(),
    );
}

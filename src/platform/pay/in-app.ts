import { CCGlobal, gx, Toast } from '#framework';
import { bridge } from '../host/proxy.ts';
import type { MallProduct } from './goods.ts';
import { type PayAnswer, payThrough } from './payment.ts';

/** Error codes that the Android app appends to the message of a failed payment. */
const NEEDS_STORE_ACCOUNT = '301';
const NO_SECOND_TRY = '1010';

/** Whether the app still owes an answer. It never says which payment it answers. */
let owesAnswer = false;

/** Pays through the native app. */
function pay({ bizId, price }: MallProduct, { paid, refused }: PayAnswer, failed: (reason: string) => void) {
  const order = { platform: CCGlobal.platform, productId: bizId, price };
  const isInDoubt = owesAnswer;
  owesAnswer = true;
  let reason = '';
  bridge('openPay', JSON.stringify(order))
    .listen('RES_PAY')
    .patiently()
    // The success response's payload is not needed, so it doesn't matter if it can't be parsed.
    .finally((end) => {
      if (end === 'unanswered') {
        refused();
        return;
      }
      owesAnswer = false;
      if (end === 'success') paid();
      else if (!isInDoubt) failed(reason);
      // It may be the older payment that has failed. This one may still succeed, so don't offer to pay again.
      else refused();
      if (isInDoubt) refreshOnSuccess();
    })
    .called(undefined, ({ detail }) => {
      reason = detail ?? '';
    });
}

/** Sends nothing, and refreshes the account if the app reports another success. */
function refreshOnSuccess() {
  bridge('openPay', '')
    .listen('RES_PAY')
    .finally((end) => {
      if (end === 'success') gx.AccountManager?.refreshAccount();
    });
}

export const payInIosApp = payThrough((goods, answer) => pay(goods, answer, answer.failed), {
  waitsForAccount: false,
});

export const payInAndroidApp = payThrough(payOnAndroid);

function payOnAndroid(goods: MallProduct, answer: PayAnswer) {
  pay(goods, answer, (reason) => {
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
  let isBound = false;
  bridge('bindToThirdAccount')
    .listen('RES_THIRD_SDK_ACCOUNT_BIND')
    .patiently()
    .finally(() => (isBound ? done() : failed()))
    .called(
      ({ detail }) => {
        isBound = true;
        Toast('绑定成功').show();
        gx.AccountManager?.onGetToken(detail);
      },
      ({ detail }) => Toast(detail).show(),
    );
}

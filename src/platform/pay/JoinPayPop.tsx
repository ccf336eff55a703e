/*
 * Takes a payer's card details in a popup and pays in two requests. `onGetCode` validates the
 * entries and creates an order, whose reply supplies the order number. `onPay` then sends that
 * number with the SMS code. `state` guards both steps, so a second tap or a late reply has no
 * effect, and a failed request of either kind ends the form through `end`.
 */
import { Component, type EditBox, screen } from '#engine';
import { CCGlobal, closePopup, type HttpLink, passesChecks, SdkLinker, Toast } from '#framework';
import { PopupFrame, PushButton } from '#ui';
import { ask } from '../ask.ts';
import { Field, missing, ResendButton, type ResendWait } from '../login/account-form.tsx';

/** The platform's payment method for the order. */
interface CardOrderInfo {
  payMethod: string;
  brand: string;
  platform: string;
}

const GAME_ID = '10002';
/**
 * `URL.hostname` leaves out the port but keeps the brackets of an IPv6 address, hence `[::1]`.
 */
const LOOPBACK_HOSTS = ['localhost', '127.0.0.1', '[::1]'];

/** Whether requests to the platform are encrypted, or at least stay on this machine. */
function isPlatformSecure() {
  // The base matters only for a relative `platformUrl`, which takes over the page's protocol and
  // host: `/api` on an http page of another host counts as insecure.
  const { protocol, hostname } = new URL(
    CCGlobal.HTTPURL.platformUrl,
    globalThis.location?.href ?? 'http://localhost',
  );
  return protocol === 'https:' || LOOPBACK_HOSTS.includes(hostname);
}

/** Pays by bank card and SMS code. The entries go into the order request and nowhere else: never log or store them. */
export class JoinPayPop extends Component {
  readonly outsideClose = false;
  payerName!: EditBox;
  identityNumber!: EditBox;
  cardNumber!: EditBox;
  mobile!: EditBox;
  smsCode!: EditBox;
  resend!: ResendWait;
  /** Runs with the order's number before the payment is sent: even if that then fails, the order may have been paid. */
  onSending?: (orderNum: string) => void;
  private purchase?: { productId: string; info: CardOrderInfo; onPaid: () => void; onFailed: () => void };
  /**
   * Undefined until the first order's reply. Asking for another code creates another order and
   * replaces the number, so `onPay` uses the latest one.
   */
  private orderNum?: string;
  /**
   * Goes from `editing` to `ordering` and back, or from `editing` to `paying`. There is no way
   * back from `paying`, and `ended` is final.
   */
  private state: 'editing' | 'ordering' | 'paying' | 'ended' = 'editing';

  /** At most one of the callbacks runs, once. */
  init(productId: string, info: CardOrderInfo, onPaid: () => void, onFailed: () => void) {
    this.purchase = { productId, info, onPaid, onFailed };
  }

  onGetCode() {
    if (this.state !== 'editing' || !this.purchase) return;
    const payerName = this.payerName.string.trim();
    const payerCardNo = this.identityNumber.string.trim();
    const payerBankCardNo = this.cardNumber.string;
    const bankMobile = this.mobile.string;
    // The first message in the list wins. An empty mobile number also fails the pattern, so its
    // `missing` check has to come before it.
    const isValid = passesChecks(
      missing(payerName, '请填写姓名'),
      missing(payerCardNo, '请填写身份证号'),
      missing(payerBankCardNo, '请填写银行卡号'),
      missing(bankMobile, '请填写手机号'),
      !/^1\d{10}$/.test(bankMobile) && '请填写正确的手机号',
      !isPlatformSecure() && '当前连接不安全，无法使用银行卡支付',
    );
    if (!isValid) return;
    const { productId, info } = this.purchase;
    // `payerCardNo` is the identity number, `payerBankCardNo` the number of the bank card.
    const thirdParams = JSON.stringify({ payerName, payerCardNo, payerBankCardNo, bankMobile });
    const order = {
      productId,
      platform: info.platform,
      payMethod: info.payMethod,
      gameId: GAME_ID,
      thirdParams,
    };
    // The state must return to `editing` here, or `onPay` would ignore the button. The wait for
    // another code starts only once an order exists.
    this.send('ordering', SdkLinker('joinCreateOrder', order), ({ orderNum }) => {
      this.state = 'editing';
      this.orderNum = orderNum;
      Toast('验证码已发送').show();
      this.resend.wait();
    });
  }

  onPay() {
    if (this.state !== 'editing') return;
    // The number is empty if no code was requested yet. The first check then stops the payment,
    // whatever was entered as the code.
    const { orderNum = '' } = this;
    const smsCode = this.smsCode.string;
    if (!passesChecks(missing(orderNum, '验证码校验失败，请稍后重试'), missing(smsCode, '请输入验证码')))
      return;
    this.onSending?.(orderNum);
    this.send('paying', SdkLinker('joinPay', { orderNum, smsCode }), () =>
      this.end('支付完成', this.purchase?.onPaid),
    );
  }

  /**
   * Also handles the close button. Closing is blocked during the payment, or a paid order could be reported as failed.
   */
  onGameBack() {
    if (this.state !== 'paying') this.end('放弃支付', this.purchase?.onFailed);
  }

  private send<Reply>(
    state: 'ordering' | 'paying',
    link: HttpLink<Reply>,
    onSuccess: (reply: Reply) => void,
  ) {
    // Set before the request goes out, so that a second tap already meets the guards in
    // `onGetCode` and `onPay`.
    this.state = state;
    // The request's own message is off because `end` shows it.
    ask(
      link.showLoading(true).showMessage(false),
      this.whileValid((reply) => this.state === state && onSuccess(reply)),
      this.whileValid((message) => this.end(message, this.purchase?.onFailed)),
    );
  }

  private end(message: string, callback?: () => void) {
    if (this.state === 'ended') return;
    // Changed before the popup closes and the callback runs, so anything these trigger can't end
    // the form a second time.
    this.state = 'ended';
    if (message) Toast(message).show();
    closePopup(this);
    callback?.();
  }
}

export default screen(JoinPayPop, (pop, part) => (
  <PopupFrame title="银行卡支付" width={660} height={620} onClose={() => pop.onGameBack()}>
    <node x={-30}>
      <Field
        ref={part.payerName}
        name="payerName"
        caption="姓名"
        placeholder="持卡人姓名"
        maxLength={30}
        y={200}
      />
      <Field
        ref={part.identityNumber}
        name="identityNumber"
        caption="身份证号"
        placeholder="持卡人身份证号"
        maxLength={18}
        y={122}
      />
      <Field
        ref={part.cardNumber}
        name="cardNumber"
        caption="银行卡号"
        placeholder="本人银行卡号"
        kind="number"
        maxLength={19}
        y={44}
      />
      <Field
        ref={part.mobile}
        name="mobile"
        caption="手机号"
        placeholder="银行预留手机号"
        kind="phone"
        y={-34}
      />
      <Field
        ref={part.smsCode}
        name="smsCode"
        caption="验证码"
        placeholder="短信验证码"
        kind="number"
        maxLength={8}
        width={200}
        y={-112}
      />
      <ResendButton showsZero={false} ref={part.resend} y={-112} onSend={() => pop.onGetCode()} />
    </node>
    <PushButton text="支付" width={260} y={-218} click={() => pop.onPay()} />
  </PopupFrame>
));

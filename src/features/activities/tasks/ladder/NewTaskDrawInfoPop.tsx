/*
 * Takes a phone number and a code in two requests, each with its own lock, so that sending a code
 * and confirming don't block each other. `init` sets the prize that the confirmation asks for. A
 * confirmed cash-out refreshes the account, then announces success on the bus, and closes the form
 * with a result for its opener.
 */
import { bus, Component, type EditBox, Label, Sprite, screen } from '#engine';
import { closePopup, gx, Linker, passesChecks, RequestLock, Toast } from '#framework';
import { DRAW_NEW_USER_TICKET_SUCCESS } from '#platform';
import {
  CODE_SENT,
  CodeField,
  missing,
  PhoneField,
  ResendButton,
  type ResendWait,
  wrongPhone,
} from '#src/platform/login/account-form.tsx';
import { Panel, PopupFrame, PushButton, text } from '#ui';
import { type Choice, drawThreshold, PRIZES, TICKETS_PER_YUAN } from './tickets.ts';

/** Asks for the phone number that a cash-out goes to, and verifies it with an SMS code. */
export class NewTaskDrawInfoPop extends Component {
  readonly outsideClose = false;
  /**
   * Only types the result that `closePopup` passes on; `declare` creates no field at run time.
   */
  declare closeResult: true;
  prizeIcon!: Sprite;
  prizeTitle!: Label;
  phone!: EditBox;
  code!: EditBox;
  resend!: ResendWait;
  /**
   * Holds a default until `init` runs, so `init` must come first or the request names this choice.
   */
  private choice: Choice = '1';
  private readonly sending = new RequestLock();
  private readonly confirming = new RequestLock();

  init(choice: Choice) {
    this.choice = choice;
    this.prizeIcon.picture = PRIZES[choice].picture;
    // The sum is the threshold in yuan, not the player's balance: a threshold of 500 tickets at
    // 100 to the yuan would read 5元.
    this.prizeTitle.string = `${drawThreshold() / TICKETS_PER_YUAN}元${PRIZES[choice].name}`;
  }

  onVerifyCodeClicked() {
    const phone = this.phone.string;
    if (!passesChecks(wrongPhone(phone))) return;
    // Tied to the form with `.for(this)`, because the reply does nothing but report to it. The
    // confirmation below has no such tie.
    Linker('GetIndentifyingCode', { phone })
      .for(this)
      .holding(this.sending)
      .showLoading(true)
      .request(({ mark }) => {
        Toast(mark === 1 ? CODE_SENT : '发生错误，请稍后再试').show();
        // The wait starts only once a code was sent, so a failed attempt can be repeated at once.
        if (mark === 1) this.resend.wait();
      }, 'ignore');
  }

  /** The account is refreshed even if the form has been closed meanwhile. */
  onSureDrawOutClick() {
    // Leaves before the checks, so that repeated presses during a request bring up no messages.
    if (this.confirming.isHeld) return;
    const phone = this.phone.string;
    const indentifyCode = this.code.string;
    if (
      !passesChecks(missing(phone, '请填写手机号'), wrongPhone(phone), missing(indentifyCode, '请填写验证码'))
    )
      return;
    Linker('DrawNewUserRedTicket', { convertTypeId: this.choice, phone, indentifyCode })
      .holding(this.confirming)
      .showLoading(true)
      .request(() => {
        // The message and the event wait for the refresh, so that listeners find the new balance
        // in the account. The form closes without waiting for it.
        gx.account.refreshAccount(undefined, () => {
          Toast('兑换成功！请到兑奖-兑奖记录界面查看进度').show();
          bus.emits(DRAW_NEW_USER_TICKET_SUCCESS);
        });
        if (this.isValid) closePopup(this, true);
      });
  }
}

export default screen(NewTaskDrawInfoPop, (pop, part) => (
  <PopupFrame title="提现信息" width={720} height={540}>
    <Panel picture="task-plate-red" width={560} height={96} y={150}>
      <Sprite ref={part.prizeIcon} width={80} height={80} x={-110} y={2} />
      <Label {...text.gold} ref={part.prizeTitle} size={38} anchorX={0} x={-56} fit={300} />
    </Panel>
    <PhoneField ref={part.phone} placeholder="请输入11位手机号" y={42} />
    <CodeField ref={part.code} y={-38} />
    <ResendButton ref={part.resend} text="发送验证码" y={-38} onSend={() => pop.onVerifyCodeClicked()} />
    <PushButton text="确认提现" width={240} height={84} y={-160} click={() => pop.onSureDrawOutClick()} />
  </PopupFrame>
));

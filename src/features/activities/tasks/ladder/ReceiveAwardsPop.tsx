/*
 * Checks a phone number, finds the award's task in the account's task data and sends both in one
 * claim. The task data is refreshed on loading, and the task is looked up only at the press, so a
 * late reply still counts.
 */
import { Component, type EditBox, screen } from '#engine';
import { closePopup, gx, Linker, passesChecks, RequestLock, Toast } from '#framework';
import { missing, PhoneField, wrongPhone } from '#src/platform/login/account-form.tsx';
import { ClaimView, PopupFrame, Showpiece } from '#ui';
import { showRefusal, UNKNOWN_TASK } from '../claims.ts';

/** Claims the ladder's final award for a phone number, which ends the player's time as a newcomer. */
export class ReceiveAwardsPop extends Component {
  phone!: EditBox;
  /**
   * Public because the layout hands it to `ClaimView`, while `onReceive` holds it during the
   * request.
   */
  readonly lock = new RequestLock();

  /** The award's task is unknown until the tasks have been loaded once. */
  override onLoad() {
    gx.account.taskConfig.refreshData();
  }

  onReceive() {
    const account = gx.account;
    // Takes the first task of this type; with none, `task` is undefined and the press ends in a
    // refusal message.
    const [task] = account.taskConfig.getDataByType('sproutAward');
    const receiverPhone = this.phone.string;
    if (!passesChecks(missing(receiverPhone, '请填写手机号'), wrongPhone(receiverPhone))) return;
    if (!task) return showRefusal(UNKNOWN_TASK);
    Linker('GetSproRedEnvelopes', { taskId: task.taskId, receiverPhone })
      .holding(this.lock)
      .showLoading(true)
      .request(() => {
        // Changes the account even if the popup has been closed, because the claim has succeeded.
        // Only closing needs the popup to exist.
        account.isSprout = false;
        Toast('领取成功，请到“兑奖-兑奖纪录”页面查看').show();
        if (this.isValid) closePopup(this);
      });
  }
}

export default screen(ReceiveAwardsPop, (pop, part) => (
  <PopupFrame title="领取奖励" width={720} height={480}>
    <Showpiece picture="icon-gift" size={120} y={100} />
    <PhoneField ref={part.phone} placeholder="请输入11位手机号" y={-30} />
    <ClaimView
      state="ready"
      lock={pop.lock}
      width={240}
      height={84}
      y={-140}
      onClaim={() => pop.onReceive()}
    />
  </PopupFrame>
));

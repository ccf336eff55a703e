/*
 * Collects either the receiver of a prize or a QQ number, and closes with a result once it is
 * accepted. The caller chooses the rows with `init` or `initQQ`, and from then on their visibility
 * decides everything: which fields are checked, and whether `onConfirm` goes to `saveQQ` or
 * `saveReceiver`. Both ways share `isClicked`, so one request runs at a time.
 */
import { Component, type EditBox, Label, Layout, type Node, type PropsOf, screen } from '#engine';
import { closePopup, passesChecks, SdkLinker, Toast } from '#framework';
import { bridge } from '#platform';
import { missing, wrongPhone } from '#src/platform/login/account-form.tsx';
import { InputBox, PopupFrame, PushButton, Showpiece, text } from '#ui';

/** Who receives a prize. A field that was not asked for is empty. */
interface Receiver {
  name: string;
  phone: string;
  address: string;
}

/** Asks where a prize goes. Without `init` it asks for the name and the phone number. */
export class ChangeUserAddr extends Component {
  readonly outsideClose = false;
  /** The popup has a result only after the receiver has been saved. */
  declare closeResult: 'true';
  /**
   * The four rows, shown or hidden as a whole; the edit boxes below hold what is typed in them.
   */
  nameNode!: Node;
  phoneNode!: Node;
  addrNode!: Node;
  qqNode!: Node;
  userName!: EditBox;
  userPhone!: EditBox;
  userAddr!: EditBox;
  userQQ!: EditBox;
  /**
   * True while a request is under way. It is reset however the request ends, so the player can try
   * again after a failure.
   */
  private isClicked = false;
  /**
   * Called for a saved receiver only; the way through `saveQQ` doesn't use it.
   */
  private onSaved?: (receiver: Receiver) => void;

  /**
   * With true only the phone row shows; with false the name and address join it.
   */
  init(phoneOnly: boolean) {
    this.setPhoneNode(true);
    this.setNameNode(!phoneOnly);
    this.setAddrNode(!phoneOnly);
  }

  /**
   * Used in place of `init`. The visible QQ row is what sends `onConfirm` to `saveQQ`.
   */
  initQQ() {
    this.qqNode.active = true;
    for (const row of [this.nameNode, this.phoneNode, this.addrNode]) row.active = false;
  }

  setNameNode(on: boolean) {
    this.nameNode.active = on;
  }

  setPhoneNode(on: boolean) {
    this.phoneNode.active = on;
  }

  setAddrNode(on: boolean) {
    this.addrNode.active = on;
  }

  /** The callback runs after a successful save, before the form closes. */
  onUpdateUserInfo(callback: (receiver: Receiver) => void): this {
    this.onSaved = callback;
    return this;
  }

  onConfirm() {
    if (this.isClicked) return;
    if (this.qqNode.active) this.saveQQ();
    else this.saveReceiver();
  }

  private saveQQ() {
    const qq = this.userQQ.string;
    if (!passesChecks(missing(qq, '请填写正确的QQ号'))) return;
    // Set only after the check has passed, so a rejected entry can be corrected and confirmed
    // straight away.
    this.isClicked = true;
    SdkLinker('SdkUserQQVerify', { qq })
      .for(this)
      .finally(() => {
        this.isClicked = false;
      })
      .request(() => closePopup(this, 'true'), 'ignore');
  }

  private saveReceiver() {
    const [name, phone, address] = [this.userName.string, this.userPhone.string, this.userAddr.string];
    // A hidden row gives false, which counts as passed, so its empty field doesn't hold up a form
    // for the phone alone. Trimming serves the check only: a name of spaces is missing, but spaces
    // around a real name are sent along.
    const isComplete = passesChecks(
      this.nameNode.active && missing(name.trim(), '请填写姓名'),
      this.phoneNode.active && missing(phone, '请填写手机号'),
      this.phoneNode.active && wrongPhone(phone),
      this.addrNode.active && missing(address.trim(), '请填写收货地址'),
    );
    if (!isComplete) return;
    this.isClicked = true;
    // The address goes first here, unlike in the line that reads the fields. All three are
    // strings, so a mix-up would not show as a type error.
    bridge('updateUserInfo', address, name, phone)
      .listen('RES_MODIFY_USER_RECEIVE_INFO')
      .patiently()
      .finally((end) => {
        this.isClicked = false;
        if (end !== 'success' && this.isValid) Toast('您的账号因存在异常无法兑奖，请尽快联系客服哦').show();
      })
      .called(
        this.whileValid(() => {
          // If the form is gone when the host answers, neither the callback nor the closing runs.
          this.onSaved?.({ name, phone, address });
          closePopup(this, 'true');
        }),
      );
  }
}

type RowProps = PropsOf<EditBox> & { caption: string };

/**
 * One element fills two fields of the popup: `nodeRef` and `active` go to the row, while `ref`
 * passes with the rest to the box. The height applies to both.
 */
const Row = ({ caption, nodeRef, active = true, height = 64, ...box }: RowProps) => (
  <node nodeRef={nodeRef} active={active} width={520} height={height}>
    <Label {...text.body} string={caption} anchorX={1} x={-156} />
    <InputBox {...box} width={400} height={height} x={60} />
  </node>
);

export default screen(ChangeUserAddr, (pop, part) => (
  <PopupFrame title="领奖信息" width={880} height={540}>
    <Showpiece picture="profile-parcel" size={170} x={-280} y={66} />
    <Label {...text.hint} string={'请仔细核对\n奖品将按此信息发放'} lineHeight={30} x={-280} y={-72} />
    <Layout type="column" gapY={16} width={520} height={290} x={124} y={44}>
      <Row
        nodeRef={part.nameNode}
        ref={part.userName}
        caption="名字"
        placeholder="请输入您的姓名"
        maxLength={15}
      />
      <Row
        nodeRef={part.phoneNode}
        ref={part.userPhone}
        caption="手机号"
        placeholder="请输入11位手机号"
        kind="phone"
        maxLength={11}
      />
      <Row
        nodeRef={part.addrNode}
        ref={part.userAddr}
        caption="收货地址"
        placeholder="省、市、区及详细地址"
        isMultiline
        size={22}
        maxLength={64}
        height={132}
        active={false}
      />
      <Row
        name="UserQQEditor"
        nodeRef={part.qqNode}
        ref={part.userQQ}
        caption="QQ号"
        placeholder="请输入您的QQ号"
        kind="number"
        maxLength={12}
        active={false}
      />
    </Layout>
    <PushButton text="确定" width={240} height={84} y={-176} click={() => pop.onConfirm()} />
  </PopupFrame>
));

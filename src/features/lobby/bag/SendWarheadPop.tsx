/*
 * Lets the player send a number of one item to another player by id. The opener sets the item
 * first and then picks the view, because the shortage text contains the item's name. The form and
 * the notice take turns: a tip or the confirmation hides the form, and going back shows it again.
 * The request leaves only from the confirmation. The button of a tip closes the popup with a
 * result that tells the opener where to go next.
 */
import {
  build,
  Component,
  type EditBox,
  type Element,
  Label,
  type Node,
  type PropsOf,
  screen,
} from '#engine';
import { closePopup, gx, Linker, passesChecks, RequestLock, Sound, Toast } from '#framework';
import type { Prop } from '#platform';
import { missing } from '#src/platform/login/account-form.tsx';
import { InputBox, ItemCell, PopupFrame, type PropItem, PushButton, text } from '#ui';

const DIGITS = /^\d+$/;
/** The panels stand to the right of the item. */
const PANEL_X = 96;

/** Gives items to another player, or says what is missing for that. */
export class SendWarheadPop extends Component {
  readonly outsideClose = false;
  /**
   * Type only: `declare` emits no field, so creating the popup does not set a result.
   */
  declare closeResult: 'isOpenShop' | 'isEnterRoom';
  cell!: PropItem;
  propName!: Label;
  form!: Node;
  target!: EditBox;
  amount!: EditBox;
  /** Holds the panel that shows instead of the form. */
  notice!: Node;
  private prop?: Prop;
  /**
   * Held while a gift is on its way, so that a second tap on the confirm button does not send
   * another one.
   */
  private readonly lock = new RequestLock();

  initData(prop: Prop) {
    this.prop = prop;
    this.cell.initItem(prop);
    this.propName.string = prop.name;
  }

  /**
   * Call initData first; without an item the shortage text would read "undefined不足".
   */
  initView(state: 'amountTip' | 'vipTip' | 'sendContent') {
    const name = this.prop?.name;
    if (state === 'sendContent') this.showNotice();
    else if (state === 'vipTip') this.showTip('VIP2以上用户才能赠送好友哦！', '成为VIP', 'isOpenShop');
    else this.showTip(`${name}不足，是否去捕鱼场获取${name}?`, '前往捕鱼', 'isEnterRoom');
  }

  private showTip(tip: string, action: string, result: this['closeResult']) {
    this.showNotice(
      <node>
        <Label {...text.heading} string={tip} wrap={420} lineHeight={40} x={PANEL_X} y={44} />
        <PushButton text={action} width={240} y={-134} click={() => closePopup(this, result)} />
      </node>,
    );
  }

  /** Without a notice, the form shows. */
  private showNotice(notice?: Element) {
    // The form is switched off rather than destroyed, so its two boxes are still there when the
    // player goes back. The old notice must be destroyed first, or two would overlap.
    this.form.active = !notice;
    this.notice.destroyChildren();
    if (notice) this.notice.addChild(build(notice));
  }

  /**
   * Checks the form and asks for confirmation. The two texts are read once and passed on to
   * give(), so what the player confirms is what is sent.
   */
  onSend() {
    const { prop } = this;
    const [target, amount] = [this.target.string, this.amount.string];
    if (!prop) return;
    // Ids are compared as numbers, so "0123" is still the player's own id 123. For the amount,
    // "1.5" fails the digits test and "0" fails the minimum; with 5 held, "6" is too many.
    const isValid = passesChecks(
      !DIGITS.test(target) && '请填写赠送人ID',
      Number(target) === gx.account.userId && '不能赠送给自己哦！',
      missing(amount, '请填写赠送数量'),
      !(DIGITS.test(amount) && Number(amount) >= 1) && '赠送数量必须是大于0的整数哦！',
      Number(amount) > prop.propNum && '赠送数量不能超过当前拥有的数量哦！',
    );
    if (!isValid) return;
    this.showNotice(
      <node>
        <Label {...text.heading} string={`您将要发送给 ID:${target}`} x={PANEL_X} y={76} fit={420} />
        <Label
          {...text.gold}
          string={`${prop.name} ${Number(amount)}个`}
          size={36}
          x={PANEL_X}
          y={14}
          fit={420}
        />
        <PushButton text="返回" look="plain" x={-124} y={-134} click={() => this.showNotice()} />
        <PushButton text="确定" x={124} y={-134} click={() => this.give(prop, target, amount)} />
      </node>,
    );
  }

  /**
   * Sends id and amount as the typed strings, not as numbers.
   */
  private give({ propId }: Prop, targetUserId: string, propNum: string) {
    Linker('GetSendWarhead', { propId, propNum, targetUserId })
      .holding(this.lock)
      .request(() => {
        Toast('道具赠送成功，请提醒对方在邮件查看').show();
        Sound.playSound('sAcceptAward');
        // The popup may be gone before the reply arrives. The toast and the sound still come then,
        // but there is nothing left to close.
        if (this.isValid) closePopup(this);
      });
  }
}

/**
 * Everything except the caption and y goes on to the input box, so the ref yields the EditBox
 * whose text onSend() reads, not the node around it.
 */
const NumberField = ({ caption, y, ...box }: PropsOf<EditBox> & { caption: string }) => (
  <node x={PANEL_X} y={y}>
    <Label {...text.body} string={caption} anchorX={1} x={-96} />
    <InputBox {...box} kind="number" maxLength={10} width={290} x={64} />
  </node>
);

export default screen(SendWarheadPop, (pop, part) => (
  <PopupFrame title="赠送道具" width={760} height={450}>
    <ItemCell ref={part.cell} quality="legend" size={144} x={-240} y={58} />
    <Label {...text.gold} ref={part.propName} x={-240} y={-40} fit={190} />
    <node nodeRef={part.form}>
      <NumberField ref={part.target} caption="赠送人ID" placeholder="请输入对方的ID" y={88} />
      <NumberField ref={part.amount} caption="赠送数量" placeholder="请输入数量" y={4} />
      <PushButton text="赠送" icon="icon-gift" width={240} y={-134} click={() => pop.onSend()} />
    </node>
    <node nodeRef={part.notice} />
  </PopupFrame>
));

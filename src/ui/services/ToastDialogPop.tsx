/*
 * Asks the player to confirm or refuse, with optional tips, checkbox and cancel button. The
 * optional parts start hidden, and the setters that fill them also reveal them. A button press
 * stores its callback and starts closing the popup; the callback runs only when the closing
 * animation reports its end. Setters return the dialog, whereas `getToggleChecked` returns the
 * checkbox state.
 */
import { type Button, Component, Label, Layout, RichText, screen, type Toggle } from '#engine';
import { CLOSE_ANIM_FINISH, closePopup, type Notice, trycatch } from '#framework';
import { PushButton } from '../kit/buttons.tsx';
import { CheckBox } from '../kit/forms.tsx';
import { PopupFrame } from '../kit/frame.tsx';
import { text } from '../theme.ts';

const TEXT_WIDTH = 500;

/** A confirmation dialog. Its setters can be chained. */
export class ToastDialogPop extends Component {
  readonly outsideClose = false;
  titleLabel!: Label;
  richTitle!: RichText;
  tipsLabel!: Label;
  infoTip!: Label;
  btnTlg!: Toggle;
  btnOK!: Button;
  btnNO!: Button;
  private confirm?: () => void;
  private cancel?: () => void;
  /** The pressed button's callback. It runs after the dialog has closed. */
  private answer?: () => void;

  override onLoad() {
    // `answer` is still undefined if the dialog closes without a button press, and then no
    // callback runs.
    this.listen(this.node, CLOSE_ANIM_FINISH, () => this.answer && trycatch(this.answer));
    // The callback is looked up at the press, not here, so `onEnsure` and `onCancel` also work
    // after loading.
    this.btnOK.click = () => this.choose(this.confirm);
    this.btnNO.click = () => this.choose(this.cancel);
  }

  private choose(answer?: () => void) {
    // Must be stored before closing starts, because the listener for the end of the animation
    // reads it.
    this.answer = answer;
    closePopup(this);
  }

  setContent(content: Notice) {
    if (typeof content === 'string') return this.setTitle(content);
    return this.setTitle(content.title).setTips(content.tips);
  }

  setTitle(title: string) {
    // The plain and the rich title share one place in the column, so each setter hides the other's
    // label.
    this.richTitle.node.active = false;
    show(this.titleLabel).string = title;
    return this;
  }

  setRichTitle(title: string) {
    this.titleLabel.node.active = false;
    show(this.richTitle).string = title;
    return this;
  }

  /** A second, smaller text under the first. */
  setTips(tips?: string) {
    // Without tips the label is left as it was: hidden at first, or still showing an earlier text.
    if (tips) show(this.tipsLabel).string = tips;
    return this;
  }

  setEnsureBtnTxt(label: string) {
    if (label) rename(this.btnOK, label);
    return this;
  }

  setCancelBtnTxt(label: string) {
    // Naming the cancel button also reveals it, even if no cancel callback is set.
    if (label) rename(show(this.btnNO), label);
    return this;
  }

  onEnsure(confirm?: () => void) {
    // Calling this without a callback keeps the earlier one rather than clearing it.
    this.confirm = confirm ?? this.confirm;
    return this;
  }

  onCancel(cancel?: () => void) {
    // The dialog has just the confirm button until a cancel callback or a cancel text is given.
    if (cancel) show(this.btnNO);
    this.cancel = cancel ?? this.cancel;
    return this;
  }

  /** Shows a "don't ask again" checkbox. The handler is called on every change. */
  onToggle(handler?: (toggle: Toggle) => void) {
    if (handler) show(this.btnTlg).toggle = handler;
    return this;
  }

  getToggleChecked() {
    return this.btnTlg.isChecked;
  }

  /** Shows or hides the explanation of how a catch's coins are calculated. */
  setInfoTip(visible: boolean) {
    this.infoTip.node.active = visible;
    return this;
  }
}

function show<C extends Component>(part: C): C {
  part.node.active = true;
  return part;
}

function rename(button: Button, label: string) {
  const text = button.node.find('text', Label);
  if (text) text.string = label;
}

export default screen(ToastDialogPop, (_, part) => (
  <PopupFrame width={640} height={400} closable={false}>
    <Layout type="column" width={TEXT_WIDTH} height={220} y={50} gapY={14}>
      <Label {...text.body} ref={part.titleLabel} size={28} wrap={TEXT_WIDTH} />
      <RichText {...text.body} ref={part.richTitle} size={28} wrap={TEXT_WIDTH} active={false} />
      <Label {...text.hint} ref={part.tipsLabel} active={false} wrap={TEXT_WIDTH} />
      <Label {...text.hint} ref={part.infoTip} active={false} string="（捕鱼所获金币=炮倍数X鱼分值）" />
      <CheckBox ref={part.btnTlg} active={false} text="不再进行提示" width={196} />
    </Layout>
    <Layout type="row" gapX={40} y={-122} width={560} height={72}>
      <PushButton ref={part.btnNO} active={false} text="取消" look="plain" />
      <PushButton ref={part.btnOK} text="确认" />
    </Layout>
  </PopupFrame>
));

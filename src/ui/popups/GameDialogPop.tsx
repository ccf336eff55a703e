/*
 * Shows a message with two answers and a close button, and reports the choice through callbacks.
 * `onLoad` makes the three buttons close the popup; the setters then fill in the texts and add the
 * caller's callbacks, returning the popup so that calls can be chained. A button without a
 * callback just closes the dialog.
 */
import { type Button, CLICK, Component, Label, screen } from '#engine';
import { closePopup } from '#framework';
import { CloseButton, PushButton } from '../kit/buttons.tsx';
import { PopupFrame } from '../kit/frame.tsx';
import { text } from '../theme.ts';

const WIDTH = 640;
const HEIGHT = 400;

/** A dialog with two choices. Every button also closes it. The setters can be chained. */
export class GameDialogPop extends Component {
  btnClose!: Button;
  btnComfirm!: Button;
  btnCancel!: Button;
  txtTips!: Label;

  override onLoad() {
    for (const { node } of [this.btnClose, this.btnComfirm, this.btnCancel]) {
      this.listen(node, CLICK, () => closePopup(this));
    }
  }

  setContent(content: string) {
    this.txtTips.string = content;
    return this;
  }

  setPositiveBtnTxt(name: string) {
    return this.rename(this.btnComfirm, name);
  }

  setNegativeBtnTxt(name: string) {
    return this.rename(this.btnCancel, name);
  }

  setCloseCallback(callback: () => void) {
    return this.answer(this.btnClose, callback);
  }

  setPositiveCallback(callback: () => void) {
    return this.answer(this.btnComfirm, callback);
  }

  setNegativeCallback(callback: () => void) {
    return this.answer(this.btnCancel, callback);
  }

  private rename({ node }: Button, name: string) {
    // The caption is looked up by its node's name, so the button must keep a label called "text".
    node.find('text', Label)!.string = name;
    return this;
  }

  /**
   * Adds a second click listener beside the closing one from `onLoad`, so a callback need not
   * close the dialog itself.
   */
  private answer({ node }: Button, callback: () => void) {
    this.listen(node, CLICK, callback);
    return this;
  }
}

export default screen(GameDialogPop, (_, part) => (
  <PopupFrame title="温馨提示" width={WIDTH} height={HEIGHT} closable={false}>
    <Label {...text.body} ref={part.txtTips} size={28} wrap={500} y={34} />
    <PushButton ref={part.btnCancel} text="取消" look="plain" x={-120} y={-112} />
    <PushButton ref={part.btnComfirm} text="确认" x={120} y={-112} />
    <CloseButton ref={part.btnClose} x={WIDTH / 2 - 16} y={HEIGHT / 2 - 16} />
  </PopupFrame>
));

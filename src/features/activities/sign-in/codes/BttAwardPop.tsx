/*
 * Shows one exchange code and copies it on a press. `initContent` puts the code in the label and
 * keeps the original value, which the button copies before it closes the popup, so `initContent`
 * must have run before the button is used.
 */
import { Component, Label, screen } from '#engine';
import { closePopup } from '#framework';
import { Panel, PopupFrame, PushButton, text } from '#ui';
import { copyCode } from './copy-code.ts';

/** Shows an outside partner's exchange code that the player has won. */
export class BttAwardPop extends Component {
  lbl_code!: Label;
  private code: string | number = '';

  initContent(code: string | number) {
    this.code = code;
    this.lbl_code.string = String(code);
  }

  onClickCopy() {
    copyCode(this.code);
    closePopup(this);
  }
}

export default screen(BttAwardPop, (pop, part) => (
  <PopupFrame title="恭喜获得" width={620} height={380}>
    <Label {...text.body} string="您的兑换码" y={90} />
    <Panel picture="well" width={500} height={84} y={14}>
      <Label {...text.gold} ref={part.lbl_code} size={40} fit={460} />
    </Panel>
    <PushButton text="复制" y={-100} click={() => pop.onClickCopy()} />
  </PopupFrame>
));

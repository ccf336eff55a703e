/*
 * Shows a question and hands the answer to the opener through closePopup. The confirm button
 * passes true and cancel passes no result, so the opener can act on a truthy result alone.
 */
import { Component, Label, Sprite, screen } from '#engine';
import { closePopup } from '#framework';
import { PopupFrame, PushButton, text } from '#ui';

/** Asks before mail is deleted. */
export class MailDeleteConfirmPop extends Component {
  /**
   * Types the result for closePopup; `declare` creates no field.
   */
  declare closeResult: true;
  question!: Label;

  init(question: string) {
    this.question.string = question;
  }
}

export default screen(MailDeleteConfirmPop, (pop, part) => (
  <PopupFrame title="删除邮件" width={600} height={400}>
    <Sprite picture="mail-bin" width={104} height={104} y={80} />
    <Label {...text.body} ref={part.question} size={28} fit={500} y={-12} />
    <PushButton text="取消" look="plain" x={-120} y={-112} click={() => closePopup(pop)} />
    <PushButton text="确定" look="danger" x={120} y={-112} click={() => closePopup(pop, true)} />
  </PopupFrame>
));

import { Component, Label, Layout, Sprite, screen } from '#engine';
import { closePopup } from '#framework';
import { PopupFrame, PushButton, type TextButton, text } from '#ui';

/** The popup's texts and button captions. */
const WORDS = {
  cancel: ['还差一步就能获得超值礼包了', '确认要离开么？', '狠心离开', '重新支付'],
  fail: ['差一点点就能获得超值礼包了', '需要继续么？', '再看一下', '继续支付'],
} as const;

/** Reports a cancelled or failed payment. Its result is `true` if the player wants to pay again. */
export class ChargeTipsPop extends Component {
  readonly outsideClose = false;
  /** Whether the player wants to pay again. */
  declare closeResult: boolean;
  tips!: Label;
  question!: Label;
  leaveButton!: TextButton;
  payButton!: TextButton;

  /** Any kind but "cancel" is a failure. */
  init(kind?: string) {
    const [tips, question, leave, pay] = kind === 'cancel' ? WORDS.cancel : WORDS.fail;
    this.tips.string = tips;
    this.question.string = question;
    this.leaveButton.text = leave;
    this.payButton.text = pay;
  }
}

export default screen(ChargeTipsPop, (pop, part) => (
  <PopupFrame title="支付提示" width={660} height={420}>
    <Sprite picture="icon-gift" width={130} height={130} y={90} />
    <Label {...text.heading} ref={part.tips} y={-4} fit={560} />
    <Label {...text.body} ref={part.question} y={-46} fit={560} />
    <Layout gapX={36} width={560} height={76} y={-124}>
      <PushButton ref={part.leaveButton} look="plain" width={230} click={() => closePopup(pop)} />
      <PushButton ref={part.payButton} width={230} click={() => closePopup(pop, true)} />
    </Layout>
  </PopupFrame>
));

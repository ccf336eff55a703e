/*
 * Shows the price and payment methods of an order and reports the player's choice. `init` fills
 * the list, each row's toggle updates `chosen`, and the buttons end the popup: confirming passes
 * `chosen` to one callback, closing runs the other.
 */
import {
  Component,
  having,
  Label,
  Layout,
  type Node,
  redraw,
  ScrollView,
  Sprite,
  screen,
  Toggle,
  ToggleGroup,
} from '#engine';
import { closePopup } from '#framework';
import { FittedPicture, Panel, PopupFrame, PushButton, SectionHeading, text } from '#ui';
import type { PayMethod, PayOrder } from './on-page.ts';

/** Lets the player choose how to pay in a browser. */
export class WebPayMethodPop extends Component {
  readonly outsideClose = false;
  amount!: Label;
  methods!: Node;
  /**
   * The `value` of the selected row, or an empty string if the order lists no methods.
   */
  private chosen = '';
  private choose?: (payMethod: string) => void;
  private giveUp?: () => void;

  /** Lists the order's payment methods and selects the first. The callback runs when the player confirms. */
  init({ price, payTypeBeans }: PayOrder, choose: (payMethod: string) => void) {
    this.choose = choose;
    // Must precede `redraw`, since `methodRow` compares each method with `chosen` to decide which
    // row starts out checked.
    this.chosen = payTypeBeans[0]?.value ?? '';
    this.amount.string = `${price}元`;
    redraw(
      this.methods,
      payTypeBeans.map((method) => this.methodRow(method)),
    );
  }

  /** The callback runs when the player closes the popup without choosing. */
  setCloseCbk(giveUp: () => void) {
    // Kept apart from `init` and optional: without it, closing the popup reports nothing.
    this.giveUp = giveUp;
  }

  private methodRow({ name, icon, value }: PayMethod) {
    return (
      <Toggle
        name={value}
        width={268}
        height={84}
        shrinks={false}
        isChecked={value === this.chosen}
        toggle={() => {
          // Only remembers the choice, so the player can change it freely until `onConfirm`.
          this.chosen = value;
        }}
      >
        <Panel picture="row" width={268} height={84} />
        <node name="mark">
          <Panel picture="row-marked" width={268} height={84} />
          <Sprite picture="tick" width={40} height={36} x={100} />
        </node>
        <FittedPicture x={-92} picture={icon} size={52} />
        <Label {...text.heading} string={name} anchorX={0} x={-54} fit={130} />
      </Toggle>
    );
  }

  onConfirm() {
    // `giveUp` doesn't run on this path, so the caller hears of either a choice or a refusal.
    this.choose?.(this.chosen);
    closePopup(this);
  }

  /** Also handles the close button. */
  onGameBack() {
    this.giveUp?.();
    closePopup(this);
  }
}

/**
 * The list's sizes depend on each other. Two rows of 268 with a gap of 16 take 552 of the width of
 * 560, which makes two columns. Three lines of 84 with two gaps of 14 take 280 of the height of
 * 284, so up to six methods fit without scrolling.
 */
export default screen(WebPayMethodPop, (pop, part) => (
  <PopupFrame title="请选择支付方式" width={680} height={640} onClose={() => pop.onGameBack()}>
    <Layout type="row" gapX={14} y={208} width={560} height={60}>
      <Label {...text.body} string="支付金额" />
      <Label {...text.gold} ref={part.amount} size={44} />
    </Layout>
    <SectionHeading title="支付方式" y={150} />
    <ScrollView width={560} height={284} y={-18}>
      <Layout
        type="grid"
        gapX={16}
        gapY={14}
        width={560}
        grows
        also={having(ToggleGroup)}
        nodeRef={part.methods}
      />
    </ScrollView>
    <PushButton text="确认支付" y={-204} width={260} click={() => pop.onConfirm()} />
    <Label {...text.hint} string="(安全软件通过验证，可放心支付)" y={-263} />
  </PopupFrame>
));

import { Button, CLICK, Component, defineEvent, type Node } from '#engine';

/** Sent by the node for the button that has been chosen, which is the detail. */
export const CLICK_START = defineEvent<Button>('click_start');
/** Sent for each of the others. */
export const CLICK_CANCEL = defineEvent<Button>('click_cancel');

/** Of several buttons, one is chosen. It can't be pressed again until another one is. */
export class RadioButton extends Component {
  private buttons: readonly Button[] = [];
  private chosen?: Button | undefined;

  get buttonArray() {
    return this.buttons;
  }

  set buttonArray(buttons: readonly Button[]) {
    for (const { node } of this.buttons) node.offOwner(this);
    this.buttons = buttons;
    for (const button of buttons) this.listen(button.node, CLICK, () => this.choose(button));
  }

  /** Adds the node's button at the end of the group. */
  pushNode(node: Node) {
    const button = node.getComponent(Button);
    if (button) this.buttonArray = [...this.buttons, button];
  }

  /** Takes a button out of the group; its node stays on the screen. */
  removeNode(index: number) {
    this.buttonArray = this.buttons.filter((_, place) => place !== index);
  }

  removeAllNode() {
    this.buttonArray = [];
  }

  getCurIndexButton() {
    return this.chosen;
  }

  /** Chooses a button in the next frame, as a click would. An index without a button leaves none chosen. */
  setState(index: number) {
    this.nextFrame(() => {
      const button = this.buttons[index];
      if (button) button.node.emits(CLICK);
      else this.choose(undefined);
    });
  }

  private choose(chosen: Button | undefined) {
    this.chosen = chosen;
    for (const button of this.buttons) {
      button.disabled = button === chosen;
      this.node.emits(button === chosen ? CLICK_START : CLICK_CANCEL, button);
    }
  }
}

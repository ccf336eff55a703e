import { Button, CLICK, Component, defineEvent, type Node } from '#engine';

/** Emitted by the node with the selected button as the detail. */
export const CLICK_START = defineEvent<Button>('click_start');
/** Emitted for each of the other buttons. */
export const CLICK_CANCEL = defineEvent<Button>('click_cancel');

/** A group of buttons of which one is selected. That one can't be pressed again until another is selected. */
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

  /** Selects a button in the next frame, as a click would. An invalid index clears the selection. */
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

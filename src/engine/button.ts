import { Component } from './component.ts';
import { defineEvent } from './events.ts';
import type { Node } from './node.ts';
import { TOUCH_CANCEL, TOUCH_END, TOUCH_START, type TouchEvent } from './touch.ts';

/** Sent by a button's node when it is pressed. */
export const CLICK = defineEvent('click');
/** Sent by a button's node with its new `disabled`. */
export const DISABLED_CHANGE = defineEvent<boolean>('disabled-change');

/** How small a button gets under the finger. */
const PRESSED_SCALE = 0.92;
/** How quickly it follows, as a share of the way for each frame of a sixtieth of a second. */
const FOLLOW = 0.35;

/** Makes its node a button: it sends `CLICK` when a touch that started on it also ends on it. */
export class Button extends Component {
  /** Called for every click on any button, before the button's own handler. */
  static onClick: (button: Button) => void = () => {};

  /** What a click does. */
  click?: () => void;
  /** Whether it shrinks under the finger. */
  shrinks = true;
  private isDisabled = false;
  private isPressed = false;
  /** The node's own scale, while the button has made it smaller. */
  private rest?: { x: number; y: number };
  private depth = 0;

  /** A disabled button takes touches but does nothing. */
  get disabled() {
    return this.isDisabled;
  }

  set disabled(disabled: boolean) {
    this.isDisabled = disabled;
    this.node.emits(DISABLED_CHANGE, disabled);
  }

  override onLoad() {
    this.node.on(TOUCH_START, this.onTouchStart, this);
    this.node.on(TOUCH_END, this.onTouchEnd, this);
    this.node.on(TOUCH_CANCEL, this.onTouchCancel, this);
  }

  override onDisable() {
    this.isPressed = false;
    this.depth = 0;
    this.shrink();
  }

  override onDestroy() {
    this.node.offOwner(this);
  }

  override update(seconds: number) {
    const target = this.isPressed ? 1 : 0;
    if (this.depth === target) return;
    const next = this.depth + (target - this.depth) * (1 - (1 - FOLLOW) ** (seconds * 60));
    this.depth = Math.abs(next - target) < 0.02 ? target : next;
    this.shrink();
  }

  /** Clicks it as a finger would; a disabled button stays silent. */
  press() {
    if (this.isDisabled) return;
    Button.onClick(this);
    this.click?.();
    this.node.emits(CLICK);
  }

  private onTouchStart(event: TouchEvent) {
    this.isPressed = !this.isDisabled && !this.hasButtonUnder(event.target as Node);
  }

  /** Whether the touch belongs to a button that lies on this one. */
  private hasButtonUnder(touched: Node) {
    for (let node: Node | undefined = touched; node && node !== this.node; node = node.parent) {
      if (node.getComponent(Button)) return true;
    }
    return false;
  }

  private onTouchEnd() {
    const wasPressed = this.isPressed;
    this.isPressed = false;
    if (wasPressed) this.press();
  }

  private onTouchCancel() {
    this.isPressed = false;
  }

  private shrink() {
    if (!this.shrinks) return;
    const { node } = this;
    if (this.depth === 0) {
      if (this.rest) {
        node.scaleX = this.rest.x;
        node.scaleY = this.rest.y;
        this.rest = undefined;
      }
      return;
    }
    this.rest ??= { x: node.scaleX, y: node.scaleY };
    const scale = 1 - (1 - PRESSED_SCALE) * this.depth;
    node.scaleX = this.rest.x * scale;
    node.scaleY = this.rest.y * scale;
  }
}

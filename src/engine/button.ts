import { Component } from './component.ts';
import { defineEvent } from './events.ts';
import type { Node } from './node.ts';
import { TOUCH_CANCEL, TOUCH_END, TOUCH_START, type TouchEvent } from './touch.ts';

/** Emitted by a button's node when it is pressed. */
export const CLICK = defineEvent('click');
/** Emitted by a button's node with the new value of `disabled`. */
export const DISABLED_CHANGE = defineEvent<boolean>('disabled-change');

/** The scale of a pressed button. */
const PRESSED_SCALE = 0.92;
/** The fraction of the remaining distance that the press animation covers in 1/60 s. */
const FOLLOW = 0.35;

/** Makes its node a button: it emits `CLICK` when a touch that started on it also ends on it. */
export class Button extends Component {
  /** Called for every click on any button, before the button's own handler. */
  static onClick: (button: Button) => void = () => {};

  /** The click handler. */
  click?: () => void;
  /** Whether it shrinks while pressed. */
  shrinks = true;
  private isDisabled = false;
  private isPressed = false;
  /** The node's original scale, saved during the press animation. */
  private originalScale?: { x: number; y: number };
  private depth = 0;

  /** A disabled button still receives touches but ignores them. */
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

  /** Simulates a click. Does nothing on a disabled button. */
  press() {
    if (this.isDisabled) return;
    Button.onClick(this);
    this.click?.();
    this.node.emits(CLICK);
  }

  private onTouchStart(event: TouchEvent) {
    this.isPressed = !this.isDisabled && !this.hitsNestedButton(event.target as Node);
  }

  /** Whether the touch hit another button nested inside this one. */
  private hitsNestedButton(touched: Node) {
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
      if (this.originalScale) {
        node.scaleX = this.originalScale.x;
        node.scaleY = this.originalScale.y;
        this.originalScale = undefined;
      }
      return;
    }
    this.originalScale ??= { x: node.scaleX, y: node.scaleY };
    const scale = 1 - (1 - PRESSED_SCALE) * this.depth;
    node.scaleX = this.originalScale.x * scale;
    node.scaleY = this.originalScale.y * scale;
  }
}

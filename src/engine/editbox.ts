import { Component } from './component.ts';
import { defineEvent } from './events.ts';
import type { Rect } from './geometry.ts';
import { Label } from './label.ts';
import { Mask } from './mask.ts';
import { Node } from './node.ts';
import { TOUCH_END, touches } from './touch.ts';
import { world } from './world.ts';

export const EDITING_BEGAN = defineEvent<EditBox>('editing-began');
export const TEXT_CHANGED = defineEvent<EditBox>('text-changed');
export const EDITING_ENDED = defineEvent<EditBox>('editing-ended');
/** The player has pressed Enter in a single-line box. It climbs the tree, so that a form can listen on its own node. */
export const SUBMITTED = defineEvent('submitted');

/** The kind of input. `number` and `phone` accept digits only and show a matching keyboard. */
type EditKind = 'text' | 'number' | 'phone';

export interface TextFieldOptions {
  text: string;
  placeholder: string;
  kind: EditKind;
  isPassword: boolean;
  isMultiline: boolean;
  /** The font size, colours and padding of the edit box. */
  size: number;
  color: number;
  placeholderColor: number;
  padding: number;
  /** Receives the current input and returns the part that the edit box accepts. */
  accept(text: string): string;
  /** Called when the player touches something else. */
  finish(): void;
  /** Called instead when the player presses Enter, unless the text may have several lines. */
  submit(): void;
}

/** A native input field laid over the game, with the device's keyboard, cursor and Chinese input method. */
export interface TextField {
  /** Positions the field over a rectangle in world space, at the given scale. */
  place(box: Rect, scale: number): void;
  close(): void;
}

const PADDING = 12;

/**
 * A text input. The node emits `EDITING_BEGAN`, `TEXT_CHANGED`, `EDITING_ENDED` and `SUBMITTED`; setting the text from
 * code emits nothing.
 */
export class EditBox extends Component {
  kind: EditKind = 'text';
  /** Shows dots instead of the characters. */
  isPassword = false;
  /** Wraps the text and aligns it to the top. */
  isMultiline = false;
  /** The maximum number of characters. */
  maxLength = Number.POSITIVE_INFINITY;
  size = 24;
  color = 0xffffff;
  placeholderColor = 0x8fb4d8;
  /** Whether the player is typing. */
  isEditing = false;
  private text = '';
  private hint = '';
  private label?: Label;
  private field?: TextField;

  get string() {
    return this.text;
  }

  set string(text: string) {
    this.text = text;
    this.show();
  }

  get placeholder() {
    return this.hint;
  }

  set placeholder(placeholder: string) {
    this.hint = placeholder;
    this.show();
  }

  override onLoad() {
    const { node } = this;
    if (!node.getComponent(Mask)) node.addComponent(Mask);
    this.label ??= node.addChild(new Node('text')).addComponent(Label, { size: this.size, align: 'left' });
    this.listen(node, TOUCH_END, () => this.edit());
    this.onReshape();
    this.show();
  }

  override onReshape() {
    const { label, isMultiline } = this;
    if (!label) return;
    const { x, y, width, height } = this.node.box;
    label.node.anchorX = 0;
    label.node.anchorY = isMultiline ? 1 : 0.5;
    label.node.setPosition(x + PADDING, isMultiline ? y + height - PADDING : y + height / 2);
    if (isMultiline) label.wrap = width - PADDING * 2;
  }

  override onDisable() {
    this.finish();
  }

  override lateUpdate() {
    if (!this.field) return;
    // Stops editing when a popup covers the box.
    if (touches.reach(this.node)) this.placeField();
    else this.finish();
  }

  /** Starts editing, as a tap does. */
  edit() {
    if (this.isEditing) return;
    this.isEditing = true;
    this.field = world.openTextField({
      text: this.text,
      placeholder: this.hint,
      kind: this.kind,
      isPassword: this.isPassword,
      isMultiline: this.isMultiline,
      size: this.size,
      color: this.color,
      placeholderColor: this.placeholderColor,
      padding: PADDING,
      accept: (text) => this.accept(text),
      finish: () => this.finish(),
      submit: () => {
        this.finish();
        this.node.emitEvent(SUBMITTED);
      },
    });
    this.placeField();
    this.show();
    this.node.emits(EDITING_BEGAN, this);
  }

  finish() {
    if (!this.isEditing) return;
    this.isEditing = false;
    this.field?.close();
    this.field = undefined;
    this.show();
    this.node.emits(EDITING_ENDED, this);
  }

  /** Replaces the text as if the player had typed it. */
  type(text: string) {
    this.edit();
    this.accept(text);
    this.finish();
  }

  private placeField() {
    const { worldBox, height } = this.node;
    this.field?.place(worldBox, worldBox.height / height);
  }

  private accept(typed: string): string {
    const text = this.sanitize(typed);
    if (text !== this.text) {
      this.string = text;
      this.node.emits(TEXT_CHANGED, this);
    }
    return this.text;
  }

  /** Removes invalid characters and truncates the text to `maxLength`. */
  private sanitize(typed: string): string {
    // Chinese keyboards can produce full-width digits.
    const text = this.kind === 'text' ? typed : typed.normalize('NFKC').replace(/\D/g, '');
    return [...text].slice(0, this.maxLength).join('');
  }

  private show() {
    const { label, text } = this;
    if (!label) return;
    label.node.active = !this.field;
    label.color = text ? this.color : this.placeholderColor;
    label.string = text ? (this.isPassword ? '•'.repeat(text.length) : text) : this.hint;
  }
}

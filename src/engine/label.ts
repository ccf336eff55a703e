import { Text, type TextStyleOptions } from 'pixi.js';
import { Component } from './component.ts';
import type { Timer } from './loop.ts';
import { stage } from './stage.ts';

export interface Outline {
  color: number;
  width: number;
}

export interface Shadow {
  color: number;
  /** How far below the text it falls. */
  distance: number;
  blur?: number;
}

/** The fonts of all texts. Devices without the first take the next. */
export const textFont = {
  family: '"Noto Sans SC", "Noto Sans CJK SC", "PingFang SC", "Microsoft YaHei", "Heiti SC", sans-serif',
};

/**
 * A text. Its node takes the size of the text, unless `wrap` or `fit` says how wide it may be.
 */
export class Label extends Component {
  private text = '';
  private drawing!: Text;
  private fontSize = 24;
  private fill = 0xffffff;
  private isBold = false;
  private isStruck = false;
  private border: Outline | undefined;
  private cast: Shadow | undefined;
  private wrapWidth = 0;
  private fitWidth = 0;
  private lineStep = 0;
  private side: 'left' | 'center' | 'right' = 'center';
  private counting?: Timer;
  /** Texts are measured once, when all their fields are known. */
  private isFilled = false;

  override onAttach() {
    this.drawing = new Text({ text: '', resolution: Math.min(3, Math.max(1.5, stage.pixelsPerUnit)) });
    this.node.draw(this.drawing);
  }

  override onFilled() {
    this.isFilled = true;
    this.restyle();
  }

  get string() {
    return this.text;
  }

  set string(text: string | number) {
    const next = String(text ?? '');
    if (next === this.text) return;
    this.text = next;
    this.redraw();
  }

  /** The height of the letters. */
  get size() {
    return this.fontSize;
  }

  set size(size: number) {
    this.fontSize = size;
    this.restyle();
  }

  get color() {
    return this.fill;
  }

  set color(color: number) {
    this.fill = color;
    this.restyle();
  }

  get bold() {
    return this.isBold;
  }

  set bold(bold: boolean) {
    this.isBold = bold;
    this.restyle();
  }

  /** Draws a line through the text, as through an old price. */
  get strike() {
    return this.isStruck;
  }

  set strike(strike: boolean) {
    this.isStruck = strike;
    this.redraw();
  }

  get outline() {
    return this.border;
  }

  set outline(outline: Outline | undefined) {
    this.border = outline;
    this.restyle();
  }

  get shadow() {
    return this.cast;
  }

  set shadow(shadow: Shadow | undefined) {
    this.cast = shadow;
    this.restyle();
  }

  /** Breaks lines at this width, which becomes the node's; the height follows the text. */
  get wrap() {
    return this.wrapWidth;
  }

  set wrap(width: number) {
    this.wrapWidth = width;
    this.restyle();
  }

  /** Shrinks a text that is wider than this. */
  get fit() {
    return this.fitWidth;
  }

  set fit(width: number) {
    this.fitWidth = width;
    this.redraw();
  }

  get lineHeight() {
    return this.lineStep;
  }

  set lineHeight(height: number) {
    this.lineStep = height;
    this.restyle();
  }

  /** Where lines stand that are shorter than the node. */
  get align() {
    return this.side;
  }

  set align(side: 'left' | 'center' | 'right') {
    this.side = side;
    this.restyle();
  }

  /**
   * Counts to a number frame by frame. With one argument it starts at the number shown and takes 1.6 s; with three, they
   * are start, target and seconds.
   */
  updateCountText(target: number): void;
  updateCountText(start: number, target: number, seconds: number): void;
  updateCountText(first: number, target?: number, seconds = 1.6) {
    if (target === undefined) this.count(Number(this.text) || 0, first, seconds, 0);
    else this.count(first, target, seconds, 0);
  }

  /** The same, with a new number every 0.1 s; its shorter form takes target and seconds. */
  updateCountTextSlow(target: number, seconds: number): void;
  updateCountTextSlow(start: number, target: number, seconds: number): void;
  updateCountTextSlow(first: number, second: number, seconds?: number) {
    if (seconds === undefined) this.count(Number(this.text) || 0, first, second, 0.1);
    else this.count(first, second, seconds, 0.1);
  }

  /** Stops counting at the number now shown. */
  cancelUpdateText() {
    this.counting?.cancel();
    this.counting = undefined;
  }

  private count(start: number, target: number, seconds: number, interval: number) {
    this.cancelUpdateText();
    this.string = Math.floor(start);
    const begun = stage.time;
    this.counting = this.every(interval, () => {
      const progress = seconds > 0 ? (stage.time - begun) / seconds : 1;
      const arrived = progress >= 1 || target <= start;
      this.string = Math.floor(arrived ? target : start + (target - start) * progress);
      if (arrived) this.cancelUpdateText();
    });
  }

  override onReshape() {
    this.place();
  }

  override onCloned() {
    this.restyle();
  }

  private restyle() {
    if (!this.isFilled) return;
    const style: TextStyleOptions = {
      fontFamily: textFont.family,
      fontSize: this.fontSize,
      fontWeight: this.isBold ? 'bold' : 'normal',
      fill: this.fill,
      align: this.side,
      wordWrap: this.wrapWidth > 0,
      wordWrapWidth: this.wrapWidth,
      // Chinese has no spaces to break lines at.
      breakWords: true,
      lineHeight: this.lineStep || Math.round(this.fontSize * 1.35),
      padding: 4,
    };
    if (this.border) style.stroke = { ...this.border, join: 'round' };
    if (this.cast) {
      const { color, distance, blur = 0 } = this.cast;
      style.dropShadow = { color, distance, blur, angle: Math.PI / 2, alpha: 1 };
    }
    this.drawing.style = style;
    this.redraw();
  }

  private redraw() {
    if (!this.isFilled) return;
    const { drawing, node } = this;
    drawing.text = this.text;
    drawing.scale.set(1);
    const { width, height } = drawing;
    if (this.fitWidth && width > this.fitWidth) drawing.scale.set(this.fitWidth / width);
    const scale = drawing.scale.x;
    node.setSize(this.wrapWidth || width * scale, height * scale);
    this.place();
  }

  private place() {
    const { drawing, node } = this;
    const free = node.width - drawing.width;
    const indent = this.side === 'left' ? 0 : this.side === 'right' ? free : free / 2;
    drawing.position.set(
      indent - node.width * node.anchorX,
      (node.height - drawing.height) / 2 - node.height * (1 - node.anchorY),
    );
  }
}

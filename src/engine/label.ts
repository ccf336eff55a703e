/*
 * Turns a string and its style into a laid-out text, and keeps the node's size and the drawing's
 * position in step with it. Each setter stores its value and calls `redraw`, which does nothing
 * until `onFilled`, so setting many initial fields costs one layout. `redraw` then lays out the
 * runs, hands the block to the drawing, resizes the node and calls `place`. The drawing paints
 * itself later, when it is rendered.
 */
import { CountingText } from './counting.ts';
import { Lettering, type LetterStyle, layOut, type Outline, type Run, type Shadow } from './lettering.ts';

/**
 * The fraction of the free width that goes to the left of the text.
 */
const SIDES = { left: 0, center: 0.5, right: 1 };

/** A text label. Its node takes the size of the text, unless `wrap` sets the width. */
export class Label extends CountingText {
  readonly drawing = new Lettering();
  private fontSize = 24;
  private fill = 0xffffff;
  private isBold = false;
  private isStruck = false;
  private border: Outline | undefined;
  private cast: Shadow | undefined;
  private wrapWidth = 0;
  /**
   * 0 means 1.35 times the font size, e.g. 32.4 for a size of 24.
   */
  private lineStep = 0;
  private side: keyof typeof SIDES = 'center';
  /** Delays measuring until all initial fields are set. */
  private isFilled = false;

  override onAttach() {
    this.node.draw(this.drawing);
  }

  override onFilled() {
    this.isFilled = true;
    this.redraw();
  }

  /** The font size. */
  get size() {
    return this.fontSize;
  }

  set size(size: number) {
    this.fontSize = size;
    this.redraw();
  }

  get color() {
    return this.fill;
  }

  set color(color: number) {
    this.fill = color;
    this.redraw();
  }

  get bold() {
    return this.isBold;
  }

  set bold(bold: boolean) {
    this.isBold = bold;
    this.redraw();
  }

  /** Strikes the text through, e.g. for an old price. */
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
    this.redraw();
  }

  get shadow() {
    return this.cast;
  }

  set shadow(shadow: Shadow | undefined) {
    this.cast = shadow;
    this.redraw();
  }

  /** Wraps lines at this width, which becomes the node's width. The height follows the text. */
  get wrap() {
    return this.wrapWidth;
  }

  set wrap(width: number) {
    this.wrapWidth = width;
    this.redraw();
  }

  get lineHeight() {
    return this.lineStep;
  }

  set lineHeight(height: number) {
    this.lineStep = height;
    this.redraw();
  }

  /** The horizontal alignment of lines. */
  get align() {
    return this.side;
  }

  set align(side: keyof typeof SIDES) {
    this.side = side;
    this.redraw();
  }

  override onReshape() {
    // Only moves the drawing: `redraw` would overwrite the node's new size with that of the text.
    this.place();
  }

  override onCloned() {
    this.redraw();
  }

  override onDestroy() {
    this.drawing.destroy();
  }

  /** Splits the text into styled runs. */
  protected runs(style: LetterStyle): Run[] {
    return [{ text: this.string, style }];
  }

  protected override redraw() {
    const { drawing, border, wrapWidth } = this;
    // Setters may still be called after `onDestroy`, when the drawing can no longer be changed.
    if (!this.isFilled || drawing.destroyed) return;
    const block = layOut(
      this.runs({
        size: this.fontSize,
        color: this.fill,
        bold: this.isBold,
        strike: this.isStruck,
        outline: border,
        shadow: this.cast,
      }),
      wrapWidth || undefined,
      this.lineStep,
    );
    const width = wrapWidth || block.width;
    const scale = this.scaleToFit(width);
    drawing.scale.set(scale);
    drawing.show(block, width, SIDES[this.side]);
    // `place` reads this size and the drawing's scale, so both must be set before it runs.
    this.node.setSize(width * scale, block.height * scale);
    this.place();
  }

  protected place() {
    const { drawing, node } = this;
    // The drawing's origin is its top left corner and its y points down, hence `1 - anchorY`. For
    // a centred 60 x 20 text in a 100 x 40 node with anchors of 0.5, this gives x = 20 - 50 = -30
    // and y = 10 - 20 = -10.
    drawing.position.set(
      (node.width - drawing.shownWidth) * SIDES[this.side] - node.width * node.anchorX,
      (node.height - drawing.shownHeight) / 2 - node.height * (1 - node.anchorY),
    );
  }
}

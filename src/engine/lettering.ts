import { CanvasSource, type Container, DOMAdapter, Sprite, Texture } from 'pixi.js';
import { CHINESE_FONTS } from './chinese-fonts.ts';
import { paintPicture } from './pictures.ts';
import { stage } from './stage.ts';

export interface Outline {
  color: number;
  width: number;
}

export interface Shadow {
  color: number;
  /** The downward offset. */
  distance: number;
}

/** The font stack of all texts. */
export const textFont = { family: CHINESE_FONTS };

export interface LetterStyle {
  size: number;
  color: number;
  bold?: boolean;
  italic?: boolean;
  underline?: boolean;
  strike?: boolean;
  outline?: Outline | undefined;
  shadow?: Shadow | undefined;
}

/** A span of text in one style, or an inline picture. */
export interface Run {
  text: string;
  style: LetterStyle;
  picture?: { texture: Texture | undefined; width: number; height: number };
}

/** The part of a run that is on one line. */
interface Piece {
  run: Run;
  text: string;
  x: number;
  width: number;
}

interface Line {
  pieces: Piece[];
  /** Excluding trailing spaces. */
  width: number;
  /** The line's extent above and below its baseline. */
  above: number;
  below: number;
}

/** A text laid out in lines. */
interface Block {
  lines: Line[];
  width: number;
  height: number;
}

/** The line height as a multiple of the font size. */
export const LINE_HEIGHT = 1.35;
/** The distance from the baseline to the middle of the characters, as a fraction of the font size. */
const MIDDLE = 0.37;

/** Punctuation that may not start a line, and punctuation that may not end one. */
const CLOSING = '，。、；：？！…·～）》」』】〉”’,.;:?!)\\]}%';
const OPENING = '（《「『【〈“‘(\\[{';
/** Unbreakable units: one Chinese character or one word of another script, with its punctuation. */
const WORDS = new RegExp(
  `\\s|[${OPENING}]*(?:[\\u2e80-\\u{10ffff}]|[^\\s\\u2e80-\\u{10ffff}]+)[${CLOSING}]*`,
  'gu',
);
/** Closing punctuation after a change of style overflows the line instead of starting a new one. */
const HANGING = new RegExp(`^[${CLOSING}]$`, 'u');
const SPACE = /^\s$/;

/** Wraps a text into lines no wider than `width`. The line height defaults to that of the font size. */
export function layOut(runs: readonly Run[], width = Number.POSITIVE_INFINITY, lineHeight = 0): Block {
  const lines: Line[] = [];
  let line: Line;
  /** Where the next piece begins. */
  let end = 0;
  /** Grows the current line to fit a run's height. */
  const stretch = ({ style: { size }, picture }: Run) => {
    const height = Math.max(lineHeight || size * LINE_HEIGHT, picture?.height ?? 0);
    line.above = Math.max(line.above, height / 2 + size * MIDDLE);
    line.below = Math.max(line.below, height / 2 - size * MIDDLE);
  };
  const newLine = (run: Run) => {
    line = { pieces: [], width: 0, above: 0, below: 0 };
    lines.push(line);
    end = 0;
    stretch(run);
  };
  const place = (run: Run, text: string, wide: number) => {
    const mayHang = end <= width && HANGING.test(text);
    if (end && end + wide > width && !mayHang) {
      // A space at a line break is dropped.
      if (SPACE.test(text)) return;
      newLine(run);
    }
    const last = line.pieces.at(-1);
    if (last?.run === run) {
      last.text += text;
      last.width += wide;
    } else {
      line.pieces.push({ run, text, x: end, width: wide });
      stretch(run);
    }
    end += wide;
    if (!SPACE.test(text)) line.width = end;
  };

  for (const run of runs) {
    if (!lines.length) newLine(run);
    if (run.picture) place(run, '', run.picture.width);
    for (const [index, paragraph] of run.text.split('\n').entries()) {
      if (index) newLine(run);
      for (const word of paragraph.match(WORDS) ?? []) {
        const wide = widthOf(word, run.style);
        if (wide <= width) place(run, word, wide);
        else for (const letter of word) place(run, letter, widthOf(letter, run.style));
      }
    }
  }
  return {
    lines,
    width: Math.max(...lines.map((each) => each.width)),
    height: lines.reduce((sum, each) => sum + each.above + each.below, 0),
  };
}

/** A positioned piece. `baseline` is measured from the block's top edge. */
interface PlacedPiece {
  piece: Piece;
  line: Line;
  x: number;
  baseline: number;
}

/** Positions a block's pieces. `side` is the alignment: 0 is left, 1 is right. */
function placePieces(block: Block, width: number, side: number): PlacedPiece[] {
  let top = 0;
  return block.lines.flatMap((line) => {
    const baseline = top + line.above;
    top = baseline + line.below;
    const indent = (width - line.width) * side;
    return line.pieces.map((piece) => ({ piece, line, x: indent + piece.x, baseline }));
  });
}

const fontOf = ({ size, bold, italic }: LetterStyle) =>
  `${italic ? 'italic ' : ''}${bold ? 'bold ' : ''}${size}px ${textFont.family}`;

export const cssColor = (color: number) => `#${color.toString(16).padStart(6, '0')}`;

let ruler: CanvasRenderingContext2D | undefined;
let rulerFont = '';
/** Cached widths of single characters by font; Chinese texts are measured from these. */
const letterWidths = new Map<string, Map<string, number>>();

function widthOf(text: string, style: LetterStyle): number {
  const font = fontOf(style);
  const widths = letterWidths.get(font) ?? new Map<string, number>();
  letterWidths.set(font, widths);
  const known = widths.get(text);
  if (known !== undefined) return known;
  ruler ??= DOMAdapter.get().createCanvas().getContext('2d') as CanvasRenderingContext2D;
  if (rulerFont !== font) ruler.font = rulerFont = font;
  const { width } = ruler.measureText(text);
  if (text.length === 1) widths.set(text, width);
  return width;
}

/** Draws all shadows and outlines first, then the characters on top. */
function paint(context: CanvasRenderingContext2D, pieces: PlacedPiece[]) {
  context.lineJoin = 'round';
  context.imageSmoothingQuality = 'high';
  for (const { piece, x, baseline } of pieces) {
    const { text, run } = piece;
    const { outline, shadow } = run.style;
    if (!text || !(outline || shadow)) continue;
    context.font = fontOf(run.style);
    const thicken = (color: number, y: number) => {
      context.fillStyle = context.strokeStyle = cssColor(color);
      context.fillText(text, x, y);
      if (!outline) return;
      context.lineWidth = outline.width;
      context.strokeText(text, x, y);
    };
    if (shadow) thicken(shadow.color, baseline + shadow.distance);
    if (outline) thicken(outline.color, baseline);
  }
  for (const { piece, x, baseline } of pieces) {
    const { style, picture } = piece.run;
    const middle = baseline - style.size * MIDDLE;
    if (picture) {
      const { texture, width, height } = picture;
      if (texture) paintPicture(context, texture, x, middle - height / 2, width, height);
      continue;
    }
    context.font = fontOf(style);
    context.fillStyle = cssColor(style.color);
    context.fillText(piece.text, x, baseline);
    const thickness = Math.max(1, style.size / 14);
    if (style.strike) context.fillRect(x, middle - thickness / 2, piece.width, thickness);
    if (style.underline) context.fillRect(x, baseline + style.size * 0.12, piece.width, thickness);
  }
}

/** The largest texture size that all devices support. Longer texts are painted at a lower resolution. */
const LARGEST_CANVAS = 4096;

/** How many new texts one frame paints. A popup with more gets the rest in its next frames, while it is still opening. */
const NEW_TEXTS_PER_FRAME = 12;
const budget = { frame: -1, left: 0 };

function takeFromBudget(frame: number) {
  if (budget.frame !== frame) Object.assign(budget, { frame, left: NEW_TEXTS_PER_FRAME });
  return budget.left-- > 0;
}

/** There are many painted texts, and they rarely need another resolution. */
const FRAMES_PER_CHECK = 8;

const isVisible = (view: Container | null): boolean => !view || (view.visible && isVisible(view.parent));

/**
 * The render object for a block of text, with its origin at the top left. It is painted just before it is rendered, and
 * again when the text or the screen resolution changes. It has its own texture, so changing the text doesn't affect the
 * rest of the scene.
 */
export class Lettering extends Sprite {
  private block: Block = { lines: [], width: 0, height: 0 };
  private blockWidth = 0;
  private side = 0;
  /** The pixels per unit at the last paint; 0 when it needs repainting. */
  private paintedAt = 0;
  private isNew = true;
  /** Counts the frames from one check to the next. Each text starts elsewhere, so that they take turns. */
  private frames = this.uid;
  /** An extra resolution factor for when an ancestor scales the text up. */
  private detail = 1;

  constructor() {
    const resource = DOMAdapter.get().createCanvas(1, 1);
    super({
      texture: new Texture({ source: new CanvasSource({ resource }), dynamic: true }),
      roundPixels: true,
    });
    this.onRender = ({ tick }) => {
      if (this.paintedAt && ++this.frames % FRAMES_PER_CHECK) return;
      const { a, b } = this.relativeGroupTransform;
      const scale = this.scale.x;
      if (Math.sqrt(a * a + b * b) > scale * this.detail * 1.3) this.detail *= 2;
      const sharpness = stage.pixelsPerUnit * scale * this.detail;
      // The renderer calls this for hidden texts too.
      if (this.paintedAt === sharpness || !isVisible(this)) return;
      if (!this.isNew || takeFromBudget(tick)) this.paint(sharpness);
    };
  }

  /** Sets the text. `side` is the alignment within `width`: 0 is left, 1 is right. */
  show(block: Block, width: number, side: number) {
    this.block = block;
    this.blockWidth = width;
    this.side = side;
    this.paintedAt = 0;
  }

  get shownPieces() {
    return placePieces(this.block, this.blockWidth, this.side);
  }

  get shownWidth() {
    return this.blockWidth * this.scale.x;
  }

  get shownHeight() {
    return this.block.height * this.scale.y;
  }

  private paint(sharpness: number) {
    this.paintedAt = sharpness;
    this.isNew = false;
    const { block, blockWidth, texture } = this;
    const source = texture.source as CanvasSource;
    const canvas = source.resource as HTMLCanvasElement;
    const margin = marginOf(block);
    const width = blockWidth + margin * 2;
    const height = block.height + margin * 2;
    const scale = Math.min(sharpness, LARGEST_CANVAS / Math.max(width, height));
    // Resizing also clears the canvas.
    canvas.width = Math.ceil(width * scale) || 1;
    canvas.height = Math.ceil(height * scale) || 1;
    const context = canvas.getContext('2d', { willReadFrequently: true }) as CanvasRenderingContext2D;
    context.setTransform(scale, 0, 0, scale, margin * scale, margin * scale);
    paint(context, this.shownPieces);
    source.resolution = scale;
    source.update();
    texture.update();
    this.pivot.set(margin);
  }

  override destroy() {
    if (this.destroyed) return;
    // Some browsers free a canvas's memory very late unless it is resized to zero.
    (this.texture.source.resource as HTMLCanvasElement).width = 0;
    super.destroy({ texture: true, textureSource: true });
  }
}

/** How far outlines, shadows and italics can extend beyond a block. */
function marginOf({ lines }: Block) {
  const reach = ({ style: { size, outline, shadow } }: Run) =>
    size * 0.1 + (outline?.width ?? 0) / 2 + (shadow?.distance ?? 0);
  return Math.ceil(Math.max(0, ...lines.flatMap((line) => line.pieces.map((piece) => reach(piece.run)))));
}

import { CanvasSource, DOMAdapter, Sprite, Texture } from 'pixi.js';
import { paintPicture } from './pictures.ts';
import { stage } from './stage.ts';

export interface Outline {
  color: number;
  width: number;
}

export interface Shadow {
  color: number;
  /** How far below the text it falls. */
  distance: number;
}

/** The fonts of all texts. Devices without the first take the next. */
export const textFont = {
  family: '"Noto Sans SC", "Noto Sans CJK SC", "PingFang SC", "Microsoft YaHei", "Heiti SC", sans-serif',
};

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

/** A stretch of text in one style, or a picture that stands in the line like a letter. */
export interface Run {
  text: string;
  style: LetterStyle;
  picture?: { texture: Texture | undefined; width: number; height: number };
}

/** What of a run stands in one line. */
export interface Piece {
  run: Run;
  text: string;
  x: number;
  width: number;
}

export interface Line {
  pieces: Piece[];
  /** Without the spaces at its end. */
  width: number;
  /** How far the line reaches above and below the foot of its letters. */
  above: number;
  below: number;
}

/** A text laid out in lines. */
export interface Block {
  lines: Line[];
  width: number;
  height: number;
}

/** A line's height as a share of its font's size. */
export const LINE_HEIGHT = 1.35;
/** How far the middle of letters and digits lies above their foot, as a share of the font's size. */
const MIDDLE = 0.37;

/** What no line begins with, and what none ends with. */
const CLOSING = '，。、；：？！…·～）》」』】〉”’,.;:?!)\\]}%';
const OPENING = '（《「『【〈“‘(\\[{';
/** What is never broken: one Chinese character, or one word of other scripts, with the signs that belong to it. */
const WORDS = new RegExp(
  `\\s|[${OPENING}]*(?:[\\u2e80-\\u{10ffff}]|[^\\s\\u2e80-\\u{10ffff}]+)[${CLOSING}]*`,
  'gu',
);
/** A sign that follows a run of another style hangs over the edge rather than begin a line. */
const HANGING = new RegExp(`^[${CLOSING}]$`, 'u');
const SPACE = /^\s$/;

/**
 * Breaks a text into lines that are no wider than `width`. A font's own line height is taken where none is given.
 */
export function layOut(runs: readonly Run[], width = Number.POSITIVE_INFINITY, lineHeight = 0): Block {
  const lines: Line[] = [];
  let line: Line;
  /** Where the next piece begins. */
  let end = 0;
  /** Makes room for a run's letters above and below the foot of the line. */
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
      // The space at which a line breaks is seen in neither line.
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

/** A piece in its place: `foot` is how far the foot of its letters lies below the block's upper edge. */
export interface PlacedPiece {
  piece: Piece;
  line: Line;
  x: number;
  foot: number;
}

/** Lists a block's pieces with its lines set to a side: 0 is left, 1 is right. */
function placePieces(block: Block, width: number, side: number): PlacedPiece[] {
  let top = 0;
  return block.lines.flatMap((line) => {
    const foot = top + line.above;
    top = foot + line.below;
    const indent = (width - line.width) * side;
    return line.pieces.map((piece) => ({ piece, line, x: indent + piece.x, foot }));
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

/** Draws a block's shadows and outlines, and over all of them its letters. */
function paint(context: CanvasRenderingContext2D, pieces: PlacedPiece[]) {
  context.lineJoin = 'round';
  context.imageSmoothingQuality = 'high';
  for (const { piece, x, foot } of pieces) {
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
    if (shadow) thicken(shadow.color, foot + shadow.distance);
    if (outline) thicken(outline.color, foot);
  }
  for (const { piece, x, foot } of pieces) {
    const { style, picture } = piece.run;
    const middle = foot - style.size * MIDDLE;
    if (picture) {
      const { texture, width, height } = picture;
      if (texture) paintPicture(context, texture, x, middle - height / 2, width, height);
      continue;
    }
    context.font = fontOf(style);
    context.fillStyle = cssColor(style.color);
    context.fillText(piece.text, x, foot);
    const thickness = Math.max(1, style.size / 14);
    if (style.strike) context.fillRect(x, middle - thickness / 2, piece.width, thickness);
    if (style.underline) context.fillRect(x, foot + style.size * 0.12, piece.width, thickness);
  }
}

/** Wider or higher than this, some devices can't draw it: longer texts lose sharpness. */
const LARGEST_CANVAS = 4096;

/**
 * A block of text as the renderer shows it, its origin in the upper left corner. It is painted when it is about to be
 * seen, and again when its text has changed or the screen has another sharpness. As it keeps its own texture, a new text
 * costs the rest of the scene nothing.
 */
export class Lettering extends Sprite {
  private block: Block = { lines: [], width: 0, height: 0 };
  private blockWidth = 0;
  private side = 0;
  /** Pixels for one unit of the text when it was last painted; 0 when it must be painted anew. */
  private paintedAt = 0;
  /** How much finer than its own size it is painted, because a node above it enlarges it. */
  private detail = 1;

  constructor() {
    const resource = DOMAdapter.get().createCanvas(1, 1);
    super({
      texture: new Texture({ source: new CanvasSource({ resource }), dynamic: true }),
      roundPixels: true,
    });
    this.onRender = () => {
      const { a, b } = this.relativeGroupTransform;
      if (Math.hypot(a, b) > this.scale.x * this.detail * 1.3) this.detail *= 2;
      const sharpness = stage.pixelsPerUnit * this.scale.x * this.detail;
      if (this.paintedAt !== sharpness) this.paint(sharpness);
    };
  }

  /** Shows a text, its lines set to a side of the width: 0 is left, 1 is right. */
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
    const { block, blockWidth, texture } = this;
    const source = texture.source as CanvasSource;
    const canvas = source.resource as HTMLCanvasElement;
    const margin = marginOf(block);
    const width = blockWidth + margin * 2;
    const height = block.height + margin * 2;
    const scale = Math.min(sharpness, LARGEST_CANVAS / Math.max(width, height));
    // This clears it, too.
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
    // Some browsers keep the memory of a canvas long after its end, unless it has shrunk.
    (this.texture.source.resource as HTMLCanvasElement).width = 0;
    super.destroy({ texture: true, textureSource: true });
  }
}

/** How far outlines, shadows and slanted letters may reach out of a block. */
function marginOf({ lines }: Block) {
  const reach = ({ style: { size, outline, shadow } }: Run) =>
    size * 0.1 + (outline?.width ?? 0) / 2 + (shadow?.distance ?? 0);
  return Math.ceil(Math.max(0, ...lines.flatMap((line) => line.pieces.map((piece) => reach(piece.run)))));
}

import { CanvasSource, DOMAdapter, Mesh, MeshGeometry, Texture } from 'pixi.js';
import { CountingText } from './counting.ts';
import { cssColor, textFont } from './lettering.ts';
import { RESIZE, stage } from './stage.ts';

/** The style of a digit font. All lengths are fractions of the font size. */
export interface DigitFont {
  /** Gradient stops from the top of a digit (0) to its baseline (1). Two at one position make a hard edge. */
  fill: readonly (readonly [place: number, color: number])[];
  /** The bevel: a highlight on a digit's upper edges and a shade on the lower ones. */
  edges?: { upper: number; lower: number };
  /** Ordered from the inside out, each with its full stroke width. */
  outlines?: readonly { color: number; width: number }[];
  shadow?: { color: number; distance: number };
  /** Other characters that a text may use for the ones drawn, such as `{ ';': '.', '<': '万' }`. */
  signs?: Readonly<Record<string, string>>;
}

const fonts = new Map<string, DigitFont>();
const PLAIN: DigitFont = { fill: [[0, 0xffffff]] };

/** Registers a digit font by name. */
export function addDigitFont(name: string, font: DigitFont) {
  fonts.set(name, font);
}

const DIGITS = [...'0123456789'];
/** Characters that most numbers need, painted together with the digits. */
const COMMON_SIGNS = [...'+-.,x'];
/** The height of digits and the position of their baseline, as fractions of the font size. */
const DIGIT_HEIGHT = 0.74;
const BASELINE = 0.87;
/** Makes Chinese characters as tall as digits. */
const CHINESE_SCALE = 0.84;
/** The thickness of the bevel, which makes a digit bolder than in its typeface. */
const EDGE = 0.022;
/** Below this size in pixels, the bevel would only blur a digit. */
const SMALLEST_WITH_EDGES = 40;
/** The pixel sizes at which digits are rasterised. Other sizes use the next larger one, scaled down. */
const PAINTED_SIZES = [16, 24, 32, 48, 64, 96, 128, 160, 192];
/** Sheets above this size are slow to paint and upload, so they hold only the digits and the signs of one text. */
const LARGE_SIZE = 64;
const SHEET_WIDTH = 8;
/** Rows that a small sheet reserves for characters that are added on demand. */
const SPARE_ROWS = 1;
/** Marks the sheets among the renderer's textures. */
export const GLYPH_SHEET_LABEL = 'glyph sheet';

interface Glyph {
  /** Its texture coordinates, from 0 to 1. */
  left: number;
  top: number;
  right: number;
  bottom: number;
  /** Its width including margins, and the advance to the next glyph. */
  width: number;
  step: number;
}

/** Glyphs of one font in one size, painted once and shared between numbers. */
class GlyphSheet {
  readonly texture: Texture;
  /** The space around each glyph for its outlines and its shadow. */
  readonly margin: number;
  /** The width of its widest outline. */
  private readonly reach: number;
  readonly rowHeight: number;
  private readonly rows: number;
  private readonly pixelHeight: number;
  private readonly context: CanvasRenderingContext2D;
  private readonly glyphs = new Map<string, Glyph>();
  private readonly digitWidth: number;
  private x = 0;
  private row = 0;

  constructor(
    private readonly font: DigitFont,
    private readonly size: number,
    signs: readonly string[],
    spareRows: number,
  ) {
    const { outlines = [], shadow } = font;
    this.reach = Math.max(0, ...outlines.map((outline) => outline.width));
    this.margin = 0.06 + this.reach / 2 + (shadow?.distance ?? 0);
    this.rowHeight = 1 + this.margin * 2;
    const known = new Set([...DIGITS, ...signs]);
    this.rows = Math.ceil((known.size * this.rowHeight) / SHEET_WIDTH) + spareRows;
    this.pixelHeight = Math.ceil(this.rows * this.rowHeight * size);
    const resource = DOMAdapter.get().createCanvas(SHEET_WIDTH * size, this.pixelHeight);
    this.context = resource.getContext('2d', { willReadFrequently: true }) as CanvasRenderingContext2D;
    this.context.lineJoin = 'round';
    this.digitWidth = Math.max(...DIGITS.map((digit) => this.measure(digit)));
    for (const sign of known) this.paint(sign);
    this.texture = new Texture({ source: new CanvasSource({ resource, label: GLYPH_SHEET_LABEL }) });
  }

  glyph(sign: string): Glyph {
    const known = this.glyphs.get(sign);
    if (known) return known;
    const glyph = this.paint(sign);
    this.texture.source.update();
    return glyph;
  }

  /** Selects the font for a text and returns the text's width. */
  private measure(text: string) {
    const { context, size } = this;
    const scale = text > '\u2e7f' ? CHINESE_SCALE : 1;
    context.font = `bold ${size * scale}px ${textFont.family}`;
    return context.measureText(text).width / size;
  }

  private paint(text: string): Glyph {
    const { context, font, size, margin } = this;
    const letters = this.measure(text);
    // Digits have equal width, so a changing number doesn't jitter. The extra space keeps outlines off the previous
    // glyph.
    const step = (DIGITS.includes(text) ? this.digitWidth : letters) + this.reach * 0.2;
    const width = step + margin * 2;
    if (this.x + width > SHEET_WIDTH) {
      this.x = 0;
      this.row++;
    }
    if (this.row >= this.rows) console.warn(`A digit font has no room left for "${text}".`);
    const x = (this.x + margin + (step - letters) / 2) * size;
    const foot = (this.row * this.rowHeight + margin + BASELINE) * size;
    const draw = (color: string | CanvasGradient, thickness: number, lower = 0) => {
      context.fillStyle = context.strokeStyle = color;
      context.lineWidth = thickness * size;
      context.fillText(text, x, foot + lower * size);
      if (thickness) context.strokeText(text, x, foot + lower * size);
    };

    const colors = context.createLinearGradient(0, foot - DIGIT_HEIGHT * size, 0, foot);
    for (const [place, color] of font.fill) colors.addColorStop(place, cssColor(color));
    if (font.edges && size >= SMALLEST_WITH_EDGES) {
      draw(cssColor(font.edges.lower), EDGE * 2);
      // Clips the following drawing to the glyph.
      context.globalCompositeOperation = 'source-atop';
      draw(cssColor(font.edges.upper), EDGE * 2, -EDGE);
    }
    draw(colors, 0);
    // Outlines and the shadow go behind the glyph.
    context.globalCompositeOperation = 'destination-over';
    for (const outline of font.outlines ?? []) draw(cssColor(outline.color), EDGE * 2 + outline.width);
    if (font.shadow) draw(cssColor(font.shadow.color), EDGE * 2 + this.reach, font.shadow.distance);
    context.globalCompositeOperation = 'source-over';

    const rowShare = (this.rowHeight * size) / this.pixelHeight;
    const glyph = {
      left: this.x / SHEET_WIDTH,
      top: this.row * rowShare,
      right: (this.x + width) / SHEET_WIDTH,
      bottom: (this.row + 1) * rowShare,
      width,
      step,
    };
    this.x += width;
    this.glyphs.set(text, glyph);
    return glyph;
  }
}

const sheets = new Map<string, GlyphSheet>();

function sheetOf(font: DigitFont, name: string, pixels: number, text: string): GlyphSheet {
  const size = PAINTED_SIZES.find((each) => each >= pixels * 0.98) ?? (PAINTED_SIZES.at(-1) as number);
  const isLarge = size > LARGE_SIZE;
  const ownSigns = isLarge ? [...new Set(text.replace(/\d/g, ''))].sort() : [];
  const key = `${name} ${size} ${ownSigns.join('')} ${textFont.family}`;
  let sheet = sheets.get(key);
  if (!sheet) {
    sheet = isLarge
      ? new GlyphSheet(font, size, ownSigns, 0)
      : new GlyphSheet(font, size, [...COMMON_SIGNS, ...Object.values(font.signs ?? {})], SPARE_ROWS);
    sheets.set(key, sheet);
  }
  return sheet;
}

/** The corners of one glyph, as two triangles. */
const CORNERS = [0, 1, 2, 0, 2, 3];

/**
 * A number that changes often, such as a player's coins or a countdown, in one of the game's digit fonts. It is cheap
 * enough to change in every frame. Its node takes the size of the number.
 */
export class Digits extends CountingText {
  readonly drawing = new Mesh({ geometry: new MeshGeometry({}), texture: Texture.EMPTY });
  private fontName = '';
  private digitSize = 30;
  /** Delays drawing until all initial fields are set, so that no sheet is painted for a default font or size. */
  private isFilled = false;

  override onAttach() {
    this.drawing.geometry.batchMode = 'batch';
    this.node.draw(this.drawing);
    this.listen(stage.root, RESIZE, () => this.redraw());
  }

  override onFilled() {
    this.isFilled = true;
    this.redraw();
  }

  /** The name of the font, as given to `addDigitFont`. */
  get font() {
    return this.fontName;
  }

  set font(name: string) {
    this.fontName = name;
    this.redraw();
  }

  get size() {
    return this.digitSize;
  }

  set size(size: number) {
    this.digitSize = size;
    this.redraw();
  }

  override onReshape() {
    const { drawing, node } = this;
    if (!drawing.destroyed)
      drawing.position.set(-node.width * node.anchorX, -node.height * (1 - node.anchorY));
  }

  override onCloned() {
    this.redraw();
  }

  override onDestroy() {
    this.drawing.destroy();
  }

  protected override redraw() {
    const { drawing, node } = this;
    if (!this.isFilled || drawing.destroyed) return;
    const font = fonts.get(this.fontName) ?? PLAIN;
    const text = [...this.string].map((sign) => font.signs?.[sign] ?? sign);
    const sheet = sheetOf(font, this.fontName, this.digitSize * stage.pixelsPerUnit, text.join(''));
    const glyphs = text.map((sign) => sheet.glyph(sign));
    const width = this.digitSize * glyphs.reduce((sum, glyph) => sum + glyph.step, 0);
    const size = this.digitSize * this.scaleToFit(width);
    node.setSize((width * size) / this.digitSize, size);

    drawing.texture = sheet.texture;
    const { geometry } = drawing;
    if (glyphs.length * 8 > geometry.positions.length) makeRoom(geometry, glyphs.length + 2);
    const { positions, uvs } = geometry;
    positions.fill(0);
    let x = -sheet.margin * size;
    const y = -sheet.margin * size;
    for (const [index, { left, top, right, bottom, width, step }] of glyphs.entries()) {
      const end = x + width * size;
      const foot = y + sheet.rowHeight * size;
      positions.set([x, y, end, y, end, foot, x, foot], index * 8);
      uvs.set([left, top, right, top, right, bottom, left, bottom], index * 8);
      x += step * size;
    }
    geometry.getBuffer('aPosition').update();
    geometry.getBuffer('aUV').update();
  }
}

/** Resizes a geometry's buffers for a number of glyphs. Unused glyphs are drawn with zero size. */
function makeRoom(geometry: MeshGeometry, count: number) {
  geometry.positions = new Float32Array(count * 8);
  geometry.uvs = new Float32Array(count * 8);
  geometry.indices = Uint32Array.from(
    { length: count * 6 },
    (_, i) => Math.floor(i / 6) * 4 + (CORNERS[i % 6] as number),
  );
}

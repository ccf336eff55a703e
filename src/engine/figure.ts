import {
  type BatchableMeshElement,
  Batcher,
  type BatcherOptions,
  Buffer,
  BufferUsage,
  colorBitGl,
  compileHighShaderGlProgram,
  type DefaultBatchableMeshElement,
  ExtensionType,
  extensions,
  Geometry,
  generateTextureBatchBitGl,
  getBatchSamplersUniformGroup,
  type InstructionSet,
  type RenderPipe,
  roundPixelsBitGl,
  Shader,
  Texture,
  type WebGLRenderer,
} from 'pixi.js';
import type { Point } from './geometry.ts';
import type { NodeView } from './view.ts';

/**
 * A figure's mesh animation. The picture is mapped onto a grid, and `move` displaces each vertex from its rest
 * position, which runs from (-0.5, -0.5) at the lower left to (0.5, 0.5) at the upper right.
 */
export interface Motion {
  readonly columns: number;
  readonly rows: number;
  /** `aspect` is the picture's width divided by its height. */
  move(point: Point, time: number, aspect: number): void;
}

/** Colour channels from 0 to 1. */
type Light = [red: number, green: number, blue: number];

/** The shadow's opacity relative to the figure's. */
const SHADOW = 0.3;

/**
 * An animated picture: deformed on a grid, lit, frosted, and casting a shadow. It fills its node's box in place of a
 * sprite. All figures are drawn in one batch.
 *
 * ```ts
 * node.view.showFigure();
 * const { figure } = node.view;
 * figure.time += seconds;
 * figure.touch();
 * ```
 */
export class Figure implements DefaultBatchableMeshElement {
  texture = Texture.EMPTY;
  motion: Motion = { columns: 1, rows: 1, move() {} };
  time = 0;
  /** The direction that it faces, with a length of 1. It turns within its view, which is cheaper than turning that. */
  readonly heading: Point = { x: 1, y: 0 };
  /** The vertical scale: -1 is upside down, and values in between make it roll over. */
  roll = 1;
  /** An additive colour. */
  light: Light = [0, 0, 0];
  /** How much it is covered with ice, from 0 to 1. */
  frost = 0;
  /** The position of the moving highlight, from 0 to 1, and its brightness. */
  gleam = 0;
  gleamStrength = 0;
  /** The shadow's downward offset; `undefined` for no shadow. */
  shadow?: number | undefined;

  /** What it was last drawn with. A shadow is a second grid. */
  private drawnMotion: Motion | undefined;
  private drawnTexture: Texture | undefined;
  private grids = 0;

  // Fields required by the renderer's batcher

  readonly batcherName = 'figure';
  readonly packAsQuad = false;
  readonly topology = 'triangle-list';
  readonly indexOffset = 0;
  readonly attributeOffset = 0;
  readonly roundPixels = 0;
  readonly positions = new Float32Array();
  readonly uvs = new Float32Array();
  indices: number[] = [];
  attributeSize = 0;
  _textureId = 0;
  _attributeStart = 0;
  _indexStart = 0;
  _batcher = null as unknown as Batcher;
  _batch = null as unknown as DefaultBatchableMeshElement['_batch'];

  constructor(private readonly view: NodeView) {}

  /** Marks it for redrawing after a change. A moving view is redrawn anyway, unless its texture or grid has changed. */
  touch() {
    const { view, texture } = this;
    if (!view.didChange || texture !== this.drawnTexture || !this.isFitted) view.touch();
  }

  get indexSize() {
    return this.indices.length;
  }

  get box() {
    return this.view.visualBounds;
  }

  get blendMode() {
    return this.view.groupBlendMode;
  }

  get color() {
    return this.view.groupColorAlpha;
  }

  get transform() {
    return this.view.groupTransform;
  }

  private get isFitted() {
    return this.motion === this.drawnMotion && this.grids === (this.shadow === undefined ? 1 : 2);
  }

  /** Updates the index list. Returns true if the grid has changed. */
  fit(): boolean {
    this.drawnTexture = this.texture;
    if (this.isFitted) return false;
    const { columns, rows } = this.motion;
    this.drawnMotion = this.motion;
    this.grids = this.shadow === undefined ? 1 : 2;
    this.indices = indicesOf(columns, rows, this.grids);
    this.attributeSize = (columns + 1) * (rows + 1) * this.grids;
    return true;
  }

  destroy() {}
}

/** The number of cached poses per unit of time, and the motion's period in those units. */
const POSES = 64;
const ROUND = 2;
const poses = new Map<Motion, Map<number, Float32Array[]>>();

/** A figure's vertices at a given time, row by row: the position and texture coordinates of each. */
function poseOf(motion: Motion, time: number, aspect: number): Float32Array {
  const index = Math.floor((time % ROUND) * POSES);
  const known = poses.get(motion)?.get(aspect)?.[index];
  if (known) return known;
  const pose = bend(motion, index / POSES, aspect);
  const byAspect = poses.get(motion) ?? new Map<number, Float32Array[]>();
  const list = byAspect.get(aspect) ?? [];
  list[index] = pose;
  poses.set(motion, byAspect.set(aspect, list));
  return pose;
}

function bend({ columns, rows, move }: Motion, time: number, aspect: number) {
  const points: number[] = [];
  for (let row = 0; row <= rows; row++) {
    for (let column = 0; column <= columns; column++) {
      const [u, v] = [column / columns, row / rows];
      const point = { x: u - 0.5, y: 0.5 - v };
      move(point, time, aspect);
      points.push(point.x + 0.5, point.y, u, v);
    }
  }
  return new Float32Array(points);
}

const gridIndices = new Map<number, number[]>();

/** The triangle indices for several grids that share one vertex list. */
function indicesOf(columns: number, rows: number, grids: number): number[] {
  const key = (columns * 100 + rows) * 100 + grids;
  let indices = gridIndices.get(key);
  if (!indices) {
    indices = [];
    const line = columns + 1;
    for (let grid = 0; grid < grids; grid++) {
      for (let row = 0; row < rows; row++) {
        for (let column = 0; column < columns; column++) {
          const corner = grid * line * (rows + 1) + row * line + column;
          indices.push(corner, corner + 1, corner + line, corner + 1, corner + line + 1, corner + line);
        }
      }
    }
    gridIndices.set(key, indices);
  }
  return indices;
}

/** The render pipe that adds figures to their shared batch. */
class FigurePipe implements RenderPipe<NodeView> {
  static extension = { type: [ExtensionType.WebGLPipes], name: 'figure' } as const;

  constructor(private readonly renderer: WebGLRenderer) {}

  addRenderable({ figure }: NodeView, instructions: InstructionSet) {
    figure!.fit();
    this.renderer.renderPipes.batch.addToBatch(figure!, instructions);
  }

  updateRenderable({ figure }: NodeView) {
    figure!._batcher.updateElement(figure!);
  }

  validateRenderable({ figure }: NodeView) {
    return figure!.fit() || !figure!._batcher.checkAndUpdateTexture(figure!, figure!.texture);
  }

  destroy() {}
}

/** Applies frost, gleam and additive light, and fades shadows out at the texture's edge. Alpha is premultiplied. */
const lightBit = {
  name: 'light-bit',
  vertex: {
    header: 'in vec4 aLight; in vec4 aGleam; out vec4 vLight; out vec4 vGleam;',
    main: 'vLight = aLight; vGleam = aGleam;',
  },
  fragment: {
    header: 'in vec4 vLight; in vec4 vGleam;',
    main: `
      float brightness = dot(outColor.rgb, vec3(.3, .6, .1));
      vec3 ice = mix(vec3(.2, .55, .9) * outColor.a, vec3(.93, 1., 1.) * outColor.a, brightness);
      outColor.rgb = mix(outColor.rgb, ice, vLight.a);
      float band = max(0., 1. - 6. * abs(vUV.x - .4 * vUV.y + .5 - 2. * vGleam.x));
      outColor.rgb += band * vGleam.y * (.2 * outColor.a + brightness) * vec3(1., .96, .8);
      outColor.rgb += outColor.a * vLight.rgb;
      vec2 inside = min(vUV, 1. - vUV) * 14.;
      outColor *= mix(1., min(1., min(inside.x, inside.y)), step(.1, vGleam.b));`,
  },
};

/** The renderer's texture sampling, except that shadows use a smaller mipmap to look blurred. */
function softPicturesBit(maxTextures: number) {
  const { name, vertex, fragment } = generateTextureBatchBitGl(maxTextures);
  const main = fragment?.main?.replaceAll('vUV)', 'vUV, 5. * vGleam.b)') ?? '';
  return { name, vertex, fragment: { ...fragment, main } };
}

/** In 32-bit words: position (2), texture coordinates (2), colour, texture ID, light and frost, gleam or blur. */
const VERTEX_SIZE = 8;

function batchGeometry() {
  const buffer = new Buffer({
    data: new Float32Array(1),
    usage: BufferUsage.VERTEX | BufferUsage.COPY_DST,
    shrinkToFit: false,
  });
  const indexBuffer = new Buffer({
    data: new Uint32Array(1),
    usage: BufferUsage.INDEX | BufferUsage.COPY_DST,
    shrinkToFit: false,
  });
  const attribute = (format: 'float32x2' | 'unorm8x4' | 'uint16x2', word: number) => ({
    buffer,
    format,
    stride: VERTEX_SIZE * 4,
    offset: word * 4,
  });
  return new Geometry({
    attributes: {
      aPosition: attribute('float32x2', 0),
      aUV: attribute('float32x2', 2),
      aColor: attribute('unorm8x4', 4),
      aTextureIdAndRound: attribute('uint16x2', 5),
      aLight: attribute('unorm8x4', 6),
      aGleam: attribute('unorm8x4', 7),
    },
    indexBuffer,
  });
}

const programs = new Map<number, Shader>();

function batchShader(maxTextures: number) {
  let shader = programs.get(maxTextures);
  if (!shader) {
    shader = new Shader({
      glProgram: compileHighShaderGlProgram({
        name: 'figures',
        bits: [colorBitGl, softPicturesBit(maxTextures), roundPixelsBitGl, lightBit],
      }),
      resources: { batchSamplers: getBatchSamplersUniformGroup(maxTextures) },
    });
    programs.set(maxTextures, shader);
  }
  return shader;
}

/** Packs four values from 0 to 1 into one `unorm8x4` word. */
const pack = (a: number, b: number, c: number, d: number) =>
  ((byte(d) << 24) | (byte(c) << 16) | (byte(b) << 8) | byte(a)) >>> 0;
const byte = (share: number) => (share <= 0 ? 0 : share >= 1 ? 255 : share * 255) | 0;

/** The blur amount, which a shadow stores in the word that figures use for the gleam. */
const SOFT = pack(0, 0, 0.3, 0);

class FigureBatcher extends Batcher {
  static extension = { type: [ExtensionType.Batcher], name: 'figure' } as const;
  override name = 'figure';
  protected override vertexSize = VERTEX_SIZE;
  override geometry = batchGeometry();
  override shader: Shader;

  constructor(options: BatcherOptions) {
    super(options);
    this.shader = batchShader(options.maxTextures ?? 1);
  }

  override packAttributes(
    element: BatchableMeshElement,
    floats: Float32Array,
    words: Uint32Array,
    start: number,
    textureId: number,
  ) {
    const figure = element as Figure;
    const { motion, time, heading, roll, shadow, color } = figure;
    const { minX, maxX, minY, maxY } = figure.box;
    const width = maxX - minX;
    const height = maxY - minY;
    const { a: viewA, b: viewB, c: viewC, d: viewD, tx, ty } = figure.transform;
    const a = viewA * heading.x - viewC * heading.y;
    const b = viewB * heading.x - viewD * heading.y;
    const c = viewC * heading.x + viewA * heading.y;
    const d = viewD * heading.x + viewB * heading.y;
    const { x0, y0, x1, y2 } = figure.texture.uvs;
    const picture = textureId << 16;
    const light = pack(figure.light[0], figure.light[1], figure.light[2], figure.frost);
    const gleam = pack(figure.gleam, figure.gleamStrength, 0, 0);
    const points = poseOf(motion, time, width / height);
    // The shadow's vertices come first, so it is drawn behind. Its offset is straight down at any rotation.
    const fall = (shadow ?? 0) * Math.sqrt(c * c + d * d);
    const shade = (((color >>> 24) * SHADOW) << 24) >>> 0;
    let below = start;
    let at = start;
    if (shadow !== undefined) at += (points.length / 4) * VERTEX_SIZE;
    for (let i = 0; i < points.length; i += 4) {
      const x = minX + points[i]! * width;
      const y = minY + (0.5 - points[i + 1]! * roll) * height;
      const placeX = a * x + c * y + tx;
      const placeY = b * x + d * y + ty;
      const pictureX = x0 + (x1 - x0) * points[i + 2]!;
      const pictureY = y0 + (y2 - y0) * points[i + 3]!;
      floats[at] = placeX;
      floats[at + 1] = placeY;
      floats[at + 2] = pictureX;
      floats[at + 3] = pictureY;
      words[at + 4] = color;
      words[at + 5] = picture;
      words[at + 6] = light;
      words[at + 7] = gleam;
      at += VERTEX_SIZE;
      if (shadow === undefined) continue;
      floats[below] = placeX;
      floats[below + 1] = placeY + fall;
      floats[below + 2] = pictureX;
      floats[below + 3] = pictureY;
      words[below + 4] = shade;
      words[below + 5] = picture;
      words[below + 6] = 0;
      words[below + 7] = SOFT;
      below += VERTEX_SIZE;
    }
  }

  override packQuadAttributes() {}
}

/** Registers the figure pipeline with the renderer. Must run before a renderer is created. */
export const addFigures = () => extensions.add(FigurePipe, FigureBatcher);

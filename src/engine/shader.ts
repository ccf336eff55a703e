import {
  type Container,
  Geometry,
  GlProgram,
  Mesh,
  Shader,
  Texture,
  UniformGroup,
  type WebGLRenderer,
} from 'pixi.js';
import { Component } from './component.ts';
import { Sprite } from './sprite.ts';
import { world } from './world.ts';

/** A parameter's value: a number or a vector. */
type ParamValue = number | readonly [number, number] | readonly [number, number, number];

/**
 * A custom shader for a sprite. Its sources are GLSL ES 1.00 and may use:
 *
 * - attributes `a_position`, `a_uv0` (from 0, 0 in the picture's upper left corner to 1, 1) and `a_color`
 * - uniforms `mat4 viewProj`, `mat4 model`, `sampler2D texture` and `vec4 color`, the node's colour and opacity
 * - its parameters as uniforms, and its `defines` as macros that are 0 or 1
 *
 * Colours have straight (not premultiplied) alpha, both in texture samples and in the output.
 */
export interface ShaderProgram {
  readonly name: string;
  readonly params: readonly {
    readonly name: string;
    readonly type: 'number' | 'vec2' | 'vec3';
    readonly defaultValue?: number;
  }[];
  readonly defines?: readonly { readonly name: string; readonly value: boolean }[];
  /** Optional. The default vertex shader passes the texture coordinates to `frag` as `varying vec2 uv`. */
  readonly vert?: string;
  readonly frag: string;
  /** Runs when the shader is applied to a sprite, and again when the node is resized. */
  start?(sprite: Sprite, material: Material): void;
  /** Runs in every frame. */
  update?(sprite: Sprite, material: Material): void;
}

const PLAIN_VERTEX = `
attribute vec3 a_position;
attribute vec2 a_uv0;
uniform mat4 viewProj;
varying vec2 uv;
void main() {
  gl_Position = viewProj * vec4(a_position, 1.0);
  uv = a_uv0;
}`;

/** Prepends the program's defines to a source, and renames identifiers to fit the wrappers below. */
const adapted = (text: string, { defines = [] }: ShaderProgram) => `
${defines.map(({ name, value }) => `#define ${name} ${Number(value)}`).join('\n')}
${text
  .replace(/\buniform\s+mat4\s+(viewProj|model)\s*;/g, '')
  .replace(/\btexture2D\b/g, 'plainTexture')
  .replace(/\btexture\b/g, 'picture')
  .replace(/\bmain\b/g, 'programMain')}`;

/** `viewProj` holds the whole transform from picture to screen, so `model` is the identity. */
const vertexText = (program: ShaderProgram) => `
uniform mat3 uProjectionMatrix;
uniform mat3 uWorldTransformMatrix;
uniform mat3 uTransformMatrix;
mat4 viewProj;
mat4 model;
${adapted(program.vert ?? PLAIN_VERTEX, program)}
void main() {
  mat3 m = uProjectionMatrix * uWorldTransformMatrix * uTransformMatrix;
  viewProj = mat4(m[0].xy, 0, 0, m[1].xy, 0, 0, 0, 0, 1, 0, m[2].xy, 0, 1);
  model = mat4(1);
  programMain();
}`;

/** Converts from premultiplied alpha and back, and applies the opacity of the node's ancestors. */
const fragmentText = (program: ShaderProgram) => `
uniform vec4 uColor;
uniform float ownOpacity;
vec4 plainTexture(sampler2D picture, vec2 place) {
  // Shaders sample at scattered positions, which would make the GPU pick a small mipmap.
  vec4 texel = texture2D(picture, place, -16.0);
  return texel.a > 0.0 ? vec4(texel.rgb / texel.a, texel.a) : texel;
}
${adapted(program.frag, program)}
void main() {
  programMain();
  vec4 plain = clamp(gl_FragColor, 0.0, 1.0);
  float alpha = plain.a * uColor.a / ownOpacity;
  gl_FragColor = vec4(plain.rgb * alpha, alpha);
}`;

/** The renderer caches these by their sources. */
const glProgramOf = (program: ShaderProgram) =>
  GlProgram.from({
    name: program.name,
    vertex: vertexText(program),
    fragment: fragmentText(program),
    preferredFragmentPrecision: 'highp',
  });

const unlinked = new Set<ShaderProgram>();

/** Has a program linked in the next frame, e.g. while its screen still loads. Otherwise its first draw waits for that. */
export function prepareShader(program: ShaderProgram) {
  unlinked.add(program);
}

/** Links the programs given to `prepareShader`. */
export function linkShaders(renderer: WebGLRenderer) {
  for (const program of unlinked) renderer.shader.bind(new Shader({ glProgram: glProgramOf(program) }), true);
  unlinked.clear();
}

const UNIFORM_TYPES = { number: 'f32', vec2: 'vec2<f32>', vec3: 'vec3<f32>' } as const;
const SIZES = { number: 1, vec2: 2, vec3: 3 };

const SQUARE = [0, 0, 1, 0, 1, 1, 0, 1];

/** A unit quad that is scaled to the node's size. */
class Square extends Mesh<Geometry, Shader> {
  override setSize(width: number, height: number) {
    this.scale.set(width, height);
  }
}

/** An instance of a shader program on one sprite, with its parameter values. */
export class Material {
  /** The frames and seconds of game time since it started. */
  frames = 0;
  playTime = 0;
  private readonly since = world.now();
  private readonly values: Record<string, number | Float32Array>;
  private readonly shader: Shader;
  /** The node's colour and opacity, once they have been read. */
  private tint?: number;
  private alpha?: number;
  private readonly color = new Float32Array(4);
  /** The same colour as a vertex attribute, once for each corner. */
  private readonly corners = new Float32Array(16);

  constructor(readonly program: ShaderProgram) {
    const params = program.params.map(({ name, type, defaultValue = 0 }) => [
      name,
      {
        type: UNIFORM_TYPES[type],
        value: type === 'number' ? defaultValue : new Float32Array(SIZES[type]).fill(defaultValue),
      },
    ]);
    const uniforms = new UniformGroup({
      color: { type: 'vec4<f32>', value: this.color },
      ownOpacity: { type: 'f32', value: 1 },
      ...(Object.fromEntries(params) as Record<string, { type: 'f32'; value: number }>),
    });
    this.values = uniforms.uniforms;
    this.shader = new Shader({
      glProgram: glProgramOf(program),
      resources: { uniforms, picture: Texture.EMPTY.source },
    });
  }

  /** Seconds since it started by the device's clock, which keeps running while the game is paused. */
  get age() {
    return (world.now() - this.since) / 1000;
  }

  /** Sets a parameter from the next frame on. */
  setParamValue(name: string, value: ParamValue) {
    const param = this.values[name];
    if (param === undefined)
      throw new Error(`The program "${this.program.name}" has no parameter "${name}".`);
    if (typeof value === 'number') this.values[name] = value;
    else (param as Float32Array).set(value);
  }

  /** Creates the mesh for a texture. The sprite scales it to its node's size. */
  draw(texture: Texture): Container {
    this.shader.resources.picture = texture.source;
    const geometry = new Geometry({
      attributes: {
        a_position: { buffer: new Float32Array(SQUARE), format: 'float32x2', stride: 8, offset: 0 },
        a_uv0: { buffer: new Float32Array(SQUARE), format: 'float32x2', stride: 8, offset: 0 },
        a_color: { buffer: this.corners, format: 'float32x4', stride: 16, offset: 0 },
      },
      indexBuffer: new Uint32Array([0, 1, 2, 0, 2, 3]),
    });
    const square = new Square({ geometry, shader: this.shader });
    square.onRender = () => this.takeColor(square.parent as Container, geometry);
    // A mesh leaves its buffers on the graphics card.
    square.once('destroyed', () => geometry.destroy(true));
    return square;
  }

  destroy() {
    this.shader.destroy();
  }

  private takeColor({ tint, alpha }: Container, geometry: Geometry) {
    if (tint === this.tint && alpha === this.alpha) return;
    this.tint = tint;
    this.alpha = alpha;
    const channels = [tint >> 16, tint >> 8, tint].map((channel) => (channel & 255) / 255);
    this.color.set([...channels, alpha]);
    for (let corner = 0; corner < 4; corner++) this.corners.set(this.color, corner * 4);
    this.values.ownOpacity = alpha;
    geometry.getBuffer('a_color').update();
  }
}

/** Draws its node's sprite with a custom shader. */
export class ShaderEffect extends Component {
  program!: ShaderProgram;
  private material?: Material | undefined;
  private sprite!: Sprite;

  override start() {
    const sprite = this.node.getComponent(Sprite);
    if (!sprite) throw new Error(`"${this.node.name}" has no sprite that "${this.program.name}" could draw.`);
    this.sprite = sprite;
    this.material = new Material(this.program);
    sprite.material = this.material;
    this.onReshape();
  }

  override onReshape() {
    if (this.material) this.program.start?.(this.sprite, this.material);
  }

  override update(seconds: number) {
    const { material } = this;
    if (!material) return;
    material.frames++;
    material.playTime += seconds;
    this.program.update?.(this.sprite, material);
  }

  /** The clone creates its own material when it starts. */
  override onCloned() {
    this.material = undefined;
  }

  override onDestroy() {
    if (!this.material) return;
    this.sprite.material = undefined;
    this.material.destroy();
  }
}

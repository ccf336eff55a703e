import { Component, Material, prepareShader, type ShaderProgram, Sprite } from '#engine';

const HSL: ShaderProgram = {
  name: 'HSL',
  params: [
    { name: 'u_dH', type: 'number' },
    { name: 'u_dS', type: 'number' },
    { name: 'u_dL', type: 'number' },
  ],
  frag: `
uniform sampler2D texture;
uniform float u_dH;
uniform float u_dS;
uniform float u_dL;
varying vec2 uv;

/** Hue in degrees, saturation and lightness. */
vec3 toHsl(vec3 c) {
  float high = max(c.r, max(c.g, c.b));
  float low = min(c.r, min(c.g, c.b));
  float range = high - low;
  float lightness = (high + low) / 2.0;
  if (range == 0.0) return vec3(0.0, 0.0, lightness);
  float sixths = high == c.r ? (c.g - c.b) / range
    : high == c.g ? (c.b - c.r) / range + 2.0
    : (c.r - c.g) / range + 4.0;
  return vec3(60.0 * sixths, range / (1.0 - abs(2.0 * lightness - 1.0)), lightness);
}

vec3 toRgb(float hue, float saturation, float lightness) {
  vec3 pure = clamp(abs(mod(hue / 60.0 + vec3(0.0, 4.0, 2.0), 6.0) - 3.0) - 1.0, 0.0, 1.0);
  return lightness + saturation * (1.0 - abs(2.0 * lightness - 1.0)) * (pure - 0.5);
}

void main() {
  vec4 texel = texture2D(texture, uv);
  vec3 hsl = toHsl(texel.rgb);
  gl_FragColor = vec4(toRgb(hsl.x + u_dH, clamp(hsl.y + u_dS, 0.0, 1.0), hsl.z) + u_dL, texel.a);
}`,
};

/**
 * Shifts the hue, saturation and lightness of its node's sprite. Children keep their colours. The picture is stretched
 * whole, without nine-slice borders, and the node's own colour and opacity don't tint it.
 */
export class Sprite_HSL extends Component {
  /** Hue shift in degrees, 0 to 360. */
  dH = 0;
  /** Saturation shift, -1 to 1. */
  dS = 0;
  /** Added to each colour channel, -1 to 1. */
  dL = 0;
  private material?: Material | undefined;

  override onAttach() {
    prepareShader(HSL);
  }

  override onLoad() {
    // The popup's root loads first and may have called `render` already.
    if (!this.material) this.render(this.dH, this.dS, this.dL);
  }

  /** Draws with these shifts. The properties keep their values. */
  resetHSL(hue: number, saturation: number, lightness: number) {
    this.render(hue, saturation, lightness);
  }

  render(hue: number, saturation: number, lightness: number) {
    const sprite = this.node.getComponent(Sprite);
    if (!sprite) throw new Error(`"${this.node.name}" has no sprite whose colours could be shifted.`);
    this.material ??= new Material(HSL);
    this.material.setParamValue('u_dH', hue);
    this.material.setParamValue('u_dS', saturation);
    this.material.setParamValue('u_dL', lightness);
    if (sprite.material !== this.material) sprite.material = this.material;
  }

  /** The clone creates its own material when it loads. */
  override onCloned() {
    this.material = undefined;
  }

  override onDestroy() {
    const sprite = this.node.getComponent(Sprite);
    if (sprite && sprite.material === this.material) sprite.material = undefined;
    this.material?.destroy();
  }
}

export { Sprite_HSL as LabelShader };

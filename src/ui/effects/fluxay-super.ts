/*
 * Bends the coordinates in five rounds and adds up light where they nearly meet. The power of 20
 * leaves only the brightest lines, and scaling by the texel's alpha keeps transparent areas unlit.
 */
import type { ShaderProgram } from '#engine';

/** Draws moving caustics over the picture, like light on the bottom of shallow water. */
export const FluxaySuper: ShaderProgram = {
  name: 'FluxaySuper',
  params: [{ name: 'time', type: 'number' }],
  frag: `
uniform sampler2D texture;
uniform vec4 color;
uniform float time;
varying vec2 uv;
void main() {
  float age = time * 0.5 + 5.0;
  vec2 place = mod(uv * 6.12, 6.12) - 250.0;
  vec2 bent = place;
  float light = 1.0;
  for (int n = 1; n <= 5; n++) {
    float t = age * (1.0 - 3.5 / float(n));
    bent = place + vec2(cos(t - bent.x) + sin(t + bent.y), sin(t - bent.y) + cos(1.5 * t + bent.x));
    light += 1.0 / length(place * 0.0045 / cos(bent + t));
  }
  light = 1.17 - pow(light / 5.0, 1.4);
  vec4 texel = texture2D(texture, uv);
  texel.rgb += clamp(pow(abs(light), 20.0), 0.0, texel.a) * light * texel.a;
  gl_FragColor = color * texel;
}`,
  // The shader halves this age and adds 5, so the pattern starts already bent.
  update: (_, material) => material.setParamValue('time', material.age),
};

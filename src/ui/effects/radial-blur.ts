import type { ShaderProgram } from '#engine';

/** Smears the picture outwards, the more the further it is from the middle. */
export const RadialBlur: ShaderProgram = {
  name: 'RadialBlur',
  params: [{ name: 'iCenter', type: 'vec2' }],
  frag: `
uniform sampler2D texture;
uniform vec2 iCenter;
varying vec2 uv;
void main() {
  vec4 sum = vec4(0.0);
  for (int i = 0; i < 64; i++) {
    sum += texture2D(texture, uv + float(i) / 64.0 * 0.125 * (uv - iCenter));
  }
  gl_FragColor = sum / 64.0;
}`,
  start: (_, material) => material.setParamValue('iCenter', [0.5, 0.5]),
};

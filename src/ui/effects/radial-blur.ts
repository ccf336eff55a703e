import type { ShaderProgram } from '#engine';

/** A radial blur that grows with the distance from the centre. */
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

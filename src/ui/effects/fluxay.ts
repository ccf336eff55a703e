import type { ShaderProgram } from '#engine';

/** Seconds from one sweep to the next. */
const PERIOD = Math.SQRT2;

/** Repeatedly sweeps a slanted band of light across the picture. */
export const Fluxay: ShaderProgram = {
  name: 'Fluxay',
  params: [{ name: 'time', type: 'number' }],
  frag: `
uniform sampler2D texture;
uniform vec4 color;
uniform float time;
varying vec2 uv;
void main() {
  gl_FragColor = color * texture2D(texture, uv);
  float front = tan(time / ${PERIOD}) - 0.5 * uv.y;
  if (front - 0.03 < uv.x && uv.x < front) gl_FragColor.rgb *= 12.75;
}`,
  update: (_, material) => material.setParamValue('time', material.age % PERIOD),
};

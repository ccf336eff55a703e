import type { ShaderProgram } from '#engine';

const FRAMES = 200;

/** Repeatedly wipes the picture away from left to right, with a soft edge. */
export const Transfer: ShaderProgram = {
  name: 'Transfer',
  params: [{ name: 'time', type: 'number' }],
  frag: `
uniform sampler2D texture;
uniform vec4 color;
uniform float time;
varying vec2 uv;
void main() {
  float wiped = max(time - uv.x, 0.0);
  gl_FragColor = vec4(color.rgb * texture2D(texture, uv).rgb, 1.0 - wiped / 0.2);
}`,
  update: (_, material) => material.setParamValue('time', (material.frames % FRAMES) / FRAMES),
};

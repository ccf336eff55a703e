import type { ShaderProgram } from '#engine';

/** Seconds for the threshold to cross its whole range. */
const SECONDS = 3;
const HIGHEST = 1.2;
const LOWEST = -0.2;

/** Dissolves the picture, from the pixels with the least green to those with the most, and restores it. */
export const Dissolve: ShaderProgram = {
  name: 'Dissolve',
  params: [{ name: 'time', type: 'number' }],
  frag: `
uniform sampler2D texture;
uniform vec4 color;
uniform float time;
varying vec2 uv;
void main() {
  vec4 texel = color * texture2D(texture, uv);
  if (texel.g < time) discard;
  gl_FragColor = texel.g < time + 0.04 ? vec4(1.0, 0.0, 0.0, texel.a) : texel;
}`,
  update(_, material) {
    const range = HIGHEST - LOWEST;
    const phase = (material.playTime / SECONDS - LOWEST) % (range * 2);
    material.setParamValue('time', HIGHEST - Math.abs(range - phase));
  },
};

/*
 * Offsets the texture lookup by the difference between two samples of a wave field that drifts
 * with `iTime`.
 */
import type { ShaderProgram } from '#engine';

/** Ripples the picture slightly, like a reflection on water. */
export const Water: ShaderProgram = {
  name: 'Water',
  params: [
    { name: 'iResolution', type: 'vec3' },
    { name: 'iTime', type: 'number' },
  ],
  frag: `
uniform sampler2D texture;
uniform vec3 iResolution;
uniform float iTime;
varying vec2 uv;

vec2 field(vec2 place) {
  vec2 p = 8.0 * (place + iTime * 0.2);
  return vec2(cos(p.x - p.y) * cos(p.y), sin(p.x + p.y) * sin(p.y));
}

void main() {
  vec2 size = iResolution.xy;
  gl_FragColor = texture2D(texture, uv + 2.0 / size.x * (field(uv) - field(uv + size)));
}`,
  // Each part of the field stays between -1 and 1, so the offset is at most 4 / width, or 0.01 for
  // a width of 400. The width must not be zero.
  start: ({ node }, material) => material.setParamValue('iResolution', [node.width, node.height, 0]),
  update: (_, material) => material.setParamValue('iTime', material.age * 2),
};

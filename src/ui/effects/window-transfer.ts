/*
 * Compares a threshold per pixel, made from its tile's diagonal and its place within the tile,
 * with a time that runs once and stops.
 */
import type { ShaderProgram } from '#engine';

const FRAMES = 100;

/** Hides the picture tile by tile, one diagonal after another from the lower left corner. */
export const WindowTransfer: ShaderProgram = {
  name: 'WindowTransfer',
  params: [{ name: 'time', type: 'number' }],
  frag: `
uniform sampler2D texture;
uniform float time;
varying vec2 uv;
void main() {
  float inside = mod(1.0 - uv.x, 1.0 / 7.0);
  vec2 window = floor(7.0 * vec2(uv.x, 1.0 - uv.y)) / 7.0;
  float turn = inside + (window.x + window.y) / 2.0;
  float closed = step(turn, fract(time / 2.0));
  // Every other period runs in reverse.
  if (mod(floor(time / 2.0), 2.0) < 0.5) closed = 1.0 - closed;
  gl_FragColor = mix(texture2D(texture, uv), vec4(0.5, 0.2, 0.3, 0.01), closed);
}`,
  // Time runs from 2 to 4, which is one forward period. At 3, thresholds up to 0.5 are hidden. At
  // exactly 4 the fraction falls back to 0, but the reversed period begins, so the picture stays
  // hidden.
  update: (_, material) => material.setParamValue('time', 2 + Math.min(material.frames, FRAMES) * 0.02),
};

/*
 * Blends each channel with the node's colour, darkening values below 0.5 and lightening the rest.
 */
import type { ShaderProgram } from '#engine';

/** Tints the picture gold, keeping its light and dark areas. */
export const OverlayShader: ShaderProgram = {
  name: 'overlay',
  params: [],
  frag: `
uniform sampler2D texture;
uniform vec4 color;
varying vec2 uv;
void main() {
  vec4 texel = texture2D(texture, uv);
  vec3 dark = 2.0 * texel.rgb * color.rgb;
  vec3 light = 1.0 - 2.0 * (1.0 - texel.rgb) * (1.0 - color.rgb);
  gl_FragColor = vec4(mix(dark, light, step(0.5, texel.rgb)), texel.a * color.a);
}`,
  // The tint is the gold itself: a red of 0.25 becomes 2 × 0.25 × 0.98 = 0.49.
  start({ node }) {
    node.color = 0xfbc00c;
  },
};

/*
 * Compares each pixel with its neighbours one step along both axes; equal colours give black.
 */
import type { ShaderProgram } from '#engine';

/** Draws only the picture's edges, bright on black. */
export const Outline: ShaderProgram = {
  name: 'Outline',
  params: [{ name: 'iResolution', type: 'vec3' }],
  frag: `
uniform sampler2D texture;
uniform vec3 iResolution;
varying vec2 uv;
void main() {
  vec3 here = texture2D(texture, uv).rgb;
  vec3 down = here - texture2D(texture, uv + vec2(0.0, 1.0 / iResolution.y)).rgb;
  vec3 across = here - texture2D(texture, uv + vec2(1.0 / iResolution.x, 0.0)).rgb;
  gl_FragColor = vec4(3.0 * sqrt(down * down + across * across), 1.0);
}`,
  // The neighbours' distance depends on this size. The result is opaque even where the picture is
  // transparent.
  start: ({ node }, material) => material.setParamValue('iResolution', [node.width, node.height, 0]),
};

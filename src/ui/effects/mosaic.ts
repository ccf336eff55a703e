/*
 * Gives all pixels of a square the colour at its corner.
 */
import type { ShaderProgram } from '#engine';

/** Pixelates the picture. */
export const Mosaic: ShaderProgram = {
  name: 'Mosaic',
  params: [
    { name: 'iResolution', type: 'vec3' },
    { name: 'mosaicSize', type: 'number' },
  ],
  frag: `
uniform sampler2D texture;
uniform vec3 iResolution;
uniform float mosaicSize;
varying vec2 uv;
void main() {
  vec2 corner = floor(uv * iResolution.xy / mosaicSize) * mosaicSize;
  gl_FragColor = texture2D(texture, corner / iResolution.xy);
}`,
  // Squares measure 16 of the node's units: in a width of 100, 0.5 becomes 50, then 48, and reads
  // at 0.48.
  start({ node }, material) {
    material.setParamValue('iResolution', [node.width, node.height, 0]);
    material.setParamValue('mosaicSize', 16);
  },
};

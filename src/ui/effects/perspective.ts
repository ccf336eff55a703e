import type { ShaderProgram } from '#engine';

/** Tilts the picture's right side away from the viewer. */
export const Perspective: ShaderProgram = {
  name: 'Perspective',
  params: [],
  vert: `
attribute vec3 a_position;
attribute vec2 a_uv0;
attribute vec4 a_color;
uniform mat4 viewProj;
varying vec2 uv;
varying vec4 tint;
void main() {
  gl_Position = viewProj * vec4(a_position, 1.0);
  uv = a_uv0;
  tint = a_color;
}`,
  frag: `
uniform sampler2D texture;
varying vec2 uv;
varying vec4 tint;
void main() {
  gl_FragColor = tint * texture2D(texture, vec2(uv.x, uv.y * (1.0 - 0.3 * uv.x)));
}`,
};

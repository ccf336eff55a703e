import type { ShaderProgram } from '#engine';

const FRAMES = 100;

/** Cuts the picture into ten strips that slide out to alternating sides. */
export const UnfoldTransfer: ShaderProgram = {
  name: 'UnfoldTransfer',
  params: [{ name: 'time', type: 'number' }],
  frag: `
uniform sampler2D texture;
uniform float time;
varying vec2 uv;
void main() {
  float progress = mod(time, 1.0);
  bool isEven = mod(floor(uv.y * 10.0), 2.0) < 0.5;
  float u = isEven ? uv.x - progress : uv.x + progress;
  gl_FragColor = u < 0.0 || u > 1.0 ? vec4(0.0) : texture2D(texture, vec2(u, uv.y));
}`,
  // At exactly 1 the effect would wrap around and show the whole picture.
  update: (_, material) => material.setParamValue('time', Math.min(material.frames / FRAMES, 0.9999)),
};

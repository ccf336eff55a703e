/*
 * Averages ten samples per pixel along a horizontal line, each shifted by a hash so that the blur
 * looks grainy rather than striped.
 */
import type { ShaderProgram } from '#engine';

const FRAMES = 226;

/** Blurs the picture horizontally, increasingly, while it fades out. */
export const DynamicBlurTransfer: ShaderProgram = {
  name: 'DynamicBlurTransfer',
  params: [{ name: 'time', type: 'number' }],
  frag: `
uniform sampler2D texture;
uniform float time;
varying vec2 uv;

float hash(vec3 place) {
  vec3 p = fract(place * 443.8975);
  p += dot(p, p.yzx + 19.19);
  return fract((p.x + p.y) * p.z);
}

void main() {
  float radius = 0.05 + 0.05 * sin(time * 0.2 * 6.28318530718 + 4.3);
  vec4 sum = vec4(0.0);
  for (int i = 0; i < 10; i++) {
    float shift = (float(i) + hash(vec3(uv, float(i)))) / 10.0 * 2.0 - 1.0;
    sum += texture2D(texture, uv + vec2(shift * radius, 0.0));
  }
  gl_FragColor = vec4(sum.rgb / 10.0, 2.25 - time);
}`,
  // Progress counts frames, not seconds. Opacity starts to fall after frame 125 (2.25 - 1.25 = 1)
  // and has reached zero at 226.
  update: (_, material) => material.setParamValue('time', Math.min(material.frames, FRAMES) * 0.01),
};

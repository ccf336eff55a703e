import type { ShaderProgram } from '#engine';

/** Blurs the picture by mixing ten samples around each pixel. */
export const GaussBlurs: ShaderProgram = {
  name: 'GaussBlurs',
  params: [{ name: 'bluramount', type: 'number', defaultValue: 0.5 }],
  frag: `
uniform sampler2D texture;
uniform float bluramount;
varying vec2 uv;

float random(float x, float y) {
  return fract(43758.5453 * sin(12.9898 * x + 78.233 * y));
}

vec4 read(vec2 direction, float chance) {
  return texture2D(texture, uv + direction * (chance + bluramount) * bluramount);
}

void main() {
  vec4 sum = vec4(0.0);
  for (int i = 0; i < 5; i++) {
    float turn = float(i);
    vec2 direction = vec2(cos(radians(turn * 72.0)), sin(radians(turn * 72.0)));
    sum += read(direction, random(turn, uv.x + uv.y));
    sum += read(direction, random(turn + 2.0, uv.x + uv.y + 24.0));
  }
  gl_FragColor = sum / 10.0;
}`,
};

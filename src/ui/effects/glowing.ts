/*
 * Keeps opaque pixels as they are and gives the others a glow that grows with the alpha found
 * along both diagonals, up to three pixels away.
 */
import type { ShaderProgram } from '#engine';

/** Draws a blue glow around the opaque parts of the picture. */
export const Glowing: ShaderProgram = {
  name: 'Glowing',
  params: [{ name: 'iResolution', type: 'vec3' }],
  frag: `
uniform sampler2D texture;
uniform vec4 color;
uniform vec3 iResolution;
varying vec2 uv;
void main() {
  vec4 texel = texture2D(texture, uv);
  if (texel.a > 0.999) {
    gl_FragColor = texel;
    return;
  }
  float density = 0.0;
  for (int distance = 0; distance < 4; distance++) {
    vec2 rise = float(distance) / iResolution.xy;
    vec2 fall = vec2(rise.x, -rise.y);
    density += texture2D(texture, uv + rise).a + texture2D(texture, uv - rise).a;
    density += texture2D(texture, uv + fall).a + texture2D(texture, uv - fall).a;
  }
  density /= 4.0;
  gl_FragColor = vec4(color.rgb * density, density) + vec4(texel.rgb * texel.a, texel.a);
}`,
  // The tint is the glow's colour. The size turns pixels into texture coordinates: at a width of
  // 200, one step is 0.005.
  start({ node }, material) {
    node.color = 0x1a7adc;
    material.setParamValue('iResolution', [node.width, node.height, 0]);
  },
};

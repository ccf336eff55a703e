import type { ShaderProgram } from '#engine';

/** GLSL that displaces texture coordinates in a wave: `reach` is the amplitude per axis, `beat` the phase. */
export const wobble = `
vec2 wobble(vec2 place, vec2 reach, float beat) {
  place.x += sin(30.0 * place.y + beat) / 30.0 * reach.x;
  place.y += sin(30.0 * place.x + beat) / 30.0 * reach.y;
  return place;
}`;

const wave = (name: string, speed: string, reach: number): ShaderProgram => ({
  name,
  params: [
    { name: 'iTime', type: 'number' },
    { name: 'iOffset', type: 'vec2' },
  ],
  frag: `
uniform sampler2D texture;
uniform float iTime;
uniform vec2 iOffset;
varying vec2 uv;
${wobble}
void main() {
  gl_FragColor = texture2D(texture, wobble(uv, iOffset, ${speed} * iTime));
}`,
  start: (_, material) => material.setParamValue('iOffset', [reach, reach]),
  update: (_, material) => material.setParamValue('iTime', material.age),
});

/** Distorts the picture as if seen through moving water. */
export const WaveShader = wave('Wave', '4.0', 0.25);
/** A slower, weaker variant. */
export const WaveShaderSlow = wave('WaveSlow', '1.5', 0.1);

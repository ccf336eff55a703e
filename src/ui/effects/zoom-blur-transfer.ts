/*
 * Averages 21 samples on the line from the pixel towards the centre, with a random offset per
 * pixel, and scales the result down as the fade advances.
 */
import type { ShaderProgram } from '#engine';

const FRAMES = 80;

/** Zooms the picture towards its centre while it fades out. */
export const ZoomBlurTransfer: ShaderProgram = {
  name: 'ZoomBlurTransfer',
  params: [{ name: 'time', type: 'number' }],
  frag: `
uniform sampler2D texture;
uniform float time;
varying vec2 uv;

/** An exponential ease-in-out from 0 to 1. */
float ease(float progress) {
  if (progress <= 0.0 || progress >= 1.0) return step(1.0, progress);
  float q = progress * 2.0;
  return q < 1.0 ? 0.5 * exp2(10.0 * (q - 1.0)) : 0.5 * (2.0 - exp2(-10.0 * (q - 1.0)));
}

void main() {
  float progress = sin(time * 0.5) * 0.5 + 0.5;
  float fade = ease(progress);
  float strength = 0.15 * (1.0 - cos(6.28318530718 * progress));
  float jitter = 0.5 * fract(43758.5453 * sin(dot(gl_FragCoord.xyz, vec3(12.9898, 78.233, 151.7182))));
  vec4 sum = vec4(0.0);
  float weights = 0.0;
  for (int i = 0; i <= 20; i++) {
    float q = (float(i) + jitter) / 20.0;
    float weight = q - q * q;
    sum += weight * texture2D(texture, uv + (0.5 - uv) * q * strength);
    weights += weight;
  }
  gl_FragColor = sum / weights * (1.0 - fade);
}`,
  // Holds the sine to a rising stretch, from sin(5) to sin(7), so progress only grows, from about
  // 0.02 to 0.83. The easing turns that into a fade from nearly 0 to about 0.995. The blur is
  // strongest at progress 0.5, around frame 51.
  update: (_, material) => material.setParamValue('time', 10 + Math.min(material.frames, FRAMES) * 0.05),
};

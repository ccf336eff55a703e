/*
 * Distorts the ground picture and adds three layers of light to it: caustics, beams and motes. All
 * are computed from the position and the time, with no state kept between frames. Here uv.y grows
 * downwards, so the beams fade out towards the bottom.
 */
import type { ShaderProgram } from '#engine';
import { wobble } from '#src/ui/effects/wave-shader.ts';

/**
 * The caustics get finer towards the horizon: far is 1 / 0.18 = 5.6 at uv.y 0.34 and 1 / 0.84 =
 * 1.2 at the bottom. The condition around them saves work and also keeps that divisor well above
 * zero. A mote's centre lies between 0.2 and 0.8 of its cell and its radius is 0.07, so it can't
 * cross into a neighbour and one cell per pixel is enough.
 */
const frag = `
uniform sampler2D texture;
uniform vec4 color;
uniform float time;
varying vec2 uv;
${wobble}

/** Caustics: the net of light that waves cast on the sea floor. */
float net(vec2 p) {
  float light = 0.0;
  for (int i = 0; i < 2; i++) {
    p = mat2(0.8, -0.6, 0.6, 0.8) * p * 1.3 + 1.7;
    vec2 q = p + 0.6 * vec2(sin(p.y * 1.3 + time * 0.7), cos(p.x * 1.2 - time * 0.6));
    float line = 1.0 - abs(sin(q.x) * cos(q.y));
    line *= line;
    light += line * line * line;
  }
  return light;
}

/** Drifting light beams from above. */
float beams(vec2 p) {
  float angle = (p.x - 0.42) / (p.y + 0.75);
  float light = sin(angle * 21.0 + time * 0.23) + sin(angle * 34.0 - time * 0.31) + sin(angle * 57.0 + time * 0.17);
  return smoothstep(0.4, 2.6, light) * (1.0 - smoothstep(0.1, 0.95, p.y));
}

/** Drifting particles that catch the light. */
float motes(vec2 p, float size) {
  p = p * size + vec2(time * 0.05, time * 0.09);
  vec2 cell = floor(p);
  vec3 dice = fract(cell.xyx * vec3(0.1031, 0.1030, 0.0973));
  dice += dot(dice, dice.yzx + 33.33);
  vec2 chance = fract((dice.xx + dice.yz) * dice.zy);
  float far = length(fract(p) - 0.2 - 0.6 * chance);
  if (chance.x < 0.6 || far > 0.07) return 0.0;
  return smoothstep(0.07, 0.0, far) * (0.5 + 0.5 * sin(time * (0.5 + chance.x) + chance.y * 40.0));
}

void main() {
  // Refraction, which also makes the plants sway.
  vec4 ground = texture2D(texture, wobble(uv, vec2(0.1), 1.5 * time));
  vec3 light = vec3(0.0);
  if (uv.y > 0.34) {
    float far = 1.0 / (uv.y - 0.16);
    light = ground.rgb * (0.30 * smoothstep(0.34, 0.6, uv.y) * net(vec2((uv.x - 0.5) * far * 9.0, far * 7.0)));
  }
  light += (0.25 + ground.rgb) * 0.17 * beams(uv);
  light += 0.35 * (motes(uv * vec2(1.6, 1.0), 9.0) + 0.6 * motes(uv * vec2(1.6, 1.0) + 0.3, 17.0));
  gl_FragColor = vec4(ground.rgb + light, ground.a) * color;
}`;

/**
 * Draws the sea floor with moving light and water. It covers the screen and dominates the frame time on slow phones,
 * so it computes only what is visible.
 */
export const seaLight: ShaderProgram = {
  name: 'sea-light',
  params: [{ name: 'time', type: 'number' }],
  frag,
  // The name must match both the entry in params and the uniform in the shader.
  update: (_, material) => material.setParamValue('time', material.playTime),
};

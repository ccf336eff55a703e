/*
 * Builds a height map of water and uses its slope to bend a texture lookup, so the drops have no
 * colour of their own and show only as distortion. `main` turns `iTime` into a looping clock,
 * which drives the drops' own time, the zoom and the heart mask. It calls `drops` three times, at
 * the pixel and 0.002 further along x and y, and the two differences are the offset. Outside the
 * heart the mask removes running drops but leaves still drops at a quarter of their height. The
 * slope fades out between 60 and 85, so the picture is undistorted from then until the clock
 * wraps.
 */
import type { ShaderProgram } from '#engine';

/**
 * Shows the picture, upside down, behind a rainy window. Drops run down inside a heart shape and slow down; then the
 * glass clears and the heart shrinks away. It repeats every 102 seconds.
 */
export const RainShader: ShaderProgram = {
  name: 'rainheart',
  params: [
    { name: 'iResolution', type: 'vec3' },
    { name: 'iTime', type: 'number' },
  ],
  defines: [{ name: 'HAS_HEART', value: true }],
  frag: `
uniform sampler2D texture;
uniform vec3 iResolution;
uniform float iTime;
varying vec2 uv;

/** Two pseudo-random numbers from 0 to 1 for a grid cell. */
vec2 random2(vec2 cell) {
  return fract(sin(cell * mat2(127.1, 311.7, 269.5, 183.3)) * 43758.5453);
}

/** The height map of the small static drops, which appear and dry up. */
float stillDrops(vec2 place, float time) {
  vec2 grid = place * 24.0;
  vec2 seed = random2(floor(grid));
  float age = fract(time * 0.5 + seed.x * 7.0 + seed.y * 3.0);
  float life = smoothstep(0.0, 0.06, age) * (1.0 - age);
  float size = 0.12 + 0.16 * seed.y;
  return life * smoothstep(size, 0.0, distance(fract(grid), 0.3 + 0.4 * seed));
}

/** The height map of the running drops, one per cell, and their trails. */
float runningDrops(vec2 place, float time) {
  vec2 grid = place * vec2(9.0, 2.0);
  grid.y += random2(vec2(floor(grid.x), 0.0)).x;
  vec2 seed = random2(floor(grid));
  vec2 inside = fract(grid);

  // A drop runs down for 90% of its cycle, then returns to the top.
  float age = fract(time * 0.4 + seed.y);
  float head = age < 0.9 ? mix(0.9, 0.12, age / 0.9) : mix(0.12, 0.9, (age - 0.9) / 0.1);
  float isRunning = smoothstep(1.0, 0.9, age) * smoothstep(0.0, 0.05, age);
  float path = 0.38 + 0.24 * seed.x + 0.1 * sin(inside.y * 14.0 + seed.x * 20.0) * sin(inside.y * 5.0);

  float drop = smoothstep(0.28, 0.0, length((inside - vec2(path, head)) * vec2(1.0, 3.0)));
  float behind = inside.y - head;
  float bead = length(vec2(inside.x - path, (fract(inside.y * 9.0) - 0.5) * 0.5));
  float trail = smoothstep(0.0, 0.1, behind) * smoothstep(0.7, 0.1, behind) * smoothstep(1.0, 0.9, inside.y);
  return isRunning * (drop + 0.6 * trail * smoothstep(0.18, 0.0, bead));
}

float drops(vec2 place, float time, float heart) {
  float running = runningDrops(place, time) + runningDrops(place * 1.85, time);
  return stillDrops(place, time) * mix(0.25, 1.0, heart) + running * heart;
}

void main() {
  float clock = mod(iTime, 102.0);
  float story = smoothstep(0.0, 70.0, clock);
  float rest = 1.0 - min(clock / 70.0, 1.0);
  float time = 17.5 * (1.0 - rest * rest);

  vec2 upright = vec2(uv.x, 1.0 - uv.y) - 0.5;
  vec2 place = upright * vec2(iResolution.x / iResolution.y, 1.0);
  float heart = 1.0;
#if HAS_HEART
  float parting = smoothstep(70.0, 102.0, clock);
  vec2 p = (place + vec2(0.0, 0.06)) / (0.36 * mix(1.0, 0.1, parting));
  p.y -= 0.9 * sqrt(abs(p.x) + 0.03);
  heart = smoothstep(1.25, 0.75, length(p)) * (1.0 - parting);
#endif

  place *= mix(0.3, 1.2, story);
  float height = drops(place, time, heart);
  vec2 slope = vec2(
    drops(place + vec2(0.002, 0.0), time, heart) - height,
    drops(place + vec2(0.0, 0.002), time, heart) - height
  );
  slope *= 1.0 - smoothstep(60.0, 85.0, clock);
  gl_FragColor = vec4(texture2D(texture, upright * mix(0.93, 1.02, story) + 0.5 + slope).rgb, 1.0);
}`,
  // The shader divides x by y to keep the heart's proportions: a node of 1280 by 720 gives 1.78,
  // so `place.x` starts out between -0.89 and 0.89. The height must not be zero. The third number
  // only fills the vec3.
  start: ({ node }, material) => material.setParamValue('iResolution', [node.width, node.height, 0]),
  // The age goes in unwrapped because the shader takes it modulo 102. The drops slow down along a
  // parabola: at 35, `rest` is 0.5 and their time is already 13.125, and from 70 on it stands
  // still at 17.5.
  update: (_, material) => material.setParamValue('iTime', material.age),
};

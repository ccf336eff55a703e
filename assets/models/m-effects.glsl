/** A gold rim with lamps, for prize displays. */
void rim(vec3 p, float r, float lamps, vec3 trim) {
  put(length(vec2(length(p.xy) - r, p.z * 1.2)) - .115, vec3(1., .52, .05), METAL);
  put(length(vec2(length(p.xy) - r + .15, p.z - .04)) - .035, trim, METAL);
  put(length(vec2(length(p.xy) - r - .14, p.z - .02)) - .035, trim, METAL);
  float a = atan(p.y, p.x), n = 2. * PI / lamps, w = mod(a, n) - n * .5;
  put(ball(vec3(length(p.xy) * vec2(cos(w), sin(w)) - vec2(r, 0), p.z - .10), .042), vec3(1., .96, .70),
      LIGHT);
}

//@ award-wheel 290 0 0
void model(vec3 p) {
  vec3 c = mix(vec3(.16, .10, .62), vec3(.04, .03, .26), length(p.xy));
  c = mix(c, c * 1.7 + .03, smoothstep(.35, .5, abs(fract(atan(p.y, p.x) / (2. * PI) * 12.) - .5)) * .5);
  put(can(turnX(p + vec3(0, 0, .06), 90.), .98, .04, .02), c, WET);
  rim(p, 1., 16., vec3(1., .78, .30));
}

//@ lock-ring 150 0 0
void model(vec3 p) {
  float r = length(p.xy), a = atan(p.y, p.x), n = PI / 2., w = mod(a + n * .5, n) - n * .5;
  vec3 q = vec3(r * cos(w), r * sin(w), p.z);
  float arc = max(length(vec2(r - .92, p.z)) - .045, abs(w) * r - .50);
  put(arc, vec3(1., .16, .06), LIGHT);
  put(length(vec2(r - .66, p.z)) - .022, vec3(1., .75, .20), LIGHT);
  vec3 t = q - vec3(.80, 0, 0);
  put(max(abs(t.y) - .11 + (.66 - q.x) * -.55 - .0, max(abs(t.x) - .13, abs(t.z) - .04)) * .7,
      vec3(1., .62, .10), LIGHT);
}

//@ rage-ring 190 -52 0
void model(vec3 p) {
  vec3 q = turnX(p, 90.);
  float a = atan(p.z, p.x);
  put(length(vec2(length(p.xz) - 1., p.y)) - .05, vec3(1., .30, .04), LIGHT);
  float n = 2. * PI / 14., w = mod(a, n) - n * .5;
  float r = length(p.xz), id = floor(a / n);
  vec3 s = vec3(r * cos(w) - 1., p.y, r * sin(w));
  flame(s, vec3(0), vec3(.10, .34 + .16 * sin(id * 2.3), 0), .12);
}

//@ clone-ring 190 -52 0
void model(vec3 p) {
  float a = atan(p.z, p.x), r = length(p.xz);
  put(length(vec2(r - 1., p.y)) - .04, vec3(.20, .75, 1.), LIGHT);
  put(length(vec2(r - .78, p.y - .05 * sin(a * 6.))) - .025, vec3(.55, .45, 1.), LIGHT);
  float n = 2. * PI / 8., w = mod(a, n) - n * .5;
  vec3 s = vec3(r * cos(w) - 1., p.y - .10, r * sin(w));
  put(ball(s, .085), vec3(.75, .95, 1.), LIGHT);
}

/** How high the islands stand out of the water; below 0 it is shallow. */
float land(vec2 p) {
  float h = -1.;
  const vec4 HILLS[6] = vec4[](vec4(-20, -30, 9, 4.6), vec4(-12.5, -31, 6, 2.1), vec4(18.5, -31, 8, 4.2),
      vec4(12, -33, 6, 2.6), vec4(-9, -95, 24, 6.5), vec4(22, -110, 26, 9));
  for (int i = 0; i < 6; i++) {
    vec4 hill = HILLS[i];
    vec2 q = (p - hill.xy) / vec2(hill.z, hill.z * .55);
    h = max(h, (hill.w + .8) * exp(-2.6 * dot(q, q)) - .8);
  }
  return h;
}

/** The islands with the round tops of their trees. */
float woods(vec2 p) {
  float h = land(p);
  vec2 q = p * 2.9 + 1.1 * noise(p * 1.3);
  float crown = sqrt(abs(sin(q.x) * sin(q.y + .8 * sin(q.x))));
  return h + smoothstep(.45, .8, h) * (.3 + .5 * crown);
}

float swell(vec2 p) { return noise(p) + .5 * noise(p * 2.7); }

vec3 sky(vec2 uv) {
  float sun = length(uv - vec2(.475, .235));
  vec3 c = mix(vec3(.50, .90, 1.05), vec3(.03, .30, .92), smoothstep(.0, .50, uv.y));
  float veil = noise(uv * vec2(5., 16.) + 4.) * .6 + noise(uv * vec2(13., 38.)) * .4;
  c = mix(c, vec3(.9, 1., 1.1), .30 * smoothstep(.45, 1., veil) * smoothstep(.0, .12, uv.y));
  return c + vec3(1., .82, .45) * (.55 * exp(-sun * 7.) + 1.3 * smoothstep(.060, .012, sun));
}

/** The bay seen from just above the water. */
vec3 overWater(vec2 uv) {
  const float HORIZON = .035;
  const vec3 SUN = normalize(vec3(.45, .75, .42));
  vec3 o = vec3(0, 1, 0), v = normalize(vec3(uv.x, uv.y - HORIZON, -1.1));
  vec3 air = sky(vec2(uv.x, uv.y - HORIZON));
  float t = 14., wet = v.y < 0. ? -o.y / v.y : 1e3;
  for (int i = 0; i < 260 && t < min(wet, 130.); i++) {
    vec3 p = o + v * t;
    float over = p.y - woods(p.xz);
    if (over < .0008 * t) {
      vec2 e = vec2(.05, 0);
      vec3 n =
          normalize(vec3(woods(p.xz - e) - woods(p.xz + e), .1, woods(p.xz - e.yx) - woods(p.xz + e.yx)));
      float green = smoothstep(.42, .62, land(p.xz) + .2 * noise(p.xz * 2.));
      vec3 leaves = mix(vec3(.01, .20, .06), vec3(.20, .52, .05), noise(p.xz * 1.1 + 7.));
      vec3 c = mix(vec3(1., .80, .46), leaves, green);
      float lamp = smoothstep(-.5, 1., dot(n, SUN));
      c *= vec3(.22, .36, .48) * (.5 + .5 * n.y) + vec3(1.25, 1.15, .9) * lamp;
      return mix(vec3(.42, .80, 1.), c, exp(-max(t - 26., 0.) * .016));
    }
    t += max(over * .3, .05 + t * .0006);
  }
  if (v.y >= 0.) return air;
  vec2 p = (o + v * wet).xz;
  vec2 q = p * vec2(.9, .55);
  vec2 e = vec2(.12, 0);
  vec2 slope = swell(q) - vec2(swell(q + e), swell(q + e.yx));
  float far = smoothstep(9., 60., wet), shallow = smoothstep(-.95, -.15, land(p));
  vec3 c = mix(vec3(.0, .46, .72), vec3(.01, .34, .74), far);
  c = mix(c, vec3(.10, .88, .80), shallow * .85);
  c = mix(c, sky(vec2(uv.x, .10 + .9 * abs(slope.y))), .22 + .35 * far);
  c += vec3(.5, .7, .7) * smoothstep(.05, .16, slope.y) * (1. - .7 * far);
  c += vec3(1.5, 1.3, .9) * smoothstep(.07, .13, slope.x + slope.y * .5) * exp(-pow((uv.x - .475) * 7., 2.));
  return mix(c, vec3(1), smoothstep(-.13, -.03, land(p) + .05 * noise(p * 3.)));
}

//@ bay 1600x960 0 0
void model(vec3 p) {
  shore = -.07;
  sea = Sea(vec3(.00, .13, .50), vec3(.03, .48, .98), vec3(1., .84, .56), vec3(1., .14, .20),
      vec3(1., .55, .05), vec3(.50, .40, .46), .15, 11.);
  reef(p, .80);
  starfish(p, vec2(-1.7, 2.1), .22, vec3(1., .32, .08));
  starfish(p, vec2(2.2, .6), .18, vec3(.95, .20, .40));
}

//@ palm 210 4 0
void model(vec3 p) {
  vec3 q = p + vec3(.30 - .28 * pow(clamp((p.y + 1.3) / 1.7, 0., 1.), 1.6), 0, 0);
  float ridge = fract(p.y * 9.);
  put(max(length(q.xz) - .07 + .025 * p.y - .018 * ridge, abs(p.y + .45) - .85) * .7,
      mix(vec3(.42, .22, .09), vec3(.72, .46, .22), ridge), MATT);
  p -= vec3(-.02, .42, 0);
  for (float i = 0.; i < 3.; i++)
    put(ball(p - vec3(.11 * sin(i * 2.1 + .5), -.08, .11 * cos(i * 2.1 + .5)), .085), vec3(.40, .20, .07),
        SKIN);
  for (float i = 0.; i < 9.; i++) {
    vec3 l = turnY(p, i * 40. + 12.);
    float len = 1.15 + .12 * sin(i * 2.3), t = clamp(l.x / len, 0., 1.);
    float rise = (.62 + .28 * mod(i, 2.)) * l.x - (.92 + .1 * mod(i, 3.)) * l.x * l.x - .55 * abs(l.z);
    float comb = .5 + .5 * cos((l.x - abs(l.z) * .8) * 46.);
    float wide = .21 * pow(sin(PI * pow(t * .96 + .02, .7)), .7) * (.72 + .28 * comb);
    put(max(max(abs(l.y - rise) - .022, abs(l.z) - wide), max(-l.x, l.x - len)) * .42,
        mix(vec3(.01, .22, .05), vec3(.24, .60, .06), t * .7 + .3 * comb * smoothstep(.0, .1, abs(l.z))),
        vec4(.35, 0, .12, 1));
  }
}

//@ boat 130 10 -24
void model(vec3 p) {
  vec3 q = p - vec3(0, -.62 + .16 * p.x * p.x, 0);
  float w = .36 * clamp(1. - pow(abs(p.x * 1.05), 2.8), 0., 1.), end = abs(p.x) - .94 - .45 * q.y;
  float keel = w * (1. - pow(clamp(-q.y / .42, 0., 1.), 2.6));
  put(max(max(abs(p.z) - keel, abs(q.y + .2) - .2) * .6, end * .8) - .02,
      mix(vec3(.92, .07, .05), WHITE, smoothstep(.02, .0, abs(q.y + .13) - .035)), WET);
  put(max(length(vec2(abs(p.z) - w, q.y - .01)) - .045, end) * .7, vec3(1., .55, .08), METAL);
  put(stick(p, vec3(.08, -.6, 0), vec3(.08, 1., 0), .045, .03), vec3(.45, .22, .08), MATT);
  put(stick(p, vec3(.08, -.34, 0), vec3(-.72, -.34, .1), .03, .025), vec3(.45, .22, .08), MATT);
  float up = clamp((p.y + .28) / 1.22, 0., 1.);
  float belly = .16 * sin(PI * up) * smoothstep(.1, -.5, p.x);
  float sail = max(max(abs(p.z - belly) - .02, p.x - .02),
      max(abs(p.y - .33) - .61, -p.x - .74 * (1. - up * up * .9 - up * .1)));
  put(sail * .6, mix(WHITE, vec3(1., .42, .04), smoothstep(.03, .0, abs(p.y - .12) - .12)),
      vec4(.2, 0, .3, 1));
  up = clamp((p.y + .24) / 1.05, 0., 1.);
  belly = .12 * sin(PI * up);
  sail =
      max(max(abs(p.z - belly) - .02, .14 - p.x), max(abs(p.y - .285) - .525, p.x - .14 - .62 * (1. - up)));
  put(sail * .6, vec3(1., .78, .10), vec4(.2, 0, .3, 1));
  put(sheet(p, vec3(.08, 1.02, 0), vec3(.08, .84, 0), vec3(-.26, .93, .05), .015), vec3(.95, .08, .08), SKIN);
}

//@ cloud 300 -6 0
void model(vec3 p) {
  const vec4 PUFFS[7] = vec4[](vec4(-1.25, -.12, .1, .34), vec4(-.75, .12, 0, .50), vec4(-.12, .38, -.1, .66),
      vec4(.52, .16, .1, .54), vec4(1.05, -.04, 0, .40), vec4(.1, -.02, .35, .48), vec4(-.5, -.08, .3, .38));
  float d = 1e3;
  for (int i = 0; i < 7; i++) d = join(d, ball(p - PUFFS[i].xyz, PUFFS[i].w), .12);
  d = carve(d, p.y + .34, .22);
  put(d, vec3(.72, .80, .88), vec4(0, 0, .25, 1));
}

//@ coral-branches 230 8 0
void model(vec3 p) { branches(p, vec3(1., .10, .28), vec3(1., .55, .62)); }

//@ coral-fan 220 4 0
void model(vec3 p) { fan(p, vec3(.50, .14, .90), vec3(.95, .45, 1.)); }

//@ coral-tubes 170 14 0
void model(vec3 p) {
  tubes(p, vec3(1., .36, .02), vec3(1., .80, .20));
  D = max(D, -p.y);
}

//@ sea-weeds 150 4 0
void model(vec3 p) { weeds(p, vec3(.02, .42, .20), vec3(.40, .95, .30)); }

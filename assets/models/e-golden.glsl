//@ fish_jinjianyu 188 14 -12
/** The swordfish in gold. */
void model(vec3 p) { sword(p, golden()); }

//@ fish_jinbeikeyu 162 10 -14
/** The nautilus in gold. */
void model(vec3 p) { nautilus(p, golden(), vec3(1., .42, .03)); }

//@ fish_jinshuimu 100 8 -10
/** The jellyfish in gold, with a crown. */
void model(vec3 p) {
  jelly(p, vec3(1., .60, .08), vec3(1., .80, .25), vec3(1., .50, .05), METAL);
  vec3 c = p - vec3(0, .84, 0);
  float a = atan(c.z, c.x);
  float d = max(abs(length(c.xz) - .20 - .10 * c.y) - .03, abs(c.y) - .09 - .07 * cos(a * 5.));
  put(d * .7, vec3(1., .55, .05), METAL);
  for (float i = 0.; i < 5.; i++) {
    float b = i / 5. * 2. * PI;
    put(ball(c - vec3(cos(b) * .225, .17, sin(b) * .225), .045), vec3(1., .05, .12), WET);
  }
}

//@ fish_jinbianyu 190 14 -14
/** The sea bream in gold. */
void model(vec3 p) { bream(p, golden(), 1.); }

//@ fish_jinhama 180 18 -38
/** A golden toad with a coin in its mouth. */
void model(vec3 p) {
  vec3 g = vec3(1., .58, .06), l = vec3(1., .80, .30);
  D = egg(p - vec3(0, -.10, 0), vec3(.80, .56, .70));
  C = mix(l, g, smoothstep(-.25, .05, p.y));
  M = METAL;
  grow(egg(p - vec3(.38, .14, 0), vec3(.52, .40, .60)), .2, mix(l, g, smoothstep(-.1, .1, p.y)), METAL);
  vec3 b = bothSides(p);
  for (float i = 0.; i < 9.; i++) {
    vec3 w = vec3(-.55 + .16 * i, .40 - .10 * abs(i - 3.) * .5, .12 + .28 * fract(i * .618));
    grow(ball(b - w, .075), .04, vec3(1., .42, .03), METAL);
  }
  grow(egg(b - vec3(-.35, -.30, .62), vec3(.42, .30, .22)), .07, g, METAL);
  grow(egg(b - vec3(-.20, -.58, .78), vec3(.42, .08, .18)), .05, g, METAL);
  grow(stick(b, vec3(.42, -.25, .55), vec3(.50, -.56, .62), .13, .09), .07, g, METAL);
  grow(egg(b - vec3(.60, -.60, .64), vec3(.22, .07, .18)), .05, g, METAL);
  grow(ball(b - vec3(.42, .46, .36), .22), .05, g, METAL);
  float mouth = stick(b, vec3(.89, .02, 0), vec3(.52, .10, .58), .02, .02);
  D = carve(D, mouth, .04);
  eyes(p, vec3(.50, .49, .46), .165, vec3(.9, .05, .03));
  vec3 c = turnZ(turnY(p - vec3(.96, -.02, .0), 90.), 8.);
  put(max(length(c.xy) - .26, abs(c.z) - .04), vec3(1., .75, .2), METAL);
  put(max(abs(length(c.xy) - .24) - .03, abs(c.z) - .06), vec3(1., .55, .04), METAL);
  D = carve(D, brick(c, vec3(.08, .08, .2), .01), .01);
}

//@ fish_jinhaigui 216 42 -10
/** The turtle in gold, with a ruby. */
void model(vec3 p) {
  turtle(p, vec3(1., .48, .04), vec3(1., .78, .22), vec3(1., .66, .12), vec3(1., .74, .24), METAL,
      vec3(.8, .03, .05));
  vec3 b = p - vec3(0, .46, 0);
  put(egg(b, vec3(.17, .10, .15)), vec3(1., .04, .10), vec4(1, .3, .25, 0));
  put(ring(b.xzy + vec3(0, 0, .03), .17, .035), vec3(1., .7, .15), METAL);
}

//@ fish_yinshayu 246 16 -16
/** The shark in silver. */
void model(vec3 p) {
  shark(p, silver(), 1.05);
  vec3 b = bothSides(p);
  put(stick(b, vec3(.25, .02, .31), vec3(-.45, .02, .22), .03, .012), vec3(.1, .6, 1.), LIGHT);
}

//@ fish_jinmoguiyu 270 36 -8
/** The manta ray in gold. */
void model(vec3 p) {
  manta(p, vec3(1., .54, .05), vec3(1., .85, .4), vec3(1., .86, .42), METAL, vec3(.8, .02, .05));
  vec3 b = p - vec3(.1, .25, 0);
  put(egg(b, vec3(.15, .08, .11)), vec3(.05, .5, 1.), vec4(1, .3, .25, 0));
}

//@ fish_jinshayu 274 16 -16
/** The shark in gold, with red ribbons. */
void model(vec3 p) {
  shark(p, golden(), 1.1);
  vec3 b = bothSides(p);
  float plate = abs(b.x - .12 + .2 * b.y) - .035;
  if (D < .02 && plate < .0) {
    C = vec3(.95, .06, .08);
    M = WET;
  }
  plate = abs(b.x + .22 + .2 * b.y) - .028;
  if (D < .02 && plate < .0) {
    C = vec3(.95, .06, .08);
    M = WET;
  }
}

//@ fish_leiyinlong 366 14 -16
/** A thunder dragon, long as an eel. */
void model(vec3 p) {
  vec3 a = vec3(.10, .35, .85), l = vec3(.80, .95, 1.), gold = vec3(1., .70, .12);
  float x = clamp(p.x, -1.75, 1.05);
  float wave = .17 * sin(x * 4.2 + .6) * smoothstep(1.05, .5, x);
  float z = .13 * cos(x * 4.2 + .6);
  float r = mix(.045, .215, smoothstep(-1.85, -.2, x));
  vec3 c = vec3(p.x - x, p.y - wave, p.z - z);
  D = (length(c) - r) * .75;
  float under = smoothstep(.02, -.06, c.y + .05);
  C = mix(a, l, under);
  C *= 1. - .35 * smoothstep(.3, .5, abs(fract(p.x * 8.) - .5)) * under;
  M = WET;
  if (under < .5) scales(p, .085, .35);
  float ridge = abs(fract(p.x * 5.5) - .5) * 2.;
  vec3 s = c - vec3(0, r * .85, 0);
  grow(max(max(abs(s.z) - .025, s.y - .15 * ridge * smoothstep(-1.8, -.6, x)), -s.y - .05) * .5 +
           max(abs(c.x) * 2., 0.),
      .03, vec3(.95, .25, 1.), WET);
  vec3 h = p - vec3(1.16, .06, .0);
  grow(egg(h, vec3(.32, .25, .25)), .1, a, WET);
  grow(egg(h - vec3(.28, -.04, 0), vec3(.26, .15, .19)), .08, mix(a, l, .3), WET);
  grow(ball(bothSides(h) - vec3(.47, .06, .08), .065), .04, a, WET);
  float jaw = stick(bothSides(h), vec3(.54, -.10, 0), vec3(.10, -.10, .22), .02, .035);
  if (jaw < .02) C = vec3(.5, .03, .08);
  D = carve(D, jaw, .03);
  for (float i = 0.; i < 4.; i++) {
    vec3 t = mix(vec3(.48, -.07, .11), vec3(.22, -.06, .19), i / 3.);
    put(stick(bothSides(h), t, t - vec3(0, .07, 0), .024, .002), WHITE, WET);
  }
  vec3 b = bothSides(h);
  grow(stick(b, vec3(-.05, .20, .12), vec3(-.28, .46, .20), .05, .035), .04, gold, METAL);
  grow(stick(b, vec3(-.28, .46, .20), vec3(-.55, .52, .24), .035, .006), .03, gold, METAL);
  grow(stick(b, vec3(-.20, .36, .17), vec3(-.16, .56, .2), .028, .005), .03, gold, METAL);
  for (float i = 0.; i < 5.; i++) {
    float k = i / 4.;
    grow(stick(
             b, vec3(-.12, .12 - .28 * k, .20), vec3(-.50 - .1 * sin(i * 2.), .20 - .50 * k, .34), .06, .006),
        .04, vec3(.95, .3, 1.), SKIN);
  }
  put(stick(b, vec3(.46, -.02, .12), vec3(.66, .20, .3), .022, .014), gold, METAL);
  put(stick(b, vec3(.66, .20, .3), vec3(.50, .40, .42), .014, .005), gold, METAL);
  b = bothSides(p - vec3(.35, .08, 0));
  grow(stick(b, vec3(0, -.1, .2), vec3(.10, -.36, .32), .07, .05), .05, a, WET);
  for (float i = -1.; i < 2.; i++)
    put(stick(b, vec3(.10, -.36, .32), vec3(.22, -.42, .32 + i * .07), .04, .006), gold, METAL);
  eye(h, vec3(.10, .115, .205), .082, vec3(1., .8, .1));
  put(stick(bothSides(h), vec3(.22, .19, .18), vec3(-.0, .23, .22), .025, .02), gold, METAL);
}

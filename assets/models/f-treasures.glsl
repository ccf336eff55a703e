//@ fish_xiaosanyuan 182 10 -10
/** Three fish on plates. */
void model(vec3 p) {
  vec3 at = vec3(0, .62, 0), a = vec3(1., .22, .03), b = vec3(.10, .35, .75);
  if (p.y < abs(p.x) * .607 - .146) {
    at = vec3(sign(p.x) * .68, -.50, 0);
    a = p.x < 0. ? vec3(.05, .45, 1.) : vec3(.12, .75, .15);
    b = p.x < 0. ? vec3(.85, .20, .45) : vec3(1., .55, .05);
  }
  plates(p, at, a, b);
  D = min(D, .25);
}

//@ fish_xiaosiyuan 194 10 -10
/** Four fish on plates. */
void model(vec3 p) {
  vec3 at = vec3(sign(p.xy) * .67, 0);
  bool l = p.x<0., u = p.y> 0.;
  vec3 a = l   ? u ? vec3(1., .22, .03) : vec3(.12, .75, .15)
             : u ? vec3(.05, .45, 1.)
               : vec3(.65, .15, .95),
       b = l   ? u ? vec3(.10, .35, .75) : vec3(1., .55, .05)
             : u ? vec3(.85, .20, .45)
               : vec3(.05, .55, .50);
  plates(p, at, a, b);
  put(egg(p - vec3(0, 0, .1), vec3(.17, .17, .10)), vec3(1., .05, .1), vec4(1, .2, .3, 0));
  put(ring(p - vec3(0, 0, .1), .17, .045), vec3(1., .55, .06), METAL);
  D = min(D, .25);
}

//@ fish_zhuanpanyu1 234 8 -10
/** A fish on a wheel of fortune. */
void model(vec3 p) {
  float a = atan(p.y, p.x) / (2. * PI) * 8.;
  float s = mod(floor(a + 8.), 4.);
  vec3 c = s < 1.   ? vec3(.95, .10, .12)
           : s < 2. ? vec3(1., .62, .05)
           : s < 3. ? vec3(.08, .40, .95)
                    : vec3(.10, .70, .25);
  c = mix(vec3(1., .85, .4), c,
      smoothstep(.02, .04, abs(fract(a) - .0) * length(p.xy)) *
          smoothstep(.02, .04, (1. - fract(a)) * length(p.xy)));
  put(can(turnX(p, 90.), .98, .06, .03), c, WET);
  put(ring(p - vec3(0, 0, .04), 1.0, .13), vec3(1., .50, .05), METAL);
  for (float i = 0.; i < 16.; i++) {
    float t = (i + .5) / 16. * 2. * PI;
    put(ball(p - vec3(cos(t), sin(t), .16), .05), mod(i, 2.) < 1. ? vec3(1., .98, .7) : vec3(1., .25, .2),
        LIGHT);
  }
  put(ring(p - vec3(0, 0, .07), .54, .05), vec3(1., .55, .06), METAL);
  put(can(turnX(p - vec3(0, 0, .05), 90.), .52, .04, .02), vec3(.10, .05, .30), WET);
  aside();
  littleFish((p - vec3(.0, 0, .30)) / .60, vec3(1., .20, .03), vec3(1., .8, .3), vec3(1., .50, .05), SKIN);
  back(.60);
}

//@ fish_zhuanpanyu2 262 8 -10
/** A crowned fish on a greater wheel. */
void model(vec3 p) {
  float a = atan(p.y, p.x) / (2. * PI) * 12.;
  float s = mod(floor(a + 12.), 3.);
  vec3 c = s < 1. ? vec3(.62, .08, .95) : s < 2. ? vec3(1., .62, .05) : vec3(.90, .06, .30);
  c = mix(vec3(1., .85, .4), c,
      smoothstep(.02, .04, abs(fract(a) - .0) * length(p.xy)) *
          smoothstep(.02, .04, (1. - fract(a)) * length(p.xy)));
  put(can(turnX(p, 90.), .98, .06, .03), c, WET);
  put(ring(p - vec3(0, 0, .04), 1.0, .13), vec3(1., .50, .05), METAL);
  for (float i = 0.; i < 16.; i++) {
    float t = (i + .5) / 16. * 2. * PI;
    put(ball(p - vec3(cos(t), sin(t), .16), .05), vec3(1., .98, .7), LIGHT);
  }
  for (float i = 0.; i < 8.; i++) {
    float t = i / 8. * 2. * PI;
    vec3 d = vec3(cos(t), sin(t), 0);
    put(stick(p, d * 1.08, d * 1.38, .11, .01), vec3(1., .48, .05), METAL);
    put(egg(p - d * 1.12 - vec3(0, 0, .1), vec3(.07)), vec3(.1, .8, 1.), LIGHT);
  }
  put(ring(p - vec3(0, 0, .07), .60, .06), vec3(1., .55, .06), METAL);
  put(can(turnX(p - vec3(0, 0, .05), 90.), .58, .04, .02), vec3(.05, .10, .35), WET);
  aside();
  littleFish(
      (p - vec3(.0, -.04, .34)) / .66, vec3(1., .52, .05), vec3(1., .85, .4), vec3(1., .35, .05), METAL);
  back(.66);
  vec3 k = p - vec3(.14, .38, .34);
  float t = atan(k.z, k.x);
  put(max(abs(length(k.xz) - .14 - .2 * k.y) - .022, abs(k.y) - .06 - .06 * cos(t * 5.)) * .7,
      vec3(1., .6, .08), METAL);
}

//@ fish_jinli 238 18 -14
/** A koi with a crown. */
void model(vec3 p) {
  D = body(p, 1.1, float[7](.05, .09, .20, .31, .35, .30, .06),
      float[7](-.05, -.08, -.18, -.28, -.31, -.25, -.08), float[7](.03, .07, .16, .25, .29, .26, .07));
  float patch_ = noise(p.xy * 3.1 + vec2(2.7, .6));
  C = vec3(1., .98, .95);
  C = mix(C, vec3(1., .16, .02), smoothstep(.50, .54, patch_ + .25 * p.y));
  C = mix(C, vec3(.07, .05, .08), smoothstep(.74, .77, noise(p.xy * 6. + 9.)) * smoothstep(-.1, .1, p.y));
  M = WET;
  if (p.x < .62) scales(p, .095, .22);
  vec3 g = vec3(1., .58, .08);
  vec3 q = turnZ(p - vec3(-1.0, 0, 0), 180.);
  vec3 w = q;
  w.y += .10 * sin(w.x * 7.);
  grow(fin(turnZ(w, -30.), .92, 24., .05, 0., -.1), .08,
      mix(vec3(1., .30, .05), vec3(1., .92, .8), smoothstep(.3, .9, length(q.xy))), WET);
  grow(fin(turnZ(w, 30.), .92, 24., .05, 0., .1), .08,
      mix(vec3(1., .30, .05), vec3(1., .92, .8), smoothstep(.3, .9, length(q.xy))), WET);
  grow(sail(p - vec3(-.08, .26, 0), .44, .34, .6, .05), .05,
      mix(g, vec3(1., .92, .7), smoothstep(.3, .6, p.y)), WET);
  sideFin(p, vec3(.45, -.15, .24), .52, 30., 25., 38., mix(g, WHITE, .35), WET);
  sideFin(p, vec3(-.25, -.20, .14), .32, 30., 30., 30., mix(g, WHITE, .35), WET);
  vec3 b = bothSides(p);
  put(stick(b, vec3(1.06, -.06, .10), vec3(1.22, -.20, .22), .026, .018), g, METAL);
  put(stick(b, vec3(1.22, -.20, .22), vec3(1.16, -.36, .32), .018, .006), g, METAL);
  smile(p, vec3(1.12, -.04, 0), vec3(.96, -.09, .18), .016);
  eye(p, vec3(.84, .10, .235), .092, vec3(.95, .6, .05));
  vec3 c = turnY(p - vec3(.74, .36, .02), 20.);
  float t = atan(c.z, c.x);
  put(max(abs(length(c.xz) - .13 - .25 * c.y) - .022, abs(c.y) - .07 - .05 * cos(t * 5.)) * .7,
      vec3(1., .60, .06), METAL);
  put(ball(c - vec3(0, .0, .15), .035), vec3(.1, .6, 1.), LIGHT);
}

//@ fish_huafeiyu 134 10 -18
/** A phone that swims. */
void model(vec3 p) {
  vec3 b = vec3(.06, .70, .42);
  D = brick(p, vec3(.62, .80, .17), .14);
  C = mix(b, vec3(.5, .95, .6), smoothstep(.2, .9, p.y));
  M = WET;
  if (abs(p.x) < .50 && abs(p.y) < .64 && p.z > .12) {
    float r = max(abs(p.x) - .46, abs(p.y) - .60);
    C = mix(vec3(.05, .25, .55), vec3(.15, .65, 1.), smoothstep(-.6, .6, p.y));
    C = mix(C, vec3(.02, .05, .1), smoothstep(-.01, .02, r));
    M = vec4(1, 0, .35, 0);
    float bars = step(abs(fract((p.x + .42) * 5.) - .5), .30) * step(-.50, p.y) *
                 step(p.y, -.46 + .10 * floor((p.x + .42) * 5. + 1.)) * step(p.x, .38) * step(-.42, p.x) *
                 step(p.y, -.1);
    C = mix(C, vec3(1., .95, .3), bars);
  }
  put(brick(p - vec3(0, .71, .165), vec3(.14, .018, .02), .015), BLACK, WET);
  vec3 f = vec3(1., .68, .05);
  tailFin(p, vec3(-.60, -.05, 0), .50, 46., .25, f, vec3(1., .4, .05), SKIN);
  grow(sail(p - vec3(-.05, .78, 0), .36, .26, .4, .06), .05, f, SKIN);
  vec3 q = turnZ(p - vec3(.60, -.2, 0), -25.);
  grow(fin(q, .32, 40., .05, .1, 0.), .05, f, SKIN);
  grow(sail(vec3(p.x - .15, -p.y - .78, p.z), .2, .16, .5, .05), .05, f, SKIN);
  eye(p, vec3(-.16, .25, .17), .155, vec3(.1, .3, .8));
  eye(p, vec3(.24, .25, .17), .155, vec3(.1, .3, .8));
  vec3 m = p - vec3(.05, .04, .18);
  put(max(egg(m, vec3(.13, .10, .04)), m.y), vec3(.75, .05, .12), WET);
}

//@ fish_jiguangyu 216 14 -18
/** A submarine with a drill. */
void model(vec3 p) {
  vec3 st = vec3(.62, .72, .85), b = vec3(.08, .35, .95);
  D = body(p + vec3(.15, 0, 0), .95, float[7](.14, .26, .42, .50, .50, .42, .34),
      float[7](-.14, -.26, -.40, -.47, -.47, -.40, -.34), float[7](.12, .22, .36, .44, .46, .42, .34));
  C = b;
  M = WET;
  float seam = abs(fract(p.x * 2.3 + .2) - .5);
  C = mix(C, vec3(.9, .95, 1.), smoothstep(.03, -.03, p.y + .12));
  C *= 1. - .6 * smoothstep(.475, .49, seam);
  D += .012 * smoothstep(.46, .49, seam);
  put(ring(turnY(p - vec3(.80, 0, 0), 90.), .35, .085), vec3(1., .62, .05), METAL);
  vec3 d = p - vec3(.82, 0, 0);
  float a = atan(d.z, d.y), r = length(d.yz);
  float cone = (r - .34 * (1. - d.x / .92)) * .75;
  cone = max(cone, -d.x);
  float groove = sin(a * 1. + d.x * 20.);
  D0 = cone + .028 * groove * smoothstep(.9, .2, d.x);
  put(D0 * .8, mix(st * .6, vec3(.95, .98, 1.), smoothstep(-.3, .5, -groove)), METAL);
  put(ball(p - vec3(1.70, 0, 0), .05), vec3(.3, 1., 1.), LIGHT);
  for (float i = 0.; i < 3.; i++) {
    vec3 q = turnX(p - vec3(-1.06, 0, 0), i * 120. + 20.);
    put(egg(q - vec3(-.05, .26, 0), vec3(.05, .27, .11)), vec3(1., .55, .05), METAL);
  }
  put(ball(p - vec3(-1.08, 0, 0), .12), st, METAL);
  grow(sail(p - vec3(-.22, .44, 0), .28, .32, .7, .08), .04, vec3(1., .55, .05), METAL);
  sideFin(p, vec3(-.05, -.14, .42), .42, 28., 20., 35., vec3(1., .55, .05), METAL);
  vec3 e = p - vec3(.36, .12, .40);
  put(ring(e, .185, .05), st, METAL);
  put(egg(e, vec3(.17, .17, .08)), vec3(.02, .10, .16), WET);
  put(egg(e - vec3(.03, 0, .05), vec3(.085, .085, .05)), vec3(.25, 1., 1.), LIGHT);
}

//@ fish_shaiziyu 148 20 -28
/** A dice that swims. */
void model(vec3 p) {
  D = brick(p, vec3(.60), .16);
  C = vec3(1., .97, .93);
  M = WET;
  vec3 a = abs(p);
  vec3 red = vec3(.95, .05, .08);
  if (a.z > a.x && a.z > a.y) { /* the face */
  } else if (a.y > a.x) {
    float d = length(p.xz);
    float g = smoothstep(.20, .18, d);
    C = mix(C, red, g);
    D += .03 * smoothstep(.20, .12, d);
  } else {
    vec2 q = abs(abs(p.yz) - .25);
    float d = length(q);
    float g = smoothstep(.11, .09, d);
    C = mix(C, BLACK, g);
    D += .025 * smoothstep(.11, .05, d);
  }
  vec3 f = vec3(1., .20, .10);
  tailFin(p, vec3(-.58, 0, 0), .56, 46., .2, f, vec3(1., .7, .1), SKIN);
  grow(sail(p - vec3(-.15, .58, 0), .30, .30, .6, .06), .04, f, SKIN);
  vec3 q = turnZ(turnY(p - vec3(-.20, -.22, .60), 34.), 200.);
  grow(fin(q, .40, 40., .05, .1, .1), .04, f, SKIN);
  grow(sail(vec3(p.x, -p.y - .58, p.z), .2, .2, .6, .05), .04, f, SKIN);
  eye(p, vec3(-.10, .16, .59), .165, vec3(.1, .4, .9));
  eye(p, vec3(.30, .16, .59), .165, vec3(.1, .4, .9));
  vec3 m = p - vec3(.12, -.14, .59);
  put(max(egg(m, vec3(.19, .17, .05)), m.y), vec3(.70, .04, .10), WET);
  put(brick(m - vec3(0, -.02, .03), vec3(.10, .03, .02), .01), WHITE, WET);
}

//@ fish_bomb 140 14 -22
/** A bomb that swims. */
void model(vec3 p) {
  D = ball(p, .80);
  C = vec3(.07, .06, .11);
  M = WET;
  float belt = abs(p.y + .34 + .1 * p.x);
  C = mix(vec3(.95, .10, .06), C, smoothstep(.10, .11, belt));
  vec3 g = vec3(1., .55, .06);
  vec3 q = turnZ(p, 18.);
  put(can(q - vec3(0, .80, 0), .25, .12, .04), g, METAL);
  put(ring((q - vec3(0, .92, 0)).xzy, .20, .045), vec3(1., .7, .2), METAL);
  vec3 o = turnZ(vec3(0, .92, 0), -18.), t1 = o + vec3(.02, .22, 0), t2 = t1 + vec3(-.20, .16, 0);
  grow(stick(p, o, t1, .055, .05), .03, vec3(.85, .75, .55), MATT);
  grow(stick(p, t1, t2, .05, .045), .05, vec3(.85, .75, .55), MATT);
  put(ball(p - t2, .10), vec3(1., .95, .5), LIGHT);
  for (float i = 0.; i < 8.; i++) {
    float a = i / 8. * 2. * PI + .2;
    put(stick(p, t2, t2 + vec3(cos(a), sin(a), .2) * (.20 + .08 * mod(i, 2.)), .05, .006), vec3(1., .45, .05),
        LIGHT);
  }
  vec3 f = vec3(.95, .15, .08);
  tailFin(p, vec3(-.76, -.05, 0), .44, 42., .2, f, g, SKIN);
  vec3 w = turnZ(turnY(p - vec3(-.12, -.20, .78), 30.), 205.);
  grow(fin(w, .34, 42., .05, .1, .1), .04, f, SKIN);
  eye(p, vec3(.16, .14, .74), .20, vec3(1., .5, .02));
  eye(p, vec3(.58, .14, .50), .17, vec3(1., .5, .02));
  put(stick(p, vec3(.02, .40, .74), vec3(.30, .30, .78), .04, .035), vec3(.95, .10, .06), SKIN);
  put(stick(p, vec3(.70, .40, .46), vec3(.50, .30, .63), .035, .035), vec3(.95, .10, .06), SKIN);
  vec3 m = p - vec3(.42, -.16, .66);
  put(egg(m, vec3(.16, .075, .08)), vec3(.6, .03, .06), WET);
  put(brick(m - vec3(-.0, .02, .05), vec3(.11, .028, .03), .01), WHITE, WET);
}

//@ fish_xiaoguangyu 78 14 -14
/** A neon tetra. */
void model(vec3 p) {
  D = body(p, 1., float[7](.05, .08, .20, .28, .29, .22, .01),
      float[7](-.05, -.08, -.20, -.28, -.28, -.20, -.05), float[7](.03, .06, .13, .18, .19, .17, .02));
  C = mix(vec3(.95, .97, 1.), vec3(.10, .30, .62), smoothstep(.0, .2, p.y));
  C = mix(C, vec3(1., .12, .10), smoothstep(.04, -.02, p.y) * smoothstep(.2, -.15, p.x));
  M = WET;
  float neon = smoothstep(.075, .045, abs(p.y - .055 - .03 * p.x)) * smoothstep(-.85, -.6, p.x) *
               smoothstep(.8, .6, p.x);
  C = mix(C, vec3(.05, 1., 1.), neon);
  if (neon > .5) M = LIGHT;
  tailFin(p, vec3(-.9, 0, 0), .46, 40., .45, vec3(1., .45, .40), vec3(1., .75, .7), SKIN);
  grow(sail(p - vec3(-.05, .2, 0), .2, .22, .6, .035), .04, vec3(.55, .8, 1.), SKIN);
  grow(sail(vec3(p.x + .3, -p.y - .18, p.z), .22, .16, .6, .03), .04, vec3(1., .4, .35), SKIN);
  sideFin(p, vec3(.3, -.08, .16), .24, 30., 30., 25., vec3(.8, .93, 1.), SKIN);
  eye(p, vec3(.68, .05, .15), .105, vec3(.05, .5, .6));
}

//@ fish_xiaochouyu 76 16 -14
/** A clownfish. */
void model(vec3 p) {
  float x = p.x;
  D = body(p, 1., float[7](.09, .14, .34, .47, .50, .42, .02),
      float[7](-.09, -.14, -.32, -.44, -.45, -.34, -.06), float[7](.05, .08, .19, .28, .32, .29, .03));
  C = mix(vec3(1., .20, .02), vec3(1., .48, .04), smoothstep(.35, -.4, p.y));
  M = SKIN;
  float band = min(min(abs(x - .38 + .10 * cos(p.y * 4.)), abs(x + .18 - .12 * cos(p.y * 5.))), abs(x + .80));
  C = mix(C, vec3(.05, .03, .06), smoothstep(.155, .14, band));
  C = mix(C, vec3(1., .98, .95), smoothstep(.115, .10, band));
  vec3 o = vec3(1., .38, .03), k = vec3(.06, .03, .05);
  tailFin(p, vec3(-.86, 0, 0), .52, 52., .05, o, k, SKIN);
  grow(sail(p - vec3(.05, .40, 0), .42, .26, .45, .06), .05, mix(o, k, smoothstep(.58, .63, p.y)), SKIN);
  grow(sail(vec3(p.x + .15, -p.y - .34, p.z), .26, .24, .5, .05), .05, mix(o, k, smoothstep(.50, .54, -p.y)),
      SKIN);
  sideFin(p, vec3(.22, -.12, .27), .36, 46., 15., 28., o, SKIN);
  smile(p, vec3(.95, -.10, 0), vec3(.80, -.14, .2), .014);
  eye(p, vec3(.66, .12, .235), .135, vec3(.25, .12, .02));
}

//@ fish_cheqiyu 84 14 -14
/** A little sailfish. */
void model(vec3 p) {
  D = body(p, 1.1, float[7](.05, .08, .18, .26, .28, .21, .02),
      float[7](-.05, -.07, -.16, -.24, -.25, -.18, -.04), float[7](.03, .05, .12, .17, .19, .16, .02));
  C = mix(vec3(1., .95, .55), vec3(.10, .62, .30), smoothstep(-.1, .1, p.y));
  C = mix(C, vec3(1., .80, .05), smoothstep(.05, .02, abs(p.y - .01)));
  M = WET;
  vec3 blue = vec3(.12, .30, .95);
  tailFin(p, vec3(-1.0, 0, 0), .52, 42., .5, vec3(1., .80, .05), vec3(1., .55, .0), SKIN);
  vec3 q = p - vec3(.02, .16, 0);
  float spots = smoothstep(.55, .65, noise(p.xy * 16.));
  grow(sail(q, .46, .50, .45, .05), .05, mix(blue, vec3(.5, .9, 1.), spots * .8), SKIN);
  grow(sail(vec3(p.x + .35, -p.y - .15, p.z), .2, .2, .6, .04), .05, blue, SKIN);
  sideFin(p, vec3(.4, -.08, .15), .32, 24., 30., 25., vec3(1., .80, .05), SKIN);
  smile(p, vec3(1.07, -.04, 0), vec3(.88, -.07, .12), .012);
  eye(p, vec3(.76, .05, .145), .09, vec3(.6, .3, .0));
}

//@ fish_hudieyu 80 14 -14
/** A butterflyfish. */
void model(vec3 p) {
  D = body(p, .85, float[7](.10, .20, .58, .78, .72, .40, .08),
      float[7](-.10, -.20, -.56, -.74, -.66, -.36, -.06), float[7](.04, .07, .13, .17, .18, .15, .04));
  D = join(D, stick(p, vec3(.6, .0, 0), vec3(1.02, .0, 0), .11, .045), .2);
  C = mix(vec3(1., .98, .9), vec3(1., .72, .02), smoothstep(.5, -.3, p.x + .2 * p.y));
  float ch = smoothstep(.03, .0, abs(fract((p.x * .8 + abs(p.y) * 1.1) * 5.) - .5) - .10) *
             smoothstep(.35, .1, p.x) * smoothstep(-.65, -.4, p.x);
  C = mix(C, vec3(.95, .42, .0), ch * .75);
  C = mix(C, BLACK, smoothstep(.10, .085, abs(p.x - .47 + .06 * p.y * p.y)));
  C = mix(C, BLACK, smoothstep(.15, .13, length(p.xy - vec2(-.42, .34))));
  C = mix(C, vec3(.3, .8, 1.), smoothstep(.06, .04, length(p.xy - vec2(-.42, .34))));
  M = SKIN;
  vec3 y = vec3(1., .70, .02);
  grow(sail(p - vec3(-.15, .58, 0), .55, .34, .5, .05), .05, mix(y, BLACK, smoothstep(.86, .89, p.y)), SKIN);
  grow(sail(vec3(p.x + .15, -p.y - .54, p.z), .5, .30, .5, .05), .05,
      mix(y, BLACK, smoothstep(.78, .81, -p.y)), SKIN);
  tailFin(p, vec3(-.78, 0, 0), .42, 42., .05, y, WHITE, SKIN);
  sideFin(p, vec3(.15, -.1, .16), .3, 38., 15., 28., vec3(1., .85, .4), SKIN);
  eye(p, vec3(.47, .12, .155), .125, vec3(.5, .25, .0));
}

//@ fish_fangyu 96 18 -22
/** A boxfish. */
void model(vec3 p) {
  D = brick(p - vec3(.05, 0, 0), vec3(.72, .46, .40), .20);
  D = join(D, egg(p - vec3(.72, -.05, 0), vec3(.26, .24, .24)), .22);
  D = join(D, stick(p, vec3(-.6, 0, 0), vec3(-.98, 0, 0), .20, .09), .2);
  C = mix(vec3(1., .80, .04), vec3(1., .56, .0), smoothstep(.1, -.5, p.y));
  vec3 w = fract(p * 3.4 + .5 * floor(p.yzx * 3.4)) - .5;
  vec2 g = fract(p.xy * 4.2 + vec2(.5 * floor(p.y * 4.2), 0)) - .5;
  float dots = smoothstep(.26, .22, length(g));
  vec2 g2 = fract(p.xz * 4.2) - .5;
  dots = mix(dots, smoothstep(.26, .22, length(g2)), step(.40, p.y));
  C = mix(C, vec3(.10, .08, .22), dots * step(p.x, .62));
  M = SKIN;
  vec3 f = vec3(1., .62, .1);
  tailFin(p, vec3(-.93, 0, 0), .42, 40., .05, f, vec3(.4, .75, 1.), SKIN);
  grow(sail(p - vec3(-.45, .42, 0), .2, .22, .6, .05), .05, f, SKIN);
  grow(sail(vec3(p.x + .45, -p.y - .42, p.z), .18, .18, .6, .05), .05, f, SKIN);
  sideFin(p, vec3(.12, -.08, .41), .27, 46., 10., 35., vec3(.5, .85, 1.), SKIN);
  put(ring(turnY(p - vec3(.97, -.08, 0), 90.), .065, .032), vec3(1., .45, .35), SKIN);
  eye(p, vec3(.52, .14, .395), .14, vec3(.1, .35, .8));
}

//@ fish_hetun 82 14 -20
/** A pufferfish. */
void model(vec3 p) {
  D = ball(p, .78);
  C = mix(vec3(1., .97, .88), vec3(.95, .62, .16), smoothstep(-.12, .12, p.y + .06 * sin(p.x * 7.)));
  C = mix(
      C, vec3(.42, .22, .07), smoothstep(.60, .68, noise(p.xy * 5.5 + p.z * 3.)) * smoothstep(.0, .2, p.y));
  M = SKIN;
  vec3 n = normalize(p);
  float la = asin(n.y), lo = atan(n.z, n.x);
  float rows = 6.;
  float row = floor(la / PI * rows + .5);
  float cnt = max(floor(11. * cos(row * PI / rows) + .5), 1.);
  float col = floor(lo / (2. * PI) * cnt + .5);
  float A = row * PI / rows, B = col * 2. * PI / cnt;
  vec3 s = vec3(cos(A) * cos(B), sin(A), cos(A) * sin(B));
  if (dot(s, normalize(vec3(.8, .05, .35 * sign(s.z)))) < .86)
    grow(stick(p, s * .74, s * 1.0, .075, .008), .06, mix(C, WHITE, .6), SKIN);
  vec3 f = vec3(1., .55, .12);
  tailFin(p, vec3(-.76, .02, 0), .42, 40., .05, f, f * .7, SKIN);
  grow(sail(p - vec3(-.35, .62, 0), .2, .24, .6, .05), .05, f, SKIN);
  sideFin(p, vec3(.1, -.05, .76), .28, 46., 10., 30., f, SKIN);
  put(egg(p - vec3(.78, -.16, 0), vec3(.07, .07, .13)), vec3(.98, .45, .42), SKIN);
  put(egg(p - vec3(.84, -.16, 0), vec3(.035, .03, .08)), vec3(.3, .03, .06), SKIN);
  eye(p, vec3(.56, .16, .50), .19, vec3(.05, .45, .40));
}

//@ fish_wuzei 148 16 -14
/** A squid, which swims backwards. */
void model(vec3 p) {
  vec3 a = vec3(.88, .20, .72), b = vec3(1., .62, .85);
  D = body(p - vec3(.35, 0, 0), .95, float[7](.18, .24, .27, .26, .20, .11, .01),
      float[7](-.18, -.24, -.27, -.26, -.20, -.11, -.01), float[7](.18, .23, .26, .25, .19, .10, .01));
  C = mix(b, a, smoothstep(-.2, .15, p.y));
  C = mix(C, vec3(.55, .08, .6), smoothstep(.62, .7, noise(p.xy * 13.)) * smoothstep(-.05, .1, p.y));
  M = WET;
  vec3 q = p - vec3(.82, 0, 0);
  float w = length(vec2(q.x / .50, q.y / .44));
  float tri = max((w - 1.) * .3, abs(q.z) - .05);
  grow(tri, .08, mix(a, b, .35), WET);
  grow(egg(p - vec3(-.60, 0, 0), vec3(.30, .22, .23)), .08, b, WET);
  for (float i = 0.; i < 8.; i++) {
    float t = i / 7. - .5;
    vec3 o = p - vec3(-.78, t * .26, .13 * cos(i * 2.4));
    float x = clamp(-o.x, 0., .75 + .45 * step(abs(t), .1));
    o.y -= t * x * .45 + .05 * sin(x * 8. + i * 1.3);
    o.z -= .06 * cos(x * 6. + i * 2.);
    o.x += x;
    float club = .05 * smoothstep(.95, 1.15, x);
    grow((length(o) - mix(.068, .018, x / 1.2) - club) * .8, .03, mix(b, a, x), WET);
  }
  eye(p, vec3(-.52, .06, .20), .115, vec3(.9, .75, .1));
}

//@ fish_dinianyu 134 16 -16
/** A catfish. */
void model(vec3 p) {
  Skin s = Skin(vec3(.38, .36, .20), vec3(.98, .88, .62), vec3(.58, .42, .20), WET, vec3(.9, .6, .1));
  D = body(p, 1.2, float[7](.05, .08, .14, .22, .27, .25, .06),
      float[7](-.05, -.08, -.14, -.22, -.26, -.24, -.10), float[7](.03, .05, .11, .20, .28, .29, .10));
  C = twoTone(p, s, -.07, .06);
  C = mix(C, vec3(.20, .18, .10), smoothstep(.55, .68, noise(p.xy * 8.)) * smoothstep(-.05, .1, p.y) * .8);
  M = WET;
  tailFin(p, vec3(-1.08, 0, 0), .42, 44., .15, s.fins, s.fins * .6, SKIN);
  grow(sail(p - vec3(.15, .2, 0), .15, .30, .5, .05), .05, s.fins, SKIN);
  grow(sail(vec3(p.x + .45, -p.y - .12, p.z), .46, .18, .4, .04), .05, s.fins, SKIN);
  sideFin(p, vec3(.45, -.14, .24), .34, 30., 30., 35., s.fins, SKIN);
  vec3 b = bothSides(p);
  vec3 w = vec3(.72, .6, .32);
  grow(stick(b, vec3(1.08, .02, .17), vec3(1.28, .26, .36), .032, .02), .03, w, WET);
  grow(stick(b, vec3(1.28, .26, .36), vec3(1.20, .52, .5), .02, .007), .01, w, WET);
  grow(stick(b, vec3(1.05, -.14, .14), vec3(1.22, -.32, .30), .028, .016), .03, w, WET);
  grow(stick(b, vec3(1.22, -.32, .30), vec3(1.10, -.46, .42), .016, .006), .01, w, WET);
  smile(p, vec3(1.22, -.05, 0), vec3(.96, -.08, .26), .02);
  eye(p, vec3(.86, .13, .235), .072, s.iris);
}

//@ fish_shuimu 82 8 -10
/** A jellyfish. */
void model(vec3 p) { jelly(p, vec3(.62, .35, 1.), vec3(1., .50, .90), vec3(.45, .65, 1.), GLASS); }

//@ fish_jianyu 154 14 -12
/** A swordfish. */
void model(vec3 p) {
  sword(p, Skin(vec3(.10, .28, .72), vec3(.90, .96, 1.), vec3(.08, .20, .55), WET, vec3(.9, .7, .1)));
}

//@ fish_beikeyu 128 10 -14
/** A nautilus. */
void model(vec3 p) {
  nautilus(p, Skin(vec3(1., .55, .45), vec3(1., .95, .85), vec3(1., .72, .55), WET, vec3(.1, .4, .5)),
      vec3(.90, .30, .12));
}

//@ fish_bianyu 150 14 -14
/** A sea bream. */
void model(vec3 p) {
  bream(p, Skin(vec3(.95, .16, .22), vec3(1., .86, .84), vec3(1., .40, .30), SKIN, vec3(.8, .55, .05)), 0.);
}

//@ fish_denglongyu 162 14 -18
/** An anglerfish. */
void model(vec3 p) {
  D = body(p, .95, float[7](.08, .16, .40, .60, .64, .50, .14),
      float[7](-.08, -.16, -.36, -.54, -.62, -.56, -.30), float[7](.05, .10, .28, .44, .50, .44, .20));
  C = mix(vec3(.45, .26, .62), vec3(.20, .10, .36), smoothstep(-.3, .3, p.y));
  C = mix(C, vec3(.65, .35, .85), smoothstep(.62, .7, noise(p.xy * 7.)) * .6);
  M = SKIN;
  vec3 b = bothSides(p);
  vec3 m0 = p - vec3(.82, -.16, 0);
  float gap = egg(m0, vec3(.46, .25, .42));
  if (gap < .03) {
    C = mix(vec3(.55, .04, .16), C, smoothstep(.0, .03, gap));
    M = MATT;
  }
  D = carve(D, gap, .05);
  for (float i = 0.; i < 5.; i++) {
    float t = i / 4.;
    vec3 u = vec3(.93 - .36 * t * t, .075 - .03 * t, .06 + .34 * t),
         l = vec3(.92 - .33 * t * t, -.40 + .03 * t, .06 + .36 * t);
    put(stick(b, u, u + vec3(.03, -.17, 0), .042, .004), vec3(1., .98, .85), WET);
    put(stick(b, l, l + vec3(.03, .16 - .05 * mod(i, 2.), 0), .042, .004), vec3(1., .98, .85), WET);
  }
  vec3 f = vec3(.55, .28, .75);
  tailFin(p, vec3(-.86, 0, 0), .46, 48., .1, f, vec3(.3, .85, 1.), SKIN);
  grow(sail(p - vec3(-.30, .50, 0), .34, .26, .6, .06), .05, f, SKIN);
  sideFin(p, vec3(.0, -.15, .46), .36, 42., 15., 32., f, SKIN);
  vec3 a0 = vec3(.40, .55, 0), a1 = vec3(.62, .98, 0), a2 = vec3(1.0, 1.0, 0), a3 = vec3(1.20, .72, 0);
  grow(stick(p, a0, a1, .05, .035), .08, vec3(.4, .22, .58), SKIN);
  grow(stick(p, a1, a2, .035, .028), .06, vec3(.4, .22, .58), SKIN);
  grow(stick(p, a2, a3, .028, .022), .05, vec3(.4, .22, .58), SKIN);
  put(ball(p - a3 + vec3(0, .07, 0), .145), vec3(1., .95, .35), LIGHT);
  eye(p, vec3(.55, .28, .405), .13, vec3(.2, .9, .6));
}

//@ fish_haigui 174 42 -10
/** A turtle. */
void model(vec3 p) {
  turtle(p, vec3(.16, .50, .22), vec3(.45, .78, .25), vec3(.85, .80, .40), vec3(.40, .80, .45), SKIN,
      vec3(.2, .1, .02));
}

//@ fish_moguiyu 220 36 -8
/** A manta ray. */
void model(vec3 p) {
  manta(p, vec3(.05, .12, .34), vec3(.9, .95, 1.), vec3(.35, .80, 1.), WET, vec3(.9, .6, .1));
}

//@ fish_shayu 218 16 -16
/** A shark. */
void model(vec3 p) {
  shark(p, Skin(vec3(.14, .30, .50), vec3(.95, .98, 1.), vec3(.11, .25, .44), WET, vec3(.1, .3, .5)), 1.);
}

//@ fish_daheisha 262 16 -16
/** A black shark with scars. */
void model(vec3 p) {
  shark(p, Skin(vec3(.075, .08, .13), vec3(.62, .66, .76), vec3(.055, .06, .10), WET, vec3(1., .08, .02)),
      1.12);
  for (float i = 0.; i < 5.; i++) {
    vec3 b = vec3(.42 - .22 * i - .0, .27 - .018 * i * i, 0);
    if (i != 1.) grow(stick(p, b, b + vec3(-.07, .13, 0), .045, .004), .03, vec3(.75, .12, .10), WET);
  }
  vec3 s = bothSides(p);
  float scar = min(stick(s, vec3(.22, .16, .20), vec3(.02, .02, .23), .012, .012),
      stick(s, vec3(.12, .17, .20), vec3(.14, .02, .24), .01, .01));
  if (scar < .02) C = mix(vec3(.8, .35, .35), C, smoothstep(.005, .02, scar));
}

//@ fish_xiabing 250 8 -50
/** A shrimp in armour. */
void model(vec3 p) {
  vec3 r = vec3(.95, .14, .04), l = vec3(1., .50, .28), g = vec3(1., .55, .06);
  D = 1e3;
  for (float i = 0.; i < 8.; i++) {
    float t = i / 7.;
    float a = mix(1.25, -1.75, t);
    vec3 c = vec3(-.10 - .52 * cos(a) + .1, .02 + .60 * sin(a) * 1.05, 0);
    float rad = mix(.38, .16, t);
    float d = egg(turnZ(p - c, -t * 40.), vec3(rad * 1.02, rad * .92, rad * .95));
    if (i < 1.) {
      D = d;
      C = r;
      M = WET;
    } else {
      float k = .03;
      C = d < D ? mix(r, l, .35 * mod(i, 2.)) : C;
      D = join(D, d, k);
    }
  }
  vec3 tl = p - vec3(.10, -.78, 0);
  for (float i = -1.; i < 2.; i++)
    grow(egg(turnY(turnZ(tl, -20.), i * 42.) - vec3(.24, 0, 0), vec3(.28, .05, .12)), .04, r, WET);
  vec3 b = bothSides(p);
  for (float i = 0.; i < 4.; i++)
    put(stick(b, vec3(-.05 - .08 * i, .12 - .22 * i, .22), vec3(.24 - .08 * i, .0 - .22 * i, .30), .05, .02),
        l, WET);
  vec3 h = p - vec3(.22, .66, 0);
  grow(egg(h, vec3(.42, .34, .34)), .1, r, WET);
  grow(egg(h - vec3(.26, -.10, 0), vec3(.24, .17, .24)), .08, l, WET);
  vec3 q = h - vec3(-.02, .12, 0);
  float dome = max(egg(q, vec3(.46, .42, .40)), -q.y);
  put(dome, g, METAL);
  put(ring(q.xzy * vec3(1, 1.12, 1), .44, .065), vec3(1., .42, .04), METAL);
  put(stick(q, vec3(0, .38, 0), vec3(0, .52, 0), .07, .05), g, METAL);
  for (float i = 0.; i < 4.; i++)
    put(stick(q, vec3(0, .52, 0), vec3(-.25 - .09 * i, .80 - .17 * i, 0), .07, .035), vec3(.85, .03, .10),
        SKIN);
  vec3 e = bothSides(h);
  put(stick(e, vec3(.30, .02, .10), vec3(1.0, .50, .42), .028, .010), r, WET);
  put(stick(e, vec3(1.0, .50, .42), vec3(.95, 1.05, .6), .012, .004), r, WET);
  stare(bothSides(p), vec3(.50, .66, .18), .125, vec3(.1, .1, .12), vec3(.9, 0, .45));
  put(stick(e, vec3(.40, .13, .08), vec3(.30, .17, .30), .035, .03), vec3(.35, .02, .02), SKIN);
  grow(stick(p, vec3(.05, .25, .30), vec3(.55, .05, .55), .10, .09), .05, r, WET);
  put(stick(p, vec3(.46, -.95, -.62), vec3(.46, 1.16, -.70), .040, .040), vec3(.42, .20, .07), MATT);
  vec3 s = turnY(p - vec3(.46, 1.36, -.71), 50.);
  put(max(abs(s.x) * 1.0 + abs(s.y) * .42 - .13, abs(s.z) - .03) * .75, vec3(.80, .90, 1.), METAL);
  put(ball(s + vec3(0, .24, 0), .07), g, METAL);
  grow(stick(p, vec3(.10, .22, -.30), vec3(.44, .02, -.58), .10, .14), .05, r, WET);
  vec3 sh = turnY(p - vec3(.74, .02, .62), 62.);
  put(egg(sh, vec3(.34, .36, .09)), r * .75, WET);
  put(ring(sh, .345, .05), g, METAL);
  put(ball(sh - vec3(0, 0, .07), .10), g, METAL);
}

//@ fish_haidaochuan 374 12 -20
/** A pirate ship. */
void model(vec3 p) {
  vec3 wood = vec3(.40, .17, .05), dark = vec3(.20, .08, .03), g = vec3(1., .52, .05);
  float x = p.x;
  float sheer = .10 * x * x * 1.1 + .05 * x;
  vec3 q = p - vec3(0, -.62 + sheer, 0);
  float w = .44 * sqrt(clamp(1. - pow(abs(x * .80 + .05), 3.2), 0., 1.)) + .01;
  float keel = w * (1. - pow(clamp(-q.y / .55, 0., 1.), 2.4));
  float hull = max(max(abs(p.z) - keel - .03, q.y - .12) * .55, -q.y - .55);
  hull = max(hull, abs(x) - 1.22);
  D = hull;
  float pl = abs(fract(q.y * 8.) - .5);
  C = mix(wood, wood * 1.5, step(.0, q.y - .02) * .5 + .15 * noise(vec2(x * 14., q.y * 40.)));
  C *= 1. - .5 * smoothstep(.44, .49, pl);
  M = MATT;
  put(length(vec2(abs(abs(p.z) - keel - .02), q.y - .10)) - .045, g, METAL);
  if (abs(x) > 1.2) D = max(D, abs(x) - 1.22);
  put(brick(p - vec3(-.92, -.22, 0), vec3(.30, .30, .34), .04), wood * 1.2, MATT);
  put(brick(p - vec3(-.92, .07, 0), vec3(.34, .035, .38), .02), g, METAL);
  vec3 wd = p - vec3(-.92, -.20, .33);
  for (float i = -1.; i < 2.; i++)
    put(brick(wd - vec3(i * .18, 0, 0), vec3(.06, .09, .03), .01), vec3(1., .75, .25), LIGHT);
  for (float i = 0.; i < 4.; i++) {
    vec3 c = p - vec3(-.42 + .32 * i, -.72 + .03 * i * i, .0);
    put(can(turnX(bothSides(c) - vec3(0, 0, .48), 90.), .075, .13, .02), vec3(.10, .10, .13), METAL);
  }
  put(stick(p, vec3(1.05, -.42, 0), vec3(1.62, -.10, 0), .05, .025), wood, MATT);
  put(stick(p, vec3(.42, -.4, 0), vec3(.42, 1.25, 0), .05, .035), dark * 1.4, MATT);
  put(stick(p, vec3(-.38, -.4, 0), vec3(-.38, 1.42, 0), .055, .04), dark * 1.4, MATT);
  for (float i = 0.; i < 4.; i++) {
    float m = mod(i, 2.), t = i < 2. ? 0. : 1.;
    vec3 s = p - vec3(mix(.42, -.38, m), mix(.22, .86, t) + m * .10, 0);
    float W = mix(.52, .36, t) * (1. + .1 * m), H = mix(.32, .24, t);
    float belly = .24 * (1. - pow(abs(s.z) / W, 2.) * .3) * (1. - pow(s.y / H, 2.));
    float d = max(max(abs(s.x - .05 - belly) - .022, abs(s.z) - W + .06 * s.y),
        abs(s.y) - H + .05 * cos(s.z * 14.) * step(s.y, 0.) * step(t, .5));
    vec3 c = mix(vec3(.62, .03, .05), vec3(.36, .01, .04), smoothstep(.44, .5, abs(fract(s.z * 4.) - .5)));
    if (i < .5) {
      vec2 k = vec2(s.z, s.y - .04) * 3.6;
      float sk = min(length(k) - .50, max(abs(k.x) - .28, abs(k.y + .50) - .22));
      c = mix(vec3(1., .97, .9), c, smoothstep(-.02, .03, sk));
      c = mix(BLACK, c, smoothstep(.13, .16, length(vec2(abs(k.x) - .20, k.y + .05))));
    }
    put(d * .55, c, MATT);
    put(stick(s, vec3(.03, H, -W), vec3(.03, H, W), .03, .03), dark * 1.5, MATT);
  }
  vec3 f = p - vec3(-.38, 1.50, 0);
  put(max(max(abs(f.z - .03 * sin(f.x * 12.)) - .015, abs(f.x + .22) - .22), abs(f.y) - .11), BLACK, MATT);
  put(ball(p - vec3(-1.18, .28, 0), .10), vec3(1., .7, .2), LIGHT);
  put(ball(p - vec3(1.64, -.07, 0), .07), g, METAL);
}

//@ fish_qilinjushou 384 12 -28
/** A beast with scales and a mane of fire. */
void model(vec3 p) {
  vec3 t = vec3(.03, .48, .42), l = vec3(1., .85, .5), g = vec3(1., .52, .05);
  D = egg(p - vec3(-.20, .0, 0), vec3(.78, .42, .38));
  C = mix(l, t, smoothstep(-.25, -.05, p.y));
  M = WET;
  scales(p, .10, .4);
  vec3 b = bothSides(p);
  for (float i = 0.; i < 2.; i++) {
    float f = i < .5 ? 1. : -1.;
    vec3 hip = vec3(-.20 + f * .48, -.15, .24), kn = hip + vec3(.10 * f + .08, -.34, .08),
         ft = kn + vec3(-.06, -.36, .0);
    grow(stick(b, hip, kn, .20, .13), .10, t, WET);
    grow(stick(b, kn, ft, .12, .09), .06, t, WET);
    grow(egg(b - ft - vec3(.07, -.04, 0), vec3(.17, .09, .13)), .05, g, METAL);
    flame(b, ft + vec3(-.05, .10, .02), ft + vec3(-.34, .30, .06), .09);
  }
  grow(stick(p, vec3(.35, .15, 0), vec3(.72, .55, 0), .30, .25), .15, t, WET);
  vec3 h = p - vec3(.90, .66, 0);
  grow(egg(h, vec3(.36, .31, .31)), .1, t, WET);
  grow(egg(h - vec3(.30, -.08, 0), vec3(.26, .20, .25)), .08, mix(t, l, .45), WET);
  grow(ball(bothSides(h) - vec3(.50, .02, .09), .075), .04, t * 1.3, WET);
  float jaw = stick(bothSides(h), vec3(.56, -.16, 0), vec3(.16, -.16, .25), .03, .045);
  if (jaw < .03) C = vec3(.55, .03, .08);
  D = carve(D, jaw, .03);
  for (float i = 0.; i < 3.; i++) {
    vec3 u = mix(vec3(.49, -.11, .12), vec3(.28, -.09, .22), i / 2.);
    put(stick(bothSides(h), u, u - vec3(0, .10, 0), .032, .003), WHITE, WET);
  }
  vec3 e = bothSides(h);
  grow(stick(p, vec3(.98, .92, 0), vec3(1.02, 1.42, 0), .085, .012), .05, g, METAL);
  grow(stick(e, vec3(-.08, .24, .14), vec3(-.36, .58, .24), .06, .03), .04, g, METAL);
  grow(stick(e, vec3(-.36, .58, .24), vec3(-.34, .84, .28), .035, .006), .04, g, METAL);
  grow(stick(e, vec3(-.25, .45, .2), vec3(-.56, .52, .3), .035, .006), .04, g, METAL);
  grow(egg(turnZ(e - vec3(-.18, .10, .32), 30.), vec3(.18, .07, .06)), .04, t, WET);
  for (float i = 0.; i < 6.; i++) {
    float k = i / 5.;
    vec3 o = mix(vec3(.74, .92, 0), vec3(.0, .34, 0), k);
    flame(b, o + vec3(0, 0, .08), o + vec3(-.42 - .06 * sin(i * 3.), .26 + .08 * cos(i * 2.), .12), .15);
  }
  for (float i = 0.; i < 3.; i++)
    flame(b, vec3(.72 - .12 * i, .48 - .22 * i, .24), vec3(.38 - .1 * i, .34 - .25 * i, .44), .12);
  flame(p, vec3(-.92, .10, 0), vec3(-1.45, .62, 0), .19);
  flame(p, vec3(-.94, .05, .05), vec3(-1.62, .22, .1), .16);
  flame(p, vec3(-.92, .0, 0), vec3(-1.40, -.16, 0), .13);
  eye(h, vec3(.14, .11, .265), .10, vec3(1., .35, .02));
  put(stick(e, vec3(.27, .20, .21), vec3(.02, .25, .28), .035, .03), g, METAL);
  flame(h, vec3(.30, -.25, 0), vec3(.18, -.58, 0), .08);
}

//@ fish_yuangujulong 438 12 -26
/** A dragon with wings. */
void model(vec3 p) {
  vec3 a = vec3(.16, .36, .07), l = vec3(.95, .78, .35), r = vec3(.80, .10, .04);
  D = egg(turnZ(p - vec3(-.15, -.12, 0), -18.), vec3(.72, .50, .45));
  C = mix(l, a, smoothstep(-.32, -.08, p.y - .35 * p.x));
  M = SKIN;
  grow(stick(p, vec3(.30, .10, 0), vec3(.66, .58, 0), .31, .23), .15, a, SKIN);
  vec3 h = p - vec3(.88, .74, 0);
  grow(egg(h, vec3(.38, .30, .31)), .1, a, SKIN);
  grow(egg(h - vec3(.36, -.04, 0), vec3(.30, .18, .24)), .08, a * 1.15, SKIN);
  grow(egg(h - vec3(.28, -.27, 0), vec3(.32, .09, .21)), .04, l, SKIN);
  vec3 e = bothSides(h);
  grow(ball(e - vec3(.58, .08, .10), .06), .03, a, SKIN);
  vec3 mo = h - vec3(.36, -.185, 0);
  float gap = egg(mo, vec3(.36, .06, .30));
  if (gap < .03) C = vec3(.6, .04, .06);
  D = carve(D, gap, .02);
  for (float i = 0.; i < 5.; i++) {
    float k = i / 4.;
    vec3 u = vec3(.62 - .42 * k, -.13, .08 + .15 * sqrt(k));
    put(stick(e, u, u - vec3(0, .10, 0), .030, .003), vec3(1., .97, .85), WET);
  }
  grow(stick(e, vec3(-.12, .22, .16), vec3(-.50, .40, .26), .08, .05), .05, l, WET);
  grow(stick(e, vec3(-.50, .40, .26), vec3(-.68, .66, .28), .05, .008), .05, l, WET);
  grow(stick(p, vec3(1.20, .92, 0), vec3(1.30, 1.14, 0), .055, .006), .04, l, WET);
  grow(stick(p, vec3(-.62, -.28, 0), vec3(-1.12, -.42, 0), .30, .16), .15, a, SKIN);
  grow(stick(p, vec3(-1.12, -.42, 0), vec3(-1.58, -.14, 0), .16, .06), .12, a, SKIN);
  vec3 tp = p - vec3(-1.62, -.08, 0);
  put(stick(tp, vec3(0), vec3(-.12, .24, 0), .10, .006), r, WET);
  put(stick(tp, vec3(0), vec3(-.26, .02, 0), .09, .006), r, WET);
  for (float i = 0.; i < 9.; i++) {
    float k = i / 8.;
    vec3 o = k < .35 ? mix(vec3(.62, .80, 0), vec3(.22, .34, 0), k / .35)
                     : mix(vec3(.10, .30, 0), vec3(-1.25, -.28, 0), (k - .35) / .65);
    float s = .11 + .08 * sin(k * 3.1);
    grow(stick(p, o, o + vec3(-.12, .10 + s * 1.4, 0), s, .006), .03, r, WET);
  }
  vec3 b = bothSides(p);
  vec3 hip = vec3(-.45, -.35, .32);
  grow(stick(b, hip, hip + vec3(.18, -.34, .06), .25, .15), .1, a, SKIN);
  grow(egg(b - hip - vec3(.26, -.44, .06), vec3(.22, .10, .16)), .06, a, SKIN);
  for (float i = -1.; i < 2.; i++)
    put(stick(b, hip + vec3(.42, -.46, .06 + i * .09), hip + vec3(.55, -.50, .06 + i * .11), .045, .006), l,
        WET);
  grow(stick(b, vec3(.25, -.10, .36), vec3(.50, -.34, .48), .13, .09), .08, a, SKIN);
  for (float i = -1.; i < 2.; i++)
    put(stick(b, vec3(.50, -.34, .48 + i * .05), vec3(.64, -.38, .48 + i * .09), .045, .006), l, WET);
  vec3 w = b - vec3(-.12, .30, .30);
  vec3 q = turnX(w, -62.);
  grow(stick(w, vec3(0), vec3(-.30, .62, .42), .06, .04), .04, a, SKIN);
  for (float i = 0.; i < 3.; i++)
    grow(stick(w, vec3(-.30, .62, .42), vec3(-.95 + .16 * i, .62 - .36 * i, .62 - .1 * i), .035, .012), .03,
        a, SKIN);
  vec3 m0 = vec3(0), m1 = vec3(-.30, .62, .42), m2 = vec3(-.95, .62, .62), m3 = vec3(-.79, .26, .52),
       m4 = vec3(-.63, -.10, .42);
  vec3 fl = mix(vec3(.85, .12, .03), vec3(1., .55, .12), smoothstep(.2, 1., length(w - m1)));
  put(sheet(w, m1, m2, m3, .02), fl, SKIN);
  put(sheet(w, m1, m3, m4, .02), fl, SKIN);
  put(sheet(w, m0, m1, m4, .02), fl, SKIN);
  eye(h, vec3(.16, .10, .265), .092, vec3(1., .75, .0));
  put(stick(e, vec3(.30, .19, .21), vec3(.02, .21, .29), .04, .035), a * .5, SKIN);
}

//@ fish_shenhaijulong 504 12 -24
/** A dragon of the deep, with a lantern. */
void model(vec3 p) {
  vec3 a = vec3(.10, .06, .40), l = vec3(.20, .85, .95), f = vec3(.55, .10, .85);
  float x = clamp(p.x, -1.55, .70);
  float wave = -.10 + .34 * sin(x * 2.7 + 2.2) * smoothstep(.95, -.2, x) + .35 * smoothstep(.0, .7, x);
  float z = .18 * cos(x * 2.7 + 2.2);
  float r = mix(.06, .34, smoothstep(-1.65, -.2, x));
  vec3 c = vec3(p.x - x, p.y - wave, p.z - z);
  D = (length(c) - r) * .66;
  float under = smoothstep(.02, -.10, c.y + .08);
  C = mix(a, l, under * .85);
  C *= 1. - .4 * smoothstep(.3, .5, abs(fract(p.x * 5.) - .5)) * under;
  M = WET;
  if (under < .4) scales(p, .11, .45);
  float spots = length(vec2(fract(p.x * 3.2) - .5, (c.y - .06) * 3.2));
  if (spots < .17) {
    C = vec3(.25, 1., .95);
    M = LIGHT;
  }
  float rd = abs(fract(p.x * 3.4) - .5) * 2.;
  vec3 s = c - vec3(0, r * .9, 0);
  grow(max(max(abs(s.z) - .03, s.y - .30 * rd * smoothstep(-1.6, -.6, x)), -s.y - .06) * .45 +
           max(abs(c.x) * 2., 0.),
      .03, mix(f, l, smoothstep(.0, .25, s.y)), WET);
  vec3 h = p - vec3(1.0, .34, -.06);
  grow(egg(h, vec3(.46, .36, .37)), .14, a, WET);
  grow(egg(turnZ(h - vec3(.38, .06, 0), 10.), vec3(.36, .17, .29)), .08, a * 1.2, WET);
  grow(egg(turnZ(h - vec3(.28, -.33, 0), -22.), vec3(.40, .11, .27)), .06, mix(a, l, .5), WET);
  vec3 g0 = turnZ(h - vec3(.42, -.13, 0), -6.);
  float gap = egg(g0, vec3(.42, .13, .34));
  if (gap < .03) C = vec3(.75, .03, .22);
  D = carve(D, gap, .03);
  vec3 e = bothSides(h);
  for (float i = 0.; i < 5.; i++) {
    float k = i / 4.;
    vec3 u = vec3(.70 - .44 * k, -.03 - .03 * k, .08 + .20 * sqrt(k)),
         d = vec3(.60 - .36 * k, -.34 + .08 * k, .08 + .16 * sqrt(k));
    put(stick(e, u, u - vec3(.02, .15 - .03 * mod(i, 2.), 0), .036, .003), WHITE, WET);
    put(stick(e, d, d + vec3(.02, .12, 0), .030, .003), WHITE, WET);
  }
  for (float i = 0.; i < 4.; i++) {
    float k = i / 3.;
    vec3 o = vec3(-.14, .24 - .42 * k, .28), t = vec3(-.62 - .12 * sin(k * 3.), .52 - .95 * k, .60);
    grow(stick(e, o, t, .07, .012), .04, mix(f, l, .3 * k), WET);
  }
  vec3 w = e - vec3(-.30, .0, .42);
  float ray = atan(w.y, w.x * 1.25), far = length(w.xy * vec2(1.25, 1));
  put(max(abs(dot(w, normalize(vec3(.55, 0, .8)))) - .02 - .012 * cos(ray * 22.), far - .40 - .05 * cos(ray * 11.)) * .6,
      mix(f, l, smoothstep(.22, .46, far)) * (.8 + .3 * cos(ray * 22.)), WET);
  grow(stick(e, vec3(.05, .30, .14), vec3(-.22, .66, .26), .07, .04), .05, l, LIGHT);
  grow(stick(e, vec3(-.22, .66, .26), vec3(-.12, .92, .30), .04, .006), .04, l, LIGHT);
  vec3 an = vec3(.42, .24, 0);
  grow(stick(h, an, vec3(.62, .62, 0), .035, .025), .04, a, WET);
  grow(stick(h, vec3(.62, .62, 0), vec3(.92, .56, 0), .025, .02), .04, a, WET);
  put(ball(h - vec3(.95, .52, 0), .10), vec3(.5, 1., .9), LIGHT);
  vec3 b = bothSides(p - vec3(.25, .05, .05));
  vec3 q = turnZ(turnY(b - vec3(0, -.08, .26), 40.), 215.);
  grow(fin(q, .75, 28., .07, .1, 0.), .06, mix(f, l, smoothstep(.3, .8, length(q.xy))), WET);
  vec3 tl = turnZ(p - vec3(-1.50, -.40, -.07), 165.);
  grow(fin(tl, .55, 44., .06, .35, 0.), .06, mix(f, l, smoothstep(.2, .6, length(tl.xy))), WET);
  eye(h, vec3(.16, .16, .315), .105, vec3(.2, 1., .6));
  put(stick(e, vec3(.31, .27, .25), vec3(.0, .28, .34), .04, .035), a * .5, WET);
}

//@ fish_baoxiang 254 20 -24
/** An open treasure chest. */
void model(vec3 p) {
  vec3 w = vec3(.46, .18, .05), g = vec3(1., .52, .05);
  vec3 q = p - vec3(0, -.32, 0);
  D = brick(q, vec3(.92, .42, .58), .06);
  float pl = abs(fract(q.y * 3.6 + .5) - .5);
  C = w * (.85 + .5 * noise(vec2(q.x * 5., q.y * 40.)));
  C *= 1. - .5 * smoothstep(.45, .49, pl);
  M = MATT;
  D = max(D, -brick(q - vec3(0, .20, 0), vec3(.84, .42, .50), .02));
  for (float i = -1.; i < 2.; i++) {
    put(brick(q - vec3(i * .72, 0, 0), vec3(.10, .445, .605), .04), g, METAL);
  }
  put(brick(q - vec3(0, .40, .585), vec3(.94, .06, .04), .03), g, METAL);
  put(brick(q - vec3(0, -.40, 0), vec3(.95, .06, .61), .03), g, METAL);
  put(brick(bothSides(q.zyx).zyx - vec3(.93, .40, 0), vec3(.04, .06, .6), .03), g, METAL);
  vec3 l = turnX(q - vec3(0, .44, -.56), -62.) - vec3(0, 0, .58);
  float lid = max(length(vec2(l.y, l.z * .80)) - .46, -l.y);
  lid = max(lid, abs(l.x) - .92);
  float ins = max(length(vec2(l.y + .02, l.z * .80)) - .39, abs(l.x) - .84);
  lid = max(lid, -ins);
  vec3 lc = w * (.85 + .5 * noise(vec2(l.x * 5., l.z * 30.)));
  float band = min(abs(l.x), abs(abs(l.x) - .72));
  if (band < .10) put(lid - .025, g, METAL);
  put(lid, lc, MATT);
  vec3 c = q - vec3(0, .34, 0);
  float heap = egg(c, vec3(.84, .36, .52));
  put(heap + .03, vec3(1., .48, .04), METAL);
  for (float i = 0.; i < 26.; i++) {
    float a = i * 2.399, r = sqrt((i + .5) / 26.);
    vec3 o = vec3(cos(a) * r * .76, .34 * sqrt(max(1. - r * r, 0.)) + .03, sin(a) * r * .47);
    vec3 d = turnZ(turnX(c - o, 34. * sin(i * 1.7) + r * 40. * sin(a)), 40. * cos(i * 2.3));
    float k = max(length(d.xz) - .145, abs(d.y) - .028);
    put(k - .01,
        mix(vec3(1., .72, .14), vec3(1., .48, .04),
            smoothstep(.09, .11, length(d.xz)) * step(length(d.xz), .125)),
        METAL);
  }
  put(egg(c - vec3(-.38, .36, .25), vec3(.14)), vec3(.95, .03, .10), vec4(1, .2, .35, 0));
  put(egg(c - vec3(.42, .34, .22), vec3(.15, .12, .15)), vec3(.05, .35, 1.), vec4(1, .2, .35, 0));
  put(egg(c - vec3(.06, .46, .20), vec3(.13)), vec3(.05, .85, .30), vec4(1, .2, .35, 0));
  put(ball(c - vec3(-.10, .34, .42), .09), vec3(1., .97, .95), WET);
  put(ball(c - vec3(.20, .30, .44), .08), vec3(1., .97, .95), WET);
  put(brick(q - vec3(0, .22, .63), vec3(.17, .20, .05), .05), vec3(1., .62, .10), METAL);
  put(ball(q - vec3(0, .25, .69), .055), BLACK, WET);
  put(stick(q, vec3(0, .25, .69), vec3(0, .13, .69), .03, .045), BLACK, WET);
}

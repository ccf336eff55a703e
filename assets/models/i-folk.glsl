//@ fish_nezha 244 6 -56
/** A boy on wheels of fire. */
void model(vec3 p) {
  vec3 sk = vec3(1., .68, .48), r = vec3(.92, .04, .06), g = vec3(1., .52, .05), hair = vec3(.05, .035, .06);
  vec3 h = p - vec3(0, .58, 0);
  D = egg(h, vec3(.46, .43, .44));
  C = sk;
  M = SKIN;
  C = mix(C, vec3(1., .40, .35), smoothstep(.14, .03, length(vec3(abs(h.z) - .26, h.y + .12, h.x - .36))));
  vec3 b = bothSides(p), e = bothSides(h);
  float cap = max(
      egg(h + vec3(.05, 0, 0), vec3(.50, .47, .48)), min(h.x - .08, .15 - h.y + .10 * abs(sin(h.z * 9.))));
  put(cap * .8, hair, WET);
  put(ball(e - vec3(-.08, .46, .32), .20), hair, WET);
  put(ring(turnX((e - vec3(-.07, .33, .25)), 0.).xzy, .11, .045), r, SKIN);
  for (float i = 0.; i < 2.; i++)
    put(stick(e, vec3(-.07, .36, .36), vec3(-.35 - .1 * i, .20 - .26 * i, .58), .045, .03), r, SKIN);
  stare(e, vec3(.405, -.01, .165), .115, vec3(.35, .12, .02), vec3(1, 0, .28));
  put(stick(e, vec3(.45, .145, .09), vec3(.40, .185, .25), .022, .018), hair, SKIN);
  put(egg(h - vec3(.44, .15, 0), vec3(.03, .06, .035)), r, SKIN);
  vec3 m = h - vec3(.43, -.17, 0);
  put(max(egg(m, vec3(.05, .055, .09)), m.y), vec3(.7, .04, .08), WET);
  grow(egg(p - vec3(0, -.10, 0), vec3(.25, .34, .27)), .05, r, SKIN);
  vec3 t = p - vec3(0, -.30, 0);
  put(egg(t, vec3(.30, .10, .31)), g, METAL);
  for (float i = 0.; i < 8.; i++) {
    float a = i / 8. * 2. * PI;
    put(egg(turnY(p - vec3(0, -.40, 0), i * 45.) - vec3(.24, 0, 0), vec3(.07, .17, .11)),
        mix(vec3(1., .45, .55), vec3(.95, .10, .25), smoothstep(.1, -.15, p.y + .38)), SKIN);
  }
  grow(stick(b, vec3(.0, .10, .24), vec3(.16, -.04, .50), .09, .08), .04, sk, SKIN);
  grow(ball(b - vec3(.22, -.02, .56), .10), .04, sk, SKIN);
  put(ring(turnY(turnX(b - vec3(.14, -.02, .46), 0.), 35.), .10, .03), g, METAL);
  grow(stick(b, vec3(.0, -.42, .14), vec3(.06, -.80, .22), .115, .10), .03, vec3(1., .97, .93), SKIN);
  grow(egg(b - vec3(.12, -.90, .22), vec3(.17, .09, .11)), .03, r, SKIN);
  vec3 w = b - vec3(.04, -1.14, .24);
  put(ring(w, .19, .055), g, METAL);
  put(ring(w, .10, .03), vec3(1., .3, .05), LIGHT);
  for (float i = 0.; i < 5.; i++) {
    float a = 2.2 + i * .75;
    vec3 o = vec3(cos(a), sin(a), 0) * .21;
    flame(w, o, o * 1.5 + vec3(-.22, .04, 0), .085);
  }
  put(ring(turnX(turnY(p - vec3(0, .02, 0), 20.), 68.), .52, .045), vec3(1., .62, .10), METAL);
  vec3 s0 = vec3(-.30, -.2, .95), dir = normalize(vec3(.62, 1., -.12));
  put(stick(p, vec3(.30, -.80, -.62), vec3(.26, 1.0, -.78), .034, .034), vec3(.60, .03, .05), WET);
  vec3 q = turnY(p - vec3(.26, 1.20, -.80), 56.);
  put(max(abs(q.x) + abs(q.y) * .42 - .13, abs(q.z) - .035) * .75, vec3(1., .80, .3), METAL);
  flame(p, vec3(.26, 1.02, -.70), vec3(.18, 1.42, -.52), .10);
  flame(p, vec3(.26, 1.02, -.86), vec3(.26, 1.38, -1.06), .09);
  for (float i = 0.; i < 9.; i++) {
    float k = i / 9., n = (i + 1.) / 9.;
    vec3 u = vec3(-.25 - 1.05 * sin(k * 2.6) * .75, .95 * cos(k * 3.3) + .05, -.15 + .3 * sin(k * 5.)),
         v = vec3(-.25 - 1.05 * sin(n * 2.6) * .75, .95 * cos(n * 3.3) + .05, -.15 + .3 * sin(n * 5.));
    grow(stick(p, u, v, .075, .075), .03, vec3(1., .10, .08), SKIN);
  }
}

//@ fish_meirenyu 186 6 -54
/** A mermaid with a pearl. */
void model(vec3 p) {
  vec3 sk = vec3(1., .70, .54), hair = vec3(.95, .12, .22), t = vec3(.02, .55, .60), l = vec3(.30, 1., .75),
       g = vec3(1., .56, .08), v = vec3(.60, .16, .85);
  vec3 h = (p - vec3(.02, .86, 0)) / 1.32, e = bothSides(h), b = bothSides(p);
  D = egg(h, vec3(.36, .36, .36));
  C = sk;
  M = SKIN;
  C = mix(C, vec3(1., .38, .38), smoothstep(.13, .03, length(vec3(abs(h.z) - .22, h.y + .10, h.x - .29))));
  float cap = max(egg(h + vec3(.05, -.01, 0), vec3(.42, .42, .41)),
      -(h.y + .05 - .72 * h.x - .07 * smoothstep(.16, .0, abs(h.z + .04))));
  put(cap * .8, hair, WET);
  for (float i = 0.; i < 5.; i++) {
    float k = i / 4.;
    vec3 a0 = vec3(-.22 - .10 * k, -.02, .30 - .30 * k), a1 = a0 + vec3(-.16 - .08 * k, -.50, .10),
         a2 = a1 + vec3(.06 - .22 * k, -.48 - .05 * i, .06);
    grow(stick(e, a0, a1, .17, .15), .08, hair, WET);
    grow(stick(e, a1, a2, .15, .03), .10, mix(hair, vec3(1., .45, .35), smoothstep(-.5, -1.1, h.y)), WET);
  }
  stare(e, vec3(.315, -.01, .135), .100, vec3(.03, .55, .65), vec3(1, 0, .3));
  for (float i = 0.; i < 2.; i++)
    put(stick(
            e, vec3(.36, .07 - .03 * i, .21 + .02 * i), vec3(.39, .13 - .04 * i, .27 + .02 * i), .014, .005),
        hair * .25, SKIN);
  put(stick(e, vec3(.345, .14, .07), vec3(.32, .165, .19), .014, .012), hair * .6, SKIN);
  vec3 m = h - vec3(.345, -.15, 0);
  put(egg(m, vec3(.03, .028, .06)), vec3(.85, .05, .15), WET);
  vec3 k = h - vec3(-.05, .38, 0);
  float a = atan(k.z, k.x);
  put(max(abs(length(k.xz) - .20 - .25 * k.y) - .02, abs(k.y) - .06 - .06 * cos(a * 7.)) * .65, g, METAL);
  put(ball(k - vec3(.24, .06, 0), .05), vec3(1., .97, .95), WET);
  put(egg(e - vec3(.14, .22, .34), vec3(.10, .10, .05)), vec3(1., .70, .10), SKIN);
  D *= 1.32;
  grow(stick(p, vec3(0, .48, 0), vec3(0, .38, 0), .10, .11), .04, sk, SKIN);
  grow(egg(p - vec3(0, .24, 0), vec3(.17, .24, .22)), .07, sk, SKIN);
  put(egg(b - vec3(.13, .26, .10), vec3(.10, .105, .115)),
      v * (.75 + .4 * abs(sin(atan(b.y - .16, b.z - .1) * 7.))), WET);
  grow(egg(p - vec3(0, -.02, 0), vec3(.18, .16, .20)), .08, sk, SKIN);
  for (float i = 0.; i < 9.; i++) {
    float u = i / 9., n = (i + 1.) / 9.;
    vec3 c0 = vec3(.02 + .32 * sin(u * 4.2) - .1 * u, -.12 - 1.05 * u, 0),
         c1 = vec3(.02 + .32 * sin(n * 4.2) - .1 * n, -.12 - 1.05 * n, 0);
    grow(stick(p, c0, c1, mix(.225, .07, u), mix(.225, .07, n)), .03, mix(t, l, u), WET);
  }
  if (p.y < -.12 && D < .03 && C.r < .5) scales(p, .085, .45);
  put(ring((p - vec3(.03, -.12, 0)).xzy * vec3(1, 1, 1), .205, .04), g, METAL);
  for (float i = -1.; i < 2.; i += 2.) {
    vec3 q = turnZ(p - vec3(-.36, -1.12, 0), i * 44. + 205.);
    vec3 w = q;
    w.y += .06 * sin(w.x * 8.);
    grow(fin(w, .66, 25., .06, .05, .2 * i), .06,
        mix(l, vec3(.65, .55, 1.), smoothstep(.25, .65, length(q.xy))), WET);
  }
  vec3 f = turnZ(bothSides(p) - vec3(.05, -.2, .18), 215.);
  grow(fin(turnY(f, -25.), .34, 34., .045, .1, 0.), .04, mix(l, vec3(.65, .55, 1.), .5), WET);
  grow(stick(p, vec3(.02, .38, .20), vec3(.20, .12, .40), .065, .055), .05, sk, SKIN);
  grow(stick(p, vec3(.20, .12, .40), vec3(.52, .04, .24), .055, .05), .04, sk, SKIN);
  grow(ball(p - vec3(.56, .05, .20), .07), .03, sk, SKIN);
  put(ball(p - vec3(.62, .22, .08), .17), vec3(1., .93, .96), vec4(1, .25, .30, 1));
  grow(stick(p, vec3(.02, .38, -.20), vec3(.10, .10, -.42), .065, .055), .05, sk, SKIN);
  grow(stick(p, vec3(.10, .10, -.42), vec3(.50, .02, -.14), .055, .05), .04, sk, SKIN);
  grow(ball(p - vec3(.55, .05, -.06), .07), .03, sk, SKIN);
}

//@ fish_guichengxiang 272 8 -56
/** An old turtle in the robe of a minister. */
void model(vec3 p) {
  vec3 sk = vec3(.36, .72, .24), r = vec3(.72, .03, .05), g = vec3(1., .52, .05);
  vec3 b = bothSides(p);
  vec3 s = turnZ(p - vec3(-.30, -.15, 0), 8.);
  D = egg(s, vec3(.42, .72, .66));
  vec2 q = vec2(s.z * 3., s.y * 2.8);
  q.x += .5 * mod(floor(q.y), 2.);
  vec2 f = abs(fract(q) - .5);
  float line = max(f.x, f.y);
  C = mix(vec3(.42, .30, .06), vec3(.12, .20, .06), smoothstep(.38, .46, line));
  D += .02 * smoothstep(.38, .46, line);
  M = SKIN;
  put(length(vec2(length(s.yz * vec2(.90, .98)) - .65, s.x - .02)) - .085, g, METAL);
  put(egg(p - vec3(.0, -.28, 0), vec3(.44, .62, .52)), r, SKIN);
  float hem = abs(p.y + .74);
  if (D < .02 && hem < .06) {
    C = g;
    M = METAL;
  }
  if (abs(p.z) < .06 && p.x > .0 && D < .02) {
    C = g;
    M = METAL;
  }
  put(ring((p - vec3(0, -.28, 0)).xzy * vec3(1, .88, 1), .455, .06), g, METAL);
  put(brick(p - vec3(.46, -.28, 0), vec3(.05, .10, .12), .03), vec3(.1, .75, .4), vec4(1, .2, .2, 0));
  put(egg(p - vec3(.38, -.02, 0), vec3(.05, .15, .15)), g * .95, METAL);
  vec3 h = p - vec3(.16, .56, 0), e = bothSides(h);
  grow(egg(h, vec3(.42, .38, .40)), .04, sk, SKIN);
  grow(egg(h - vec3(.28, -.10, 0), vec3(.22, .17, .26)), .08, mix(sk, WHITE, .25), SKIN);
  stare(e, vec3(.355, .08, .165), .115, vec3(.25, .12, .02), vec3(1, 0, .3));
  for (float i = 0.; i < 3.; i++)
    grow(stick(
             e, vec3(.42, .20 + .01 * i, .06 + .05 * i), vec3(.50, .16 - .05 * i, .30 + .07 * i), .045, .015),
        .04, WHITE, SKIN);
  for (float i = 0.; i < 5.; i++) {
    float k = (i - 2.) * .075;
    grow(stick(h, vec3(.42, -.20, k), vec3(.52, -.48, k * 1.4), .075, .06), .04, WHITE * .97, SKIN);
    grow(stick(h, vec3(.52, -.48, k * 1.4), vec3(.42 + .03 * i, -.92 + .05 * abs(i - 2.), k * .9), .06, .01),
        .04, WHITE * .97, SKIN);
  }
  for (float i = 0.; i < 2.; i++)
    grow(stick(e, vec3(.46, -.14, .08), vec3(.50 - .06 * i, -.22 - .16 * i, .34 + .06 * i), .04, .01), .04,
        WHITE, SKIN);
  vec3 c = h - vec3(-.05, .32, 0);
  put(can(c, .38, .11, .06), vec3(.035, .03, .05), SKIN);
  put(egg(c - vec3(-.10, .18, 0), vec3(.28, .22, .31)), vec3(.035, .03, .05), SKIN);
  put(ring(c.xzy + vec3(0, 0, .09), .385, .035), g, METAL);
  put(egg(c - vec3(.38, .02, 0), vec3(.04, .08, .08)), vec3(.9, .03, .08), vec4(1, .2, .3, 0));
  vec3 w = bothSides(c) - vec3(-.10, .10, .66);
  put(egg(w, vec3(.05, .085, .30)), vec3(.035, .03, .05), SKIN);
  put(length(vec2(length(w.yz * vec2(3.4, 1.)) - .30, w.x)) - .02, g, METAL);
  grow(stick(b, vec3(.05, .12, .36), vec3(.36, -.12, .52), .16, .17), .05, r, SKIN);
  put(ring(turnY(turnZ(b - vec3(.37, -.125, .525), -35.), 60.), .15, .05), g, METAL);
  grow(ball(b - vec3(.48, -.16, .54), .115), .03, sk, SKIN);
  grow(egg(b - vec3(.08, -.98, .24), vec3(.26, .14, .18)), .04, vec3(.05, .04, .06), SKIN);
  put(stick(p, vec3(.50, -1.05, .60), vec3(.50, .78, .60), .045, .045), vec3(.40, .17, .05), MATT);
  vec3 d = p - vec3(.50, .95, .60);
  put(ball(d, .14), vec3(.15, .75, 1.), vec4(1, .2, .45, 0));
  for (float i = 0.; i < 4.; i++) {
    float a = i * PI / 2. + .5;
    put(stick(d, vec3(cos(a) * .08, -.18, sin(a) * .08), vec3(cos(a) * .17, .0, sin(a) * .17), .035, .03), g,
        METAL);
    put(stick(d, vec3(cos(a) * .17, .0, sin(a) * .17), vec3(cos(a) * .05, .20, sin(a) * .05), .03, .012), g,
        METAL);
  }
}

//@ fish_haidao1 162 10 -52
/** A crab, the youngest of the pirates. */
void model(vec3 p) {
  vec3 r = vec3(.95, .20, .05), l = vec3(1., .62, .35), g = vec3(1., .52, .05);
  vec3 b = bothSides(p);
  D = egg(p - vec3(0, -.20, 0), vec3(.52, .46, .66));
  C = mix(l, r, smoothstep(-.45, -.15, p.y));
  C = mix(C, r * .6, smoothstep(.62, .70, noise(p.zy * 8.)) * step(-.1, p.y));
  M = WET;
  for (float i = 0.; i < 3.; i++) {
    vec3 k = vec3(-.05 - .16 * i, -.62 + .03 * i, .82 - .04 * i);
    grow(stick(b, vec3(.05 - .16 * i, -.38, .45), k + vec3(0, .14, .05), .08, .07), .04, r, WET);
    grow(stick(b, k + vec3(0, .14, .05), k + vec3(.02, -.24, .02), .07, .015), .03, l, WET);
  }
  grow(stick(b, vec3(.22, -.15, .52), vec3(.40, -.02, .86), .10, .10), .05, r, WET);
  vec3 c = b - vec3(.46, .20, .92);
  float claw = egg(c, vec3(.20, .30, .21));
  claw = carve(claw, -(-stick(c, vec3(.05, .36, .0), vec3(.05, .08, .0), .10, .02)), .04);
  grow(claw, .05, r * 1.05, WET);
  vec3 h = p - vec3(0, .16, 0);
  vec3 band = h;
  put(max(egg(h - vec3(-.04, .0, 0), vec3(.46, .34, .53)), -h.y + .02 + .15 * h.x),
      mix(vec3(.05, .20, .70), WHITE,
          step(.5, fract(h.z * 3.2 + .5)) * 0. + smoothstep(.17, .15, length(fract(h.zx * 4.) - .5))),
      SKIN);
  grow(ball(h - vec3(-.30, .02, -.48), .10), .03, vec3(.05, .20, .70), SKIN);
  put(stick(h, vec3(-.30, .02, -.48), vec3(-.46, -.16, -.75), .07, .03), vec3(.05, .20, .70), SKIN);
  for (float i = -1.; i < 2.; i += 2.) {
    grow(stick(p, vec3(.34, .0, i * .20), vec3(.44, .18, i * .22), .07, .07), .03, r, WET);
  }
  stare(p, vec3(.46, .24, -.22), .145, vec3(.1, .4, .2), vec3(1, 0, .1));
  stare(p, vec3(.46, .24, .22), .145, vec3(.1, .4, .2), vec3(1, 0, .3));
  vec3 m = p - vec3(.50, -.26, 0);
  put(max(egg(m, vec3(.05, .14, .22)), m.y), vec3(.5, .03, .06), WET);
  put(brick(m - vec3(.03, -.03, -.05), vec3(.02, .035, .045), .01), g, METAL);
  put(brick(m - vec3(.03, -.03, .05), vec3(.02, .035, .045), .01), WHITE, WET);
  vec3 s = turnZ(p - vec3(.52, .42, .92), -12.);
  put(stick(s, vec3(0, -.14, 0), vec3(0, .08, 0), .045, .045), vec3(.3, .1, .04), MATT);
  put(egg(s - vec3(0, .10, 0), vec3(.17, .04, .10)), g, METAL);
  vec3 bl = s - vec3(0, .50, 0);
  bl.x += .30 * bl.y * bl.y;
  put(max(max(abs(bl.x) - .085, abs(bl.z) - .022), abs(bl.y) - .40) * .8, vec3(.82, .90, 1.), METAL);
}

//@ fish_haidao2 178 10 -54
/** An octopus, the mate. */
void model(vec3 p) {
  vec3 a = vec3(.35, .10, .70), l = vec3(.90, .55, 1.), g = vec3(1., .52, .05);
  vec3 h = p - vec3(0, .14, 0), e = bothSides(h);
  D = egg(h, vec3(.54, .56, .56));
  C = mix(l, a, smoothstep(-.4, .0, h.y));
  C = mix(C, a * .55, smoothstep(.62, .7, noise(h.zy * 7.)) * step(.0, h.y));
  M = WET;
  for (float i = 0.; i < 8.; i++) {
    float t = i / 8. * 2. * PI + .2;
    vec3 d = vec3(cos(t), 0, sin(t));
    vec3 o0 = d * .30 + vec3(0, -.28, 0), o1 = d * .62 + vec3(0, -.72 - .05 * sin(i * 3.), 0),
         o2 = d * .98 + vec3(0, -.70 + .10 * cos(i * 2.), 0),
         o3 = d * 1.02 + vec3(0, -.45 + .1 * cos(i * 2.), 0);
    grow(stick(p, o0, o1, .19, .13), .08, mix(a, l, .2), WET);
    grow(stick(p, o1, o2, .13, .08), .08, mix(a, l, .4), WET);
    grow(stick(p, o2, o3, .08, .035), .06, mix(a, l, .6), WET);
  }
  stare(p, vec3(.47, .20, .20), .165, vec3(.9, .5, .02), vec3(1, 0, .32));
  vec3 pe = p - vec3(.47, .20, -.21);
  put(egg(pe, vec3(.10, .16, .155)), BLACK, SKIN);
  put(length(vec2(length(h.xy) - .565, h.z + .10 + .45 * h.y)) - .022, BLACK, SKIN);
  put(stick(p, vec3(.52, .40, .06), vec3(.44, .42, .36), .035, .03), a * .4, SKIN);
  vec3 m = p - vec3(.50, -.08, .03);
  put(egg(m, vec3(.06, .06, .20)), vec3(.45, .02, .10), WET);
  put(brick(m - vec3(.04, .0, .06), vec3(.02, .04, .045), .01), g, METAL);
  vec3 c = h - vec3(-.06, .46, 0);
  vec3 br = c;
  br.y -= .26 * br.z * br.z + .10 * br.x * br.x;
  put(egg(br, vec3(.56, .085, .82)), vec3(.07, .05, .09), SKIN);
  put(egg(c - vec3(0, .16, 0), vec3(.38, .32, .46)), vec3(.07, .05, .09), SKIN);
  put(length(vec2(length(br.xz * vec2(1.46, 1.)) - .81, br.y)) - .035, g, METAL);
  vec3 k = c - vec3(.37, .18, 0);
  put(egg(k, vec3(.05, .105, .10)), WHITE, SKIN);
  put(egg(k - vec3(.01, -.10, 0), vec3(.04, .05, .06)), WHITE, SKIN);
  put(ball(bothSides(k) - vec3(.035, .01, .042), .03), BLACK, SKIN);
  put(stick(c, vec3(-.10, .30, .40), vec3(-.50, .72, .52), .08, .02), vec3(.95, .10, .08), SKIN);
  vec3 t0 = vec3(.42, -.45, .62);
  grow(stick(p, vec3(.2, -.3, .36), t0, .15, .10), .07, mix(a, l, .3), WET);
  vec3 gun = turnZ(p - t0 - vec3(.08, .10, .02), 10.);
  put(stick(gun, vec3(0, 0, 0), vec3(.46, .05, 0), .06, .055), vec3(.25, .27, .33), METAL);
  put(ring(turnY(gun - vec3(.47, .05, 0), 90.), .05, .028), g, METAL);
  put(stick(gun, vec3(0, 0, 0), vec3(-.10, -.16, 0), .06, .07), vec3(.4, .16, .05), MATT);
}

//@ fish_haidao3 244 8 -54
/** A shark, the captain. */
void model(vec3 p) {
  vec3 a = vec3(.15, .30, .44), l = vec3(.92, .96, 1.), g = vec3(1., .52, .05), r = vec3(.60, .03, .06),
       k = vec3(.06, .045, .07);
  vec3 b = bothSides(p);
  D = egg(p - vec3(-.04, -.32, 0), vec3(.42, .66, .50));
  C = r;
  M = SKIN;
  float open = smoothstep(.02, -.02, abs(p.z) - .16 - .10 * smoothstep(-.2, .2, p.y));
  if (p.x > 0.) C = mix(C, l, open);
  if (p.x > 0. && abs(abs(p.z) - .20 - .10 * smoothstep(-.2, .2, p.y)) < .035) {
    C = g;
    M = METAL;
  }
  put(ring((p - vec3(-.02, -.46, 0)).xzy * vec3(1, .86, 1), .44, .07), k, SKIN);
  put(brick(p - vec3(.46, -.46, 0), vec3(.05, .10, .12), .03), g, METAL);
  vec3 h = p - vec3(.04, .46, 0), e = bothSides(h);
  grow(egg(h, vec3(.46, .42, .44)), .06, a, WET);
  grow(egg(turnZ(h - vec3(.34, .06, 0), 8.), vec3(.38, .23, .30)), .12, a, WET);
  if (h.y < -.02) C = mix(C, l, smoothstep(-.02, -.08, h.y) * step(D, .03));
  vec3 m = h - vec3(.40, -.13, 0);
  float gap = egg(turnZ(m, 6.), vec3(.30, .09, .30));
  if (gap < .03) C = vec3(.5, .02, .07);
  D = carve(D, gap, .03);
  for (float i = 0.; i < 5.; i++) {
    float q = i / 4.;
    vec3 u = vec3(.62 - .32 * q, -.05 - .01 * q, .06 + .20 * sqrt(q));
    put(stick(e, u, u - vec3(0, .10, 0), .036, .003), i == 2. ? g : WHITE, i == 2. ? METAL : WET);
    vec3 d = u - vec3(.05, .19, .0);
    put(stick(e, d, d + vec3(0, .07, 0), .03, .003), WHITE, WET);
  }
  stare(e, vec3(.34, .13, .265), .105, vec3(.95, .5, .02), vec3(.75, 0, .65));
  put(stick(e, vec3(.50, .27, .16), vec3(.24, .24, .36), .05, .04), k, SKIN);
  vec3 sc = h;
  float scar = stick(sc, vec3(.52, .22, .22), vec3(.46, -.02, .30), .015, .015);
  if (scar < .02 && D < .02) C = vec3(.95, .5, .5);
  vec3 c = h - vec3(-.08, .34, 0);
  vec3 br = c;
  br.y -= .34 * br.z * br.z + .12 * br.x * br.x;
  put(egg(br, vec3(.62, .09, .92)), k, SKIN);
  put(egg(c - vec3(-.02, .18, 0), vec3(.40, .36, .50)), k, SKIN);
  put(length(vec2(length(br.xz * vec2(1.48, 1.)) - .91, br.y)) - .042, g, METAL);
  vec3 s = c - vec3(.38, .20, 0);
  put(egg(s, vec3(.06, .13, .125)), WHITE, SKIN);
  put(egg(s - vec3(.01, -.12, 0), vec3(.045, .06, .075)), WHITE, SKIN);
  put(ball(bothSides(s) - vec3(.045, .01, .052), .036), BLACK, SKIN);
  for (float i = 0.; i < 3.; i++)
    put(stick(c, vec3(-.12, .34, .36), vec3(-.62 - .10 * i, .92 - .26 * i, .62), .09, .02),
        mix(vec3(.95, .10, .08), vec3(1., .7, .1), i / 2.), SKIN);
  grow(stick(b, vec3(-.02, .02, .42), vec3(.22, -.26, .74), .16, .15), .06, r, SKIN);
  put(ring(turnY(turnZ(b - vec3(.22, -.26, .74), -30.), 65.), .14, .055), g, METAL);
  put(egg(b - vec3(-.04, .10, .46), vec3(.20, .08, .18)), g, METAL);
  vec3 hk = p - vec3(.34, -.30, -.86);
  put(ring(max(hk, vec3(-9)), .10, .03), vec3(.8, .88, 1.), METAL);
  grow(ball(p - vec3(.34, -.30, .84), .13), .03, a, WET);
  vec3 w = turnZ(p - vec3(.42, -.26, .92), -18.);
  put(stick(w, vec3(0, -.14, 0), vec3(0, .10, 0), .045, .045), k, MATT);
  put(egg(w - vec3(0, .13, 0), vec3(.20, .045, .12)), g, METAL);
  vec3 bl = w - vec3(0, .72, 0);
  bl.x += .20 * bl.y * bl.y;
  put(max(max(abs(bl.x) - .085 - .04 * bl.y, abs(bl.z) - .025), abs(bl.y) - .60) * .75, vec3(.82, .90, 1.),
      METAL);
  grow(egg(b - vec3(.04, -1.02, .22), vec3(.24, .15, .17)), .05, k, SKIN);
  grow(stick(p, vec3(-.30, -.50, 0), vec3(-.82, -.60, 0), .16, .08), .10, a, WET);
  vec3 t = turnZ(p - vec3(-.82, -.60, 0), 180.);
  ribbing = 0.;
  grow(fin(turnZ(t, -48.), .42, 24., .06, 0., -.2), .06, a, WET);
  grow(fin(turnZ(t, 48.), .36, 24., .06, 0., .2), .06, a, WET);
  grow(sail(p - vec3(-.42, -.05, 0), .15, .26, .4, .06), .05, a, WET);
}

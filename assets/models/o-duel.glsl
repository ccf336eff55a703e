// ---- The duel ----

/** The head and the upper body that both fighters have. One arm points at the enemy. */
void fighterBody(vec3 p, vec3 skin, vec3 iris, vec3 brow, vec3 armour) {
  vec3 h = (p - vec3(.02, .86, 0)) / 1.2, e = bothSides(h), b = bothSides(p);
  D = egg(h, vec3(.35, .36, .35));
  C = skin;
  M = SKIN;
  stare(e, vec3(.31, -.01, .135), .092, iris, vec3(1, 0, .3));
  put(stick(e, vec3(.365, .075, .05), vec3(.31, .15, .22), .024, .014), brow, SKIN);
  put(egg(h - vec3(.315, -.17, 0), vec3(.03, .02, .07)), mix(brow, vec3(.8, .05, .15), .6), WET);
  D *= 1.2;
  grow(stick(p, vec3(0, .50, 0), vec3(0, .38, 0), .10, .11), .04, skin, SKIN);
  grow(egg(p - vec3(0, .24, 0), vec3(.17, .24, .23)), .07, skin, SKIN);
  grow(egg(p - vec3(0, -.02, 0), vec3(.17, .16, .19)), .08, skin, SKIN);
  grow(stick(p, vec3(.02, .36, -.22), vec3(.30, .30, -.46), .07, .06), .05, skin, SKIN);
  grow(stick(p, vec3(.30, .30, -.46), vec3(.62, .44, -.58), .06, .05), .04, skin, SKIN);
  grow(ball(p - vec3(.67, .47, -.60), .08), .03, skin, SKIN);
  grow(stick(p, vec3(.02, .36, .22), vec3(-.08, .12, .50), .07, .06), .05, skin, SKIN);
  grow(stick(p, vec3(-.08, .12, .50), vec3(.20, .02, .44), .06, .055), .04, skin, SKIN);
  grow(ball(p - vec3(.25, .02, .42), .08), .03, skin, SKIN);
  put(stick(p, vec3(.42, .35, -.51), vec3(.55, .41, -.55), .075, .07), armour, METAL);
  put(stick(p, vec3(.02, .085, .48), vec3(.14, .04, .45), .075, .07), armour, METAL);
  put(egg(p - vec3(.02, .23, 0), vec3(.215, .15, .245)), armour, METAL);
  put(egg(b - vec3(0, .41, .28), vec3(.14, .09, .15)), armour, METAL);
  put(ball(p - vec3(.225, .25, 0), .055), iris, GLASS);
  put(ring((p - vec3(.02, -.12, 0)).xzy, .21, .045), armour, METAL);
}

/** The prize of the fight. It has no cracks at 0 and many at 3. */
void duelCrown(vec3 p, float damage) {
  float a = atan(p.z, p.x), r = length(p.xz), turn = mod(a + PI / 2. + PI / 7., 2. * PI / 7.) - PI / 7.;
  vec3 q = vec3(r * cos(turn), p.y, r * sin(turn));
  D = max(abs(r - .86 - .2 * p.y) - .05, max(p.y - .72 + 1.7 * abs(turn), -.55 - p.y)) * .4;
  C = vec3(1., .62, .06);
  M = vec4(1, .35, .1, 1);
  float line = abs(noise(vec2(a * 2.2, p.y * 2.) + .25 * noise(vec2(a, p.y) * 13.)) - .5);
  bool isCracked = line < .012 + .008 * damage && abs(a - PI / 2.) < .6 * damage;
  put(egg(p - vec3(0, -.15, 0), vec3(.74, .58, .74)), vec3(.38, .04, .55), MATT);
  put(ring((p + vec3(0, .55, 0)).xzy, .78, .10), GOLD, METAL);
  put(ball(q - vec3(1., .74, 0), .11), vec3(1., .95, .97), WET);
  put(egg(vec3(r * cos(turn) - .88, p.y + .14, r * sin(turn)), vec3(.09, .17, .13)),
      p.x < 0. ? vec3(1., .04, .10) : vec3(.03, .40, 1.), GLASS);
  if (isCracked) {
    C = vec3(.10, .02, .02);
    M = MATT;
  }
}

/** A blade along y: its half width and half length. */
float duelBlade(vec3 p, float wide, float len) {
  return (abs(p.z) * 2.2 + max(abs(p.x) - wide, max(abs(p.x) + (p.y - len) * .6, -p.y - len))) * .36;
}

//@ duel-mermaid 300 6 -42
/** The champion of the merfolk. */
void model(vec3 p) {
  vec3 hair = vec3(.95, .10, .12), red = vec3(.85, .03, .10), light = vec3(1., .50, .15);
  fighterBody(p, vec3(1., .70, .54), vec3(.03, .60, .50), hair * .3, GOLD);
  vec3 h = (p - vec3(.02, .86, 0)) / 1.2, e = bothSides(h);
  aside();
  put(.8 * max(egg(h + vec3(.05, -.01, 0), vec3(.42, .42, .41)),
      min(h.x - .04, .19 + .05 * abs(sin(h.z * 8.)) - h.y)), hair, WET);
  for (float i = 0.; i < 4.; i++) {
    vec3 a0 = vec3(-.20 - .03 * i, .08 - .05 * i, .08 * i), a1 = a0 + vec3(-.40 + .06 * i, -.25 - .06 * i, .12),
         a2 = a1 + vec3(-.45 + .06 * i, .08 - .16 * i, .10);
    grow(stick(e, a0, a1, .18, .14), .06, hair, WET);
    grow(stick(e, a1, a2, .14, .02), .06, mix(hair, light, smoothstep(-.6, -1.1, h.x)), WET);
  }
  vec3 k = h - vec3(-.03, .42, 0);
  put(max(abs(length(k.xz) - .23 - .25 * k.y) - .02, abs(k.y) - .08 - .07 * cos(atan(k.z, k.x) * 7.)) * .6, GOLD, METAL);
  put(ball(k - vec3(.27, .04, 0), .06), vec3(1., .97, .95), WET);
  back(1.2);
  for (float i = 0.; i < 10.; i++) {
    float u = i / 10., n = (i + 1.) / 10.;
    grow(stick(p, vec3(.02 + .36 * sin(u * 4.2) - .15 * u, -.2 - 1.05 * u, 0),
             vec3(.02 + .36 * sin(n * 4.2) - .15 * n, -.2 - 1.05 * n, 0), mix(.22, .07, u), mix(.22, .07, n)),
        .03, mix(red, light, u * u), WET);
  }
  if (p.y < -.2 && p.x > -.5 && D < .03) scales(p, .085, .45);
  for (float i = -1.; i < 2.; i += 2.) {
    vec3 q = turnZ(p - vec3(-.44, -1.22, 0), i * 38. + 185.);
    grow(fin(q, .76, 25., .06, .05, .2 * i), .06, mix(light, vec3(1., .85, .3), smoothstep(.25, .7, length(q.xy))), WET);
  }
}

//@ duel-naga 300 6 -42
/** The champion of the naga: a hood like a cobra's, horns, and a coiled tail. */
void model(vec3 p) {
  vec3 blue = vec3(.03, .16, .80), light = vec3(.10, .85, 1.), violet = vec3(.30, .06, .70);
  fighterBody(p, vec3(.42, .74, 1.), vec3(1., .62, .02), vec3(.02, .02, .2), SILVER);
  vec3 h = (p - vec3(.02, .86, 0)) / 1.2, e = bothSides(h);
  aside();
  put(.8 * max(egg(h + vec3(.04, -.01, 0), vec3(.41, .41, .40)), min(h.x - .04, .14 + .55 * abs(h.z) - h.y)), violet, WET);
  float rib = .5 + .5 * cos(atan(h.z, h.y + .2) * 14.);
  put(egg(h + vec3(.24 - .25 * h.z * h.z, .02, 0), vec3(.08, .60 + .04 * rib, .66 + .05 * rib)) * .7,
      mix(violet, light, smoothstep(.42, .72, length(h.yz)) * (.45 + .55 * rib)), WET);
  put(stick(e, vec3(.10, .30, .18), vec3(.10, .54, .34), .075, .05), SILVER, METAL);
  put(stick(e, vec3(.10, .54, .34), vec3(.08, .80, .24), .05, .008), SILVER, METAL);
  put(egg(h - vec3(.33, .23, 0), vec3(.05, .08, .055)), light, LIGHT);
  put(stick(e, vec3(.325, -.18, .04), vec3(.32, -.235, .04), .015, .004), WHITE, WET);
  back(1.2);
  vec3 from = vec3(.02, -.2, 0);
  for (float i = 1.; i < 25.; i++) {
    float u = i / 24., a = u * 9.2, wide = .62 * smoothstep(0., .45, u) + .3 * smoothstep(.75, 1., u);
    vec3 to = vec3(wide * cos(a - .9) - .12 * u, -.2 - 1.2 * smoothstep(-.12, .7, u) + .1 + .95 * pow(smoothstep(.72, 1., u), 2.),
        wide * sin(a - .9));
    grow(stick(p, from, to, mix(.22, .03, pow(u - .04, 2.)), mix(.22, .03, u * u)), .02,
        mix(blue, light, .5 * u + .35 * step(1., mod(i, 3.)) - .2), WET);
    from = to;
  }
  if (p.y < -.2 && D < .03) scales(p, .085, .45);
}

//@ duel-weapon-4 150 0 -8
/** A trident. */
void model(vec3 p) {
  p = turnZ(p, -45.);
  vec3 b = vec3(abs(p.x), p.yz);
  D = stick(p, vec3(0, -1.5, 0), vec3(0, .5, 0), .085, .085);
  C = vec3(.8, .03, .06);
  M = WET;
  put(max(ring(p - vec3(0, .8, 0), .5, .11), p.y - .8), GOLD, METAL);
  put(stick(b, vec3(.5, .8, 0), vec3(.52, 1.1, 0), .1, .08), GOLD, METAL);
  put(stick(p, vec3(0, .1, 0), vec3(0, 1.2, 0), .13, .08), GOLD, METAL);
  put(duelBlade(b - vec3(.52, 1.3, 0), .2, .25), GOLD, METAL);
  put(duelBlade(p - vec3(0, 1.5, 0), .24, .33), GOLD, METAL);
  put(ball(p - vec3(0, .3, .08), .19), vec3(1., .04, .1), GLASS);
  put(ball(p - vec3(0, -1.5, 0), .16), GOLD, METAL);
}

//@ duel-weapon-5 150 0 -8
/** A burning sword. */
void model(vec3 p) {
  p = turnZ(p, -45.);
  vec3 b = vec3(abs(p.x), p.yz);
  D = duelBlade(p - vec3(0, .55, 0), .3, 1.2);
  C = mix(vec3(1., .85, .3), vec3(1., .12, .04), smoothstep(.02, .24, b.x));
  M = GLASS;
  put(stick(p, vec3(0, -1.4, 0), vec3(0, -.7, 0), .11, .11), vec3(.4, .02, .05), MATT);
  put(stick(b, vec3(0, -.72, 0), vec3(.48, -.66, 0), .16, .11), GOLD, METAL);
  put(stick(b, vec3(.48, -.66, 0), vec3(.7, -.36, 0), .11, .02), GOLD, METAL);
  put(ball(p - vec3(0, -.7, .1), .18), vec3(1., .04, .1), GLASS);
  put(ball(p - vec3(0, -1.45, 0), .18), GOLD, METAL);
}

//@ duel-weapon-6 150 0 -8
/** A staff of coral that holds a pearl. */
void model(vec3 p) {
  p = turnZ(p, -45.);
  vec3 b = vec3(abs(p.x), p.yz), coral = vec3(1., .14, .2);
  D = stick(p, vec3(0, -1.5, 0), vec3(0, .4, 0), .08, .11);
  C = GOLD;
  M = METAL;
  put(max(ring(p - vec3(0, 1., 0), .56, .12), p.y - 1.3), coral, SKIN);
  for (float i = 0.; i < 3.; i++) {
    vec3 way = vec3(cos(.5 - i * .65), sin(.5 - i * .65), 0), middle = vec3(0, 1., 0);
    grow(stick(b, middle + way * .56, middle + way * .85 + vec3(0, .2, 0), .1, .06), .06, coral, SKIN);
  }
  put(ball(p - vec3(0, 1.05, 0), .38), vec3(1., .9, .92), vec4(1, .25, .3, 1));
  put(ball(p - vec3(0, .3, 0), .19), GOLD, METAL);
  put(ball(p - vec3(0, -1.5, 0), .15), coral, GLASS);
}

//@ duel-weapon-7 150 0 -8
/** A spear with a tip of ice. */
void model(vec3 p) {
  p = turnZ(p, -45.);
  vec3 b = vec3(abs(p.x), p.yz), ice = vec3(.25, .85, 1.);
  D = stick(p, vec3(0, -1.5, 0), vec3(0, .4, 0), .085, .085);
  C = vec3(.05, .14, .7);
  M = WET;
  put(spike(p - vec3(0, .3, 0), .28, 1.5), ice, GLASS);
  put(spike(turnZ(b - vec3(.1, .3, 0), -38.), .16, .9), ice, GLASS);
  put(ball(p - vec3(0, .25, 0), .27), SILVER, METAL);
  put(ball(p - vec3(0, -1.5, 0), .16), SILVER, METAL);
}

//@ duel-weapon-8 150 0 -8
/** A double axe. */
void model(vec3 p) {
  p = turnZ(p, -45.);
  vec3 b = vec3(abs(p.x), p.y - .8, p.z);
  D = stick(p, vec3(0, -1.5, 0), vec3(0, 1.2, 0), .095, .095);
  C = vec3(.28, .06, .65);
  M = WET;
  float edge = max(length(b.xy) - .95, .52 - length(vec2(b.x - .2, abs(b.y) - .72)));
  put((edge + abs(b.z) * 2.4) * .36, mix(vec3(.1, .3, .95), SILVER, smoothstep(.62, .72, length(b.xy))), METAL);
  put(stick(p, vec3(0, 1.1, 0), vec3(0, 1.6, 0), .13, .01), SILVER, METAL);
  put(ball(p - vec3(0, .8, .08), .22), vec3(.1, .9, 1.), GLASS);
  put(ball(p - vec3(0, -1.5, 0), .16), SILVER, METAL);
}

//@ duel-weapon-9 150 0 -8
/** A staff with a serpent around it. */
void model(vec3 p) {
  p = turnZ(p, -45.);
  D = stick(p, vec3(0, -1.5, 0), vec3(0, .6, 0), .08, .10);
  C = SILVER;
  M = METAL;
  for (float i = 0.; i < 20.; i++) {
    float a = i * .7, n = a + .7;
    put(stick(p, vec3(.2 * cos(a), i * .08 - 1., .2 * sin(a)), vec3(.2 * cos(n), i * .08 - .92, .2 * sin(n)), .05 + .003 * i,
            .053 + .003 * i), vec3(.03, .55, .85), WET);
  }
  put(max(length(p - vec3(0, 1.12, 0) ) - .68, .62 - length(p.xy - vec2(0, 1.33))) + abs(p.z) * .7, SILVER, METAL);
  put(ball(p - vec3(0, 1.2, 0), .38), vec3(.55, .15, 1.), GLASS);
}

//@ duel-crown-0 170 16 0
void model(vec3 p) { duelCrown(p, 0.); }

//@ duel-crown-1 170 16 0
void model(vec3 p) { duelCrown(p, 1.); }

//@ duel-crown-2 170 16 0
void model(vec3 p) { duelCrown(p, 2.); }

//@ duel-crown-3 170 16 0
void model(vec3 p) { duelCrown(p, 3.); }

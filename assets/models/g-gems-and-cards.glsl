//@ fish_lvmojing 128 8 -12
/** Green crystals with a face. */
void model(vec3 p) { gems(p, vec3(.04, .75, .20), vec3(.65, 1., .55), 0.); }

//@ fish_lanmojing 148 8 -12
/** Blue ones. */
void model(vec3 p) { gems(p, vec3(.03, .28, 1.), vec3(.45, .90, 1.), 0.); }

//@ fish_hongmojing 168 8 -12
/** Red ones. */
void model(vec3 p) { gems(p, vec3(.95, .03, .08), vec3(1., .55, .40), 0.); }

//@ fish_randcrystal 158 8 -12
/** A star of crystals in all colours. */
void model(vec3 p) {
  float a = atan(p.y, p.x) / (2. * PI) + .5;
  vec3 c = .5 + .5 * cos(2. * PI * (a + vec3(0., .33, .67)));
  for (float i = 0.; i < 8.; i++) {
    float t = i * 45.;
    vec3 q = turnZ(p, t);
    put(spike(q - vec3(0, .50, 0), .20, .66 - .20 * mod(i, 2.)), pow(c, vec3(1.6)), GLASS);
  }
  put(egg(p, vec3(.60, .60, .50)), mix(vec3(1., .85, .3), vec3(1.), smoothstep(.1, .5, p.y)),
      vec4(1, .4, .1, 0));
  put(ring(p - vec3(0, 0, .16), .56, .06), vec3(1., .55, .06), METAL);
  eye(p, vec3(-.15, .08, .47), .15, vec3(.6, .2, .9));
  eye(p, vec3(.23, .08, .46), .15, vec3(.6, .2, .9));
  vec3 m = p - vec3(.05, -.16, .49);
  put(max(egg(m, vec3(.12, .10, .04)), m.y), vec3(.75, .05, .12), WET);
}

//@ fish_zimojing 318 8 -12
/** The king of the crystals. */
void model(vec3 p) { gems(p, vec3(.42, .03, .95), vec3(.95, .55, 1.), 1.); }

//@ fish_spades 134 8 -14
/** The suits of the cards, with faces and fins. */
void model(vec3 p) { suit(p, 0, vec3(.07, .07, .14)); }

//@ fish_hearts 138 8 -14
void model(vec3 p) { suit(p, 1, vec3(.95, .04, .10)); }

//@ fish_clubs 132 8 -14
void model(vec3 p) { suit(p, 2, vec3(.04, .26, .17)); }

//@ fish_diamonds 128 8 -14
void model(vec3 p) { suit(p, 3, vec3(1., .22, .03)); }

//@ fish_king 312 6 -12
/** The queen of hearts before her cards. */
void model(vec3 p) {
  for (float i = -1.; i < 2.; i++) {
    vec3 q = turnZ(p - vec3(0, -.62, -.36 + .04 * i), i * 24.) - vec3(0, .92, 0);
    vec3 c = vec3(1., .97, .90);
    float e = max(abs(q.x) - .50, abs(q.y) - .78);
    c = mix(c, vec3(1., .55, .06), smoothstep(-.02, .0, e));
    float s = suitShape((q.xy - vec2(-.34, .56)) * 3.4, i < 0. ? 0 : i > 0. ? 3 : 2);
    c = mix(i > 0. ? vec3(.95, .1, .05) : BLACK, c, smoothstep(.0, .03, s));
    put(brick(q, vec3(.56, .84, .05), .04), c, WET);
  }
  vec3 h = p - vec3(0, .05, .10);
  float d2 = suitShape(h.xy * vec2(.86, .86), 1) / .86;
  float r = .26;
  float th = .40 * sqrt(clamp(-d2 / .42 + .02, 0., 1.));
  D0 = max(d2, 0.) + 0.;
  float puff = length(vec2(max(d2 + .20, 0.), h.z * .62)) - .20;
  put(puff * .75, mix(vec3(.75, .01, .08), vec3(1., .10, .16), smoothstep(-.5, .5, p.y)), WET);
  put((length(vec2(d2 + .02, h.z)) - .055) * .8, vec3(1., .55, .06), METAL);
  vec3 k = p - vec3(0, .98, .12);
  float t = atan(k.z, k.x);
  float cr = max(abs(length(k.xz) - .40 - .26 * k.y) - .035, abs(k.y) - .20 - .17 * cos(t * 6.));
  put(cr * .62, vec3(1., .52, .05), METAL);
  put(ring(k.xzy + vec3(0, 0, .18), .37, .065), vec3(1., .62, .10), METAL);
  for (float i = 0.; i < 6.; i++) {
    float a = i / 6. * 2. * PI;
    put(ball(k - vec3(cos(a) * .50, .40, sin(a) * .50), .07), vec3(1., .97, .95), WET);
    put(egg(k - vec3(cos(a + .52) * .43, -.17, sin(a + .52) * .43), vec3(.06)), vec3(.05, .5, 1.), LIGHT);
  }
  put(egg(k - vec3(0, .05, 0), vec3(.36, .30, .36)), vec3(.62, .02, .30), SKIN);
  eye(p, vec3(-.20, .18, .36), .155, vec3(.35, .1, .7));
  eye(p, vec3(.24, .18, .36), .155, vec3(.35, .1, .7));
  for (float s = -1.; s < 2.; s += 2.)
    for (float i = 0.; i < 3.; i++) {
      vec3 o = vec3(.02 + s * .22 + s * (.06 + .05 * i), .30 - .03 * i, .42);
      put(stick(p, o, o + vec3(s * .07, .07 - .02 * i, .02), .018, .005), BLACK, WET);
    }
  vec3 m = p - vec3(.03, -.12, .40);
  put(egg(m, vec3(.10, .055, .06)), vec3(.55, .0, .05), WET);
  put(egg(bothSides(p.zyx).zyx - vec3(.38, .0, .36), vec3(.09, .06, .04)), vec3(1., .45, .5), SKIN);
  vec3 a0 = vec3(.62, -.30, .36);
  grow(stick(p, vec3(.48, -.18, .22), a0, .075, .07), .05, vec3(1., .2, .25), WET);
  put(stick(p, a0 + vec3(-.12, -.42, 0), a0 + vec3(.14, .52, 0), .035, .035), vec3(1., .55, .06), METAL);
  put(ball(p - a0 - vec3(.17, .62, 0), .13), vec3(.1, .55, 1.), vec4(1, .2, .45, 0));
  put(ring(turnY(p - a0 - vec3(.17, .62, 0), 0.), .14, .03), vec3(1., .6, .1), METAL);
  vec3 b0 = vec3(-.62, -.34, .30);
  grow(stick(p, vec3(-.46, -.18, .22), b0, .075, .07), .05, vec3(1., .2, .25), WET);
}

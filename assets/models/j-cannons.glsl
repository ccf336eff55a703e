/** A tube that points up, with rings about it and a wide mouth. */
void tube(vec3 p, vec3 at, float len, float r, vec3 c, vec4 m, vec3 trim, vec3 glow) {
  vec3 q = p - at;
  float y = clamp(q.y / len, 0., 1.);
  float wide = r * (1. + .10 * cos(y * 9.) + .32 * smoothstep(.80, .97, y));
  float d = max(max(length(q.xz) - wide, -q.y), q.y - len);
  d = max(d, -max(length(q.xz) - r * .72, len * .80 - q.y));
  grow(d, .02, c, m);
  put(length(vec2(length(q.xz) - r * 1.30, q.y - len)) - r * .20, trim, METAL);
  put(length(vec2(length(q.xz) - r * 1.10, q.y - len * .34)) - r * .16, trim, METAL);
  put(length(vec2(length(q.xz) - r * 1.02, q.y - len * .62)) - r * .13, trim, METAL);
  put(max(length(q.xz) - r * .74, abs(q.y - len * .80) - .02), glow, LIGHT);
}

/** The breech that all cannons share, with barrels side by side. */
void gun(vec3 p, float count, vec3 c, vec4 m, vec3 trim, vec3 glow) {
  D = egg(p - vec3(0, -.52, 0), vec3(.44, .42, .36));
  C = c;
  M = m;
  put(length(vec2(length((p.xz) * vec2(1., 1.15)) - .42, p.y + .44)) - .065, trim, METAL);
  grow(egg(bothSides(p.zyx).zyx - vec3(.42, -.52, .02), vec3(.16, .24, .18)), .04, trim, METAL);
  put(egg(p - vec3(0, -.55, .33), vec3(.15, .15, .09)), glow, vec4(1, .1, .75, 0));
  put(length(vec2(length(p.xy - vec2(0, -.55)) - .165, p.z - .32)) - .035, trim, METAL);
  float r = count < 2. ? .23 : count < 3. ? .165 : .135, gap = r * 2.25;
  float x = clamp(floor(p.x / gap + count * .5), 0., count - 1.) - (count - 1.) * .5;
  float mid = 1. - abs(x) * .18;
  tube(p, vec3(x * gap, -.38, .02), 1.22 * mid, r, c, m, trim, glow);
}

void wing(vec3 p, vec3 at, float reach, float angle, float spread, vec3 c, vec4 m) {
  vec3 q = turnZ(bothSides(p.zyx).zyx - at, angle);
  ribbing = .6;
  grow(fin(q, reach, spread, .11, .05, .25), .03, c, m);
}

void blade(vec3 p, vec3 a, vec3 b, float w, vec3 c) {
  vec3 s = bothSides(p.zyx).zyx;
  vec3 d = normalize(b - a);
  float h = clamp(dot(s - a, d) / length(b - a), 0., 1.);
  vec3 q = s - mix(a, b, h);
  float k = abs(dot(q, vec3(-d.y, d.x, 0)));
  grow(max(k + abs(q.z) * 1.6 - w * (1. - h * .95), length(q) - w * 1.5) * .5, .02, c, METAL);
}

void shot(vec3 p, vec3 c, vec3 core) {
  float y = p.y;
  vec3 q = p - vec3(0, .42, 0);
  float d = y > .42 ? length(q) - .26 : length(vec2(length(p.xz) - .26 * smoothstep(-1.15, .42, y), 0.));
  d = y > .42 ? length(q * vec3(1, .62, 1)) - .26 : length(p.xz) - .26 * smoothstep(-1.10, .42, y);
  d = max(d, -1.05 - y);
  put(d * .7, mix(c, core, smoothstep(.24, .0, length(p.xy - vec2(0, .40)) - .06)), LIGHT);
}

void web(vec3 p, vec3 c, vec3 knot) {
  p.z += .38 * dot(p.xy, p.xy);
  float a = atan(p.y, p.x), n = 2. * PI / 10.;
  float w = mod(a + n * .5, n) - n * .5, r = length(p.xy);
  vec2 q = r * vec2(cos(w), sin(w));
  float line = max(abs(q.y), q.x - 1.);
  float rings = 1e3;
  vec2 node_ = vec2(0);
  for (float i = 1.; i < 5.; i++) {
    float R = i * .25;
    rings = min(rings, abs(q.x + .35 * q.y * q.y / R - R * .985));
  }
  float d = length(vec2(min(line, rings), p.z)) - .020;
  put(d * .55, c, LIGHT);
  float k = 1e3;
  for (float i = 1.; i < 5.; i++) k = min(k, length(vec3(q - vec2(i * .25, 0), p.z)));
  put(k - .045, knot, LIGHT);
}

//@ cannon-base-1 95 -24 0
void model(vec3 p) { gun(p, 1., vec3(.05, .30, .75), WET, vec3(.95, .50, .14), vec3(.35, .9, 1.)); }

//@ cannon-base-2 150 -24 0
void model(vec3 p) {
  gun(p, 2., vec3(.10, .55, .30), WET, vec3(.80, .86, .95), vec3(.6, 1., .4));
  wing(p, vec3(.40, -.50, -.05), .42, -20., 26., vec3(.80, .86, .95), METAL);
}

//@ cannon-base-3 175 -24 0
void model(vec3 p) {
  gun(p, 3., vec3(.80, .05, .07), WET, vec3(1., .52, .05), vec3(1., .75, .2));
  wing(p, vec3(.42, -.50, -.05), .55, -12., 26., vec3(1., .52, .05), METAL);
  wing(p, vec3(.40, -.62, -.08), .44, -50., 24., vec3(1., .60, .10), METAL);
}

//@ cannon-1 175 -24 0
void model(vec3 p) {
  gun(p, 2., vec3(.95, .16, .03), WET, vec3(1., .62, .08), vec3(1., .85, .3));
  vec3 s = bothSides(p.zyx).zyx;
  flame(s, vec3(.36, -.40, 0), vec3(.80, .20, 0), .16);
  flame(s, vec3(.40, -.60, 0), vec3(.95, -.25, 0), .14);
  flame(s, vec3(.34, -.20, 0), vec3(.56, .48, 0), .11);
}

//@ cannon-2 142 -24 0
void model(vec3 p) {
  gun(p, 2., vec3(.05, .70, .35), vec4(1, .15, .12, 1), vec3(1., .56, .08), vec3(.6, 1., .7));
  wing(p, vec3(.38, -.48, -.02), .58, 22., 30., vec3(.15, .85, .48), vec4(1, .15, .12, 1));
  put(ring(p - vec3(0, .10, .28), .13, .05), vec3(.35, 1., .6), GLASS);
}

//@ cannon-3 134 -24 0
void model(vec3 p) {
  gun(p, 3., vec3(.20, .23, .30), METAL, vec3(1., .36, .04), vec3(1., .55, .1));
  vec3 s = bothSides(p.zyx).zyx;
  put(brick(turnZ(s - vec3(.60, -.38, 0), 14.), vec3(.12, .38, .16), .05), vec3(1., .36, .04), WET);
  for (float i = 0.; i < 3.; i++)
    put(ball(s - vec3(.62 - .05 * i, -.60 + .2 * i, .16), .045), vec3(.9), METAL);
  blade(p, vec3(.62, -.10, 0), vec3(.78, .42, 0), .10, vec3(.75, .8, .9));
}

//@ cannon-4 162 -24 0
void model(vec3 p) {
  gun(p, 3., vec3(.30, .06, .85), WET, vec3(.75, .80, 1.), vec3(1., .45, 1.));
  vec3 s = bothSides(p.zyx).zyx;
  put(spike(turnZ(s - vec3(.40, -.45, 0), -38.), .15, .72), vec3(.85, .30, 1.), GLASS);
  put(spike(turnZ(s - vec3(.42, -.60, 0), -75.), .12, .58), vec3(.45, .40, 1.), GLASS);
  put(spike(turnZ(s - vec3(.32, -.30, 0), -14.), .11, .80), vec3(1., .50, .9), GLASS);
}

//@ cannon-5 175 -24 0
void model(vec3 p) {
  gun(p, 3., vec3(.38, .05, .55), WET, vec3(1., .52, .05), vec3(1., .6, .2));
  vec3 s = bothSides(p.zyx).zyx;
  wing(p, vec3(.40, -.46, -.02), .60, 18., 24., vec3(1., .52, .05), METAL);
  wing(p, vec3(.42, -.60, -.05), .54, -22., 24., vec3(.55, .12, .80), WET);
  grow(stick(s, vec3(.16, -.72, .22), vec3(.34, -.98, .30), .07, .04), .03, vec3(1., .6, .1), METAL);
  grow(stick(s, vec3(.34, -.98, .30), vec3(.30, -1.16, .30), .04, .01), .03, vec3(1., .6, .1), METAL);
  stare(s, vec3(.20, -.40, .33), .08, vec3(1., .3, .0), vec3(.2, .3, 1));
}

//@ cannon-6 204 -24 0
void model(vec3 p) {
  gun(p, 3., vec3(.25, .70, 1.), GLASS, vec3(.85, .93, 1.), vec3(.8, 1., 1.));
  blade(p, vec3(.38, -.50, 0), vec3(.98, .40, 0), .20, vec3(.65, .92, 1.));
  blade(p, vec3(.40, -.62, 0), vec3(1.06, -.16, 0), .16, vec3(.50, .85, 1.));
  blade(p, vec3(.30, -.3, 0), vec3(.60, .78, 0), .13, vec3(.80, .97, 1.));
}

//@ cannon-7 204 -24 0
void model(vec3 p) {
  gun(p, 3., vec3(.08, .07, .11), METAL, vec3(.95, .10, .08), vec3(1., .15, .1));
  blade(p, vec3(.36, -.42, 0), vec3(.74, .88, 0), .19, vec3(.55, .60, .70));
  blade(p, vec3(.42, -.60, 0), vec3(1.08, .16, 0), .18, vec3(.85, .08, .08));
  blade(p, vec3(.40, -.72, 0), vec3(1.0, -.52, 0), .14, vec3(.55, .60, .70));
}

//@ cannon-8 220 -24 0
void model(vec3 p) {
  gun(p, 3., vec3(1., .97, .92), WET, vec3(1., .56, .08), vec3(.5, .95, 1.));
  wing(p, vec3(.36, -.40, -.02), .88, 34., 18., vec3(1., .98, .94), WET);
  wing(p, vec3(.40, -.52, -.05), .84, 4., 17., vec3(.92, .96, 1.), WET);
  wing(p, vec3(.40, -.64, -.08), .66, -26., 17., vec3(1., .72, .25), METAL);
  vec3 k = p - vec3(0, -.98, .10);
  put(ring(p - vec3(0, -.55, .30), .30, .04), vec3(1., .85, .3), LIGHT);
}

//@ cannon-1001 169 -24 0
void model(vec3 p) {
  gun(p, 3., vec3(.10, .16, .60), WET, vec3(1., .54, .06), vec3(1., .2, .3));
  wing(p, vec3(.40, -.48, -.02), .66, 10., 34., vec3(.80, .04, .10), SKIN);
  vec3 k = p - vec3(0, -.55, .40);
  put(max(abs(length(k.xy) - .24) - .03, abs(k.z) - .07 - .05 * cos(atan(k.y, k.x) * 7.)) * .7,
      vec3(1., .60, .08), METAL);
  vec3 s = bothSides(p.zyx).zyx;
  put(ball(s - vec3(.62, -.30, .06), .07), vec3(1., .97, .95), WET);
  put(ball(s - vec3(.78, -.18, .06), .055), vec3(1., .97, .95), WET);
}

//@ cannon-3001 175 -24 0
void model(vec3 p) {
  gun(p, 2., vec3(.14, .16, .32), METAL, vec3(.35, .65, 1.), vec3(.4, .8, 1.));
  vec3 s = bothSides(p.zyx).zyx;
  vec3 q = turnZ(s - vec3(.62, -.42, -.05), -28.);
  put(brick(q, vec3(.30, .16, .07), .05), vec3(.20, .24, .48), METAL);
  put(stick(q, vec3(-.2, .12, .06), vec3(.28, .12, .04), .028, .028), vec3(.45, .9, 1.), LIGHT);
  put(stick(s, vec3(.86, -.42, 0), vec3(.90, .22, 0), .07, .03), vec3(.35, .65, 1.), METAL);
  put(ball(s - vec3(.90, .25, 0), .045), vec3(.6, 1., 1.), LIGHT);
}

//@ cannon-4001 150 -24 0
void model(vec3 p) {
  gun(p, 1., vec3(.04, .42, .75), WET, vec3(1., .54, .06), vec3(.4, 1., 1.));
  vec3 d = p - vec3(0, .62, .02);
  float a = atan(d.z, d.x), r = length(d.xz);
  float k =
      max((r - .34 * (1. - d.y / .92)) * .75, -d.y) + .03 * sin(a + d.y * 20.) * smoothstep(.9, .2, d.y);
  put(k * .8, mix(vec3(.45, .52, .62), vec3(.95, .98, 1.), smoothstep(-.5, .3, sin(a + d.y * 20.))), METAL);
  put(length(vec2(r - .34, d.y)) - .07, vec3(1., .54, .06), METAL);
  wing(p, vec3(.38, -.50, -.05), .48, -6., 30., vec3(.1, .7, 1.), WET);
}

//@ cannon-4002 214 -24 0
void model(vec3 p) {
  gun(p, 2., vec3(1., .42, .62), WET, vec3(1., .85, .35), vec3(1., 1., .6));
  vec3 q = p - vec3(0, -.52, .36);
  float a = atan(q.y, q.x);
  float st = length(q.xy) * (1. + .28 * cos(a * 5. - PI * .5));
  put((length(vec2(max(st - .22, 0.), q.z)) - .06) * .6, vec3(1., .80, .15), vec4(1, .3, .45, 0));
  vec3 s = bothSides(p.zyx).zyx;
  for (float i = 0.; i < 3.; i++) {
    vec3 o = s - vec3(.58 + .16 * i, -.44 + .24 * i, 0);
    float b = atan(o.y, o.x);
    put((length(vec2(max(length(o.xy) * (1. + .28 * cos(b * 5. - PI * .5)) - .10 + .015 * i, 0.), o.z)) -
            .045) *
            .6,
        vec3(1., .85, .3), LIGHT);
  }
}

//@ cannon-5001 146 -24 0
void model(vec3 p) {
  gun(p, 3., vec3(.90, .03, .05), WET, vec3(1., .62, .08), vec3(1., .9, .4));
  vec3 s = bothSides(p.zyx).zyx;
  vec3 l = s - vec3(.68, -.34, 0);
  put(egg(l, vec3(.21, .19, .21)),
      mix(vec3(1., .12, .05), vec3(1., .5, .1), smoothstep(.3, .5, abs(fract(atan(l.z, l.x) * 1.6) - .5))),
      vec4(.6, 0, .5, 0));
  put(can(l - vec3(0, .19, 0), .11, .03, .01), vec3(1., .6, .1), METAL);
  put(can(l + vec3(0, .19, 0), .11, .03, .01), vec3(1., .6, .1), METAL);
  for (float i = -1.; i < 2.; i++)
    put(stick(l, vec3(i * .05, -.22, 0), vec3(i * .07, -.46, 0), .022, .018), vec3(1., .6, .1), SKIN);
  grow(stick(s, vec3(.36, -.5, 0), vec3(.68, -.10, 0), .05, .04), .02, vec3(1., .6, .1), METAL);
}

//@ cannon-5002 165 -24 0
void model(vec3 p) {
  gun(p, 2., vec3(.95, .62, .70), WET, vec3(1., .80, .62), vec3(1., .5, .65));
  vec3 s = bothSides(p.zyx).zyx;
  for (float i = 0.; i < 2.; i++) {
    vec3 o = (i < .5 ? s - vec3(.62, -.40, .05) : p - vec3(0, -.55, .36));
    float r = length(o.xy), a = atan(o.y, o.x);
    float petals = r * (1. + .10 * cos(a * 5. + r * 16.));
    vec3 c = mix(vec3(.75, .0, .10), vec3(1., .20, .35), smoothstep(-.6, .6, cos(a * 5. + r * 34.)));
    put((egg(o, vec3(.25, .25, .16)) + .02 * cos(a * 5. + r * 34.)) * .7, c, SKIN);
  }
  grow(egg(turnZ(s - vec3(.88, -.28, 0), -40.), vec3(.09, .20, .04)), .02, vec3(.10, .55, .15), SKIN);
  grow(egg(turnZ(s - vec3(.80, -.62, 0), -100.), vec3(.08, .18, .04)), .02, vec3(.10, .55, .15), SKIN);
}

//@ cannon-5003 214 -24 0
void model(vec3 p) {
  gun(p, 3., vec3(.06, .12, .24), METAL, vec3(.30, 1., .75), vec3(.5, 1., .85));
  wing(p, vec3(.38, -.44, -.02), .82, 26., 15.,
      mix(vec3(.15, 1., .65), vec3(.55, .35, 1.), smoothstep(-.2, .6, p.y)), vec4(1, 0, .5, 0));
  wing(p, vec3(.40, -.56, -.05), .76, -4., 15.,
      mix(vec3(.1, .9, .9), vec3(.4, .4, 1.), smoothstep(.4, 1., abs(p.x))), vec4(1, 0, .5, 0));
}

//@ cannon-5004 150 -24 0
void model(vec3 p) {
  gun(p, 2., vec3(.92, .95, 1.), WET, vec3(.04, .36, .85), vec3(.4, .85, 1.));
  vec3 s = bothSides(p.zyx).zyx;
  vec3 q = s - vec3(.52, -.42, 0);
  float w = .14 * sin(q.x * 9. + .8);
  grow(max(abs(q.z) - .10, length(vec2(q.x * .75, q.y - w)) - .30) * .6, .04,
      mix(vec3(.03, .30, .85), vec3(.75, .95, 1.), smoothstep(.02, .20, q.y - w)), WET);
  put(ring(s - vec3(.74, -.02, .04), .10, .04), vec3(.92, .95, 1.), WET);
}

//@ cannon-5005 181 -24 0
void model(vec3 p) {
  gun(p, 1., vec3(1., .52, .06), METAL, vec3(1., .72, .22), vec3(1., .25, .05));
  vec3 s = bothSides(p.zyx).zyx;
  wing(p, vec3(.36, -.34, -.02), .62, -28., 22., vec3(1., .46, .04), METAL);
  for (float i = 0.; i < 9.; i++) {
    float a = i / 9. * 2. * PI;
    vec3 o = vec3(cos(a) * .31, .80, sin(a) * .31 + .02);
    put(stick(p, o, o + vec3(-cos(a) * .05, .17, -sin(a) * .05), .05, .004), WHITE, WET);
  }
  eye(s, vec3(.17, .48, .20), .085, vec3(.9, .02, .05));
  grow(sail(turnY(turnX(p - vec3(0, -.30, .34), -90.), 90.), .16, .30, .5, .05), .03, vec3(1., .46, .04),
      METAL);
}

//@ cannon-9001 146 -24 0
void model(vec3 p) {
  gun(p, 1., vec3(.10, .09, .14), WET, vec3(1., .50, .05), vec3(1., .5, .1));
  put(ball(p - vec3(0, .78, .02), .40), vec3(.07, .06, .10), WET);
  put(length(vec2(length(p.xz) - .36, p.y - .62)) - .05, vec3(.95, .1, .05), WET);
  put(can(p - vec3(0, 1.20, .02), .11, .06, .02), vec3(1., .55, .06), METAL);
  put(ball(p - vec3(0, 1.36, .02), .08), vec3(1., .8, .3), LIGHT);
  wing(p, vec3(.38, -.50, -.05), .46, -6., 30., vec3(.95, .12, .05), WET);
}

struct Skin {
  vec3 back;
  vec3 belly;
  vec3 fins;
  vec4 m;
  vec3 iris;
};
Skin golden() {
  return Skin(vec3(1., .53, .07), vec3(1., .74, .26), vec3(1., .44, .04), METAL, vec3(.75, .02, .05));
}

Skin silver() {
  return Skin(vec3(.62, .72, .88), vec3(.95, .98, 1.), vec3(.55, .68, .9), METAL, vec3(.05, .35, .8));
}

vec3 twoTone(vec3 p, Skin s, float line, float soft) {
  return mix(s.belly, s.back, smoothstep(line - soft, line + soft, p.y + .03 * sin(p.x * 8.)));
}

void scales(vec3 p, float size, float depth) {
  vec2 q = p.xy / size;
  q.x += mod(floor(q.y), 2.) * .5;
  vec2 c = fract(q) - vec2(.75, .5);
  float k = length(c * vec2(1., 1.15));
  C *= 1. + depth * .5 - depth * 1.3 * smoothstep(.45, .78, k);
}

void tailFin(vec3 p, vec3 at, float reach, float spread, float notch, vec3 c, vec3 edge, vec4 m) {
  vec3 q = p - at;
  q.x = -q.x;
  float r = length(q.xy);
  grow(fin(q, reach, spread, reach * .11, notch, 0.), .07,
      mix(c, edge, smoothstep(.6, .95, r / reach)) * (.82 + .25 * ribs(q, 32.)), m);
}

void sideFin(vec3 p, vec3 at, float reach, float spread, float down, float out_, vec3 c, vec4 m) {
  vec3 q = turnZ(turnY(bothSides(p) - at, out_), 180. + down);
  grow(fin(q, reach, spread, reach * .12, .08, .1), .05, c * (.82 + .25 * ribs(q, 30.)), m);
}

void smile(vec3 p, vec3 nose, vec3 corner, float r) {
  D = carve(D, stick(bothSides(p), nose, corner, r, r * .8), r * 1.5);
}

void shark(vec3 p, Skin s, float bulk) {
  ribbing = 0.;
  D = body(p / bulk, 1.2 / bulk, float[7](.05, .09, .21, .33, .37, .30, .03),
          float[7](-.04, -.07, -.18, -.29, -.31, -.24, -.06), float[7](.03, .07, .16, .25, .29, .26, .04)) *
      bulk;
  C = twoTone(p, s, -.05, .025);
  C = mix(C, C * .8, smoothstep(.1, .3, p.y));
  M = s.m;
  vec3 q = turnZ(p - vec3(-1.10, .0, 0), 180.);
  grow(fin(turnZ(q, -50.), .58, 24., .075, .0, -.3), .14, s.fins, s.m);
  grow(fin(turnZ(q, 48.), .42, 24., .065, 0., .3), .12, s.fins, s.m);
  q = p - vec3(.08, .27 * bulk, 0);
  grow(sail(q, .23, .34 * bulk, .55, .08), .08, s.fins, s.m);
  q = p - vec3(-.68, .09, 0);
  grow(sail(q, .09, .15, .6, .04), .05, s.fins, s.m);
  q = turnZ(turnX(bothSides(p) - vec3(.34, -.14, .20), -38.), -128.);
  grow(fin(q, .56, 22., .07, 0., -.3), .07, s.fins, s.m);
  q = turnZ(p - vec3(-.5, -.09, 0), -130.);
  grow(fin(q, .2, 26., .035, 0., 0.), .04, s.fins, s.m);
  vec3 b = bothSides(p);
  for (float i = 0.; i < 4.; i++)
    D = carve(D, stick(b, vec3(.47 + i * .055, .11, .27), vec3(.44 + i * .055, -.08, .285), .012, .012), .02);
  float mouth = stick(b, vec3(1.10, -.17, .02), vec3(.74, -.10, .255), .028, .055);
  C = mix(vec3(.4, .03, .08), C, smoothstep(-.01, .02, mouth));
  if (mouth < .03) M = MATT;
  D = carve(D, mouth, .03);
  for (float i = 0.; i < 6.; i++) {
    vec3 t = mix(vec3(1.05, -.135, .09), vec3(.79, -.065, .25), i / 5.);
    put(stick(b, t, t - vec3(0, .075, 0), .026, .002), vec3(1), WET);
  }
  eye(p, vec3(.80, .10, .235), .078, s.iris);
  put(stick(b, vec3(.88, .200, .205), vec3(.71, .165, .27), .022, .017), s.back * .55, s.m);
}

void sword(vec3 p, Skin s) {
  D = body(p, 1.0, float[7](.04, .09, .22, .31, .33, .25, .04),
      float[7](-.04, -.08, -.19, -.27, -.28, -.20, -.04), float[7](.03, .06, .14, .21, .24, .20, .03));
  C = twoTone(p, s, -.02, .03);
  M = s.m;
  grow(stick(p, vec3(.9, .01, 0), vec3(1.72, .07, 0), .075, .010), .12, mix(s.back, s.belly, .5), s.m);
  vec3 q = turnZ(p - vec3(-.92, 0, 0), 180.);
  grow(fin(turnZ(q, -52.), .52, 17., .055, 0., -.3), .09, s.fins, s.m);
  grow(fin(turnZ(q, 52.), .52, 17., .055, 0., .3), .09, s.fins, s.m);
  grow(sail(p - vec3(.25, .25, 0), .27, .34, .75, .06), .06, s.fins, s.m);
  grow(sail(p - vec3(-.38, .15, 0), .28, .14, .6, .045), .05, s.fins, s.m);
  sideFin(p, vec3(.45, -.10, .19), .38, 18., 35., 25., s.fins, s.m);
  smile(p, vec3(1.02, -.05, 0), vec3(.74, -.08, .19), .014);
  eye(p, vec3(.68, .08, .185), .095, s.iris);
}

void bream(vec3 p, Skin s, float stripes) {
  D = body(p, .95, float[7](.10, .16, .42, .62, .66, .48, .02),
      float[7](-.10, -.15, -.38, -.54, -.54, -.38, -.10), float[7](.04, .07, .14, .20, .22, .20, .03));
  C = twoTone(p, s, -.12, .3);
  C = mix(C, s.fins,
      stripes * smoothstep(.02, -.02, abs(fract(p.x * 2.6 + .1 * sin(p.y * 5.)) - .5) - .16) *
          smoothstep(-.8, -.3, p.x) * smoothstep(.55, .35, p.x));
  M = s.m;
  if (p.x < .42) scales(p, .10, .2);
  tailFin(p, vec3(-.85, 0, 0), .56, 46., .35, s.fins, s.fins * .7, s.m);
  grow(sail(p - vec3(-.02, .50, 0), .58, .30, .35, .055), .05, s.fins, s.m);
  grow(sail(vec3(p.x + .28, -p.y - .36, p.z), .32, .26, .5, .05), .05, s.fins, s.m);
  sideFin(p, vec3(.28, -.12, .2), .36, 34., 20., 30., mix(s.fins, s.belly, .3), s.m);
  smile(p, vec3(.92, -.10, .0), vec3(.78, -.15, .15), .016);
  eye(p, vec3(.60, .10, .185), .115, s.iris);
}

void nautilus(vec3 p, Skin s, vec3 stripe) {
  vec3 c = p - vec3(-.16, .14, 0);
  float r = length(c.xy), a = atan(c.y, c.x) / (2. * PI);
  D = egg(c, vec3(.80, .76, .50));
  float spiral = log(max(r, .02)) * .62 + a;
  float groove = abs(fract(spiral) - .5) * 2.;
  float bands = sin((a * 11. + log(max(r, .02)) * 2.2) * 2. * PI * .75);
  C = mix(s.belly, stripe, smoothstep(-.15, .2, bands));
  C *= 1. - .5 * smoothstep(.82, .98, groove);
  D += .05 * smoothstep(.6, 1., groove) - .012 * bands;
  M = s.m;
  vec3 h = p - vec3(.56, -.28, 0);
  grow(egg(h, vec3(.40, .32, .36)), .06, s.back, s.m);
  grow(egg(turnZ(h - vec3(-.06, .25, 0), 16.), vec3(.42, .11, .37)), .05, s.fins, s.m);
  for (float i = 0.; i < 7.; i++) {
    float k = i / 6. - .5;
    vec3 t0 = vec3(.22, -.12 + .04 * cos(i * 2.), k * .42),
         t1 = vec3(.50 + .06 * sin(i * 3.), -.24 - .06 * cos(i * 5.), k * .6),
         t2 = vec3(.66 + .06 * cos(i * 4.), -.10 - .1 * sin(i * 2.7), k * .75);
    grow(stick(h, t0, t1, .075, .055), .05, s.fins, s.m);
    grow(stick(h, t1, t2, .055, .028), .03, mix(s.fins, s.belly, .4), s.m);
  }
  eye(p, vec3(.60, -.21, .315), .145, s.iris);
}

void jelly(vec3 p, vec3 top, vec3 rim, vec3 arm, vec4 m) {
  vec3 q = p - vec3(0, .42, 0);
  float a = atan(q.z, q.x), r = length(q.xz);
  float dome = egg(q, vec3(.66, .56, .66));
  dome = max(dome, -(q.y + .10 + .045 * cos(a * 10.) * smoothstep(.2, .6, r)));
  dome = carve(dome, -egg(q + vec3(0, .16, 0), vec3(.56, .46, .56)), .06);
  D = dome;
  C = mix(rim, top, smoothstep(-.1, .35, q.y));
  C = mix(C, WHITE, .35 * smoothstep(.86, .95, cos(a * 5.)) * smoothstep(.45, .1, q.y));
  C = mix(C, vec3(1), .8 * smoothstep(.04, .0, abs(q.y + .05 + .04 * cos(a * 10.)) - .02));
  M = m;
  for (float i = 0.; i < 8.; i++) {
    float b = i / 8. * 2. * PI + .3;
    vec3 o = vec3(cos(b), 0, sin(b)) * .47;
    vec3 w = q - o;
    float y = clamp(-w.y, 0., 1.05 + .2 * cos(i * 3.));
    w.x -= .055 * sin(y * 9. + i * 2.);
    w.z -= .05 * cos(y * 8. + i);
    w.y += y;
    float d = length(w) - mix(.040, .014, y / 1.2);
    put(d * .8, mix(rim, arm, y), m);
  }
  for (float i = 0.; i < 4.; i++) {
    float b = i / 4. * 2. * PI + .9;
    vec3 w = q - vec3(cos(b), 0, sin(b)) * .16;
    float y = clamp(-w.y, 0., .85);
    w.x -= .08 * sin(y * 7. + i * 1.7);
    w.y += y;
    float d = length(w * vec3(1, 1, .8)) - .095 * (1. - .65 * y) - .018 * sin(y * 34.);
    put(d * .7, mix(WHITE, arm, .25 + .75 * y), m);
  }
  eye(q, vec3(.24, .10, .575), .085, arm * .5);
  eye(q, vec3(-.08, .10, .63), .085, arm * .5);
  put(stick(q, vec3(.05, -.02, .66), vec3(.12, -.02, .655), .02, .02), top * .35, SKIN);
}

void turtle(vec3 p, vec3 shell, vec3 plate, vec3 rim, vec3 skin, vec4 m, vec3 iris) {
  vec3 q = p;
  float under = egg(q, vec3(.80, .20, .60));
  float dome = egg(q - vec3(0, .02, 0), vec3(.74, .44, .55));
  D = max(dome, -q.y);
  vec2 h = vec2(q.x * 2.6, q.z * 3.0);
  h.x += .5 * mod(floor(h.y + .5), 2.);
  vec2 f = abs(fract(h) - .5);
  float line = max(f.x * 1.0, (f.x * .5 + abs(fract(h.y + .5) - .5)) * .92);
  float groove = smoothstep(.40, .47, line);
  C = mix(mix(plate, shell, smoothstep(.1, .42, line)), shell * .45, groove);
  D += .018 * groove;
  M = m;
  grow(egg(q, vec3(.84, .10, .64)), .03, rim, m);
  grow(egg(q + vec3(0, .08, 0), vec3(.70, .14, .52)), .03, mix(rim, WHITE, .4), m);
  vec3 b = bothSides(q);
  float spots = smoothstep(.2, .35, noise(p.xz * 16.));
  vec3 lim = mix(skin * .55, skin, spots);
  vec3 w = turnY(b - vec3(.50, -.04, .42), -112.);
  grow(egg(w - vec3(.38, 0, .05), vec3(.50, .055, .17)), .07, lim, m);
  w = turnY(b - vec3(-.62, -.05, .36), -140.);
  grow(egg(w - vec3(.18, 0, 0), vec3(.30, .05, .14)), .06, lim, m);
  grow(stick(q, vec3(-.75, -.03, 0), vec3(-1.0, -.05, 0), .07, .01), .05, lim, m);
  grow(stick(q, vec3(.7, .02, 0), vec3(1.02, .12, 0), .15, .16), .06, lim, m);
  grow(egg(q - vec3(1.10, .14, 0), vec3(.25, .20, .205)), .06, mix(lim, skin, .5), m);
  smile(q, vec3(1.34, .10, 0), vec3(1.14, .05, .20), .014);
  eyes(q, vec3(1.16, .20, .155), .092, iris);
}

void manta(vec3 p, vec3 top, vec3 low, vec3 mark, vec4 m, vec3 iris) {
  float z = abs(p.z), wing = clamp(z / 1.15, 0., 1.);
  vec3 q = p;
  q.x += .50 * wing * wing - .05;
  q.y -= .30 * wing * wing;
  float len = .80 * (1. - pow(wing, 1.7)) + .04;
  float th = .20 * (1. - wing) * (1. - .2 * wing) + .026;
  float k = length(vec2(q.x / len, q.y / th));
  D = (k - 1.) * min(th, len) * .62;
  D = max(D, z - 1.13);
  C = mix(low, top, smoothstep(-.02, .02, q.y));
  float up = step(0., q.y);
  vec2 g = vec2(q.x, z) * 5.;
  vec2 f = fract(g) - .5;
  float dot_ = smoothstep(.30, .22, length(f) + .12 * hash(floor(g)));
  C = mix(C, mark, dot_ * up * smoothstep(.15, .35, wing));
  C = mix(C, mark, .9 * up * smoothstep(.90, .94, wing + .06 * q.x));
  M = m;
  grow(egg(p, vec3(.78, .25, .34)), .14, mix(low, top, smoothstep(-.05, .02, p.y)), m);
  vec3 b = bothSides(p);
  grow(stick(b, vec3(.62, .0, .27), vec3(.98, -.03, .18), .085, .04), .09, top, m);
  grow(stick(p, vec3(-.6, .03, 0), vec3(-1.1, .07, 0), .07, .04), .1, top, m);
  grow(stick(p, vec3(-1.1, .07, 0), vec3(-1.8, .03, 0), .04, .012), .03, top, m);
  grow(sail(p - vec3(-.66, .08, 0), .10, .18, .7, .045), .04, top, m);
  eyes(p, vec3(.60, .12, .30), .095, iris);
}

void littleFish(vec3 p, vec3 back, vec3 belly, vec3 fins, vec4 m) {
  D = min(D, 1e3);
  float d = body(p, 1., float[7](.09, .14, .32, .44, .46, .36, .02),
      float[7](-.09, -.14, -.30, -.40, -.40, -.30, -.06), float[7](.05, .08, .19, .27, .30, .26, .03));
  put(d, mix(belly, back, smoothstep(-.2, .15, p.y)), m);
  vec3 q = p - vec3(-.88, 0, 0);
  q.x = -q.x;
  put(fin(q, .55, 44., .07, .3, 0.), fins, m);
  put(sail(p - vec3(.05, .34, 0), .4, .28, .5, .06), fins, m);
  sideFin(p, vec3(.25, -.1, .26), .32, 36., 20., 30., fins, m);
  eye(p, vec3(.62, .1, .23), .135, vec3(.1));
}

void gems(vec3 p, vec3 c, vec3 light, float boss) {
  p.y += .62;
  float h = clamp(p.y / 1.4, 0., 1.);
  vec3 deep = mix(c, light, .30 * h * h);
  put(spike(p, .37, 1.45), deep, GLASS);
  put(spike(turnX(turnZ(p - vec3(-.33, .02, .02), 20.), 4.), .23, 1.12), mix(c, light, h * .35), GLASS);
  put(spike(turnX(turnZ(p - vec3(.34, .02, .02), -19.), 3.), .25, 1.22), mix(c, light, h * .40), GLASS);
  put(spike(turnX(turnZ(p - vec3(-.50, .0, .15), 42.), -8.), .17, .78), mix(c, light, .12 + .35 * h), GLASS);
  put(spike(turnX(turnZ(p - vec3(.52, .0, .15), -44.), -8.), .16, .74), mix(c, light, .12 + .35 * h), GLASS);
  put(spike(turnX(p - vec3(-.16, .0, .38), -20.), .13, .34), mix(c, light, .6), GLASS);
  put(spike(turnX(p - vec3(.22, .0, .38), -24.), .11, .30), mix(c, light, .6), GLASS);
  grow(egg(p - vec3(0, .02, .05), vec3(.70, .13, .44)), .03, c * .35 + .04, SKIN);
  if (boss > 0.) {
    put(spike(turnZ(p - vec3(-.45, .05, -.15), 50.), .2, 1.05), mix(c, light, .05 + .35 * h), GLASS);
    put(spike(turnZ(p - vec3(.45, .05, -.15), -50.), .2, 1.05), mix(c, light, .05 + .35 * h), GLASS);
    put(spike(turnZ(p - vec3(-.25, .1, -.25), 17.), .22, 1.80), mix(c, light, .05 + .35 * h), GLASS);
    put(spike(turnZ(p - vec3(.25, .1, -.25), -17.), .22, 1.70), mix(c, light, .05 + .35 * h), GLASS);
    vec3 k = p - vec3(0, 1.0, 0);
    float t = atan(k.z, k.x);
    put(max(abs(length(k.xz) - .39 - .2 * k.y) - .03, abs(k.y) - .08 - .08 * cos(t * 6.)) * .65,
        vec3(1., .52, .05), METAL);
    vec3 o = k;
    float w = mod(t + PI / 6., PI / 3.) - PI / 6.;
    put(ball(vec3(length(k.xz) * cos(w) - .44, k.y - .19, length(k.xz) * sin(w)), .055), vec3(1., .95, .6),
        LIGHT);
    put(ring((p - vec3(0, .08, .05)).xzy * vec3(1, 1.45, 1), .66, .06), vec3(1., .52, .05), METAL);
  }
  float w = .125;
  eye(p, vec3(-.14, .62, .325), w, light * .4);
  eye(p, vec3(.17, .62, .325), w, light * .4);
  vec3 m = p - vec3(.02, .44, .34);
  put(max(egg(m, vec3(.085, .075, .04)), m.y), vec3(.45, .02, .08), WET);
  if (boss > 0.) {
    put(stick(p, vec3(-.28, .82, .35), vec3(-.06, .75, .37), .03, .025), c * .2, SKIN);
    put(stick(p, vec3(.31, .82, .35), vec3(.10, .75, .37), .03, .025), c * .2, SKIN);
  }
}

void plates(vec3 p, vec3 at, vec3 a, vec3 b) {
  p -= at;
  vec3 q = turnX(p, 90.);
  put(can(q, .60, .05, .03), mix(b, vec3(1.), .25 * smoothstep(.0, .5, .55 - length(p.xy))), SKIN);
  put(ring(p - vec3(0, 0, .03), .60, .085), vec3(1., .50, .05), METAL);
  float t = atan(p.y, p.x), s = PI / 4.;
  t = mod(t + s * .5, s) - s * .5;
  float r = length(p.xy);
  put(ball(vec3(r * cos(t) - .60, r * sin(t), p.z - .115), .038), vec3(1., .95, .7), LIGHT);
  aside();
  littleFish((p - vec3(.02, 0, .20)) / .42, a, WHITE, a * .8, SKIN);
  back(.42);
}

/** The outline of a card's suit: 0 spade, 1 heart, 2 club, 3 diamond. */
float heart(vec2 p) {
  p.x = abs(p.x);
  p.y += .55;
  p /= 1.08;
  if (p.y + p.x > 1.) return (length(p - vec2(.25, .75)) - .3536) * 1.08;
  vec2 a = p - vec2(0, 1), b = p - .5 * max(p.x + p.y, 0.);
  return sqrt(min(dot(a, a), dot(b, b))) * sign(p.x - p.y) * 1.08;
}

float suitShape(vec2 p, int s) {
  float stem = max(abs(p.x) - .05 - .20 * clamp(-p.y - .45, 0., 1.) * 1.2, abs(p.y + .48) - .22);
  if (s == 0) return join(heart(vec2(p.x, -(p.y - .12) - .10) * .98), stem, .06);
  if (s == 1) return heart(p * .92) / .92;
  if (s == 2)
    return join(min(length(p - vec2(0, .34)) - .30, length(vec2(abs(p.x), p.y) - vec2(.32, -.13)) - .30),
        min(stem, length(p) - .2), .06);
  p = abs(p);
  return (p.x / .50 + p.y / .70 - 1.) * .40;
}

void suit(vec3 p, int s, vec3 c) {
  float d = suitShape(p.xy, s);
  vec3 f = vec3(1., .55, .06);
  tailFin(p, vec3(-.34, -.12, -.04), .46, 40., .2, f, WHITE, SKIN);
  vec3 q = turnZ(p - vec3(.36, -.16, -.04), -22.);
  put(fin(q, .34, 40., .05, .1, 0.), f, SKIN);
  put((length(vec2(max(d + .17, 0.), p.z)) - .19) * .8, mix(c, c * 1.5 + .10, smoothstep(-.3, .6, p.y)), WET);
  put((length(vec2(d + .005, p.z)) - .042) * .8, vec3(1., .55, .06), METAL);
  float y = s == 1 ? .10 : s == 0 ? -.02 : s == 2 ? .22 : .08;
  eye(p, vec3(-.125, y, .16), .115, vec3(.9, .55, .05));
  eye(p, vec3(.145, y, .16), .115, vec3(.9, .55, .05));
  vec3 m = p - vec3(.02, y - .17, .175);
  put(max(egg(m, vec3(.085, .075, .04)), m.y), vec3(1., .35, .35), WET);
}

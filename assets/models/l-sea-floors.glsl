/** A sea's palette: distant and overhead water, sand, and plants. */
struct Sea {
  vec3 deep;
  vec3 light;
  vec3 sand;
  vec3 warm;
  vec3 cool;
  vec3 rock;
  float thick;
  float seed;
};
Sea sea;

float ground(vec2 q) {
  return .55 * noise(q * .33 + 3.) + .10 * noise(q * 1.6) + .012 * sin(q.y * 16. + 4. * noise(q * 1.1)) - .25;
}

/** A material whose colours stay vivid under the water's blue tint. */
const vec4 LIVING = vec4(.5, 0, .26, 1);
void branches(vec3 p, vec3 c, vec3 tip) {
  float d = 1e3, y = p.y;
  float s = 1.;
  vec3 q = p;
  for (float i = 0.; i < 5.; i++) {
    d = min(d, stick(q, vec3(0), vec3(0, .30, 0), .055, .042) * s);
    q.y -= .28;
    q = turnY(q, 70. + i * 40.);
    q.x = abs(q.x);
    q = turnZ(q, -29. + i * 2.);
    q /= .80;
    s *= .80;
  }
  put(d * .8, mix(c, tip, smoothstep(.2, .95, y)), LIVING);
}

void tubes(vec3 p, vec3 c, vec3 tip) {
  for (float i = 0.; i < 5.; i++) {
    float a = i * 2.4;
    vec3 q = turnZ(turnX(p - vec3(cos(a), 0, sin(a)) * .15 * sqrt(i), 9. * sin(a)), -12. * cos(a));
    float h = .35 + .4 * hash(vec2(i, 3.));
    float w = .085 + .03 * q.y;
    float d = max(max(length(q.xz) - w, q.y - h), -max(length(q.xz) - w * .62, h - .2 - q.y));
    put(d * .8 - .012, mix(c, tip, smoothstep(h - .2, h, q.y)), LIVING);
  }
}

void brain(vec3 p, vec3 c, vec3 tip) {
  float g = sin(atan(p.z, p.x) * 9. + 3. * sin(p.y * 9.)) * sin(p.y * 20. + 2. * p.x * 5.);
  put(egg(p, vec3(.42, .34, .42)) * .8 + .012 * g, mix(c * .6, tip, smoothstep(-.4, .5, g)), LIVING);
}

void fan(vec3 p, vec3 c, vec3 tip) {
  vec3 q = turnZ(turnY(p, 25.), 90.);
  q.y = -q.y;
  ribbing = 1.2;
  float net = .025 * sin(length(q.xy) * 50.);
  put(fin(vec3(q.x, q.y, q.z + .05 * sin(q.x * 6.)), .85, 62., .07, .0, .08) + max(net, 0.) * .4,
      mix(c, tip, smoothstep(.3, .85, length(q.xy))), LIVING);
}

void boulder(vec3 p, vec3 c) {
  float n = noise(p.xz * 3.) + noise(p.xy * 3.5) * .6;
  put((egg(p, vec3(.52, .42, .46)) + .13 * n - .07) * .7,
      mix(c * .7, c * 1.25, n * .7) + vec3(.0, .03, .02) * step(.3, p.y), MATT);
}

void weeds(vec3 p, vec3 c, vec3 tip) {
  float d = 1e3;
  for (float i = 0.; i < 5.; i++) {
    vec3 q = p - vec3(.16 * cos(i * 2.4), 0, .16 * sin(i * 2.4));
    float h = .9 + .5 * hash(vec2(i, 1.));
    float y = clamp(q.y, 0., h);
    q.x -= .09 * sin(y * 4.5 + i * 2.);
    q.y -= y;
    d = min(d, length(vec3(q.x * .5, q.y, q.z * 1.5)) - .045 * (1. - .8 * y / h));
  }
  put(d * .6, mix(c, tip, smoothstep(.2, 1.2, p.y)), LIVING);
}

/** Corals and plants: sparse in the middle, where the fish swim, and denser towards the sides and the back. */
void reef(vec3 p, float wealth) {
  put((p.y - ground(p.xz)) * .75, sea.sand * mix(vec3(.8), sea.light, .62) * (.92 + .12 * noise(p.xz * 7.)),
      MATT);
  const float CELL = 1.25;
  vec2 id = floor(p.xz / CELL + vec2(.5, 0)), at = (id + vec2(0, .5)) * CELL, f = p.xz - at;
  float n = hash(id + sea.seed), kind = fract(n * 37.7) * 7.;
  float crowd = wealth * (smoothstep(2.2, 5.2, abs(at.x) + .25 * at.y * step(0., at.y)) +
                             .75 * smoothstep(-2.5, -6., at.y));
  if (n < crowd && at.y < 4.2) {
    vec2 o = (vec2(hash(id + sea.seed + 1.3), hash(id + sea.seed + 2.7)) - .5) * .42;
    float s = .75 + .55 * hash(id + sea.seed + 4.1) + .10 * max(-at.y, 0.);
    s = min(s, 1.25);
    vec3 q = vec3(f.x - o.x, p.y - ground(at + o) + .06, f.y - o.y) / s;
    vec3 c = mix(sea.warm, sea.cool, step(.58, hash(id + sea.seed + 5.9)));
    c = mix(c, c.gbr, .25 * hash(id + sea.seed + 8.));
    vec3 tip = mix(c, WHITE, .14);
    aside();
    if (kind < 1.5)
      branches(q, c, tip);
    else if (kind < 2.5)
      tubes(q, c, tip);
    else if (kind < 3.3)
      brain(q, c, tip);
    else if (kind < 4.2)
      fan(q, c, tip);
    else if (kind < 5.7)
      boulder(q, sea.rock);
    else
      weeds(q, sea.cool * vec3(.4, 1., .5), sea.cool * vec3(.8, 1.3, .6));
    back(s);
  }
  vec2 border = CELL * .5 - abs(f);
  D = min(D, min(border.x, border.y) + .16);
}

void column(vec3 p, vec3 c, float high, vec3 trim) {
  float a = atan(p.z, p.x);
  put((max(length(p.xz) - .34 + .022 * cos(a * 14.) + .03 * p.y / high, p.y - high)) * .8, c, MATT);
  put(brick(p - vec3(0, .06, 0), vec3(.48, .10, .48), .03), c * .9, MATT);
  if (trim.x >= 0.) {
    put(brick(p - vec3(0, high, 0), vec3(.46, .10, .46), .03), trim, METAL);
    put(length(vec2(length(p.xz) - .34, p.y - high + .22)) - .045, trim, METAL);
  }
}

void clam(vec3 p, vec3 c, vec3 glow) {
  float a = atan(p.x, p.z + .5);
  float rib = .035 * cos(a * 16.);
  float r = length(vec2(p.x, p.z + .5));
  vec3 low = p;
  float bowl = abs(length(vec3(p.x, (p.y - .50) * 1.4, p.z)) - .66) - .045 + rib;
  put(max(bowl, p.y - .30 - .05 * cos(a * 8.)) * .6, c, SKIN);
  vec3 q = turnX(p - vec3(0, .30, -.55), -62.);
  float lid =
      abs(length(vec3(q.x, (q.y + .32) * 1.3, q.z - .58)) - .68) - .045 + .035 * cos(atan(q.x, q.z) * 16.);
  put(max(lid, -q.y) * .6, c * 1.05, SKIN);
  put(ball(p - vec3(0, .34, .05), .21), glow, vec4(1, .2, .4, 1));
}

float waves(vec2 p) {
  float c = 0.;
  for (float i = 0.; i < 3.; i++) {
    p = rot(37.) * p * 1.35 + 1.7;
    vec2 q = p + .55 * vec2(sin(p.y * 1.3 + i), cos(p.x * 1.2 - i));
    c += pow(1. - abs(sin(q.x) * cos(q.y)), 7.);
  }
  return c * .42;
}

/** The height of the water's edge in the picture: the top edge, unless the scene rises above the water. */
float shore = .5;
vec3 overWater(vec2 uv);
/** An underwater background, seen from above its centre. */
vec4 place(vec2 at) {
  vec2 uv = (at - .5 * size) / size.y;
  vec3 o = vec3(0, 3.5, 7.2);
  dist(o);
  if (uv.y > shore) return vec4(film(overWater(uv)), 1);
  uv.y += .5 * (.5 - shore);
  vec3 v = turnX(normalize(vec3(uv.x, uv.y, -1.1)), 18.);
  vec3 water = mix(sea.deep, sea.light, smoothstep(-.30, .62, uv.y + .10 * sin(uv.x * 3.)));
  float t = 2.2, d = 1.;
  for (int i = 0; i < 130; i++) {
    d = dist(o + v * t);
    if (d < .0025 * t * .4 || t > 30.) break;
    t += d * .8;
  }
  vec3 c = water;
  if (t < 30.) {
    vec3 p = o + v * t;
    vec3 n = vec3(0);
    for (int i = 0; i < 4; i++) {
      vec3 e = .5773 * (2. * vec3((((i + 3) >> 1) & 1), ((i >> 1) & 1), (i & 1)) - 1.);
      n += e * dist(p + e * .004);
    }
    n = normalize(n);
    dist(p);
    vec3 base = C;
    vec4 m = M;
    float open = 0., w = 1.;
    for (int i = 1; i < 4; i++) {
      float h = .07 * float(i * i);
      open += w * clamp(dist(p + n * h) / h, 0., 1.);
      w *= .6;
    }
    open /= 1.96;
    vec3 sun = normalize(vec3(-.25, 1., .35));
    float lit = 1., s = .06;
    for (int i = 0; i < 12; i++) {
      float h = dist(p + n * .02 + sun * s);
      lit = min(lit, 6. * h / s);
      s += clamp(h, .05, .3);
      if (lit < .02) break;
    }
    lit = clamp(lit, 0., 1.);
    float lamp = smoothstep(-.4, 1., dot(n, sun)) * mix(.45, 1., lit);
    float net = waves(p.xz * 1.15 + p.y) * smoothstep(.1, .9, n.y) * lit;
    c = base * (mix(mix(sea.deep, sea.light, .55 + .35 * n.y), vec3(.62), .45) * (.22 + .55 * open) +
                   mix(vec3(1), sea.light, .28) * (lamp * .85 + net * .38));
    c += around(reflect(v, n), .5) * m.x * .05 * open;
    c = mix(c, around(reflect(v, n), .3) * base * (.4 + .6 * open), m.y * .8);
    c = mix(c, base * 1.3, m.z);
    c = mix(water, c, exp(-max(t - 4., 0.) * sea.thick));
  }
  float a = atan(uv.x + .10, 1.25 - uv.y);
  float ray = smoothstep(.35, 1., noise(vec2(a * 9., 1.)) * .7 + noise(vec2(a * 23., 5.)) * .45) *
              smoothstep(-.55, .6, uv.y);
  c += sea.light * ray * .28;
  c *= 1. - .38 * dot(uv, uv);
  return vec4(film(c), 1);
}

/** A starfish on the sand. */
void starfish(vec3 p, vec2 at, float r, vec3 c) {
  vec3 s = p - vec3(at.x, ground(at) + .04, at.y);
  float a = atan(s.z, s.x) + at.x;
  put((length(vec2(max(length(s.xz) * (1. + .42 * cos(a * 5.)) - r, 0.), s.y)) - r * .32) * .5,
      mix(c, WHITE, .25 * smoothstep(r, .0, length(s.xz))), SKIN);
}

/** The local coordinates of an object standing on the ground, rotated about its base. */
vec3 stand(vec3 p, vec2 at, float turn, float lean) {
  return turnZ(turnY(p - vec3(at.x, ground(at), at.y), turn), lean);
}

void playingCard(vec3 p, int s, vec3 ink) {
  vec3 c = vec3(1., .98, .94);
  float e = max(abs(p.x) - .55, abs(p.y - .85) - .85);
  c = mix(c, vec3(1., .6, .1), smoothstep(-.06, -.03, e) * smoothstep(.0, -.02, e));
  c = mix(ink, c, smoothstep(.0, .03, suitShape((p.xy - vec2(0, .9)) * 1.7, s)));
  put(brick(p - vec3(0, .85, 0), vec3(.58, .88, .05), .04), c, WET);
}

void die(vec3 p) {
  vec3 c = vec3(.95, .05, .08), a = abs(p);
  vec2 q = a.y > max(a.x, a.z) ? p.xz : a.z > a.x ? abs(abs(p.xy) - .16) + .16 * 0. : abs(p.yz) - vec2(.18);
  c = mix(WHITE, c, smoothstep(.09, .11, length(q)));
  put(brick(p, vec3(.42), .09), c, WET);
}

void chest(vec3 p) {
  vec3 w = vec3(.42, .18, .06);
  put(brick(p - vec3(0, .28, 0), vec3(.55, .28, .36), .04), w * (.8 + .4 * step(.5, fract(p.y * 6.))), MATT);
  vec3 l = turnX(p - vec3(0, .55, -.36), -38.) - vec3(0, 0, .36);
  put(max(max(length(l.yz) - .36, -l.y), abs(l.x) - .55), w, MATT);
  put(brick(vec3(abs(p.x) - .38, p.y - .28, p.z), vec3(.06, .29, .375), .02), vec3(1., .55, .08), METAL);
  put(egg(p - vec3(0, .52, .0), vec3(.48, .16, .30)) + .02 * sin(p.x * 40.) * sin(p.z * 40.),
      vec3(1., .62, .08), vec4(1, .6, .3, 0));
}

void hull(vec3 p) {
  float w = 1.05 * sqrt(clamp(1. - pow(abs(p.x * .34), 2.6), 0., 1.));
  float keel = w * (1. - pow(clamp(1. - p.y / 1.6, 0., 1.), 2.2));
  float d = max(abs(abs(p.z) - keel) - .07, p.y - 1.6 - .05 * p.x * p.x);
  float hole = length(vec2(p.x + .7, p.y - .8)) - .42 - .06 * sin(atan(p.y - .8, p.x + .7) * 7.);
  d = max(max(d, -hole), max(abs(p.x) - 2.9, -p.y));
  put(d * .6, vec3(.30, .19, .11) * (.55 + .9 * smoothstep(.0, .12, abs(fract(p.y * 4.5) - .5))), MATT);
  put(stick(p, vec3(.2, 0, 0), vec3(-.3, 3.8, 0), .13, .08), vec3(.26, .16, .09), MATT);
  put(stick(p, vec3(-.26, 2.7, -1.2), vec3(-.20, 3.0, 1.2), .06, .06), vec3(.26, .16, .09), MATT);
  for (float i = 0.; i < 5.; i++)
    put(stick(p, vec3(-2. + i, .1, -.9), vec3(-2. + i, 1.7, -1.05), .07, .05), vec3(.26, .16, .09), MATT);
}

void skull(vec3 p) {
  put(egg(p - vec3(0, .28, 0), vec3(.30, .30, .32)), vec3(.90, .86, .74), SKIN);
  put(brick(p - vec3(0, .06, .14), vec3(.16, .10, .14), .05), vec3(.90, .86, .74), SKIN);
  vec3 b = vec3(abs(p.x) - .12, p.y - .26, p.z - .28);
  put(ball(b, .085), BLACK, MATT);
}

void lantern(vec3 p, vec3 c) {
  put(egg(p, vec3(.26, .23, .26)), c * (1. + .3 * cos(atan(p.z, p.x) * 10.)), vec4(.3, 0, .9, 0));
  put(can(p - vec3(0, .22, 0), .14, .035, .01), vec3(1., .6, .1), METAL);
  put(can(p + vec3(0, .22, 0), .14, .035, .01), vec3(1., .6, .1), METAL);
  put(stick(p, vec3(0, -.25, 0), vec3(0, -.55, 0), .04, .06), vec3(1., .5, .1), MATT);
}

void roof(vec3 p, float wide, vec3 tile, vec3 trim) {
  float bend = .10 * p.x * p.x / wide;
  vec3 q = p - vec3(0, bend, 0);
  float slope = .55 * (1. - abs(q.z) / .62);
  put(max(max(abs(q.y - slope * .55) - .07, abs(q.z) - .62), abs(q.x) - wide) * .7 + .012 * sin(q.x * 26.),
      tile, SKIN);
  put(stick(vec3(abs(q.x), q.yz), vec3(0, .36, 0), vec3(wide, .36, 0), .07, .07), trim, METAL);
  put(stick(vec3(abs(q.x), q.yz), vec3(wide, .34, 0), vec3(wide + .22, .62, 0), .07, .02), trim, METAL);
}

void gate(vec3 p, vec3 c, vec3 trim) {
  vec3 b = vec3(abs(p.x), p.yz);
  put(can(b - vec3(1.15, 1.5, 0), .17, 1.5, .03), c, SKIN);
  put(can(b - vec3(2.35, 1.15, 0), .15, 1.15, .03), c, SKIN);
  put(brick(b - vec3(1.15, .14, 0), vec3(.28, .16, .30), .05), vec3(.75, .72, .66), MATT);
  put(brick(b - vec3(2.35, .14, 0), vec3(.25, .16, .28), .05), vec3(.75, .72, .66), MATT);
  put(brick(p - vec3(0, 2.62, 0), vec3(1.15, .26, .10), .03), vec3(.05, .20, .42), SKIN);
  put(brick(p - vec3(0, 2.62, .10), vec3(.50, .18, .04), .02), trim, METAL);
  put(brick(b - vec3(1.75, 1.98, 0), vec3(.62, .20, .10), .03), vec3(.05, .20, .42), SKIN);
  roof(p - vec3(0, 2.95, 0), 1.65, vec3(.06, .42, .30), trim);
  roof(b - vec3(1.95, 2.25, 0), .80, vec3(.06, .42, .30), trim);
}

//@ floor-1 1600x960 0 0
void model(vec3 p) {
  sea = Sea(vec3(.00, .20, .55), vec3(.14, .68, 1.), vec3(.95, .80, .55), vec3(1., .25, .14),
      vec3(1., .62, .05), vec3(.48, .40, .42), .12, 11.);
  reef(p, .85);
  starfish(p, vec2(-1.7, 2.1), .22, vec3(1., .32, .08));
  starfish(p, vec2(2.2, .6), .18, vec3(.95, .20, .40));
  starfish(p, vec2(.3, 3.5), .15, vec3(1., .70, .10));
}

//@ floor-2 1600x960 0 0
void model(vec3 p) {
  sea = Sea(vec3(.10, .02, .34), vec3(.66, .22, .98), vec3(.52, .32, .62), vec3(1., .12, .35),
      vec3(.95, .55, .10), vec3(.35, .20, .42), .10, 22.);
  reef(p, .45);
  playingCard(stand(p, vec2(-3.6, -.6), 24., 14.), 0, BLACK);
  playingCard(stand(p, vec2(-2.6, -2.2), 8., -12.), 1, vec3(.95, .05, .1));
  playingCard(stand(p, vec2(3.9, -.4), -26., -14.), 3, vec3(.95, .05, .1));
  playingCard(stand(p, vec2(2.8, -2.4), -10., 10.), 2, BLACK);
  die(turnX(stand(p, vec2(3.3, 1.7), 30., 20.) - vec3(0, .34, 0), 12.));
  die(turnX(stand(p, vec2(-3.2, 2.3), -24., 8.) - vec3(0, .36, 0), 8.));
  for (float i = 0.; i < 3.; i++) {
    vec2 a = vec2(-2.2 + i * 2.3, 2.7 - 1.5 * mod(i, 2.));
    vec3 q = turnX(p - vec3(a.x, ground(a) + .08, a.y), 10.);
    float t = atan(q.z, q.x);
    put(can(q, .30, .06, .02),
        mix(i < 1.   ? vec3(.9, .05, .1)
            : i < 2. ? vec3(.1, .3, .9)
                     : vec3(.05, .6, .3),
            WHITE, step(.5, fract(t * 1.274)) * step(.2, length(q.xz))),
        WET);
  }
}

//@ floor-3 1600x960 0 0
void model(vec3 p) {
  sea = Sea(vec3(.02, .03, .22), vec3(.16, .42, .95), vec3(.26, .32, .55), vec3(.55, .20, 1.),
      vec3(.10, .75, 1.), vec3(.18, .20, .38), .12, 33.);
  reef(p, .40);
  for (float i = 0.; i < 5.; i++) {
    float s = mod(i, 2.) * 2. - 1.;
    vec2 a = vec2(s * (4.6 - .5 * i), 1.6 - 1.5 * i);
    vec3 c = i < 2. ? vec3(.55, .15, 1.) : i < 4. ? vec3(.05, .45, 1.) : vec3(1., .15, .55);
    vec3 q = stand(p, a, i * 40., 0.);
    float h = clamp(q.y / 2., 0., 1.);
    vec3 k = mix(c, WHITE, h * .35);
    vec4 m = vec4(1, .25, .35, 1);
    put(spike(turnZ(q, 8. * s), .36, 2.3), k, m);
    put(spike(turnZ(q - vec3(.30, 0, .1), -24.), .24, 1.5), k, m);
    put(spike(turnZ(q - vec3(-.32, 0, .1), 26.), .22, 1.35), k, m);
    put(spike(turnX(q - vec3(0, 0, .3), 28.), .18, 1.0), k, m);
  }
}

//@ floor-4 1600x960 0 0
void model(vec3 p) {
  sea = Sea(vec3(.03, .14, .30), vec3(.30, .78, .80), vec3(.72, .62, .42), vec3(.95, .16, .08),
      vec3(1., .60, .08), vec3(.36, .38, .34), .085, 44.);
  reef(p, .50);
  vec3 r = vec3(.82, .07, .05), g = vec3(1., .56, .08);
  gate(stand(p, vec2(0, -5.2), 0., 0.), r, g);
  vec3 m = vec3(abs(p.x), p.yz);
  column(stand(m, vec2(4.3, -1.4), 0., 0.), r, 3.1, g);
  column(stand(m, vec2(5.2, 1.5), 0., 3.), r, 3.4, g);
  lantern(m - vec3(3.6, 2.3, -1.3), vec3(1., .22, .06));
  vec3 q = p - vec3(-2.1, ground(vec2(-2.1, 1.9)) + .24, 1.9);
  vec3 c = vec3(1., .50, .04);
  float s = length(q.xy - vec2(.02, .03));
  put(ball(q, .27), mix(vec3(.95, .1, .03), c, smoothstep(.07, .09, s)), vec4(1, .15, .45, 1));
  q = p - vec3(2.5, ground(vec2(2.5, .3)) + .20, .3);
  put(ball(q, .23), c, vec4(1, .15, .45, 1));
}

//@ floor-5 1600x960 0 0
void model(vec3 p) {
  sea = Sea(vec3(.12, .05, .42), vec3(.72, .52, 1.), vec3(1., .70, .74), vec3(1., .25, .50),
      vec3(.35, .75, .95), vec3(.55, .36, .52), .10, 55.);
  reef(p, .75);
  clam(stand(p, vec2(-3.4, .6), -24., 0.) / 1.25, vec3(1., .62, .75), vec3(1., .95, .98));
  clam(stand(p, vec2(3.7, -.2), 26., 0.) / 1.1, vec3(.75, .60, 1.), vec3(1., .85, .5));
  for (float i = 0.; i < 6.; i++) {
    vec2 a = vec2(-2.4 + i * 1.05, 2.6 - 1.2 * fract(i * .618) * 2.);
    vec3 c = mod(i, 3.) < 1. ? vec3(1., .05, .15) : mod(i, 3.) < 2. ? vec3(.6, .1, 1.) : vec3(1., .65, .05);
    put(spike(turnZ(turnX(p - vec3(a.x, ground(a) - .05, a.y), 14.), 22. * sin(i * 3.)), .12, .42), c,
        vec4(1, .25, .35, 1));
  }
}

//@ floor-6 1600x960 0 0
void model(vec3 p) {
  sea = Sea(vec3(.01, .09, .16), vec3(.18, .62, .58), vec3(.58, .54, .36), vec3(.75, .32, .12),
      vec3(.45, .60, .20), vec3(.30, .32, .26), .10, 66.);
  reef(p, .55);
  hull(turnX(stand(p, vec2(2.0, -4.6), 16., 6.), -14.) / 1.15);
  chest(stand(p, vec2(-3.3, .5), -26., 4.) / 1.2);
  skull(stand(p, vec2(-1.9, 2.2), -20., 12.));
  skull(stand(p, vec2(3.3, 1.4), 24., -10.));
  vec3 a = stand(p, vec2(4.1, -.2), 30., 24.);
  put(stick(a, vec3(0, 0, 0), vec3(0, 1.7, 0), .10, .09), vec3(.24, .27, .30), METAL);
  put(ring(a - vec3(0, 1.85, 0), .17, .05), vec3(.24, .27, .30), METAL);
  put(max(ring(a - vec3(0, .75, 0), .72, .09), a.y - .55), vec3(.24, .27, .30), METAL);
  put(stick(a, vec3(-.42, 1.45, 0), vec3(.42, 1.45, 0), .06, .06), vec3(.24, .27, .30), METAL);
}

//@ floor-7 1600x960 0 0
void model(vec3 p) {
  sea = Sea(vec3(.05, .20, .42), vec3(.62, .90, 1.), vec3(.95, .92, .95), vec3(1., .66, .72),
      vec3(.70, .80, 1.), vec3(.62, .62, .72), .10, 77.);
  reef(p, .65);
  clam(stand(p, vec2(-3.3, .5), -24., 0.) / 1.35, vec3(.96, .90, 1.), vec3(1., .97, 1.));
  clam(stand(p, vec2(3.5, .9), 24., 0.) / 1.05, vec3(1., .84, .88), vec3(1., .97, 1.));
  clam(stand(p, vec2(1.6, -3.2), 8., 0.) / 1.25, vec3(.85, .93, 1.), vec3(1., .92, .98));
  for (float i = 0.; i < 7.; i++) {
    vec2 a = vec2(-2.7 + i * .95, 2.9 - 2.6 * fract(i * .618));
    float r = .09 + .05 * fract(i * .37);
    put(ball(p - vec3(a.x, ground(a) + r * .8, a.y), r), vec3(1., .95, .97), vec4(1, .2, .3, 1));
  }
}

//@ floor-8 1600x960 0 0
void model(vec3 p) {
  sea = Sea(vec3(.00, .24, .48), vec3(.30, .92, .92), vec3(1., .80, .62), vec3(1., .22, .30),
      vec3(1., .50, .08), vec3(.58, .40, .44), .11, 88.);
  reef(p, 1.3);
  starfish(p, vec2(-1.2, 2.6), .20, vec3(.55, .25, .95));
  starfish(p, vec2(1.9, 1.7), .17, vec3(1., .55, .10));
}

//@ floor-9 1600x960 0 0
void model(vec3 p) {
  sea = Sea(vec3(.00, .02, .14), vec3(.04, .28, .80), vec3(.24, .36, .58), vec3(.10, .80, .95),
      vec3(.45, .25, 1.), vec3(.12, .17, .30), .13, 99.);
  reef(p, .80);
  for (float i = 0.; i < 8.; i++) {
    vec2 a = vec2((i - 3.5) * 1.5, -1.5 + 3.4 * sin(i * 2.1));
    if (abs(a.x) < 2.2) a.y -= 3.;
    vec3 q = p - vec3(a.x, ground(a), a.y);
    float h = .5 + .3 * fract(i * .618);
    put(stick(q, vec3(0), vec3(0, h, 0), .05, .03), vec3(.2, .45, .7), SKIN);
    put(max(egg(q - vec3(0, h, 0), vec3(.24, .16, .24)), h - .05 - q.y),
        mod(i, 2.) < 1. ? vec3(.10, .95, 1.) : vec3(.75, .35, 1.), vec4(.5, 0, .9, 0));
  }
}

//@ floor-10 1600x960 0 0
void model(vec3 p) {
  sea = Sea(vec3(.01, .14, .28), vec3(.42, .82, .72), vec3(.92, .76, .42), vec3(1., .42, .08),
      vec3(.90, .20, .16), vec3(.42, .36, .26), .095, 110.);
  reef(p, .70);
  hull(turnX(stand(p, vec2(-2.6, -4.4), -18., -7.), -12.) / 1.15);
  chest(stand(p, vec2(3.3, .9), 28., -4.) / 1.3);
  chest(stand(p, vec2(-3.7, 1.3), -30., 5.) / 1.0);
  for (float i = 0.; i < 12.; i++) {
    vec2 a = vec2(1.2 + 2.6 * fract(i * .618), 1.2 + 1.9 * fract(i * .37));
    vec3 q = turnX(turnZ(p - vec3(a.x, ground(a) + .04, a.y), 24. * sin(i * 2.)), 20. * cos(i * 3.));
    put(can(q, .13, .03, .01), vec3(1., .62, .08), vec4(1, .7, .25, 0));
  }
}

//@ floor-11 1600x960 0 0
void model(vec3 p) {
  sea = Sea(vec3(.10, .04, .36), vec3(.62, .48, 1.), vec3(.74, .62, .66), vec3(1., .30, .20),
      vec3(.30, .80, .85), vec3(.42, .32, .42), .075, 121.);
  reef(p, .45);
  vec3 w = vec3(.92, .84, .72), g = vec3(1., .56, .08);
  vec3 m = vec3(abs(p.x), p.yz);
  column(stand(m, vec2(2.7, -5.0), 0., 0.), w, 3.6, g);
  column(stand(m, vec2(3.9, -2.0), 0., 0.), w, 3.4, g);
  column(stand(m, vec2(5.0, 1.2), 0., 0.), w, 3.6, g);
  gate(stand(p, vec2(0, -7.4), 0., 0.) / 1.25, vec3(.45, .12, .60), g);
  lantern(m - vec3(3.1, 2.2, -1.9), vec3(1., .60, .15));
  put(ring((p - vec3(0, ground(vec2(0, -1.)) + .05, -.6)).xzy, 2.0, .07), g, vec4(1, .7, .35, 0));
}

//@ floor-101 1600x960 0 0
void model(vec3 p) {
  sea = Sea(vec3(.14, .02, .10), vec3(1., .50, .20), vec3(.72, .50, .34), vec3(.95, .12, .08),
      vec3(1., .62, .10), vec3(.38, .24, .22), .085, 132.);
  reef(p, .45);
  vec3 r = vec3(.16, .05, .08), g = vec3(1., .56, .08);
  gate(stand(p, vec2(0, -5.2), 0., 0.), r, g);
  vec3 m = vec3(abs(p.x), p.yz);
  column(stand(m, vec2(4.3, -1.4), 0., 0.), g, 3.1, g);
  column(stand(m, vec2(5.2, 1.5), 0., 3.), g, 3.4, g);
  lantern(m - vec3(3.6, 2.3, -1.3), vec3(1., .45, .08));
  for (float i = 0.; i < 7.; i++) {
    vec2 a = vec2(-3.0 + i * 1.0, 1.9 - 1.8 * sin(i * .52));
    vec3 q = p - vec3(a.x, ground(a) + .20, a.y);
    put(ball(q, .21), vec3(1., .48, .04), vec4(1, .15, .5, 1));
  }
}

//@ floor-201 1600x960 0 0
void model(vec3 p) {
  sea = Sea(vec3(.01, .07, .26), vec3(.25, .65, 1.), vec3(.50, .58, .70), vec3(.20, .60, 1.),
      vec3(.15, .85, .95), vec3(.30, .36, .46), .075, 143.);
  reef(p, .30);
  vec3 c = vec3(.68, .72, .80);
  float a = atan(p.x, -(p.z + .3)), n = .40;
  float w = mod(a + n * .5, n) - n * .5, r = length(vec2(p.x, p.z + .3));
  column(vec3(r * sin(w), p.y + .05, r * cos(w) - 6.2), c, 2.9, vec3(.30, .65, 1.));
  put(max(max(abs(r - 6.2) - .42, abs(p.y - 3.05) - .16), p.z - 2.4), c, MATT);
  put(length(vec2(r - 3.1, p.y - ground(vec2(p.x, p.z)) - .02)) - .05, vec3(.25, .80, 1.), LIGHT);
  put(length(vec2(r - 2.7, p.y - ground(vec2(p.x, p.z)) - .02)) - .025, vec3(.25, .80, 1.), LIGHT);
}

//@ floor-202 1600x960 0 0
void model(vec3 p) {
  sea = Sea(vec3(.18, .02, .08), vec3(1., .48, .30), vec3(.70, .52, .46), vec3(1., .30, .10),
      vec3(1., .65, .15), vec3(.42, .28, .28), .075, 154.);
  reef(p, .30);
  vec3 c = vec3(.80, .66, .56);
  float a = atan(p.x, -(p.z + .3)), n = .40;
  float w = mod(a + n * .5, n) - n * .5, r = length(vec2(p.x, p.z + .3));
  column(vec3(r * sin(w), p.y + .05, r * cos(w) - 6.2), c, 2.9, vec3(1., .56, .08));
  put(max(max(abs(r - 6.2) - .42, abs(p.y - 3.05) - .16), p.z - 2.4), c, MATT);
  put(length(vec2(r - 3.1, p.y - ground(vec2(p.x, p.z)) - .02)) - .05, vec3(1., .70, .15), LIGHT);
  put(length(vec2(r - 2.7, p.y - ground(vec2(p.x, p.z)) - .02)) - .025, vec3(1., .70, .15), LIGHT);
}

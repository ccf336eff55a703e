// ---- Modelling functions ----
const float PI = 3.14159265;
float D, ribbing = 1.;
vec3 C;
vec4 M;  // distance, colour, material: gloss, metal, glow, softness
const vec4 SKIN = vec4(.5, 0, 0, 1), WET = vec4(1, 0, 0, 1), MATT = vec4(.12, 0, 0, .6),
           METAL = vec4(1, 1, 0, 0), GLASS = vec4(1, .25, .15, 1), LIGHT = vec4(.3, 0, 1, 0);
const vec3 GOLD = vec3(1., .66, .12), SILVER = vec3(.78, .84, .95), WHITE = vec3(1),
           BLACK = vec3(.02, .02, .035);

mat2 rot(float degrees) {
  float a = radians(degrees);
  return mat2(cos(a), -sin(a), sin(a), cos(a));
}

vec3 turnX(vec3 p, float a) {
  p.yz = rot(a) * p.yz;
  return p;
}

vec3 turnY(vec3 p, float a) {
  p.zx = rot(a) * p.zx;
  return p;
}

vec3 turnZ(vec3 p, float a) {
  p.xy = rot(a) * p.xy;
  return p;
}

vec3 bothSides(vec3 p) {
  p.z = abs(p.z);
  return p;
}

float hash(vec2 p) { return fract(sin(dot(p, vec2(127.1, 311.7))) * 43758.5453); }
float noise(vec2 p) {
  vec2 i = floor(p), f = fract(p);
  f = f * f * (3. - 2. * f);
  return mix(mix(hash(i), hash(i + vec2(1, 0)), f.x), mix(hash(i + vec2(0, 1)), hash(i + vec2(1)), f.x), f.y);
}

float ball(vec3 p, float r) { return length(p) - r; }
float egg(vec3 p, vec3 r) {
  float k = length(p / r), g = length(p / (r * r));
  return k < 1e-4 ? -min(r.x, min(r.y, r.z)) : k * (k - 1.) / g;
}

float brick(vec3 p, vec3 b, float r) {
  vec3 q = abs(p) - b + r;
  return length(max(q, 0.)) + min(max(q.x, max(q.y, q.z)), 0.) - r;
}

float stick(vec3 p, vec3 a, vec3 b, float ra, float rb) {
  vec3 pa = p - a, ba = b - a;
  float h = clamp(dot(pa, ba) / dot(ba, ba), 0., 1.);
  return length(pa - ba * h) - mix(ra, rb, h);
}

float ring(vec3 p, float R, float r) { return length(vec2(length(p.xy) - R, p.z)) - r; }
float can(vec3 p, float R, float h, float r) {
  vec2 d = vec2(length(p.xz) - R + r, abs(p.y) - h + r);
  return min(max(d.x, d.y), 0.) + length(max(d, 0.)) - r;
}

float join(float a, float b, float k) {
  float h = max(k - abs(a - b), 0.) / k;
  return min(a, b) - h * h * k * .25;
}

float carve(float a, float b, float k) { return -join(-a, b, k); }

void put(float d, vec3 c, vec4 m) {
  if (d < D) {
    D = d;
    C = c;
    M = m;
  }
}

/** Adds a shape with a smooth union, blending its colour with that of the existing shape. */
void grow(float d, float k, vec3 c, vec4 m) {
  float h = clamp(.5 + .5 * (D - d) / k, 0., 1.);
  C = mix(C, c, smoothstep(.2, .8, h));
  if (h > .5) M = m;
  D = join(D, d, k);
}

float curve(float a[7], float x) {  // a smooth line through seven heights, x from -1 to 1
  float t = clamp((x + 1.) * 3., 0., 5.9999);
  int i = int(t);
  t -= float(i);
  float b = a[i], c = a[i + 1], p = i > 0 ? a[i - 1] : b, n = i < 5 ? a[i + 2] : c;
  return b + .5 * t * (c - p + t * (2. * p - 5. * b + 4. * c - n + t * (3. * (b - c) + n - p)));
}

/** A body along x from tail (-1) to nose (1): the heights of back and belly, and half its thickness. */
float body(vec3 p, float len, float back[7], float belly[7], float thick[7]) {
  float x = p.x / len, over = max(abs(x) - 1., 0.) * len;
  float up = curve(back, x), down = curve(belly, x), w = max(curve(thick, x), .01);
  float mid = (up + down) * .5, h = max((up - down) * .5, .01);
  vec2 q = vec2((p.y - mid) / h, p.z / w);
  float k = length(q), g = length(q / vec2(h, w));
  float d = k < 1e-3 ? -min(h, w) : k * (k - 1.) / max(g, 1e-3);
  return over > 0. ? length(vec2(max(d, 0.), over)) : d;
}

/** A fin in the plane z = 0: it spreads from the origin about the x axis; `edge` shapes its rim, -1 to 1 across. */
float fin(vec3 p, float reach, float spread, float thick, float notch, float sweep) {
  float r = length(p.xy), a = atan(p.y, p.x) / radians(spread);
  float rim = reach * (1. - notch * (1. - a * a) + sweep * a);
  float ribs = ribbing * .12 * thick * cos(a * 20.) * smoothstep(.15, .45, r / reach);
  float d = max(r - rim, (abs(a) - 1.) * r * radians(spread) * .9);
  float t = thick * (1. - .75 * clamp(r / reach, 0., 1.)) + ribs;
  return length(max(vec2(d + thick * .5, abs(p.z) - t + .3 * thick), 0.)) +
         min(max(d + thick * .5, abs(p.z) - t), 0.) - thick * .45;
}

/** The ribs of a fin: a stripe pattern from 0 to 1 that radiates from the origin. */
float ribs(vec3 p, float count) { return .5 + .5 * cos(atan(p.y, p.x) * count); }
/** A fin that stands along a line: half its length, its height, how it leans back. */
float sail(vec3 p, float len, float high, float lean, float thick) {
  p.x += lean * p.y;
  vec2 q = vec2(p.x / len, p.y / high);
  float k = length(q), d = (k - 1.) * k / max(length(q / vec2(len, high)), 1e-3);
  d = max(d, -p.y - .06);
  float t = thick * (1. - .65 * clamp(p.y / high, 0., 1.)) + ribbing * .1 * thick * cos(p.x * 55.);
  vec2 e = vec2(d + thick * .5, abs(p.z) - t);
  return length(max(e, 0.)) + min(max(e.x, e.y), 0.) - thick * .45;
}

/** A large cartoon eye on the visible side, looking forward and outward. */
void eye(vec3 p, vec3 at, float r, vec3 iris) {
  p -= at;
  vec3 q = normalize(p + vec3(0, 0, r * .3));
  vec3 look = normalize(vec3(.28, -.05, 1));
  float a = acos(clamp(dot(q, look), -1., 1.));
  vec3 c = mix(mix(BLACK, iris, smoothstep(.56, .60, a)), vec3(.95), smoothstep(.84, .88, a));
  c = mix(vec3(1.7), c, smoothstep(.17, .22, length(q.xy - vec2(.0, .36))));
  c = mix(vec3(1.2), c, smoothstep(.07, .11, length(q.xy - vec2(.46, -.30))));
  put(egg(p, vec3(r, r * 1.08, r * .62)), c, vec4(1, 0, .35, 0));
}

void eyes(vec3 p, vec3 at, float r, vec3 iris) { eye(bothSides(p), at, r, iris); }
/** An eye with a given gaze direction. */
void stare(vec3 p, vec3 at, float r, vec3 iris, vec3 look) {
  p -= at;
  look = normalize(look);
  vec3 side = normalize(cross(vec3(0, 1, 0), look)), up = cross(look, side);
  vec3 q = vec3(dot(p, side), dot(p, up), dot(p, look));
  vec3 n = normalize(q + vec3(0, 0, r * .3));
  float a = acos(clamp(n.z, -1., 1.));
  vec3 c = mix(mix(BLACK, iris, smoothstep(.56, .60, a)), vec3(.95), smoothstep(.84, .88, a));
  c = mix(vec3(1.7), c, smoothstep(.17, .22, length(n.xy - vec2(-.22, .33))));
  c = mix(vec3(1.2), c, smoothstep(.07, .11, length(n.xy - vec2(.24, -.28))));
  put(egg(q, vec3(r, r * 1.1, r * .6)), c, vec4(1, 0, .35, 0));
}

/** Saves the current distance while a part is modelled at another scale, so that the two can be merged. */
float D0;
vec3 C0;
vec4 M0;
void aside() {
  D0 = D;
  C0 = C;
  M0 = M;
  D = 1e3;
}

void back(float size) {
  D *= size;
  if (D0 < D) {
    D = D0;
    C = C0;
    M = M0;
  }
}

void flame(vec3 p, vec3 from, vec3 to, float r) {
  vec3 mid = mix(from, to, .5) + vec3(.08, .05, 0) * length(to - from);
  float h = clamp(dot(p - from, to - from) / dot(to - from, to - from), 0., 1.);
  vec3 c = mix(vec3(1., .82, .25), vec3(1., .16, .02), smoothstep(.1, .8, h));
  grow(stick(p, from, mid, r, r * .72), r * .6, c, LIGHT);
  grow(stick(p, mid, to, r * .72, r * .08), r * .5, c, LIGHT);
}

/** A six-sided crystal that stands on the origin and ends in a point. */
float spike(vec3 p, float r, float h) {
  float a = mod(atan(p.z, p.x) + PI / 6., PI / 3.) - PI / 6., q = length(p.xz) * cos(a);
  float tip = h - r * 1.7;
  return max(max(q - r * (1. - .12 * p.y / h), (q * 1.7 + p.y - tip - r * 1.7) * .507), -p.y) * .9 - .008;
}

/** A thin sheet between three corners. */
float sheet(vec3 p, vec3 a, vec3 b, vec3 c, float r) {
  vec3 ba = b - a, cb = c - b, ac = a - c, pa = p - a, pb = p - b, pc = p - c, n = cross(ba, ac);
  float s = sign(dot(cross(ba, n), pa)) + sign(dot(cross(cb, n), pb)) + sign(dot(cross(ac, n), pc));
  vec3 u = ba * clamp(dot(ba, pa) / dot(ba, ba), 0., 1.) - pa,
       v = cb * clamp(dot(cb, pb) / dot(cb, cb), 0., 1.) - pb,
       w = ac * clamp(dot(ac, pc) / dot(ac, ac), 0., 1.) - pc;
  return sqrt(s < 2. ? min(min(dot(u, u), dot(v, v)), dot(w, w)) : dot(n, pa) * dot(n, pa) / dot(n, n)) - r;
}

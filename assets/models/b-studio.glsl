// ---- Lighting, camera and output ----
uniform vec2 size, tilt;
uniform vec4 frame;
uniform bool isFine;
uniform sampler2D first;
out vec4 color;
void model(vec3 p);
float dist(vec3 p) {
  D = 1e3;
  C = vec3(1);
  M = SKIN;
  model(p);
  return D;
}

vec3 normalAt(vec3 p) {
  vec3 n = vec3(0);
  for (int i = 0; i < 4; i++) {
    vec3 e = .5773 * (2. * vec3((((i + 3) >> 1) & 1), ((i >> 1) & 1), (i & 1)) - 1.);
    n += e * dist(p + e * .0012);
  }
  return normalize(n);
}

/** The environment light: bright water above, dark below, and two softboxes. */
vec3 around(vec3 d, float blur) {
  vec3 sky = mix(vec3(.05, .13, .3), vec3(.55, .85, 1.1), smoothstep(-.6, .9, d.y));
  float a = smoothstep(.80 - blur * .5, .86 + blur * .12, dot(d, normalize(vec3(-.35, .75, .55))));
  float b = smoothstep(.90 - blur * .4, .95 + blur * .05, dot(d, normalize(vec3(.8, .35, .5))));
  float low = smoothstep(.3, 1., dot(d, normalize(vec3(.2, -.9, .3))));
  return sky + vec3(2.6, 2.5, 2.3) * a + vec3(.9, 1.1, 1.3) * b + vec3(.25, .35, .3) * low;
}

const vec3 LAMP = normalize(vec3(-.38, .78, .62));
/** Converts a direction from model space to view space, in which the lights are defined. */
vec3 seen(vec3 d) { return turnX(turnY(d, -tilt.y), -tilt.x); }
/** How far a glow extends beyond its surface. */
const float HALO = .13;
vec4 shade(vec3 o, vec3 v) {
  vec3 SUN = turnY(turnX(LAMP, tilt.x), tilt.y);
  float t = 1.2, d, near = HALO;
  vec3 glow;
  for (int i = 0; i < 150; i++) {
    d = dist(o + v * t);
    if (M.z > .9 && d < near) {
      near = d;
      glow = C;
    }
    if (d < .0009 || t > 7.) break;
    t += d * .62;
  }
  if (d > .004) {
    float lit = 1. - near / HALO;
    return vec4(glow * 1.3, .75 * lit * lit);
  }
  vec3 p = o + v * t;
  vec3 n = normalAt(p);
  dist(p);
  vec3 base = C;
  vec4 m = M;
  float open = 0., w = 1.;
  for (int i = 1; i < 5; i++) {
    float h = .035 * float(i * i);
    open += w * clamp(dist(p + n * h) / h, 0., 1.);
    w *= .6;
  }
  open /= 2.176;
  float lit = 1.;
  {
    float s = .03;
    for (int i = 0; i < 18; i++) {
      float h = dist(p + n * .01 + SUN * s);
      lit = min(lit, 7. * h / s);
      s += clamp(h, .02, .15);
      if (lit < .02 || s > 1.8) break;
    }
    lit = clamp(lit, 0., 1.);
  }
  float sun = dot(n, SUN), soft = m.w;
  float lamp = mix(max(sun, 0.), smoothstep(-.55, 1., sun), .55 * soft) * mix(1., lit, .75);
  vec3 sky = mix(vec3(.16, .24, .42), vec3(.62, .78, .95), .5 + .5 * seen(n).y) * (.35 + .65 * open);
  vec3 deep = base * base * 1.1;  // subsurface scattering saturates the colour
  vec3 c = base * sky * .62 + mix(deep, base, clamp(lamp * 1.5, 0., 1.)) * lamp * vec3(1.30, 1.22, 1.08);
  vec3 r = seen(reflect(v, n));
  float rim = pow(1. - max(dot(n, -v), 0.), 4.);
  float shine = m.x * (.045 + .5 * rim) * (.4 + .6 * open);
  c += around(r, .55 * (1. - m.x)) * shine * mix(1., .6, soft);
  vec3 room = around(r, .12);
  room = mix(room, vec3(dot(room, vec3(.34))), .8);
  vec3 mirror = room * base * 1.15 * (.3 + .7 * open) * mix(.65, 1., lit) + base * base * .28;
  c = mix(c, mirror, m.y);
  c += vec3(.3, .62, .95) * rim * .28 * (.4 + .6 * open) * (1. - m.z);
  c = mix(c, base * 1.25, m.z);
  return vec4(c, 1);
}

vec3 film(vec3 c) {
  c = max(c, 0.);
  c = c / (1. + .14 * c * c);
  float g = dot(c, vec3(.3, .6, .1));
  c = clamp(mix(vec3(g), c, 1.2), 0., 1.);
  c = pow(c, vec3(1. / 1.75));
  return mix(c, c * c * (3. - 2. * c), .35);
}

/** The colour and alpha of one pixel. */
vec4 look(vec2 at) {
  vec3 o = vec3(mix(frame.xy, frame.zw, at / size), 4), v = vec3(0, 0, -1);
  vec4 s = shade(turnY(turnX(o, tilt.x), tilt.y), turnY(turnX(v, tilt.x), tilt.y));
  return vec4(film(s.rgb) * s.a, s.a);
}
#ifdef PLACE
vec4 place(vec2 at);
#define look place
#endif
/** Converts premultiplied alpha to straight alpha. */
vec4 plain(vec4 c) { return c.a > 0. ? vec4(c.rgb / c.a, c.a) : c; }

void main() {
  ivec2 p = ivec2(gl_FragCoord.xy);
  vec4 here = isFine ? texelFetch(first, p, 0) : plain(look(gl_FragCoord.xy));
  float edge = 0.;
  if (isFine)
    for (int i = 0; i < 9; i++) {
      vec4 there = texelFetch(first, clamp(p + ivec2(i % 3, i / 3) - 1, ivec2(0), ivec2(size) - 1), 0);
      edge = max(edge, max(abs(there.a - here.a), length(there.rgb * there.a - here.rgb * here.a)));
    }
  if (edge > .07) {
    vec4 sum = vec4(0);
    for (float i = 0.; i < 9.; i++)
      sum += look(floor(gl_FragCoord.xy) + (vec2(mod(i, 3.), floor(i / 3.)) + .5) / 3.);
    here = plain(sum / 9.);
  }
  color = here;
}

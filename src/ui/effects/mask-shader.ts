import type { ShaderProgram } from '#engine';

/** Rounds the picture's corners. The default radius, half the picture, gives an ellipse. */
export const MaskShader: ShaderProgram = {
  name: 'Mask',
  params: [{ name: 'u_edge', type: 'number', defaultValue: 0.5 }],
  frag: `
uniform sampler2D texture;
uniform float u_edge;
varying vec2 uv;
void main() {
  gl_FragColor = texture2D(texture, uv);
  // The offset beyond the centre of the nearest corner's circle. Nothing is cut off between the corners.
  vec2 past = abs(uv - clamp(uv, u_edge, 1.0 - u_edge));
  float left = min(past.x, past.y) > 0.0 ? u_edge - length(past) : u_edge;
  float rim = 0.02 * u_edge;
  if (left < 0.0) gl_FragColor = vec4(0.0);
  else if (left < rim) gl_FragColor.a = smoothstep(0.0, rim, left);
}`,
};

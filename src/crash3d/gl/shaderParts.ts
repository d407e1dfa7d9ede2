/** Shader text that cars and plane share. */

/** Unpacks a vertex: its position within the box of its level, and its octahedral normal. */
export const UNPACKING = `
attribute vec3 aP;
attribute vec2 aN;
uniform vec3 uMn, uMx;
vec3 unpackedPosition() { return uMn + (aP * 0.5 + 0.5) * (uMx - uMn); }
vec3 unpackedNormal() {
  vec3 n = vec3(aN, 1.0 - abs(aN.x) - abs(aN.y));
  if (n.z < 0.0) n.xy = (1.0 - abs(n.yx)) * (step(0.0, n.xy) * 2.0 - 1.0);
  return normalize(n);
}`;

/** The light of sky and ground, and of the sun, on a face that looks `up` by 0 to 1. */
export const DAYLIGHT = `
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
uniform vec3 uL;
vec3 ambient(float up) { return mix(vec3(0.20, 0.19, 0.18), vec3(0.42, 0.48, 0.56), up); }
vec3 sunlight(vec3 N) { return max(dot(N, uL), 0.0) * vec3(1.15, 1.1, 1.02); }
vec3 facing(vec3 normal) { return gl_FrontFacing ? normalize(normal) : -normalize(normal); }`;

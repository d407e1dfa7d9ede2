/** The plane's shader. The viewer is on the -z side, so the nose faces right. */

import { DAYLIGHT, UNPACKING } from '../gl/shaderParts';

/** `uHam` is 1 for positions that are not packed. */
export const PLANE_VS = `${UNPACKING}
attribute vec2 aU;
uniform mat4 uM;
uniform vec3 uC;
uniform vec2 uWH;
uniform float uHam;
varying vec3 vP, vN;
varying vec2 vU;
void main() {
  vP = mix(unpackedPosition(), aP, uHam);
  vN = (uM * vec4(unpackedNormal(), 0.0)).xyz;
  vU = aU;
  vec4 w = uM * vec4(vP, 1.0);
  vec2 pixel = (uC.xy - w.xy * uC.z) / uWH;
  gl_Position = vec4(pixel.x * 2.0 - 1.0, 1.0 - pixel.y * 2.0, 0.45 * w.z, 1.0);
}`;

/** The bulges of the gear go with it (`uGr`), and `uKes` keeps one piece of the wreck. */
export const PLANE_FS = `${DAYLIGHT}
uniform sampler2D uT;
uniform vec4 uRenk;
uniform vec3 uTn;
uniform float uLo, uKes, uKarar, uGr;
varying vec3 vP, vN;
varying vec2 vU;
bool cutAway() {
  bool bulge = vP.y < -0.322 && ((vP.x > -0.19 && vP.x < 0.06) || (vP.x > -0.78 && vP.x < -0.55));
  if (bulge && uGr < 0.97) return true;
  if (uKes > 2.5) return vP.z >= -0.2 || vP.x >= 0.5;
  return uKes > 0.5 && (abs(vP.z) >= 0.2 || (vP.x < -0.15) != (uKes < 1.5));
}
void main() {
  if (cutAway()) discard;
  vec3 base = pow(mix(texture2D(uT, vU, -0.6).rgb, uRenk.rgb, uRenk.a), vec3(2.2));
  vec3 N = facing(vN);
  float up = N.y * 0.5 + 0.5;
  float glint = pow(max(dot(N, normalize(uL - vec3(0.0, 0.0, 1.0))), 0.0), 36.0) * 0.42;
  float rim = pow(1.0 - clamp(-N.z, 0.0, 1.0), 3.0) * 0.22;
  vec3 lit = base * (1.25 * ambient(up) + sunlight(N)) * (0.72 + 0.28 * up) * (1.0 - 0.7 * uKarar);
  vec3 colour = (lit + (glint + rim * vec3(0.55, 0.65, 0.80)) * (1.0 - uLo)) * 1.12 * uTn;
  gl_FragColor = vec4(pow(colour, vec3(1.0 / 2.2)), 1.0);
}`;

/** The shader of falling structures. It bends the road's width as the lanes do. */

import { UNPACKING } from '../gl/shaderParts';

/** Metres of z in a lane, and the lane at z 0. */
export const LANES = { width: 3.9, middle: 4.55 };

/** `uO` is the pixel of the anchor on the horizon, `uS` pixels in a metre and in a design unit; `uG` throws the shadow. */
export const COLLAPSE_VS = `${UNPACKING}
attribute vec4 aC;
uniform mat4 uM;
uniform vec2 uO, uWH, uS, uG;
uniform float uShadow;
varying vec3 vN, vC;
void main() {
  vec3 w = (uM * vec4(unpackedPosition(), 1.0)).xyz;
  vN = mat3(uM) * unpackedNormal();
  vC = pow(aC.rgb, vec3(2.2));
  float depth = clamp((-0.97 * w.z - 0.24 * w.y) / 40.0, -0.95, 0.85);
  if (uShadow > 0.5) {
    w = vec3(w.x + w.y * uG.x, 0.0, w.z + w.y * uG.y);
    depth = 0.9;
  }
  float lane = ${LANES.middle} - w.z / ${LANES.width};
  float s = uS.x * (1.0 - 0.055 * lane);
  vec2 pixel = uO + vec2(w.x * s, (70.0 - (19.0 * lane - lane * (lane - 1.0))) * uS.y - w.y * s);
  gl_Position = vec4(pixel.x / uWH.x * 2.0 - 1.0, 1.0 - pixel.y / uWH.y * 2.0, depth, 1.0);
}`;

export const COLLAPSE_FS = `
precision mediump float;
uniform vec3 uL, uTint;
// A shadow's opacity, or 0 for the body.
uniform float uDark, uLo;
uniform vec4 uAir;
varying vec3 vN, vC;
void main() {
  if (uDark > 0.0) {
    gl_FragColor = vec4(0.0, 0.0, 0.0, uDark);
    return;
  }
  vec3 V = vec3(0.0, 0.24, 0.97);
  vec3 N = normalize(vN);
  if (dot(N, V) < 0.0) N = -N;
  vec3 light = mix(vec3(0.10), vec3(0.30, 0.33, 0.38), N.y * 0.5 + 0.5) + max(dot(N, uL), 0.0) * vec3(1.05, 0.99, 0.90);
  float glint = pow(max(dot(N, normalize(uL + V)), 0.0), 24.0) * 0.28 * (1.0 - uLo);
  vec3 colour = min(pow(vC * uTint * light + glint, vec3(1.0 / 2.2)), 1.0);
  gl_FragColor = vec4(mix(colour, uAir.rgb, uAir.a), 1.0);
}`;

/** The shader of a crashing car, seen from the side without perspective. */

import type { CarMesh } from './meshFormat';
import { DAYLIGHT, UNPACKING } from './shaderParts';

/** The mesh is turned half round, so that it faces right. `uCr` crushes its front, `uP` moves a part on the car. */
export const KU_PL_VS = `${UNPACKING}
uniform mat4 uM, uP;
uniform vec4 uC;
uniform vec2 uWH, uX0;
uniform float uCr;
varying vec3 vP, vN, vWorldN;
varying float vDamage;
void main() {
  vP = unpackedPosition();
  vN = unpackedNormal();
  vec3 q = vec3(-(vP.x + uX0.x), vP.y + uX0.y, -vP.z);
  float ahead = max(q.x - 0.24, 0.0);
  float t = min(ahead / 0.70, 1.0);
  q.x -= 0.5 * uCr * ahead;
  q.y += uCr * t * (0.03 * sin(32.0 * q.z + 21.0 * q.x) - 0.09 * t);
  q.z *= 1.0 - 0.12 * uCr * t;
  vDamage = uCr * min(1.6 * t, 1.0);
  vec4 w = uM * (uP * vec4(q, 1.0));
  vWorldN = (uM * (uP * vec4(-vN.x, vN.y, -vN.z, 0.0))).xyz;
  vec2 pixel = vec2(uC.x + w.x * uC.z, uC.y - w.y * uC.z) / uWH;
  gl_Position = vec4(pixel.x * 2.0 - 1.0, 1.0 - pixel.y * 2.0, -w.z * uC.w, 1.0);
}`;

const numbers = (...values: readonly number[]): string => values.map((value) => value.toFixed(5)).join(', ');

/**
 * The paint is projected from three sides; the layout of the mesh's atlas is written into the text. What faces down
 * is dull, or tyres and bare walls would mirror the sky.
 */
export function kuPlFS({ atlas, arac }: CarMesh): string {
  const regions = Object.entries(atlas.bolge).map(([name, box]) => `const vec4 ${name} = vec4(${numbers(...box)});`);
  return `${DAYLIGHT}
${regions.join('\n')}
const vec3 LOW = vec3(${numbers(arac.xmn, arac.ymn, arac.zmn)});
const vec3 HIGH = vec3(${numbers(arac.xmx, arac.ymx, arac.zmx)});
uniform sampler2D uT;
uniform vec4 uEmis;
uniform float uLo, uAl, uKar;
varying vec3 vP, vN, vWorldN;
varying float vDamage;
vec3 view(vec4 region, float u, float v) {
  vec2 inside = clamp(vec2(u, v) * ${numbers(atlas.pxm)}, vec2(0.5), region.zw - 0.5);
  return texture2D(uT, (region.xy + inside) / vec2(${numbers(atlas.w, atlas.h)})).rgb;
}
vec3 paint() {
  vec3 n = normalize(vN), above = vP - LOW, below = HIGH - vP;
  vec3 weight = abs(n * n * n);
  vec3 end = n.x < 0.0 ? view(on, above.z, below.y) : view(arka, below.z, below.y);
  vec3 top = n.y > 0.0 ? view(ust, below.x, above.z) : vec3(0.06);
  vec3 side = n.z < 0.0 ? view(yanA, below.x, below.y) : view(yanB, above.x, below.y);
  return (end * weight.x + top * weight.y + side * weight.z) / (weight.x + weight.y + weight.z + 0.0001);
}
vec3 gloss(vec3 N) {
  float glint = pow(max(dot(N, normalize(uL + vec3(0.0, 0.0, 1.0))), 0.0), 48.0) * 0.55;
  vec3 mirrored = mix(vec3(0.10, 0.11, 0.12), vec3(0.55, 0.68, 0.85), clamp(N.z * N.y + 0.5, 0.0, 1.0));
  return glint + mirrored * (0.06 + 0.30 * pow(1.0 - clamp(N.z, 0.0, 1.0), 3.0));
}
void main() {
  vec3 N = facing(vWorldN);
  float up = N.y * 0.5 + 0.5;
  float open = (0.70 + 0.30 * up) * (0.55 + 0.45 * smoothstep(-0.30, -0.10, vP.y));
  float clean = (1.0 - 0.45 * uKar) * (1.0 - 0.5 * vDamage);
  float shine = (1.0 - uLo) * (1.0 - 0.85 * smoothstep(0.85, 0.95, -normalize(vN).y));
  vec3 colour = pow(paint(), vec3(2.2)) * (ambient(up) * 1.2 + sunlight(N)) * open * clean + gloss(N) * shine;
  gl_FragColor = vec4(pow(mix(colour, uEmis.rgb, uEmis.a), vec3(1.0 / 2.2)) * uAl, uAl);
}`;
}

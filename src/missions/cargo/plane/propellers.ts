/** The propellers of the plane's pictures, seen from the side. */

import { TAU } from '../../../core/math';
import { disc, oval, polygon } from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import { PLANE_POINTS } from '../planeModel/model.data';
import type { Plane } from '../types';
import { blurOf } from './mesh';
import { kuSinAn } from './view';

const BLADES = 4;
/** Four corners, x and y. */
const corners = [0, 0, 0, 0, 0, 0, 0, 0];

function drawBlade(x: number, y: number, reach: number, width: number): void {
  corners[0] = x - width / 2;
  corners[2] = x - 0.15 * width;
  corners[4] = x + 0.15 * width;
  corners[6] = x + width / 2;
  corners[1] = corners[7] = y;
  corners[3] = corners[5] = y - reach;
  polygon('rgb(28,31,36)', corners);
}

/** Blades leave trails as they blur; in a cinematic only the disc is left of them. */
function trailsOf(P: Plane, blur: number): number {
  if (kuSinAn(P) && blur > 0.5) return 0;
  return blur > 0.3 ? 3 : 1;
}

export function drawPropellers(P: Plane, s: number): void {
  const { ctx } = shell;
  const { pervane, pervaneR } = PLANE_POINTS;
  const blur = blurOf(P);
  const before = ctx.globalAlpha;
  for (let q = 0; q < pervane.length; q++) {
    const x = pervane[q][0] * s;
    const y = -pervane[q][1] * s;
    if (blur > 0.02) {
      ctx.globalAlpha = before * (0.12 + 0.2 * blur);
      oval('rgb(210,216,224)', x, y, 0.2 * s, pervaneR * s);
    }
    const strength = 0.95 - 0.75 * blur;
    for (let trail = 0; trail < trailsOf(P, blur); trail++) {
      ctx.globalAlpha = before * strength * (trail ? 0.35 : 1);
      for (let j = 0; j < BLADES; j++) {
        const angle = P.pervA + 0.4 * q - 0.12 * trail + (j * TAU) / BLADES;
        drawBlade(x, y, Math.sin(angle) * pervaneR * s, (0.16 + 0.1 * Math.abs(Math.cos(angle))) * s);
      }
    }
    ctx.globalAlpha = before;
    disc('#2a2e34', x, y, 0.22 * s);
  }
}

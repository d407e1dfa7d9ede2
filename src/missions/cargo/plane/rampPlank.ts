/** The ramp as a drawn plank, where it is not drawn in 3D. */

import { clamp01 } from '../../../core/math';
import { cache } from '../../../shell/cache';
import { box, line, oval, verticalGradient } from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import { kuRampaGeo } from '../flight/rampGeometry';
import type { Plane } from '../types';

/** Radians from open to shut, and its thickness, m. */
const SWING = 0.58;
const THICKNESS = 0.3;
const RIBS = 6;

/** Its metal, by its thickness on screen. */
const METAL = cache<number, CanvasGradient>({ scope: 'drive', limit: 8 });

const metalOf = (thickness: number): CanvasGradient =>
  METAL.get(thickness) ??
  METAL.keep(
    thickness,
    verticalGradient(-thickness / 2, thickness / 2, [
      [0, '#80878f'],
      [0.5, '#5d636b'],
      [1, '#353a40'],
    ]),
  );

export function kuRampaCiz(P: Plane, s: number): void {
  if (P.ramp <= 0.01) return;
  const { H, L, a0, a } = kuRampaGeo(P, true);
  const shut = a0 - SWING;
  const { ctx } = shell;
  const length = L * s;
  const thickness = THICKNESS * s;
  const top = -thickness / 2;
  ctx.save();
  ctx.translate(H[0] * s, -H[1] * s);
  ctx.rotate(-(shut + (a - shut) * P.ramp));
  // It points backwards, so its upper side would lie below.
  ctx.scale(1, -1);
  box(metalOf(thickness), 0, top, length, thickness);
  for (let i = 1; i <= RIBS; i++) {
    const x = (length * i) / (RIBS + 1);
    line('rgba(25,28,32,0.6)', 1, x, top, x, -top);
  }
  box('#2d3136', 0, top - 2.5, length, 2.5);
  box('rgba(255,255,255,0.12)', 0, top, length, 1.2);
  ctx.restore();
}

/** The shadow under the ramp's tip, in the plane's frame. */
export function kuRampaGolge(P: Plane, scale: number): void {
  if (!P.gnd || P.ramp < 0.9) return;
  const { ctx } = shell;
  const [x, y] = kuRampaGeo(P, true).U;
  ctx.save();
  ctx.globalAlpha *= clamp01((P.ramp - 0.9) * 10) * 0.42;
  oval('#05070a', (x + 0.25) * scale, (0.03 - y) * scale, 1.5 * scale, 0.14 * scale);
  ctx.restore();
}

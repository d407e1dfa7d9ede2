/** The dart, and the pad that clamps it to the rear window. */

import type { Point } from '../../core/geometry';
import { arc, disc, line, polygon, standAt } from '../../shell/draw/shapes';
import { glow, rich } from './cable';

/** Points along `angle`. */
export function kuEgDart({ x, y }: Point, angle: number, k: number): void {
  const ctx = standAt(x, y, k);
  ctx.rotate(angle);
  polygon('#7b8796', [-7, -2.6, -4.5, -1.2, -4.5, 1.2, -7, 2.6, -5.2, 0]);
  polygon('#b9c3d0', [-5, -1.7, 3, -1.7, 7, 0, 3, 1.7, -5, 1.7]);
  line('rgba(255,255,255,0.7)', 0.7, -4, -0.7, 3, -0.7);
  disc('#7fd1ff', 5.2, 0, 1.4);
  if (rich()) glow('rgba(110,200,255,0.35)', 5.6, 0, 3.4);
  ctx.restore();
}

/** The red lever that locks the pad, swung open by a share. */
function drawLever(open: number): void {
  const ctx = standAt(1.2, -3.4);
  ctx.rotate(-0.35 - 1.25 * open);
  line('#c93636', 1.5, 0, 0, 4.6, 0);
  disc('#e05a5a', 4.6, 0, 1.1);
  ctx.restore();
  disc('#8f2222', 1.2, -3.4, 0.9);
}

/** `angle` points into the glass; `open` is 0 when it is clamped and 1 when it has let go. */
export function kuEgPad({ x, y }: Point, angle: number, k: number, open: number, level: number, power: number): void {
  const ctx = standAt(x, y, k);
  ctx.rotate(angle);
  polygon('#1e232b', [-1.4, -4.6, 0.4, -4, 0.4, 4, -1.4, 4.6]);
  line('#8f9cae', 0.9, 0.4, -4, 0.4, 4);
  if (open > 0.05) line(`rgba(190,225,255,${0.55 * open})`, 0.7, -1.8, -4.4 - 2 * open, -1.8, 4.4 + 2 * open);
  line('#9aa6b6', 2, -1, 0, 5, 0);
  line('rgba(255,255,255,0.6)', 0.5, -1, -0.5, 5, -0.5);
  arc('#c9d2de', 1.2, 6, 0, 1.3, 0, 2 * Math.PI);
  drawLever(open);
  const violet = level === 3;
  disc(violet ? '#e0c4ff' : '#7fd1ff', -0.2, 0, 0.8);
  if (power > 0 && rich()) {
    const radius = (2.6 + 2.4 * level) * (0.7 + 0.3 * power);
    glow(violet ? 'rgb(200,165,255)' : 'rgb(100,200,255)', 0, 0, radius, 0.18 + 0.12 * level);
  }
  ctx.restore();
}

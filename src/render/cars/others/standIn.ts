/** A car in plain shapes, while its picture is being made. */

import { box, disc, polygon, standAt, strokePath } from '../../../shell/draw/shapes';
import { PAINTS } from '../../../vehicle/paints.data';
import { hubRow } from '../parts';
import type { Placed } from './placed';

const FALLBACK_PAINT = 4;
/** The outlines as x, y pairs in tyre radii, from the rear hub of a car with this wheelbase. */
const WHEELBASE = 7.6;
// biome-ignore format: outlines
const OUTLINES = {
  body: [-1.9, 0.2, -2, -1.2, -1.7, -1.9, -0.6, -2.1, 0.8, -3.2, 2.4, -3.35, 4.2, -3.2, 6.1, -2.05, 8.6, -1.6, 9.7, -1, 9.7, 0.3],
  sill: [-1.9, 0.3, -1.95, -0.5, 9.7, -0.35, 9.7, 0.4],
  glass: [0, -2.05, 1.1, -2.95, 2.4, -3.08, 4.1, -2.95, 5.5, -2],
};

export function drawStandIn({ C, x, y, scale }: Pick<Placed, 'C' | 'x' | 'y' | 'scale'>, paint: number): void {
  const shades = (PAINTS[paint] ?? PAINTS[FALLBACK_PAINT]).c;
  const [[rear], [front]] = C.wheels;
  const radius = C.tireR || C.wr;
  const wheelbase = (front - rear) / radius;
  const ctx = standAt(x + (rear - C.ox) * scale, y + (hubRow(C) - C.oy) * scale, radius * scale);
  ctx.save();
  ctx.scale(wheelbase / WHEELBASE, 0.88);
  ctx.lineJoin = 'round';
  polygon(shades[1], OUTLINES.body);
  strokePath(shades[1], 0.2);
  polygon(shades[2], OUTLINES.sill);
  polygon('#1a2431', OUTLINES.glass);
  box(shades[1], 2.5, -3.1, 0.22, 1.15);
  box('#ff5a4a', -2.05, -1.6, 0.5, 0.4);
  box('#f3eedd', 8.8, -1.3, 0.75, 0.3);
  ctx.restore();
  for (let hub = 0; hub <= wheelbase; hub += wheelbase) {
    disc('#10141c', hub, 0, 1);
    disc('#8a93a0', hub, 0, 0.6);
    disc('#39414e', hub, 0, 0.2);
  }
  ctx.restore();
}

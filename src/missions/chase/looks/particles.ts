/** The drawing of the smoke, debris and sparks about the thief's car, and of the ring of an impact. */

import { drawSpark } from '../../../crash3d/sparks';
import { framedDisc } from '../../../shell/draw/panels';
import { box, disc, standAt } from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import type { DrawnCar } from '../arrest/types';
import { msnKalX } from '../crash/debris';
import { MSN } from '../state';
import type { Debris } from '../types';

/** A spark's streak shows this much of its flight, s. */
const SPARK_TRAIL = 0.05;
const RING_SECONDS = 0.3;

function drawDebris(piece: Debris, { gx, gy, k }: DrawnCar): void {
  const { w, h, col } = piece;
  const ctx = standAt(gx + (piece.kal ? msnKalX(piece) : piece.x * k), gy + piece.y * k);
  ctx.rotate(piece.rot);
  if (piece.tek) {
    disc(col, 0, 0, (w * k) / 2);
    framedDisc(0, 0, 0.22 * w * k, '', '#c9d3e0', Math.max(1, k));
  } else box(col, (-w * k) / 2, (-h * k) / 2, w * k, h * k);
  ctx.restore();
}

export function drawParticles(thief: DrawnCar): void {
  const { ctx } = shell;
  const { gx, gy, k } = thief;
  for (const { x, y, r, life, max, dust } of MSN.fx.sm) {
    const radius = r * k * (0.6 + (1.6 * life) / max) * (dust ? 1.3 : 1);
    ctx.globalAlpha = 0.55 * (1 - life / max);
    disc(dust ? '#a58a62' : '#b9bec6', gx + x * k, gy + y * k, radius);
  }
  ctx.globalAlpha = 1;
  for (const piece of MSN.fx.db) drawDebris(piece, thief);
  for (const { x, y, vx, vy, life, max } of MSN.fx.sp) {
    const [headX, headY] = [gx + x * k, gy + y * k];
    const age = life / max;
    ctx.globalAlpha = 1 - age * age;
    drawSpark(headX, headY, headX - SPARK_TRAIL * vx * k, headY - SPARK_TRAIL * vy * k, age, Math.max(0.8, k));
  }
  if (MSN.ph === 'crash' && MSN.ct < RING_SECONDS) {
    const spread = MSN.ct / RING_SECONDS;
    ctx.globalAlpha = 0.8 * (1 - spread);
    framedDisc(gx - 60 * k, gy - 14 * k, (8 + 70 * spread) * k, '', '#fff', 3);
  }
  ctx.globalAlpha = 1;
}

/** The drawing of the smoke, debris and sparks about the thief's car, and of the ring of an impact. */

import { drawStrip } from '../../../crash3d/scrap';
import { drawSpark } from '../../../crash3d/sparks';
import { trfPos } from '../../../drive/traffic';
import { nightRun } from '../../../drive/weather/darkness';
import { drawLonePuff, puffOpacity } from '../../../render/fx/smoke/picture';
import { framedDisc } from '../../../shell/draw/panels';
import { disc, standAt } from '../../../shell/draw/shapes';
import { PXM } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import type { DrawnCar } from '../arrest/types';
import { MSN } from '../state';
import type { Debris } from '../types';

/** A spark's streak shows this much of its flight, s. */
const SPARK_TRAIL = 0.05;
const RING_SECONDS = 0.3;
/** A puff's soft rim takes this much more room than what is seen of it. */
const PUFF_SIZE = 2.4;
const DUST = { day: '#a58a62', night: '#4b4038' };

/** How far right of the thief's car that piece is drawn. */
const shiftOf = ({ wp = 0 }: Debris): number => (MSN.tr ? (wp - trfPos(MSN.tr)) * PXM : 0);

function drawDebris(piece: Debris, { gx, gy, k }: DrawnCar): void {
  const { w, h, col } = piece;
  const ctx = standAt(gx + (piece.kal ? shiftOf(piece) : piece.x * k), gy + piece.y * k);
  ctx.rotate(piece.rot);
  if (piece.tek) {
    disc(col, 0, 0, (w * k) / 2);
    framedDisc(0, 0, 0.22 * w * k, '', '#c9d3e0', Math.max(1, k));
  } else drawStrip(col, w * k, h * k);
  ctx.restore();
}

export function drawParticles(thief: DrawnCar): void {
  const { ctx } = shell;
  const { gx, gy, k } = thief;
  const dustColour = DUST[nightRun() ? 'night' : 'day'];
  for (const { x, y, r, life, max, dust } of MSN.fx.sm) {
    const age = life / max;
    const radius = PUFF_SIZE * r * k * (0.6 + 1.6 * age) * (dust ? 1.3 : 1);
    ctx.globalAlpha = puffOpacity(age);
    // The length of its life also stands for its shape.
    drawLonePuff(gx + x * k, gy + y * k, radius, 1000 * max, dust ? dustColour : undefined);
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

/** At night the world is painted as by day and then veiled. What must shine waits here until the veil is down. */

import { guardDrawing } from '../../shell/draw/guardDrawing';
import { shell } from '../../shell/state';
import { drawLampLight } from './streetLamp';

const CAPACITY = 48;

/** The night lights (gece ışıkları) of this frame: for each its transform, opacity, and a base point or a drawing. */
export const GI = {
  on: false,
  n: 0,
  m: [] as DOMMatrix[],
  a: [] as number[],
  x: [] as number[],
  y: [] as number[],
  f: [] as ((() => void) | null)[],
};

/** Keeps the current transform and opacity in a slot; false when the queue takes nothing. */
export function giMat(slot: number): boolean {
  if (!GI.on || slot >= CAPACITY) return false;
  GI.m[slot] = shell.ctx.getTransform();
  GI.a[slot] = shell.ctx.globalAlpha;
  return true;
}

/** Queues a street lamp's light; false leaves the drawing to the caller. */
export function giLamba(x: number, y: number): boolean {
  if (!giMat(GI.n)) return false;
  GI.x[GI.n] = x;
  GI.y[GI.n] = y;
  GI.f[GI.n++] = null;
  return true;
}

/** Runs a drawing after (sonra) the veil, or at once if it cannot wait. */
export function giSonra(draw: () => void): void {
  if (giMat(GI.n)) GI.f[GI.n++] = draw;
  else draw();
}

/** Draws what waits and closes the queue (boşalt: empty). */
export function giBosalt(): void {
  GI.on = false;
  if (GI.n === 0) return;
  const { ctx } = shell;
  ctx.save();
  for (let slot = 0; slot < GI.n; slot++) {
    // Handed over whole, a matrix is read under both names of each entry.
    const { a, b, c, d, e, f } = GI.m[slot];
    ctx.setTransform(a, b, c, d, e, f);
    ctx.globalAlpha = GI.a[slot];
    const draw = GI.f[slot];
    GI.f[slot] = null;
    if (draw) guardDrawing(draw);
    else drawLampLight(GI.x[slot], GI.y[slot]);
  }
  ctx.restore();
  GI.n = 0;
}

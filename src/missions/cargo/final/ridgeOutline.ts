/** A ridge in camera space: the points of its crest, and its outline down to the road. */

import { kuHy } from '../../../crash3d/view';
import { laneGroundY } from '../../../render/lanes';
import { roadX } from '../../../render/world/scene';
import { fillPath } from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import { kuRidgeH } from '../flight/final/ridge';
import { KU_CFG } from '../tuning.data';
import type { Ridge } from '../types';

/** The foot: so far below the plane's lane, and so far out on either side; design units. */
export const FOOT = { below: 30, beyond: 90 };

export interface CrestPoint {
  x: number;
  y: number;
  /** Its place on the road, m. */
  m: number;
}

/** The ridge that is being drawn. Its points are used again by the next one; only the first `count` are its own. */
export const crest = {
  points: [] as CrestPoint[],
  count: 0,
  left: 0,
  right: 0,
  /** The ground, the highest that the crest may reach, and the outline's lower edge. */
  groundY: 0,
  top: 0,
  bottom: 0,
};

/** Measures a ridge every so many metres. */
export function readCrest(ridge: Ridge, step: number): void {
  const { x0, W, H } = ridge;
  crest.groundY = laneGroundY(KU_CFG.lnPl);
  crest.left = roadX(x0);
  crest.right = roadX(x0 + W);
  crest.top = crest.groundY - kuHy(H);
  crest.bottom = crest.groundY + FOOT.below;
  crest.count = Math.floor(W / step) + 1;
  for (let i = 0; i < crest.count; i++) {
    crest.points[i] ??= { x: 0, y: 0, m: 0 };
    const point = crest.points[i];
    point.m = x0 + i * step;
    point.x = roadX(point.m);
    point.y = crest.groundY - kuHy(kuRidgeH(ridge, point.m));
  }
}

/** Begins a path along the crest alone. */
export function traceCrest(): void {
  const { ctx } = shell;
  ctx.beginPath();
  for (let i = 0; i < crest.count; i++) ctx.lineTo(crest.points[i].x, crest.points[i].y);
}

/** Begins a path around the whole ridge. */
export function traceRidge(): void {
  const { ctx } = shell;
  traceCrest();
  ctx.lineTo(crest.right + FOOT.beyond, crest.bottom);
  ctx.lineTo(crest.left - FOOT.beyond, crest.bottom);
  ctx.closePath();
}

export function fillRidge(paint: string | CanvasGradient): void {
  traceRidge();
  fillPath(paint);
}

/** Rain and snow fall beside a map's tunnels, and not in them. */

import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { fovApply, fovVL, fovVW, fovX } from '../../camera';
import { clipToColumns } from '../clip';
import { shadeOpen } from '../night';
import { routeX, tunnelsInSight } from '../scene';

/** So far into a mouth they are blown, design units. */
const BLOWN = 45;

export const onScreen = (x: number): number => fovX(x + S.wOff);
export const inCamera = (x: number): number => x;

/**
 * Draws weather where the sky is open, and as far into a mouth as it is `blown`. `place` tells where an x of camera space
 * lies for that drawing.
 */
export function inTheOpen(draw: () => void, place = onScreen, blown = BLOWN): void {
  const { ctx } = shell;
  const left = fovVL() - S.wOff;
  const right = left + fovVW();
  const tunnels = tunnelsInSight(left, right);
  if (tunnels.length === 0) {
    draw();
    return;
  }
  // No tunnel is as short as the view is wide: the open road lies on one side of it.
  const entry = routeX(tunnels[0]) + blown;
  const from = entry > left ? left : routeX(tunnels[1]) - blown;
  const to = entry > left ? Math.min(right, entry) : right;
  if (to <= from) return;
  ctx.save();
  const { a, e } = ctx.getTransform();
  clipToColumns(Math.round(a * place(from) + e), Math.round(a * place(to) + e));
  draw();
  ctx.restore();
}

/** Lays the haze of falling rain or snow over the open road. */
export function drawHaze(colour: string): void {
  const { ctx } = shell;
  ctx.save();
  fovApply(ctx, true);
  ctx.translate(S.wOff, 0);
  shadeOpen(colour);
  ctx.restore();
}

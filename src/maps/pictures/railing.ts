/** A bridge's railing: two rails on posts. */

import { box } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';

interface RailColours {
  ray: string;
  ray2: string;
  dik: string;
}

/** The y of its upper and its lower rail and of its posts' feet, from the line on which it stands. */
interface RailShape {
  top: number;
  lower: number;
  foot: number;
}

export const NEAR_RAIL: RailShape = { top: -26, lower: -14, foot: 2 };
/** The near railing stands out against the road, and so against snow. */
export const RAIL_ON_SNOW: RailColours = { ray: '#33415a', ray2: '#33415a', dik: '#33415a' };
const UNDERSIDE = 'rgba(10,18,30,0.3)';

/** Draws it from `left` to `right`; its posts stand every `step`, one of them at `postX`. */
export function drawRailing(
  colours: RailColours,
  { top, lower, foot }: RailShape,
  y: number,
  left: number,
  right: number,
  postX: number,
  step: number,
): void {
  const { ctx } = shell;
  const first = postX + Math.ceil((left - postX) / step) * step;
  ctx.fillStyle = colours.dik;
  for (let x = first; x <= right; x += step) ctx.fillRect(x - 1, y + top, 2, foot - top);
  box(colours.ray, left, y + top, right - left, 3);
  box(colours.ray2, left, y + lower, right - left, 2);
  if (shell.GQUAL === 'lo') return;
  box(UNDERSIDE, left, y + top + 2.2, right - left, 0.8);
  box(UNDERSIDE, left, y + lower + 1.4, right - left, 0.6);
  for (let x = first; x <= right; x += step) ctx.fillRect(x + 0.3, y + top + 3, 0.7, foot - top - 3);
}

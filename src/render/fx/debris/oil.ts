/** The marks that a broken engine drips on the road. */

import { between, spread } from '../../../core/random';
import { oval } from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { laneGroundY, laneOwnS, laneView } from '../../lanes';
import { render } from '../../state';
import { roadX } from '../../world/scene';
import { removeAt } from '../emit';

const MOST_MARKS = 90;

/** Distance (m), lane and half-width of each mark, oldest first. */
export const OIL: { d: number; ln: number; w: number }[] = [];
/** Seconds to the own car's next drop. */
let oilT = 0;

export function clearOil(): void {
  OIL.length = oilT = 0;
}

/** Leaves an oil mark on the road. */
export function oilDrop(distance: number, lane: number, halfWidth: number): void {
  if (OIL.push({ d: distance, ln: Math.round(lane), w: halfWidth }) > MOST_MARKS) OIL.shift();
}

/** The physics step's timer of oil drips. */
export function oilTick(dt: number): void {
  if (!S.pistonBroken && !S.blockCracked) return;
  oilT -= dt;
  if (oilT > 0) return;
  const moving = Math.abs(S.speed) > 0.6;
  oilT = moving ? between(0.16, 0.28) : 1.4;
  oilDrop(S.dist + spread(0.2), S.laneVis, moving ? between(5, 12) : between(9, 14));
}

export function drawOilMarks(horizon: number): void {
  for (let i = OIL.length - 1; i >= 0; i--) {
    const { d, ln, w } = OIL[i];
    const x = roadX(d);
    if (x < -120 - render.FOVL || x > shell.DW + 900) removeAt(OIL, i);
    else if (x <= shell.DW + 60 + render.FOVR) {
      const lane = laneView() ? ln : 0;
      const s = laneOwnS(lane);
      const y = laneGroundY(lane, horizon) + 1.5 * s;
      oval('rgba(16,14,12,0.62)', x, y, w * s, 2.1 * s);
      oval('rgba(120,105,70,0.22)', x - 0.3 * w * s, y - 0.6 * s, 0.35 * w * s, 0.8 * s);
    }
  }
}

/** Draws the jumps across all lanes. Places on a deck are given in metres from the foot of its ramp. */

import { lerp, smoothstep } from '../../../core/math';
import { box, fillPath, polygon, standAt, strokePath } from '../../../shell/draw/shapes';
import { label } from '../../../shell/draw/text';
import { boldFont } from '../../../shell/fonts';
import { PXM } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { laneGroundY, laneOwnS } from '../../lanes';
import { leftReach, rightEdge, roadX } from '../../world/scene';
import { JMP } from '../state';
import { JMP_H, JMP_L, JMP_RAMP } from './jumps';

/** The deck's edges, as lanes. */
const NEAR_EDGE = -0.5;
const FAR_EDGE = 3.5;
const LENGTH = JMP_RAMP + JMP_L;
const WARNING_METRES = 45;
const STRIPES = 7;
const RAIL_HEIGHT = 14;
const POST_STEP = 60;
const LANE_DASH = [18, 14];
const SOLID: number[] = [];
const DIAMOND = [0, -62, 14, -48, 0, -34, -14, -48];

/** With the context's origin at the ramp's foot on the horizon. */
function surfaceY(metres: number, lane: number): number {
  // The height grows along the ramp and stays at JMP_H behind it: at 7 m smoothstep(0.5) is 0.5,
  // so the surface is 0.7 m up, then scaled for the lane.
  return laneGroundY(lane, 0) - JMP_H * smoothstep(metres / JMP_RAMP) * PXM * laneOwnS(lane);
}

/** Continues the path along a lane's line on the surface. */
function follow(lane: number, from: number, to: number, above = 0): void {
  // About one point per metre, in either direction. `from` and `to` must differ, since i / steps
  // would otherwise be 0 / 0. On an empty path canvas treats the first lineTo as a moveTo, so
  // callers need just beginPath.
  const steps = Math.ceil(Math.abs(to - from));
  for (let i = 0; i <= steps; i++) {
    const metres = lerp(from, to, i / steps);
    shell.ctx.lineTo(metres * PXM, surfaceY(metres, lane) - above);
  }
}

/**
 * Out along the far edge and back along the near one, so that the outline does not cross itself.
 */
function fillSurface(colour: string, from: number, to: number): void {
  shell.ctx.beginPath();
  follow(FAR_EDGE, from, to);
  follow(NEAR_EDGE, to, from);
  fillPath(colour);
}

function strokeAlong(colour: string, width: number, lane: number, from: number, above = 0): void {
  shell.ctx.beginPath();
  follow(lane, from, LENGTH, above);
  strokePath(colour, width);
}

function drawWarning(): void {
  const ctx = standAt(-WARNING_METRES * PXM, laneGroundY(FAR_EDGE, 0));
  box('#59636f', -1.5, -36, 3, 36);
  polygon('#ffd166', DIAMOND);
  label('⤒', 0, -48, boldFont(15), '#20140a');
  ctx.restore();
}

function drawDeck(): void {
  const { ctx } = shell;
  const end = LENGTH * PXM;
  const farY = laneGroundY(FAR_EDGE, 0);
  const nearY = laneGroundY(NEAR_EDGE, 0);
  const topY = surfaceY(LENGTH, FAR_EDGE);
  box('rgba(0,0,0,0.25)', end, farY, 28, nearY - farY);
  ctx.beginPath();
  follow(FAR_EDGE, 0, LENGTH);
  ctx.lineTo(end, nearY);
  ctx.lineTo(0, nearY);
  fillPath('#4d5664');
  // Seven stripes of 14 / 7 = 2 m, yellow first and last, each following the ramp's curve.
  for (let i = 0; i < STRIPES; i++)
    fillSurface(
      i % 2 ? 'rgba(20,22,28,0.45)' : 'rgba(255,209,102,0.55)',
      (i * JMP_RAMP) / STRIPES,
      ((i + 1) * JMP_RAMP) / STRIPES,
    );
  ctx.setLineDash(LANE_DASH);
  // Runs at 0.5, 1.5 and 2.5, the borders between four lanes, and starts where the ramp ends.
  for (let lane = NEAR_EDGE + 1; lane < FAR_EDGE; lane++) strokeAlong('rgba(232,238,247,0.6)', 1.5, lane, JMP_RAMP);
  // A dash pattern stays on the context until changed; without this the rail and the near edge
  // would be dashed.
  ctx.setLineDash(SOLID);
  box('#262b34', end - 6, topY, 6, nearY - topY);
  strokeAlong('#9aa6b0', 2, FAR_EDGE, 0, RAIL_HEIGHT);
  for (let x = 0; x <= end; x += POST_STEP)
    box('#9aa6b0', x - 1, surfaceY(x / PXM, FAR_EDGE) - RAIL_HEIGHT, 2, RAIL_HEIGHT);
  strokeAlong('#c9d2dc', 2, NEAR_EDGE, 0);
}

/** What lies on the road under the cars. */
export function drawJumpDecks(horizon: number): void {
  if (!JMP.on) return;
  for (const { d0, end } of JMP.list) {
    // A jump is skipped when even its sign, 45 m before the ramp, is off to the right, or when its
    // end is off to the left.
    if (roadX(d0 - WARNING_METRES) > rightEdge() + 60 || roadX(end) < -leftReach() - 160) continue;
    // Both drawings take the ramp's foot as x 0 and the horizon as y 0, which is why they pass 0
    // to laneGroundY.
    const ctx = standAt(roadX(d0), horizon);
    drawWarning();
    drawDeck();
    ctx.restore();
  }
}

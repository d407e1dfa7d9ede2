/** A ghostly fingertip shows the move that is asked for: words alone do not tell that a pedal is slid, not tapped. */

import type { Point } from '../../core/geometry';
import { clamp01, lerp } from '../../core/math';
import { framedDisc } from '../../shell/draw/panels';
import { disc } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import type { PedalKey } from '../../vehicle/controlLayout';
import { PEDALS, paddleMode, pedalKnobY } from '../../vehicle/controlLayout';
import { gateGeom, gearPos } from '../../vehicle/gate';
import type { Gear } from '../../vehicle/state';
import { S } from '../../vehicle/state';
import { ONB } from '../state';
import { BITE, ONB_GAS_HI, ONB_GAS_LO } from './launch';
import { clutchFloored, SUB } from './steps';

/** One showing: the finger lands, travels, and rests until it fades, s. */
const TIMES = { land: 0.25, travel: 0.9, fade: 0.25, whole: 1.9 };
const TIP_RADIUS = 17;
/**
 * The dots trail by 0.06 of the way each, so the last one is 0.36 behind the finger.
 */
const TRAIL = { dots: 6, step: 0.06 };

/** Draws the finger on its way, `share` of it behind it. */
type Move = (share: number, draw: (x: number, y: number) => void) => void;

/**
 * `from` and `to` are pedal values, 0 released and 1 floored; the knob's height is worked out at
 * each drawing.
 */
const slide =
  (pedal: PedalKey, from: number, to: number): Move =>
  (share, draw) =>
    draw(PEDALS[pedal].x + PEDALS[pedal].w / 2, pedalKnobY(lerp(from, to, share)));

/** Out of the slot, along the neutral rail, and into the other. */
function throughGate(from: Point, to: Point, share: number, draw: (x: number, y: number) => void): void {
  // The share is spent on the summed length of the three legs, which keeps the finger's speed
  // even. With legs of 40, 60 and 40, a share of 0.5 is 70 px: 30 px, or half, along the rail.
  const rail = gateGeom().my;
  const [out, along, into] = [Math.abs(rail - from.y), Math.abs(to.x - from.x), Math.abs(to.y - rail)];
  const gone = share * (out + along + into);
  // The strict comparisons skip a first or second leg of length zero, so neither divides by zero.
  // The last leg needs a target off the rail.
  if (gone < out) draw(from.x, lerp(from.y, rail, gone / out));
  else if (gone < out + along) draw(lerp(from.x, to.x, (gone - out) / along), rail);
  else draw(to.x, lerp(rail, to.y, (gone - out - along) / into));
}

/**
 * The current gear is read at each drawing, so the path starts wherever the lever is now.
 */
const shiftInto =
  (gear: Gear): Move =>
  (share, draw) =>
    throughGate(gearPos(S.gear), gearPos(gear), share, draw);

/**
 * Finding the bite ends at this value and the release starts from it, so the two moves join up.
 */
const AT_BITE = (BITE.lo + BITE.hi) / 2;
export const MOVES = {
  treadClutch: slide('clutch', 0, 1),
  findBite: slide('clutch', 1, AT_BITE),
  releaseClutch: slide('clutch', AT_BITE, 0),
  lightThrottle: slide('gas', 0, (ONB_GAS_LO + ONB_GAS_HI) / 2),
  throttle: slide('gas', 0, 0.8),
  brake: slide('brake', 0, 0.8),
  first: shiftInto('1'),
  second: shiftInto('2'),
};

/**
 * The clutch comes first, whatever the move. Once it is down, paddles get no finger, since the
 * move follows the lever's gate.
 */
export function gearChange(move: Move): Move | null {
  if (!clutchFloored()) return MOVES.treadClutch;
  return paddleMode() ? null : move;
}

/**
 * `held` is tested first because the sub-step is already 0 while the launch still waits for the
 * clutch. Holding the bite gives null: the foot stays still.
 */
function pullingAway(): Move | null {
  if (ONB.held) return MOVES.treadClutch;
  if (ONB.sub === SUB.throttle) return MOVES.lightThrottle;
  if (ONB.sub === SUB.findBite) return MOVES.findBite;
  return ONB.sub === SUB.release ? MOVES.releaseClutch : null;
}

/** What is still to be done in each exercise. */
const DUE: readonly (() => Move | null)[] = [
  () => null,
  () => MOVES.treadClutch,
  () => gearChange(MOVES.first),
  pullingAway,
  () => (S.gear === '2' ? null : gearChange(MOVES.second)),
  () => (S.gas < ONB_GAS_HI ? MOVES.throttle : null),
  () => (clutchFloored() ? MOVES.brake : MOVES.treadClutch),
];

/**
 * `DUE` is indexed by the step, so its entries must keep the order of `ONB_STEPS`.
 */
export const dueMove = (): Move | null => DUE[ONB.step]();

const drawDot = (x: number, y: number): void => disc('rgba(255,255,255,0.14)', x, y, 0.7 * TIP_RADIUS);

function drawTip(x: number, y: number): void {
  framedDisc(x, y, TIP_RADIUS + 6, 'rgba(0,0,0,0.25)', 'rgba(255,255,255,0.7)', 2);
  disc('rgba(255,255,255,0.88)', x, y, TIP_RADIUS);
}

export function drawGesture(move: Move | null): void {
  if (!move || shell.atDesk) return;
  const { ctx } = shell;
  const t = S.time % TIMES.whole;
  // Below 0 while the finger lands and above 1 while it rests; the clamps below hold it at the
  // ends. At t = 0.7 it is 0.5, halfway.
  const travelled = (t - TIMES.land) / TIMES.travel;
  // Fades in over the first 0.25 s and out over the last: 0.125 s before the end the alpha is 0.5.
  ctx.globalAlpha = clamp01(Math.min(t / TIMES.land, (TIMES.whole - t) / TIMES.fade));
  // The farthest dot goes first and the tip last, so the tip lies on top. Each dot waits at the
  // start until its delay has passed, then gathers under the resting finger.
  for (let dot = TRAIL.dots; dot > 0; dot--) move(clamp01(travelled - dot * TRAIL.step), drawDot);
  move(clamp01(travelled), drawTip);
  ctx.globalAlpha = 1;
}

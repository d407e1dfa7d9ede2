/** The crew's figures in their windows, and the hooks that they throw. */

import type { Point } from '../../../core/geometry';
import { guard } from '../../../core/guard';
import { clamp01 } from '../../../core/math';
import { laneGroundY } from '../../../render/lanes';
import { onRamp } from '../../../render/world/vehicles';
import { ART_SCALE } from '../../../shell/raceLayout';
import { type Car, car } from '../../../vehicle/cars';
import { MISS_FLIGHT } from '../hook/flight';
import { MSN3 } from '../state';
import { MSN3_CFG as C } from '../tuning.data';
import type { Throw } from '../types';
import { freshAnchor, msn3OwnPt, setAnchor } from './anchors';
import { type Hand, msn3CrewFig, msn3HookGlyph } from './figure';
import { msn3RopeDraw } from './ropes';

/** A figure that has leaned out less than this is inside. */
const INSIDE = 0.001;

const ownHand: Hand = { x: 0, y: 0, k: 1 };
const partnerHand: Hand = { x: 0, y: 0, k: 1 };
const sill: Point = { x: 0, y: 0 };
const at: Point = { x: 0, y: 0 };
const short: Point = { x: 0, y: 0 };

/** Draws the player's figure; false while nobody leans out. */
function msn3CrewDraw(): boolean {
  if (MSN3.crew.out <= INSIDE) return false;
  const window = msn3OwnPt(...car().crewSill);
  msn3CrewFig(MSN3.crew, MSN3.hk, window, C.crewK * ART_SCALE * window.s, freshAnchor('hook'), ownHand);
  return true;
}

/** Draws the partner's figure with his car, whose origin is at (x, y). The convoy may not have been drawn yet. */
export function drawPartner(x: number, y: number, scale: number, { crewSill, ox, oy }: Car): void {
  if (!C.hookDual || !MSN3.K || MSN3.crewB.out <= INSIDE) return;
  sill.x = x + (crewSill[0] - ox) * scale;
  sill.y = y + (crewSill[1] - oy) * scale;
  msn3CrewFig(MSN3.crewB, MSN3.hkB, sill, C.crewK * scale, freshAnchor('hook2', 1), partnerHand);
  setAnchor('handB', partnerHand.x, partnerHand.y, partnerHand.k);
}

function put(x: number, y: number): Point {
  at.x = x;
  at.y = y;
  return at;
}

/** On its arc from the hand, 0 to 1 of the way. */
function inFlight(hand: Hand, target: Point, share: number, arc: number): Point {
  const x = hand.x + share * (target.x - hand.x);
  return put(x, hand.y + share * (target.y - hand.y) - arc * 4 * share * (1 - share));
}

/** Where a hook falls that doesn't reach the container, or has none to reach. */
function shortOf(hand: Hand, target: Point | null, size: number): Point {
  short.x = target ? hand.x + 0.72 * (target.x - hand.x) : hand.x + 60 * size;
  short.y = target ? target.y + 14 * size : hand.y + 10 * size;
  return short;
}

function reeledIn(hand: Hand, from: Point, share: number, lowest: number, size: number): Point {
  const dropped = Math.min(lowest, from.y + 30 * size * Math.min(1, 3 * share));
  return put(from.x + (hand.x - from.x) * share ** 2, dropped + (hand.y - dropped) * share ** 2);
}

function tornOff(hand: Hand, from: Point, share: number, lowest: number, size: number): Point {
  const fallen = Math.min(lowest, from.y + 40 * size * share);
  return put(from.x + (hand.x - from.x) * share, fallen + (hand.y - from.y) * share ** 2 * 0.5);
}

/** Where a thrown hook is; null if it holds on to a container that isn't drawn. `lowest` is the road. */
export function msn3HookPos(
  hand: Hand,
  target: Point | null,
  lowest: number,
  { st, t }: Throw,
): Readonly<Point> | null {
  const size = hand.k / (C.crewK * ART_SCALE);
  const arc = C.flyArc * size;
  if (st === 'stuck') return target;
  if (st === 'snap')
    return tornOff(hand, target ?? shortOf(hand, target, size), clamp01(t / C.missReelT), lowest, size);
  const flown = t - C.throwT;
  if (flown < 0 || (st === 'fly' && !target)) return hand;
  if (st === 'fly' && target) return inFlight(hand, target, clamp01(flown / C.flyT), arc);
  const flight = MISS_FLIGHT * C.flyT;
  const end = shortOf(hand, target, size);
  if (flown < flight) return inFlight(hand, end, flown / flight, MISS_FLIGHT * arc);
  return reeledIn(hand, end, clamp01((flown - flight) / C.missReelT), lowest, size);
}

function drawThrow(hook: Throw, hand: Hand, target: Point | null): void {
  const lowest = laneGroundY(MSN3.K?.dLaneVis ?? 0) - 2;
  const end = msn3HookPos(hand, target, lowest, hook);
  if (!end) return;
  const stuck = hook.st === 'stuck';
  msn3RopeDraw(end, hand, 1, stuck && MSN3.ropeTaut === 1, hand.k / (C.crewK * ART_SCALE));
  if (!stuck) msn3HookGlyph(end.x, end.y, Math.atan2(end.y - hand.y, end.x - hand.x), hand.k);
}

function drawCrew(): void {
  if (!MSN3.on || !MSN3.K) return;
  if (msn3CrewDraw() && MSN3.hk) drawThrow(MSN3.hk, ownHand, freshAnchor('hook'));
  const hand = freshAnchor('handB');
  if (MSN3.hkB && hand) drawThrow(MSN3.hkB, hand, freshAnchor('hook2', 1));
}

function drawOnTop(): void {
  guard(drawCrew);
  MSN3.frame++;
}

/** Over all cars. It ends the drawing's frame. */
export const msn3SceneTop = (): void => onRamp(drawOnTop);

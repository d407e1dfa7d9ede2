/** The H gate's shift assist: rules that guess what a hurried finger means. */
import type { Point } from '../core/geometry';
import { KMH_PER_MS } from './constants';
import { paddleMode } from './controlLayout';
import {
  type GateSide,
  type GateSlot,
  gateBand,
  gateGeom,
  gateMidX,
  hasNSocket,
  nearestColumn,
  sideOf,
  slotAt,
  slotOf,
} from './gate';
import { gearNumber, gearOf } from './gears';
import { type Gear, HAS, S, vehicle } from './state';

// Heights, as shares of the gate's
/** The neutral band's half-height on a quick pass, and at most in a gate with a socket. */
const HAS_NQUICK = 0.18;
const HAS_NEXIT = 0.28;
/** Depth needed to reach the other slot of the same column; the slot's end is at 0.5. */
const HAS_SAMECOL_DEPTH = 0.42;
/** Depth needed for a direct capture. */
const HAS_CAP_MIN = 0.3;

// Widths, as shares of the column spacing
/** How far the finger may stray from its slot. */
const HAS_LOCK_X = 0.5;
/** Where the source column ends and its neighbour begins. */
const HAS_COL_LEAVE = 0.24;
/** Reach of a direct capture, of the neutral socket, and of the pull towards the next gear in the sequence. */
const HAS_CAP_X = 0.42;
const HAS_NSOCK_X = 0.5;
const HAS_SEQ_X = 0.7;

/** A release completes an upshift only above this speed. */
const HAS_FAST_KMH = 40;

/** Whether the H gate's assist is at work. */
export function hAssistOn(): boolean {
  return vehicle.H_ASSIST && !paddleMode();
}

/** The gear that the lever is in for the assist: a pending neutral counts already. */
export function hasEff(): Gear {
  return HAS.pend ? 'N' : S.gear;
}

/** The slot that this shift comes from. */
export function hasSrc(): GateSlot | undefined {
  return slotOf(hasEff() === 'N' ? HAS.from : hasEff());
}

/** The finger's distance from a column, in column spacings. */
function spacingsFrom(finger: Point, col: number): number {
  const { cx, sp } = gateGeom();
  return Math.abs(finger.x - cx[col]) / sp;
}

function railDistance(finger: Point): number {
  return Math.abs(finger.y - gateGeom().my);
}

export function nearSlot(finger: Point, slot: GateSlot): boolean {
  return spacingsFrom(finger, slot.col) <= HAS_LOCK_X;
}

export function nearSocket(finger: Point): boolean {
  return hasNSocket() && Math.abs(finger.x - gateMidX()) < HAS_NSOCK_X * gateGeom().sp;
}

/** The column that a finger coming from column `source` heads for: a small move sideways already leaves it. */
export function hasColFor(finger: Point, source: number): number {
  const handicap = (1 - 2 * HAS_COL_LEAVE) * gateGeom().sp;
  return nearestColumn(finger.x, (distance, col) => (col === source ? distance + handicap : distance));
}

function baseBand(): number {
  return hasNSocket() ? Math.min(gateBand(), HAS_NEXIT * gateGeom().H) : gateBand();
}

/** Half the height of the neutral band for this finger. */
export function hasBand(finger: Point): number {
  const { H } = gateGeom();
  const base = baseBand();
  // A quick pass enters and leaves by the same narrow band, or the lever would flicker.
  const exit = HAS.pend || HAS.qb ? Math.min(base, HAS_NQUICK * H) : base;
  if (hasEff() !== 'N') return exit;
  const source = hasSrc();
  if (!source || sideOf(finger) === source.row) return base;
  if (hasColFor(finger, source.col) !== source.col) return exit;
  // Overshooting from 2nd must not catch 1st on the way to 3rd.
  return Math.max(base, HAS_SAMECOL_DEPTH * H);
}

/** In the narrow gates, a finger that overshoots the next or previous gear by one column is pulled back to it. */
export function hasSeqPull(finger: Point, source: GateSlot, side: GateSide, col: number): number {
  const from = gearNumber(source.gear);
  if (!hasNSocket() || col === source.col || from === 0) return col;
  for (const number of [from + 1, from - 1]) {
    const next = slotOf(gearOf(number));
    if (!next || next.row !== side || next.col === source.col) continue;
    const oneBeyond = col === next.col + Math.sign(next.col - source.col);
    if (oneBeyond && spacingsFrom(finger, next.col) < HAS_SEQ_X) return next.col;
  }
  return col;
}

/** Whether a finger in gear may take a slot of another column without passing neutral: only diagonally, and plausibly. */
export function hasCapture(finger: Point, target: GateSlot): boolean {
  const from = gearNumber(S.gear);
  const to = gearNumber(target.gear);
  if (from === 0 || to === 0 || target.col === HAS.back || target.row === slotOf(S.gear)?.row) return false;
  if (railDistance(finger) < HAS_CAP_MIN * gateGeom().H || spacingsFrom(finger, target.col) > HAS_CAP_X) return false;
  if (hasNSocket() && HAS.lnd && Math.abs(to - from) !== 1) return false;
  return to >= from - 1;
}

/** The gear that completes a straight pull (1–2, 3–4, 5–6) which was let go half-way at speed. */
export function hasFastSnap(finger: Point | null): Gear | null {
  const source = hasSrc();
  if (!finger || !source || !hAssistOn() || hasEff() !== 'N' || S.speed <= HAS_FAST_KMH / KMH_PER_MS) return null;
  const side = sideOf(finger);
  if (side === source.row || hasColFor(finger, source.col) !== source.col) return null;
  if (railDistance(finger) < baseBand()) return null;
  const target = slotAt(source.col, side);
  return target && gearNumber(target.gear) === gearNumber(source.gear) + 1 ? target.gear : null;
}

export function inNeutralBand(finger: Point): boolean {
  return railDistance(finger) < (hAssistOn() ? hasBand(finger) : gateBand());
}

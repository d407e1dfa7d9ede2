/** The H gate's geometry: its columns and which gear sits where. */
import type { Point } from '../core/geometry';
import { R } from '../shell/canvas';
import { LEVER, paddleMode } from './controlLayout';
import { is6spd, is7spd } from './gears';
import type { Gear } from './state';

/** −1 above the neutral rail, +1 below it. */
export type GateSide = -1 | 1;

export interface GateSlot {
  gear: Gear;
  col: number;
  row: GateSide;
}

const slot = (gear: Gear, col: number, row: GateSide): GateSlot => ({ gear, col, row });
const FIRST_FIVE = [slot('1', 0, -1), slot('2', 0, 1), slot('3', 1, -1), slot('4', 1, 1), slot('5', 2, -1)];
export const GATE_SLOTS5: readonly GateSlot[] = [...FIRST_FIVE, slot('R', 2, 1)];
export const GATE_SLOTS6: readonly GateSlot[] = [...FIRST_FIVE, slot('6', 2, 1), slot('R', 3, 1)];
export const GATE_SLOTS7: readonly GateSlot[] = [...FIRST_FIVE, slot('6', 2, 1), slot('7', 3, -1), slot('R', 3, 1)];

interface GateGeometry {
  /** x of each column, and the distance between two. */
  cx: readonly number[];
  sp: number;
  /** y of the top slots, the neutral rail and the bottom slots; `H` is the height between the slots. */
  ty: number;
  my: number;
  by: number;
  H: number;
}

const SLOT_INSET = 34;

function geometry(columnShares: number[]): GateGeometry {
  const cx = columnShares.map((share) => LEVER.x + LEVER.w * share);
  const ty = LEVER.y + SLOT_INSET;
  const by = LEVER.y + LEVER.h - SLOT_INSET;
  return { cx, sp: cx[1] - cx[0], ty, my: (ty + by) / 2, by, H: by - ty };
}

const THREE_COLUMNS = R(() => geometry([0.2, 0.5, 0.8]));
const FOUR_COLUMNS = R(() => geometry([0.14, 0.38, 0.62, 0.86]));

/** The geometry of the lever's gate in the active car. */
export function gateGeom(): Readonly<GateGeometry> {
  return is6spd() ? FOUR_COLUMNS : THREE_COLUMNS;
}

/** How many columns the lever's gate has. */
export function gateCols(): number {
  return gateGeom().cx.length;
}

export function gateSlots(): readonly GateSlot[] {
  if (is7spd()) return GATE_SLOTS7;
  return is6spd() ? GATE_SLOTS6 : GATE_SLOTS5;
}

/** x of the lever's rest in neutral. */
export function gateMidX(): number {
  const { cx } = gateGeom();
  return (cx[0] + cx[cx.length - 1]) / 2;
}

/** A gate of four columns has a round socket for neutral in its middle. */
export function hasNSocket(): boolean {
  return !paddleMode() && is6spd();
}

/** Half the height of the neutral band around the rail. */
export function gateBand(): number {
  return gateGeom().H * (is6spd() ? 0.34 : 0.28);
}

export function slotOf(gear: Gear | null): GateSlot | undefined {
  for (const candidate of gateSlots()) if (candidate.gear === gear) return candidate;
  return undefined;
}

export function slotAt(col: number, row: GateSide): GateSlot | undefined {
  for (const candidate of gateSlots()) if (candidate.col === col && candidate.row === row) return candidate;
  return undefined;
}

/** A gear's column; −1 when it has no slot. */
export function gearCol(gear: Gear): number {
  return slotOf(gear)?.col ?? -1;
}

/** Where the knob rests in a gear. */
export function gearPos(gear: Gear): Point {
  const { cx, ty, my, by } = gateGeom();
  const place = slotOf(gear);
  return place ? { x: cx[place.col], y: place.row < 0 ? ty : by } : { x: gateMidX(), y: my };
}

export function sideOf(finger: Point): GateSide {
  return finger.y < gateGeom().my ? -1 : 1;
}

/** The column nearest to `x`, the lower one on a tie; `weigh` may make a column seem nearer or farther. */
export function nearestColumn(x: number, weigh?: (distance: number, col: number) => number): number {
  const { cx } = gateGeom();
  let nearest = 0;
  let least = Infinity;
  for (let col = 0; col < cx.length; col++) {
    const plain = Math.abs(x - cx[col]);
    const distance = weigh ? weigh(plain, col) : plain;
    if (distance < least) {
      nearest = col;
      least = distance;
    }
  }
  return nearest;
}

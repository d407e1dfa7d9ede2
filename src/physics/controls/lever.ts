/** Turns a finger on the H gate into gears. As in a real gate, the way to another column leads through neutral. */

import { monoNow } from '../../core/clock';
import type { Point } from '../../core/geometry';
import { type GateSide, gateMidX, gearCol, nearestColumn, sideOf, slotAt, slotOf } from '../../vehicle/gate';
import {
  hAssistOn,
  hasCapture,
  hasColFor,
  hasEff,
  hasFastSnap,
  hasSeqPull,
  hasSrc,
  inNeutralBand,
  nearSlot,
  nearSocket,
} from '../../vehicle/gateAssist';
import { gearNumber } from '../../vehicle/gears';
import { type Gear, HAS, S, vehicle } from '../../vehicle/state';
import { engageGear, gearboxLoaded, trySetGear } from './gearChange';

/** With the assist, neutral is engaged only once the finger has dwelt there this long. */
const HAS_NDWELL_MS = 450;

/** The nearest column, where those of the next gear up and down count as twice as near. */
function magnetColumn(finger: Point, side: GateSide, gear: Gear): number {
  return nearestColumn(finger.x, (distance, col) => {
    const number = gearNumber(slotAt(col, side)?.gear ?? 'N');
    return number > 0 && Math.abs(number - gearNumber(gear)) === 1 ? distance / 2 : distance;
  });
}

/** The assist's choice of column, if it has one. It never pulls into reverse or into an empty slot. */
function assistedColumn(finger: Point, side: GateSide): number | null {
  const source = hasSrc();
  if (source) {
    const col = hasSeqPull(finger, source, side, hasColFor(finger, source.col));
    const slot = slotAt(col, side);
    return slot && slot.gear !== 'R' ? col : null;
  }
  if (!nearSocket(finger)) return null;
  return finger.x < gateMidX() ? 1 : 2;
}

/** The gear that a position selects. Also keeps track of where this drag has been. */
export function gearFromGate(finger: Point): Gear {
  const assisted = hAssistOn();
  const gear = assisted ? hasEff() : S.gear;
  if (assisted && gear !== 'N') HAS.from = gear;
  if (inNeutralBand(finger)) {
    vehicle.LEVER_ARMED = true;
    return 'N';
  }

  const side = sideOf(finger);
  const seated = gear !== 'N' && !vehicle.LEVER_ARMED;
  const ownSlot = slotOf(gear);
  const onOwnRow = assisted && seated && ownSlot?.row === side;
  if (onOwnRow && nearSlot(finger, ownSlot)) return gear;

  const col = (assisted ? assistedColumn(finger, side) : null) ?? magnetColumn(finger, side, gear);
  const target = slotAt(col, side);
  if (!target) return onOwnRow ? gear : 'N';

  if (assisted && gear === 'N') {
    const source = hasSrc();
    HAS.back = source && source.col !== col ? source.col : -1;
  }
  if (seated && col !== gearCol(gear) && !(assisted && hasCapture(finger, target))) return gear;
  vehicle.LEVER_ARMED = false;
  return target.gear;
}

/** Engages the pending neutral. The clutch was down when it was asked for, so it never grinds. */
export function hasCommitN(): void {
  HAS.pend = false;
  if (S.gear === 'N') return;
  if (gearboxLoaded()) engageGear('N');
  else trySetGear('N');
}

function askForNeutral(): void {
  if (S.gear === 'N') {
    HAS.pend = false;
  } else if (!HAS.pend) {
    if (gearboxLoaded()) {
      trySetGear('N');
      return;
    }
    HAS.pend = true;
    HAS.pT = monoNow();
  }
}

/** Applies a selected gear with the assist: neutral waits, in case the finger only passes or comes back. */
export function hasApply(gear: Gear): void {
  if (gear === 'N') {
    askForNeutral();
  } else if (!HAS.pend) {
    trySetGear(gear);
  } else if (gear === S.gear) {
    HAS.pend = false;
  } else {
    hasCommitN();
    trySetGear(gear);
    if (S.gear === gear) HAS.qb = true;
  }
}

function follow(finger: Point): void {
  vehicle.LEVER_DRAG = { x: finger.x, y: finger.y, side: sideOf(finger) };
  const gear = gearFromGate(finger);
  if (hAssistOn()) hasApply(gear);
  else trySetGear(gear);
}

function dwelt(): boolean {
  return monoNow() - HAS.pT >= HAS_NDWELL_MS;
}

export function leverDown(finger: Point): void {
  vehicle.LEVER_ARMED = S.gear === 'N';
  HAS.from = S.gear === 'N' ? null : S.gear;
  HAS.back = -1;
  HAS.pend = HAS.qb = HAS.lnd = false;
  follow(finger);
}

export function leverMove(finger: Point): void {
  if (HAS.pend && dwelt()) hasCommitN();
  // A flick may jump the rail between two events; it has passed neutral all the same.
  if (vehicle.LEVER_DRAG && sideOf(finger) !== vehicle.LEVER_DRAG.side) vehicle.LEVER_ARMED = true;
  const before = S.gear;
  follow(finger);
  if (S.gear !== before && S.gear !== 'N') HAS.lnd = true;
}

/** The finger has left the lever; `released` is false when the system took it away. */
export function leverUp(released: boolean): void {
  const snap = released ? hasFastSnap(vehicle.LEVER_DRAG) : null;
  vehicle.LEVER_DRAG = null;
  if (HAS.pend) hasCommitN();
  if (!snap) return;
  trySetGear(snap);
  if (S.gear === snap) vehicle.LEVER_ARMED = false;
}

/** Every frame: a pending neutral is engaged when the finger has gone or dwelt, or the clutch has come up. */
function hasTick(): void {
  if (HAS.pend && (!vehicle.LEVER_DRAG || dwelt() || gearboxLoaded())) hasCommitN();
}

export { hasTick as leverTick };

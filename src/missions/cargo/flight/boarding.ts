/** The car drives itself: after the plane, up its ramp, and inside it. */

import { clamp } from '../../../core/math';
import { kuEv } from '../../../crash3d/state';
import { RACE_VIEW } from '../../../drive/racers';
import { _L } from '../../../i18n/text';
import { fovAX, fovZ } from '../../../render/camera';
import { OWN_X, PXM } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { CARGO_COL, kuMsg } from '../messages';
import { kuKonus } from '../radio/dialogue';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { Plane } from '../types';
import { OPEN } from './ramp';
import { rampTip } from './rampGeometry';
import { wreckMiddle } from './wreck';

/** The car stops its nose so far from the ramp's tip, m. */
const LIP = 0.3;
/** The fastest start of the drive up, against the plane, m/s. */
const FASTEST_START = 6;
/** How the car closes in while the plane flies, and how hard it may fall back, m/s. */
const AIRBORNE = { gain: 0.9, most: 20 };
const FALL_BACK = 20;
/** The warning that the plane is too fast: after so long, and again after so long. */
const TOO_FAST = { after: 1.2, again: 3.5, radio: 9 };

/** The mission is over, and the car comes to a stop. */
const crashed = (): boolean => KU.ph === 'cakilma' || KU.ph === 'sonuc';

/** Drives up along a smooth curve that ends at rest in the bay. */
function board(P: Plane, dt: number): void {
  const { car } = KU;
  const T = C.binisT;
  car.bt += dt;
  const k = Math.min(1, car.bt / T);
  const [k2, k3] = [k * k, k * k * k];
  const from = car.bx0 ?? -C.gap - C.carLen;
  const speed = clamp(car.bv0, 0, FASTEST_START);
  const place = (2 * k3 - 3 * k2 + 1) * from + (k3 - 2 * k2 + k) * T * speed + (3 * k2 - 2 * k3) * C.plBay;
  const rate = (6 * k2 - 6 * k) * from + (3 * k2 - 4 * k + 1) * T * speed + (6 * k - 6 * k2) * C.plBay;
  car.x = P.x + place;
  car.v = P.v + rate / T;
  if (k < 1) return;
  car.st = 'icerde';
  kuEv('icerde');
  kuKonus('icerde');
}

/** Where the following car's rear should be: at the ramp's lip once it can board, else behind the tail. */
function placeBehind(P: Plane): number {
  const boards = P.gnd && P.ramp >= OPEN && P.v <= C.binisV;
  const place = boards ? rampTip(P) - LIP : P.x - C.gap;
  return place - C.carLen - (KU.ph === 'yukleme' && P.v > C.binisV ? C.carBekle : 0);
}

function speedWanted(P: Plane): number {
  const { car } = KU;
  if (crashed() || car.st === 'icerde') return 0;
  const gain = P.gnd ? C.carYak : AIRBORNE.gain;
  const closing = clamp((placeBehind(P) - car.x) * gain, -FALL_BACK, P.gnd ? C.carRel : AIRBORNE.most);
  if (P.gnd) return Math.min(P.v + closing, C.carVmax);
  const atTail = car.x + C.carLen >= P.x - 0.5;
  return atTail ? Math.min(P.v + closing, P.v) : P.v + closing;
}

function follow(P: Plane, dt: number): void {
  const { car } = KU;
  car.v += clamp(speedWanted(P) - car.v, -C.carDec * dt, C.carAcc * dt);
  if (crashed() && KU.wr) car.v -= C.carDec * dt;
  car.v = Math.max(0, car.v);
  car.x += car.v * dt;
}

/** While the car is inside, the view follows the middle of the plane, or of what is left of it. */
function watchPlane(P: Plane, dt: number): void {
  if (KU.car.st !== 'icerde') {
    stopWatching();
    return;
  }
  const anchor = fovAX();
  const middle = anchor + (shell.DW / 2 - anchor) / Math.max(0.3, fovZ());
  const target = (wreckMiddle() ?? P.x + C.plLen / 2) - (middle - OWN_X + S.wOff) / PXM;
  if (!RACE_VIEW.ku) {
    Object.assign(RACE_VIEW, { on: true, ku: true, dist: KU.car.x, uid: '', rpm: 900, gear: 'N' });
  }
  if (!KU.wr) RACE_VIEW.dist += P.v * dt;
  RACE_VIEW.dist += (target - RACE_VIEW.dist) * Math.min(1, 1.5 * dt);
  RACE_VIEW.speed = KU.car.v;
}

function stopWatching(): void {
  if (RACE_VIEW.ku) RACE_VIEW.on = RACE_VIEW.ku = false;
}

export function kuAracOto(dt: number): void {
  const { P, car } = KU;
  if (!P) return;
  if (car.st === 'binis') board(P, dt);
  else if (car.st === 'icerde' && !crashed()) {
    car.x = P.x + C.plBay;
    car.v = P.v;
  } else follow(P, dt);
  if (car.st !== 'binis') {
    car.relX = car.x - P.x;
    car.relV = car.v - P.v;
  }
  S.dist = car.x;
  S.speed = car.v;
  S.gas = S.brake = 0;
  S.clutch = 1;
  watchPlane(P, dt);
}

/** Warns that the plane rolls too fast for the car to board. */
export function kuBinisUyari(dt: number): void {
  const { P, car } = KU;
  if (!P?.rampCmd || car.st !== 'takip' || P.v <= C.binisV) {
    KU.hizUyT = 0;
    return;
  }
  KU.hizUyT += dt;
  if (KU.hizUyT < TOO_FAST.after) return;
  if (KU.t - KU.hizMsgT >= TOO_FAST.again) {
    KU.hizMsgT = KU.t;
    kuMsg(_L('Yavaşla'), CARGO_COL.bad, 1.4);
    kuEv('binis_hiz_red');
  }
  kuKonus('yetis', { cd: TOO_FAST.radio, ust: true });
}

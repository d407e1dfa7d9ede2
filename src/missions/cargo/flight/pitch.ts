/** How the nose moves: the stick's authority, the moments that act by themselves, and the tail's contact with the road. */

import { clamp, clamp01, smoothstep } from '../../../core/math';
import { KU_CFG as C, KU_FIZ2 as F } from '../tuning.data';
import type { Plane } from '../types';
import { type Air, DEG, type FlightMode, kuTrimTh, kuVr, kuVs } from './aero';

/** A stick moved less than this counts as released. */
const STICK_FREE = 0.05;

const idleShare = ({ thr }: Plane): number => 1 - Math.min(1, thr / C.idleThr);

/** On the ground the nose obeys only near the rotation speed; after a landing it comes down. */
function groundRate(P: Plane, stick: number, { L }: Air, mode: FlightMode): number {
  const rotation = kuVr(P.flap);
  const authority = smoothstep((P.v - F.rotLo * rotation) / Math.max(1, (1 - F.rotLo) * rotation));
  const commanded = stick * authority;
  const sinks = mode === 'inis' && commanded <= STICK_FREE && P.th > 0;
  const moment = sinks ? F.burunIn * Math.min(1, P.th / F.burunInDeg) * (1 - Math.min(1, L / C.g)) : 0;
  return commanded * C.pitchRate - moment;
}

/** At idle the nose sinks, so that a plane that nobody holds keeps its speed. */
function glideMoment(P: Plane, stick: number, V: number): number {
  const idle = idleShare(P);
  if (idle <= 0) return 0;
  const reference = C.glideK * kuVs(P.flap);
  const hold = Math.min(1, (V / reference) ** 2);
  const slow = V < reference ? C.glideStab * idle * Math.min(reference - V, F.glideDefMax) * hold : 0;
  if (Math.abs(stick) > STICK_FREE) return slow;
  const excess = P.th - Math.max(C.pitchMin, kuTrimTh(P) - F.idleDown * idle);
  return excess > 0 ? slow + Math.min(2 * excess, C.idleRate * idle * hold) : slow;
}

function airRate(P: Plane, stick: number, { st, a, aS, V }: Air): number {
  const authority = clamp((V / kuVs(P.flap) / F.authV) ** 2, F.authMin, 1);
  const commanded = stick * C.pitchRate * authority;
  if (!st) return commanded - glideMoment(P, stick, V);
  const depth = clamp((a - aS + F.stallRec * DEG) / (F.stallSpan * DEG), 0.25, 1);
  return commanded * F.stallAuth - F.stallRate * depth;
}

export function stepPitch(P: Plane, stick: number, air: Air, mode: FlightMode, h: number): void {
  const target = P.gnd ? groundRate(P, stick, air, mode) : airRate(P, stick, air);
  P.qr += (target - P.qr) * (1 - Math.exp(-h / C.pitchTau));
  if (P.gnd && P.th <= 0) P.qr = Math.max(0, P.qr);
  P.th += P.qr * h;
  if (!P.gnd) {
    P.th = clamp(P.th, C.pitchMin, C.pitchMax);
    return;
  }
  P.th = clamp(P.th, 0, C.tailMax);
  if (stick > STICK_FREE && P.v < F.rotLo * kuVr(P.flap)) P.uyari = 'hiz';
}

export function stepTail(P: Plane, h: number): void {
  P.tailWas = P.tail;
  P.tail = P.th > C.tailStrikeTh && (P.gnd || P.h < C.tailH);
  if (!P.tail) return;
  if (!P.tailWas) P.tailNew = true;
  P.tailT += h;
  const depth = clamp01((P.th - C.tailStrikeTh) / (C.tailMax - C.tailStrikeTh) + 0.3);
  P.v = Math.max(0, P.v - C.tailDrag * depth * h);
  P.uyari = 'kuyruk';
}

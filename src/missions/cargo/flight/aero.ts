/** Lift and drag of the plane, as accelerations, and what follows from them: its slowest speeds, its trim, slow flight. */

import { clamp, clamp01 } from '../../../core/math';
import { KU_CFG as C, KU_FIZ2 as F, KU_YAVAS } from '../tuning.data';
import type { Flaps, Plane } from '../types';

export const DEG = Math.PI / 180;

const LEAST_LIFT = -0.6;
/** No airspeed is reckoned slower, m/s. */
const SLOWEST = 0.5;

/** Stall and rotation speed. */
export const kuVs = (flap: Flaps): number => C.Vn / Math.sqrt(C.CLmax[flap]);
export const kuVr = (flap: Flaps): number => 1.1 * kuVs(flap);

const freshAir = () => ({
  /** Lift and drag, m/s². */
  L: 0,
  D: 0,
  /** Stalled, and the shaking before and in a stall. */
  st: false,
  buf: 0,
  /** Angle of attack, stall angle and angle of the path, radians; airspeed. */
  a: 0,
  aS: 0,
  gam: 0,
  V: 0,
});

export type Air = Readonly<ReturnType<typeof freshAir>>;
const air = freshAir();

/** The lift coefficient: it grows with the angle, suffers from the shaking, and falls off beyond the stall angle. */
function liftCoefficient({ flap, gnd, stK }: Plane, a: number, aS: number, buffet: number): number {
  if (a <= aS) {
    const lift = Math.max(LEAST_LIFT, C.CL0[flap] + C.CLa * a) * (1 - C.buffetK * buffet);
    return gnd ? lift : lift * (1 - F.stallPen * Math.min(1, stK));
  }
  const atStall = gnd ? 1 : 1 - C.buffetK;
  const depth = clamp01((a - aS) / (F.stallSpan * DEG));
  const lift = C.CLmax[flap] * (atStall + (F.clDeep - atStall) * depth);
  return gnd ? lift : lift * (1 - F.stallPen * Math.min(1, stK));
}

function dragCoefficient(P: Plane, lift: number, stalled: boolean, angleShare: number): number {
  const { flap, gnd, gearPos, ramp, thr } = P;
  const drag = C.CD0[flap] + gearPos * C.CDgear + ramp * C.CDramp + C.CDk * lift ** 2;
  if (gnd) return drag + (stalled ? C.CDstall : 0);
  return (
    drag +
    (stalled ? C.CDstall * F.CDstallK : 0) +
    F.CDhi * clamp(angleShare - F.CDhiX, 0, F.CDhiCap) ** 2 +
    (1 - Math.min(1, thr / C.idleThr)) * C.CDidle
  );
}

/** The air's forces on the plane as it flies now. The record is used again by the next call. */
export function kuAero(P: Plane): Air {
  const { v, vy, th, flap, gnd, stallL } = P;
  const V = Math.max(SLOWEST, Math.hypot(v, vy));
  const gam = gnd ? 0 : Math.atan2(vy, Math.max(SLOWEST, v));
  const a = th * DEG - gam;
  const aS = (C.CLmax[flap] - C.CL0[flap]) / C.CLa;
  const stalled = a > aS || (stallL && !gnd && a > aS - F.stallRec * DEG);
  const band = C.buffetDeg * DEG;
  const buffet = gnd ? 0 : clamp01((a - aS + band) / band);

  const lift = liftCoefficient(P, a, aS, buffet);
  const pressure = (V / C.Vn) ** 2 * C.g;
  air.L = pressure * lift;
  air.D = pressure * dragCoefficient(P, lift, stalled, a / aS);
  air.st = stalled;
  air.buf = stalled ? 1 : buffet;
  air.a = a;
  air.aS = aS;
  air.gam = gam;
  air.V = V;
  return air;
}

/** The pitch at which the plane carries its weight in level flight, degrees. */
export function kuTrimTh({ v, flap }: Pick<Plane, 'v' | 'flap'>): number {
  const pressure = Math.max(0.1, (v / C.Vn) ** 2 * C.g);
  return clamp((C.g / pressure - C.CL0[flap]) / C.CLa / DEG, 0, C.pitchMax);
}

/** What the player's plane does just now: approach by itself, landing, loading roll, take-off, victory climb. */
export type FlightMode = 'oto' | 'inis' | 'yuk' | 'kalkis' | 'zafer';

/** The rules of slow flight hold. */
export const kuYavasOk = ({ gnd }: Pick<Plane, 'gnd'>, mode: FlightMode): boolean =>
  !gnd && (mode === 'inis' || mode === 'kalkis');

const airspeed = ({ v, vy }: Plane): number => Math.hypot(v, vy);

export const kuYavasUy = (P: Plane, mode: FlightMode): boolean => kuYavasOk(P, mode) && airspeed(P) < KU_YAVAS.vUy;

/** The share of the lift that slow flight leaves. */
export function kuYavasK(P: Plane, mode: FlightMode): number {
  if (!kuYavasOk(P, mode)) return 1;
  const { vUy, vCak, kMax } = KU_YAVAS;
  return 1 - kMax * clamp01((vUy - airspeed(P)) / (vUy - vCak));
}

/** So slow that it falls out of the air. */
export const kuYavasCak = (P: Plane, mode: FlightMode): boolean =>
  kuYavasOk(P, mode) && P.h > KU_YAVAS.hMin && airspeed(P) < KU_YAVAS.vCak;

/** The driver's eyes: how hard the road ahead lets the car accelerate, m/s², or makes it brake. */

import { mod } from '../../src/core/math';
import { CAR_LENGTH, LNS } from '../../src/drive/lanes';
import { LS } from '../../src/drive/level';
import { trfPos } from '../../src/drive/traffic';
import type { Level, Light } from '../../src/drive/types/level';
import { KMH_PER_MS, PED_CROSS_T, PED_LEAD, PED_SAFE } from '../../src/vehicle/constants';
import { S } from '../../src/vehicle/state';
import { brakingLimit } from './feet';
import { obstacleIn } from './steering';

const FREE = Number.POSITIVE_INFINITY;
/** The car stops this far before a signal, and passes it this long after it may, m and s. */
const SHORT_OF_LINE = 1.5;
const AFTER_SIGNAL = 0.15;
const PED_WAIT = PED_SAFE * PED_CROSS_T;

/** What the driver is prepared to do, m/s² and m/s. */
export interface Limits {
  accel: number;
  braking: number;
  cruise: number;
}

/** To be down to `speed` after `gap` metres. */
export function downTo(speed: number, gap: number, braking: number): number {
  const v = Math.abs(S.speed);
  const allowed = Math.sqrt(speed ** 2 + 2 * braking * Math.max(0, gap));
  if (v < allowed) return 4 * (allowed - v) - (gap > 0 ? (braking * v) / allowed : 0);
  return gap > 0.05 ? (speed ** 2 - v ** 2) / (2 * gap) : -braking;
}

/** To cover `gap` metres in no less than `seconds`. */
function notBefore(gap: number, seconds: number): number {
  if (seconds <= 0) return FREE;
  const room = Math.max(0.05, gap - SHORT_OF_LINE);
  if (2 * room < S.speed * seconds || room < 0.1) return Math.min(-0.5, -(S.speed ** 2) / (2 * room));
  return (2 * (room - S.speed * seconds)) / seconds ** 2;
}

function secondsFor(gap: number, accel: number, cruise: number): number {
  const v = Math.max(0, S.speed);
  const reached = Math.min(Math.max(cruise, v), Math.sqrt(v ** 2 + 2 * accel * gap));
  return (reached - v) / accel + (gap - (reached ** 2 - v ** 2) / (2 * accel)) / reached;
}

function forLight(light: Light, { accel, braking, cruise }: Limits): number {
  const { cycle = 12, red = 6, off = 0 } = light;
  const gap = light.d - S.dist;
  const soonest = secondsFor(gap, Math.min(accel, 4), cruise);
  const likely = secondsFor(gap, Math.min(accel, 60 / (20 + S.speed)) / 3, cruise);
  // Seconds from now to the green that the car can make; negative while it shows.
  let green = red - mod(LS.t + off, cycle);
  const canStop = S.speed ** 2 < 2 * brakingLimit() * (gap - SHORT_OF_LINE);
  while ((canStop ? likely + 0.3 : soonest) > green + cycle - red) green += cycle;
  const far = gap > 30 + S.speed ** 2 / braking;
  return far ? FREE : notBefore(gap, green + AFTER_SIGNAL);
}

function forCrossing(gap: number, progress: number | undefined, braking: number): number {
  if (progress !== undefined) return notBefore(gap, (PED_SAFE - progress) * PED_CROSS_T + AFTER_SIGNAL);
  return downTo(PED_LEAD / (PED_WAIT + 0.3) + (Math.min(braking, 2.5) * PED_WAIT) / 2, gap - PED_LEAD, braking);
}

export function forSignals({ lights = [], peds = [] }: Level, limits: Limits): number {
  let accel = FREE;
  for (const light of lights) if (light.d > S.dist) accel = Math.min(accel, forLight(light, limits));
  for (let i = 0; i < peds.length; i++) {
    if (peds[i].d > S.dist) accel = Math.min(accel, forCrossing(peds[i].d - S.dist, LS.ped[i], limits.braking));
  }
  return accel;
}

export function forCameras(braking: number): number {
  let accel = FREE;
  for (const { a, b, lim } of LS.radar)
    if (S.dist <= b) accel = Math.min(accel, downTo((lim - 2) / KMH_PER_MS, a - S.dist - 2, braking));
  return accel;
}

/** Never to run into the car ahead faster than a nudge; with a passenger, not at all. */
export function forTraffic(braking: number): number {
  const ahead = LNS.on ? obstacleIn(S.lane) : null;
  if (!ahead) return FREE;
  const nudge = S.cargo ? 1 : 6;
  const closing = S.speed - ahead.v;
  const gap = trfPos(ahead) - S.dist - CAR_LENGTH - 1;
  if (gap < 3 && closing > -1 && closing < nudge) return Math.min(1, -2 * closing);
  const needed = (closing ** 2 - nudge ** 2) / (2 * Math.max(0.1, gap));
  return closing > nudge && needed > braking ? -needed : FREE;
}

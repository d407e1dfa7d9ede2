import type { Placement } from '../drive/maps/state';
import { yasakVar } from '../drive/maps/zones';
import { trfPos } from '../drive/traffic';
import { GYZ } from '../maps/placement/cost';
import { S } from '../vehicle/state';
import { MSN } from './chase/state';
import { MSN_CFG } from './chase/tuning';
import { COARSE_STEP, msnCrashA0, slideLength } from './chase/wreckLaw';
import { msn3DorseLenM } from './heist/geometry';
import { msn3Kv, msn3VL } from './heist/rating';
import { MSN3 } from './heist/state';
import { MSN3_CFG } from './heist/tuning.data';

/** The placement of a mission that only needs a free opening stretch. */
export const GYZ_BAS_L: Placement = { gyBas: GYZ.bas };

/** A longer pause between two queries starts the wait anew, s. */
const QUERY_PAUSE = 1;

/** Gate ("kapı"): may an event that takes place over [lo, hi] start now? `timeLeft` is the mission's, in seconds. */
export function gyzKapi(key: string, lo: number, hi: number, timeLeft: number): boolean {
  const paused = S.time - (GYZ.son[key] ?? Number.NEGATIVE_INFINITY) > QUERY_PAUSE;
  GYZ.son[key] = S.time;
  if (!(timeLeft > GYZ.sonT) || !yasakVar(lo, hi)) {
    GYZ.bek[key] = undefined;
    return true;
  }
  const heldSince = paused ? S.time : (GYZ.bek[key] ?? S.time);
  GYZ.bek[key] = heldSince;
  return S.time - heldSince >= GYZ.tavan;
}

/** Where the chased car would come to rest if it crashed `lead` seconds from now; NaN when there is none. */
export function gyzMsnDur(mode: string, lead = 0, from?: number): number {
  const { tr } = MSN;
  const full = msnCrashA0(mode);
  if (!tr || !(full > 0)) return Number.NaN;
  const speed = Math.max(0, tr.v);
  return (from ?? trfPos(tr)) + speed * lead + slideLength(speed, full, 0, COARSE_STEP);
}

/** May the chased car crash now? */
export function gyzMsnKapi(mode: string, lead = 0, from?: number): boolean {
  const rest = gyzMsnDur(mode, lead, from);
  return !Number.isFinite(rest) || gyzKapi(`msn:${mode}`, rest - GYZ.arka, rest + GYZ.on, MSN_CFG.maxT - MSN.t);
}

/** The stretch in which the heist's convoy will be caught, from a fast chase to a slow one; null if it can't be. */
export function gyzM3Pencere(): [number, number] | null {
  const { tirMaxKmh, tirK, konvoyAhead, hookBarT, frenHold } = MSN3_CFG;
  const topSpeed = msn3VL();
  const convoySpeed = Math.min(tirMaxKmh / 3.6, tirK * topSpeed);
  if (topSpeed <= convoySpeed + 1) return null;

  const caughtAt = (speed: number) => (konvoyAhead * speed) / (speed - convoySpeed);
  const early = Math.max(GYZ.bas, Math.min(caughtAt(topSpeed), 3000) - 100);
  const late = caughtAt(convoySpeed + 5) + convoySpeed * (hookBarT + frenHold + 4.5);
  return [Math.round(early), Math.round(Math.min(Math.max(late, early + 300), 3600))];
}

/** The placement of the container heist. */
export function gyzM3L(): Placement {
  const window = gyzM3Pencere();
  return window ? { gyBas: GYZ.bas, gyAra: window } : GYZ_BAS_L;
}

const heistTimeLeft = (): number => msn3Kv('maxT') - MSN3.t;

/** May the container be hooked now? */
export function gyzM3Kapi(): boolean {
  const load = MSN3.K;
  if (!load?.attached) return true;
  const place = load.pos + load.v * (MSN3_CFG.hookBarT + MSN3_CFG.frenHold + 1.5);
  return gyzKapi('m3kanca', place - msn3DorseLenM() - GYZ.arka, place + 3 * load.v + GYZ.on, heistTimeLeft());
}

/** May the container be dropped now? */
export function gyzM3RelKapi(): boolean {
  const load = MSN3.K;
  if (!load) return true;
  const slide = load.v ** 2 / (2 * Math.max(1, MSN3_CFG.dropFric));
  return gyzKapi('m3rel', load.pos - GYZ.arka, load.pos + slide + GYZ.on, heistTimeLeft());
}

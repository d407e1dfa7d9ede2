/** The thief of the EMP series outruns nobody: his car is a slower patrol car, but he has nitro. */

import { guard } from '../../../core/guard';
import { lerp } from '../../../core/math';
import { KMH_PER_MS } from '../../../vehicle/constants';
import { carStats, type DynoRecord } from '../../../vehicle/estimator';
import { MSN } from '../state';
import type { Decision, Situation } from '../thief/mind';
import type { Brain, ChaseCar, Phase } from '../types';
import { P2EMP } from './tuning.data';
import type { Emp, Runaway } from './types';

/** The table has a figure for every so many m/s. */
const STEP = 2;
const MOST = 40;
/** A measured run is believed with these; else this car is assumed: watts, kg, and the grip's limit. */
const MEASURED = { kmh: 100, steps: 100, bins: 10 };
const ASSUMED = { vmax: 253 / KMH_PER_MS, watts: 441000, mass: 2075, grip: 6.5, drag: 0.38, rise: 0.0016 };
const TOO_EARLY: readonly Phase[] = ['radio', 'chase'];

/** The mean acceleration from each step of speed to the next. */
function measuredTable({ accel }: DynoRecord, vmax: number): number[] {
  const reached: number[] = [];
  let fastest = 0;
  for (const { t, v } of accel) {
    fastest = Math.max(fastest, v / KMH_PER_MS);
    while (reached.length * STEP <= Math.min(fastest, vmax)) reached.push(t);
  }
  return reached.slice(1).map((t, i) => Math.min(MOST, STEP / Math.max(0.05, t - reached[i])));
}

function assumedTable(vmax: number): number[] {
  const { watts, mass, grip, drag, rise } = ASSUMED;
  const table: number[] = [];
  for (let v = STEP / 2; v - STEP / 2 < vmax; v += STEP) {
    const air = (drag * (1 + rise * v * KMH_PER_MS) * v * v) / mass;
    table.push(Math.max(0, Math.min(grip, watts / (mass * v)) - air));
  }
  return table;
}

function newRunaway(): Runaway {
  const run: DynoRecord = { curve: [], accel: [] };
  const kmh = guard(carStats, null, run)?.vmax ?? 0;
  const measured = kmh > MEASURED.kmh && run.accel.length > MEASURED.steps;
  const vmax = measured ? kmh / KMH_PER_MS : ASSUMED.vmax;
  const table = measured ? measuredTable(run, vmax) : [];
  return {
    A: table.length < MEASURED.bins ? assumedTable(vmax) : table,
    vTop: Math.max(20, vmax - P2EMP.fz.vEksik),
    nit: { n: 0, cd: P2EMP.fz.nitIlk, empN: 0, empT: 0, yeni: 0 },
  };
}

export function p2KacakTablo(emp: Emp): Runaway {
  emp.fz ??= newRunaway();
  return emp.fz;
}

/** His greatest acceleration at a speed. */
export function p2KacakIvme({ A }: Runaway, v: number): number {
  const at = Math.max(0, v) / STEP;
  const i = Math.floor(at);
  if (i >= A.length) return Math.max(0.15, A[A.length - 1] / 2);
  return lerp(A[i], A[i + 1] ?? A[i], at - i);
}

function mayFire(emp: Emp, { nit }: Runaway, s: Situation, th: Brain): boolean {
  if (TOO_EARLY.includes(s.ph) || nit.n >= P2EMP.fz.nitHak || nit.cd > 0 || th.nitOn > 0) return false;
  if (emp.st || emp.ariza || emp.bitti || MSN.yk) return false;
  return th.burstOn <= 0 && th.sig <= 0 && !th.pend && !th.dodge;
}

function hasReason({ nit }: Runaway, { gap, vP, vT }: Situation): boolean {
  const { yanM, yakinM, kapan, empM } = P2EMP.fz;
  return (gap >= yanM && gap <= yakinM && vP > vT + kapan) || (nit.empT > 0 && gap <= empM);
}

/** Before he decides: his top speed, and his nitro in place of the one that goes by his lives. */
export function p2KacakOnce(emp: Emp, s: Situation, th: Brain): void {
  const fz = p2KacakTablo(emp);
  const { nit } = fz;
  s.vCap = fz.vTop;
  if (th.nitOn <= 0) th.nitCd = Math.max(th.nitCd, 1);
  nit.cd -= s.dt;
  if (!emp.st && emp.n > nit.empN) {
    nit.empN = emp.n;
    nit.empT = P2EMP.fz.empPen;
  }
  nit.empT -= s.dt;
  if (!mayFire(emp, fz, s, th) || !hasReason(fz, s)) return;
  th.nitOn = P2EMP.fz.nitSn;
  nit.cd = P2EMP.fz.nitCd;
  nit.n++;
  nit.yeni = 1;
}

/** After he has decided: no more than his car can do. */
export function p2KacakFizik(emp: Emp, d: Decision, thief: ChaseCar, th: Brain): void {
  const fz = p2KacakTablo(emp);
  d.v = Math.min(d.v, fz.vTop);
  const limit = p2KacakIvme(fz, thief.v) * P2EMP.fz.aK * (th.nitOn > 0 ? P2EMP.fz.nitA : 1);
  if (d.v > thief.v) d.acc = Math.min(d.acc, limit);
  if (!fz.nit.yeni) return;
  fz.nit.yeni = 0;
  d.nitroStart = th.nitOn;
}

/** A car's figures without driving it: power, torque, 0–100, top speed and braking. */
import { finish, type Job } from '../core/job';
import { cache } from '../shell/cache';
import { inSpareTime } from '../shell/spareTime';
import { BRAKE_FORCE, KMH_PER_MS, WATTS_PER_HP } from './constants';
import { boostRamp, fxBrake, wheelRpm } from './factors';
import { peakWatts } from './power';
import { revK } from './revs';
import { type CarSetup, copySetup, ownSetup, stockSetup, withLevel } from './setup';
import { type CarStats, STATC, UPG, type UpgradeKey } from './state';
import { SIM_DT, StraightRun } from './straightRun';

/** One upgrade at another level than the fitted one. */
interface LevelOverride {
  key: UpgradeKey;
  lvl: number;
}

/** What the dynamometer replays: the curve over the revs, and the run (s, km/h, rpm, gear index) step by step. */
export interface DynoRecord {
  curve: { r: number; tq: number; hp: number }[];
  accel: { t: number; v: number; rpm: number; g: number }[];
}

/** The scripted driver's launch and gear change, s; the bots drive the same way. */
export const CS_LAUNCH_T = 0.25;
export const CS_LAUNCH_B = 4;
export const CS_SHIFT_T = 0.55;

const RUN_STEPS = 3600;
/** A simulation can be put down after so many steps. */
const SLICE_STEPS = 200;
/** 100 km/h in m/s. */
const HUNDRED = 27.78;

/** Seconds over which the slipping clutch builds up the launch force. */
export function csLaunchT(mass: number, pkW: number): number {
  return CS_LAUNCH_T + (CS_LAUNCH_B * 100 * mass) / Math.max(1, pkW);
}

/** Peak torque over peak horsepower on the dynamometer, where the boost comes in with the car's own rev range. */
function torquePerHp(run: StraightRun, setup: CarSetup, rec?: DynoRecord | null): number {
  let peakTorque = 0;
  let peakHp = 0;
  for (let r = 1500; r <= run.ceiling; r += 100) {
    const tq = run.grossTorque(r, boostRamp(r / revK(setup)));
    const hp = (tq * r * 2 * Math.PI) / 60 / WATTS_PER_HP;
    peakTorque = Math.max(peakTorque, tq);
    peakHp = Math.max(peakHp, hp);
    rec?.curve.push({ r, tq, hp });
  }
  return peakTorque / Math.max(1, peakHp);
}

/** Peak power and torque, hp and Nm. */
function peaksOf(run: StraightRun, setup: CarSetup, rec?: DynoRecord | null): { hp: number; tq: number } {
  const hp = peakWatts(setup) / WATTS_PER_HP;
  return { hp, tq: hp * torquePerHp(run, setup, rec) };
}

function peakPowerRpm(run: StraightRun): number {
  let best = 0.72 * run.ceiling;
  let bestPower = 0;
  for (let rpm = 2000; rpm <= run.ceiling; rpm += 100) {
    const power = run.netTorque(rpm) * rpm;
    if (power > bestPower) [best, bestPower] = [rpm, power];
  }
  return best;
}

/** Just before the limiter, or past the power peak once the next gear pulls clearly harder. */
function wantsNextGear(run: StraightRun, peakRpm: number): boolean {
  if (run.inTopGear) return false;
  if (run.rpm >= run.ceiling - 200) return true;
  if (run.rpm < peakRpm) return false;
  const next = run.ratios[run.gear + 1];
  const pullNext = Math.max(0, run.netTorque(wheelRpm(run.speed, next))) * next;
  return pullNext > 1.02 * Math.max(0, run.netTorque(run.rpm)) * run.ratios[run.gear];
}

/** Drives a minute from a standing start; the time to 100 km/h. */
function* launch(run: StraightRun, mass: number, rec?: DynoRecord | null): Job<number | null> {
  const peakRpm = peakPowerRpm(run);
  const launchTime = csLaunchT(mass, run.watts);
  let t100: number | null = null;
  for (let step = 1; step <= RUN_STEPS; step++) {
    if (step % SLICE_STEPS === 0) yield;
    const t = step * SIM_DT;
    const midShift = run.shifting > 0;
    let force = run.pull();
    if (!midShift && wantsNextGear(run, peakRpm)) {
      run.changeUp(CS_SHIFT_T);
      force = 0;
    }
    run.roll(force * Math.min(1, t / launchTime));
    const kmh = run.speed * KMH_PER_MS;
    if (kmh >= 100) t100 ??= t;
    rec?.accel.push({ t, v: kmh, rpm: Math.min(run.rpm, run.ceiling), g: run.gear });
  }
  return t100;
}

function* simulate(setup: CarSetup, rec?: DynoRecord | null): Job<CarStats> {
  const { mass } = setup.car;
  const run = new StraightRun(setup);
  const { hp, tq } = peaksOf(run, setup, rec);
  const t100 = yield* launch(run, mass, rec);
  const deceleration = (BRAKE_FORCE * fxBrake(setup)) / mass;
  return {
    hp: Math.round(hp),
    tq: Math.round(tq),
    mass,
    t100,
    vmax: Math.round(run.speed * KMH_PER_MS),
    brake: HUNDRED ** 2 / (2 * deceleration),
  };
}

/** The figures of any car with any parts. Simulates on every call. */
export const simulateStats = (setup: CarSetup, rec?: DynoRecord | null): CarStats => finish(simulate(setup, rec));

/** Names everything that the simulations depend on. */
export function setupKey({ id, upg, tune }: CarSetup): string {
  const levels = `${upg.motor},${upg.turbo},${upg.clutch},${upg.tires},${upg.exhaust},${upg.wing},${upg.brakes}`;
  return `${id}|${levels}|g${upg.gearbox}|t${JSON.stringify(tune)}`;
}

/** The level of an upgrade with an override applied. */
export function statUpg(key: UpgradeKey, ovr?: LevelOverride | null): number {
  return ovr?.key === key ? ovr.lvl : UPG[key];
}

/** By setup. Missions lend the same cars again, and the garage asks for the same "what if" on every frame. */
const figures = cache<string, CarStats>({ scope: 'offChip', limit: 12 });

function knownFigures(key: string): CarStats | undefined {
  // Something has changed that the keys don't name.
  if (STATC.key === null) figures.clear();
  STATC.key ??= '';
  return figures.get(key);
}

/** The player's own figures, or those with one upgrade changed. Cached, unless `rec` is there to be filled. */
export function carStats(ovr?: LevelOverride | null, rec?: DynoRecord | null): CarStats {
  const setup = ovr ? withLevel(ownSetup(), ovr.key, ovr.lvl) : ownSetup();
  const key = setupKey(setup);
  const known = knownFigures(key);
  const val = known && !rec ? known : figures.keep(key, simulateStats(setup, rec));
  if (!ovr) Object.assign(STATC, { key, val });
  return val;
}

/** Works a car's figures out ahead: the first simulation of a launch takes two frames. */
export function* statsJob(setup = copySetup(ownSetup())): Job {
  const key = setupKey(setup);
  if (!knownFigures(key)) figures.set(key, yield* simulate(setup));
}

/** The same between frames. */
export function statsAhead(setup?: CarSetup): void {
  const job = statsJob(setup);
  inSpareTime(() => !job.next().done);
}

const torqueOf = (setup: CarSetup): number => Math.round(peaksOf(new StraightRun(setup), setup).tq);
const stockTorques: Record<string, number | undefined> = {};

/** The peak torque of a car as it is sold, Nm. It needs no run, which would take the showroom a frame. */
export function stockTorque(id: string): number {
  stockTorques[id] ??= torqueOf(stockSetup(id));
  return stockTorques[id];
}

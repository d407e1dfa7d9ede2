/** How much fuel a drive needs, and how much it is given. */
import { finish, type Job } from '../core/job';
import { askLarge } from '../shell/ask';
import { cache } from '../shell/cache';
import { Jobs } from '../shell/spareTime';
import { GRAVITY } from './constants';
import { bsfcMul, burnRate, FUEL_WORK, fuelMul, fuelPwrScale } from './consumption';
import { setupKey } from './estimator';
import { revK } from './revs';
import {
  type CarSetup,
  carMix,
  carPsi,
  carWg,
  copySetup,
  NEUTRAL_TUNING,
  ownSetup,
  type TuningOverride,
  withTuning,
} from './setup';
import { S } from './state';
import { SIM_DT, StraightRun } from './straightRun';

/** Loads are worked out for this tuning: whoever tunes for power pays for it in range. */
export const FUEL_NEUTRAL = NEUTRAL_TUNING;
/** Extra load of police levels. */
export const POLIS_FUEL_MUL = 1.35;
/** The distances of the tuning screen's fuel plan, m. */
export const FUEL_PLAN_D = [1000, 5000, 8000];

const MOST_STEPS = 36_000;
/** A drive can be put down after so many steps. */
const SLICE_STEPS = 1000;
const SHIFT_TIME = 0.18;
/** The car never rolls slower (m/s), so the distance always grows. */
const CRAWL = 0.4;
const DRIVETRAIN_EFFICIENCY = 0.88;
const MARGINS = [
  { upTo: 700, factor: 2.3 },
  { upTo: 1200, factor: 1.9 },
  { upTo: 2200, factor: 1.7 },
  { upTo: 3200, factor: 1.5 },
  { upTo: 5200, factor: 1.34 },
];
const LONG_MARGIN = 1.26;

interface FuelRun {
  /** Litres burnt. */
  fuel: number;
  /** Seconds driven, and m/s at the end. */
  t: number;
  v: number;
  /** The distance was covered within ten minutes. */
  done: boolean;
}

/** A flat-out drive, as far as it has been worked out: how things stood at the start and after each step. */
interface Drive {
  run: StraightRun;
  setup: CarSetup;
  metres: number[];
  litres: number[];
  speeds: number[];
}

function newDrive(from: CarSetup): Drive {
  const setup = copySetup(from);
  return { run: new StraightRun(setup), setup, metres: [0], litres: [0], speeds: [0] };
}

/** Drives on for so many steps at most. Tells whether the distance is covered, or the time over. */
function driveOn({ run, setup, metres, litres, speeds }: Drive, dist: number, most: number): boolean {
  const shiftAt = run.ceiling - 150 * revK(setup);
  const powerScale = fuelPwrScale(setup);
  const end = Math.min(MOST_STEPS, metres.length - 1 + most);
  let covered = metres[metres.length - 1];
  let fuel = litres[litres.length - 1];
  while (covered < dist && metres.length <= end) {
    const midShift = run.shifting > 0;
    let force = run.pull();
    if (!midShift && run.rpm > shiftAt && !run.inTopGear) {
      run.changeUp(SHIFT_TIME);
      force = 0;
    }
    run.roll(force, CRAWL);
    covered += run.speed * SIM_DT;
    fuel += burnRate(run.torque, run.rpm, 1, setup, powerScale) * SIM_DT;
    metres.push(covered);
    litres.push(fuel);
    speeds.push(run.speed);
  }
  return covered >= dist || metres.length > MOST_STEPS;
}

/** Drives by their setup. A shorter one is the beginning of a longer one. */
const driven = cache<string, Drive>({ scope: 'offChip', limit: 4 });

/** Drives flat out on a level road: how things stand at a distance. */
function* drive(dist: number, setup: CarSetup): Job<FuelRun> {
  const tuning = { b: carWg(setup), p: carPsi(setup), m: carMix(setup) };
  const key = setupKey(withTuning(setup, tuning));
  const known = driven.use(key) ?? driven.keep(key, newDrive(setup));
  while (!driveOn(known, dist, SLICE_STEPS)) yield;
  const { metres, litres, speeds } = known;
  const there = metres.findIndex((covered) => covered >= dist);
  const step = there < 0 ? MOST_STEPS : there;
  return { fuel: litres[step], t: step * SIM_DT, v: speeds[step], done: there >= 0 };
}

/** Drives `dist` metres flat out, with `climb` metres of ascent and, if given, another tuning than the car's own. */
export function fuelSim(dist: number, climb = 0, ovr?: TuningOverride | null, ofCar = ownSetup()): FuelRun {
  const setup = ovr ? withTuning(ofCar, ovr) : ofCar;
  const run = finish(drive(dist, setup));
  const climbWork = (setup.car.mass * GRAVITY * Math.max(0, climb)) / DRIVETRAIN_EFFICIENCY;
  return { ...run, fuel: run.fuel + climbWork * FUEL_WORK * bsfcMul(1) * fuelMul(setup) };
}

/** Factor on the simulated need: generous on short drives, where one fumbled launch weighs most. */
export function fuelMargin(dist: number): number {
  return MARGINS.find(({ upTo }) => dist <= upTo)?.factor ?? LONG_MARGIN;
}

/** Litres to load for a need, in steps of 0.05. */
const loadFor = (need: number, dist: number, mul = 1): number =>
  Math.max(0.3, Math.round(need * fuelMargin(dist) * mul * 20) / 20);

/** Litres to load for a drive. */
export const raceFuelLoad = (dist: number, climb = 0, mul = 1): number =>
  loadFor(fuelSim(dist, climb, FUEL_NEUTRAL).fuel, dist, mul);

/** Fills the tank for a drive. */
export function fuelSetup(dist = 0, climb = 0, mul = 1): void {
  S.fuel = S.fuelCap = raceFuelLoad(dist, climb, mul);
  S.fuelGoal = dist;
  S.fuelLegacy = false;
  S.fuelLpm = S.fuelWarn = S.fuelRate = S.fuelLow = S.fuelChimeT = 0;
}

interface FuelPlanRow {
  /** Metres. */
  d: number;
  /** Litres loaded, and litres that the car's tuning needs. */
  cap: number;
  need: number;
  /** Enough, tight, too little. */
  st: 1 | 0 | -1;
}

function planRow(d: number, cap: number, need: number): FuelPlanRow {
  if (need <= 0.86 * cap) return { d, cap, need, st: 1 };
  return { d, cap, need, st: need <= cap ? 0 : -1 };
}

const FPLANC = { key: '', val: [] as FuelPlanRow[] };
const PLANS = new Jobs();

function* makePlan(key: string, setup: CarSetup): Job {
  const neutral = withTuning(setup, FUEL_NEUTRAL);
  const rows: FuelPlanRow[] = [];
  for (const d of FUEL_PLAN_D) {
    const { fuel } = yield* drive(d, neutral);
    const need = yield* drive(d, setup);
    rows.push(planRow(d, loadFor(fuel, d), need.fuel));
  }
  Object.assign(FPLANC, { key, val: rows });
}

/** Works the plan out between frames. It holds the drives of every level, whose start would take two frames with them. */
export function planAhead(): void {
  const setup = copySetup(ownSetup());
  const key = setupKey(setup);
  PLANS.clear((name) => name !== key);
  if (FPLANC.key !== key) PLANS.add(key, makePlan(key, setup));
}

/** Whether a race's load lasts with the car's tuning, at three distances. After a change the last plan stands in for it. */
export function fuelPlan(): readonly FuelPlanRow[] {
  const key = setupKey(ownSetup());
  if (FPLANC.key !== key) {
    PLANS.clear((name) => name !== key);
    askLarge(PLANS, key, () => makePlan(key, copySetup(ownSetup())), FPLANC.val);
  }
  return FPLANC.val;
}

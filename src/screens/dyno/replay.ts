import { equipSound, upgradeBlip } from '../../audio/sfx/chimes';
import { clamp01, lerp, TAU } from '../../core/math';
import { KMH_PER_MS, WHEEL_R } from '../../vehicle/constants';
import { carStats, type DynoRecord } from '../../vehicle/estimator';
import { carFinal, carGears, gearOf } from '../../vehicle/gears';
import { type CarStats, type Gear, vehicle } from '../../vehicle/state';
import { dynoSndStop, dynoSndTick } from './sound';

// No physics runs on the rollers: a test replays one run of the performance estimator.

export type DynoMode = 'hp' | 'acc' | 'vmax';
export type CurvePoint = DynoRecord['curve'][number];
/** A step of the launch; `cut` is 1 while the throttle is closed for a gear change. */
export type Sample = DynoRecord['accel'][number] & { cut?: number };

const IDLE = 0;
export const RUNNING = 1;
export const FINISHED = 2;

const SAMPLES_PER_SECOND = 60;
const SWEEP_SECONDS = 5;
/** The length of a 0-100 run that never gets there. */
const GIVE_UP_SECONDS = 12;
/** The test driver's gear change: its length, and the shares of it in which the revs fall and the throttle is closed. */
const SHIFT_SECONDS = 0.18;
const DROP_SHARE = 0.85;
const CUT_SHARE = 0.88;
/** The gear in which the power sweep is shown. */
const SWEEP_GEAR = '4';

/** The dynamometer's run. */
export const DY = {
  mode: null as DynoMode | null,
  phase: IDLE,
  /** Seconds run, the run's length, and the length of the record. */
  t: 0,
  dur: 0,
  simT: 0,
  curve: [] as CurvePoint[],
  accel: [] as Sample[],
  /** The figures of the garage's card, and the car they belong to. */
  res: null as CarStats | null,
  car: '',
  /** Angle and speed of the driven wheels, rad and rad/s. */
  ang: 0,
  w: 0,
  /** The share of the run that the result shows: below 1 when it was stopped early. */
  fEnd: 1,
  stopped: false,
  /** Seconds to 100 km/h in the replay, gear changes included. */
  mt100: null as number | null,
};

/** A human driver's gear change: seconds in which the revs fall, and seconds in which the clutch takes up. */
interface ShiftProfile {
  a: number;
  b: number;
}

/** The slower a driver's change, the further the revs sag below those of the new gear. */
function lowestRpm(rpm: number, { a, b }: ShiftProfile): number {
  const sag = a + b > 0.45 ? 0.78 : 0.9;
  return Math.max(1100, rpm * (a + b > 0.7 ? 0.62 : sag));
}

function shiftSamples(from: Sample, to: Sample, driver?: ShiftProfile): Sample[] {
  const seconds = driver ? driver.a + driver.b : SHIFT_SECONDS;
  const drop = driver ? driver.a / seconds : DROP_SHARE;
  const lowest = driver ? lowestRpm(to.rpm, driver) : to.rpm;
  const count = Math.max(6, Math.round(seconds * SAMPLES_PER_SECOND));
  return Array.from({ length: count }, (_, i) => {
    const f = (i + 1) / count;
    const cut = f < (driver ? drop : CUT_SHARE) ? 1 : 0;
    if (f < drop) return { ...to, g: from.g, rpm: lerp(from.rpm, lowest, f / drop), cut };
    return { ...to, rpm: lerp(lowest, to.rpm, (f - drop) / (1 - drop)), cut };
  });
}

/** Stretches every gear change of a record into one that can be seen and heard. */
export function dynoShiftify(samples: readonly Sample[] = [], driver?: ShiftProfile): Sample[] {
  if (samples.length < 2) return [...samples];
  const replay = samples.flatMap((sample, i) => {
    const before = samples[i - 1] ?? sample;
    if (sample.g === before.g) return [sample];
    // The sample that changes gear still carries the old gear's revs; the next one has the new.
    const engaged = { ...sample, rpm: (samples[i + 1] ?? sample).rpm };
    return [...shiftSamples(before, engaged, driver), engaged];
  });
  return replay.map((sample, i) => ({ cut: 0, ...sample, t: i / SAMPLES_PER_SECOND }));
}

function runLength(mode: DynoMode): number {
  if (mode === 'hp') return SWEEP_SECONDS;
  return mode === 'acc' ? (DY.mt100 ?? Math.min(GIVE_UP_SECONDS, DY.simT)) : Math.max(1, DY.simT);
}

export function dynoStart(mode: DynoMode): void {
  const record: DynoRecord = { curve: [], accel: [] };
  const res = carStats(null, record);
  // The sweep must peak at the power on the garage's card.
  const scale = res.hp / Math.max(1, ...record.curve.map(({ hp }) => hp));
  DY.curve = record.curve.map(({ r, hp, tq }) => ({ r, hp: hp * scale, tq: tq * scale }));
  DY.accel = mode === 'hp' ? record.accel : dynoShiftify(record.accel);
  DY.simT = DY.accel.at(-1)?.t ?? 0;
  DY.mt100 = mode === 'acc' ? (DY.accel.find(({ v }) => v >= 100)?.t ?? null) : null;
  Object.assign(DY, {
    mode,
    res,
    car: vehicle.CAR,
    phase: RUNNING,
    t: 0,
    dur: runLength(mode),
    fEnd: 1,
    stopped: false,
  });
  upgradeBlip();
}

/** The share of the run on show. */
export const progress = (): number => (DY.phase === FINISHED ? DY.fEnd : clamp01(DY.t / Math.max(0.01, DY.dur)));

/** The moment of a speed test's record on show, s. */
export const replayTime = (): number => (DY.mode === 'acc' ? Math.min(DY.t, DY.simT) : progress() * DY.simT);

function finish(reached: number): void {
  DY.fEnd = reached;
  DY.stopped = reached < 1;
  DY.phase = FINISHED;
  dynoSndStop();
  equipSound();
}

export function dynoStop(): void {
  if (DY.phase === RUNNING) finish(Math.max(0.02, progress()));
}

export function dynoReset(): void {
  dynoSndStop();
  Object.assign(DY, { mode: null, phase: IDLE, t: 0, w: 0, ang: 0, fEnd: 1, stopped: false, mt100: null });
}

/** What is on show: a point of the curve in the sweep, else a step of the launch. */
export function dynoCur(): CurvePoint | Sample | null {
  if (!DY.mode) return null;
  if (DY.mode === 'hp') return DY.curve[Math.floor(progress() * (DY.curve.length - 1))] ?? null;
  return DY.accel[Math.min(Math.round(replayTime() * SAMPLES_PER_SECOND), DY.accel.length - 1)] ?? null;
}

export const rpmOf = (now: CurvePoint | Sample): number => ('r' in now ? now.r : now.rpm);
export const gearShown = (now: CurvePoint | Sample): Gear => ('r' in now ? SWEEP_GEAR : gearOf(now.g + 1));

/** The driven wheels' speed, rad/s. */
export function dynoOmega(now: CurvePoint | Sample | null): number {
  if (!now || DY.phase !== RUNNING) return 0;
  if ('v' in now) return now.v / KMH_PER_MS / WHEEL_R;
  return ((now.r / 60) * TAU) / Math.max(0.5, (carGears()[SWEEP_GEAR] ?? 1) * carFinal());
}

/** One frame of the run and of its sound. It only advances while the screen is drawn. */
export function dynoTick(dt: number): void {
  if (DY.mode && DY.car !== vehicle.CAR) dynoReset();
  if (DY.phase === RUNNING) {
    DY.t = Math.min(DY.dur, DY.t + dt);
    if (DY.t >= DY.dur) finish(1);
  }
  const now = dynoCur();
  if (now) dynoSndTick(rpmOf(now), DY.phase === RUNNING, gearShown(now), 'cut' in now && now.cut === 1);
}

/** What an engine burns: an idle share, a pumping share that grows with the revs, and the work at the crank. */
import { clamp01 } from '../core/math';
import { RAD_PER_RPM } from './constants';
import { boostGain, boostRamp, fxTorque, mixPower, torqueCurve } from './factors';
import { peakWatts } from './power';
import { RTOP } from './revs';
import { carMix, carWg, ownSetup } from './setup';

/** Litres per second at idle, and for pumping at the rev ceiling. */
export const FUEL_IDLE = 0.00022;
export const FUEL_REV = 0.0062;
/** Litres per joule of crank work. */
export const FUEL_WORK = 1.19e-7;

/** Specific consumption by throttle load: best at 70 %, 22 % worse at either end. */
export function bsfcMul(load: number): number {
  const offBest = clamp01(load) - 0.7;
  return 1 + 0.22 * (offBest > 0 ? (offBest / 0.3) ** 1.4 : (-offBest / 0.7) ** 1.6);
}

export function mixFuel(setup = ownSetup()): number {
  return 1 + 0.11 * carMix(setup);
}

/** The factor by which the wastegate's setting raises the consumption. */
export function wgFuel(setup = ownSetup()): number {
  return 1 + 1.5 * (carWg(setup) - 1);
}

/** What the tuning does to every consumption. */
export function fuelMul(setup = ownSetup()): number {
  return mixFuel(setup) * wgFuel(setup);
}

/** The last power scale and everything it depends on; numbers, so that the physics step builds no key. */
const FPSC = { id: '', torque: 0, boost: 0, watts: 0, val: 1 };

/** Turns the model's crank power into the car's real one. */
export function fuelPwrScale(setup = ownSetup()): number {
  const torque = fxTorque(setup) * mixPower(setup);
  const boost = boostGain(setup);
  const watts = peakWatts(setup);
  if (FPSC.id === setup.id && FPSC.torque === torque && FPSC.boost === boost && FPSC.watts === watts) return FPSC.val;

  const top = RTOP(setup);
  let peak = 0;
  for (let rpm = 1500; rpm <= top; rpm += 100) {
    peak = Math.max(peak, torqueCurve(rpm, top) * torque * (1 + boost * boostRamp(rpm)) * rpm * RAD_PER_RPM);
  }
  Object.assign(FPSC, { id: setup.id, torque, boost, watts, val: peak > 0 ? watts / peak : 1 });
  return FPSC.val;
}

/** Litres per second of an engine that gives `torque` (Nm) at `rpm` under a throttle `load`. */
export function burnRate(
  torque: number,
  rpm: number,
  load: number,
  setup = ownSetup(),
  powerScale = fuelPwrScale(setup),
): number {
  const revs = clamp01(rpm / RTOP(setup));
  const watts = Math.max(0, torque) * rpm * RAD_PER_RPM * powerScale;
  return (FUEL_IDLE + revs * revs * FUEL_REV + watts * FUEL_WORK * bsfcMul(load)) * fuelMul(setup);
}

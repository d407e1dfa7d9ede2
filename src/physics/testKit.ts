/** A scripted driver for tests and benchmarks, on a level, dry road with nothing else on it. */

import { loadModes } from '../app/modes';
import { BOOST_GAIN, KMH_PER_MS, WHEEL_R } from '../vehicle/constants';
import { fxTorque, torqueCurve, wheelRpm } from '../vehicle/factors';
import { GT } from '../vehicle/fitted';
import { carFinal, gearNumber, gearOf, gearRatio } from '../vehicle/gears';
import { RTOP } from '../vehicle/revs';
import { shiftPowerMul } from '../vehicle/shiftGrade';
import { type Gear, S, UPG, type Upgrades, vehicle } from '../vehicle/state';
import { trySetGear } from './controls/gearChange';
import { physics } from './physics';
import { step } from './step';

const FRESH = { ...S };
const STOCK = { ...UPG };

/** A car with its engine warm and idling in neutral. */
export function seat(id: string, levels: Partial<Upgrades> = {}): void {
  loadModes();
  vehicle.CAR = id;
  delete GT[id];
  Object.assign(UPG, STOCK, levels);
  Object.assign(S, FRESH, { running: true, rpm: 850, waterT: 85 });
}

/** Rolling in a gear with the clutch up. */
export function cruise(gear: Gear, kmh: number): void {
  S.gear = gear;
  S.speed = kmh / KMH_PER_MS;
  S.rpm = wheelRpm(S.speed, gearRatio(gear) * carFinal());
}

/**
 * Drives for up to `seconds`. Before each step `driver` gets the time so far and may end the drive by answering
 * true. Tells the seconds driven.
 */
export function drive(seconds: number, driver?: (t: number) => unknown, hz = 60): number {
  let steps = 0;
  for (; steps < Math.round(seconds * hz) && driver?.(steps / hz) !== true; steps++) {
    S.time += 1 / hz;
    physics(1 / hz);
  }
  return steps / hz;
}

/** The pedal of a clutch that is let up evenly over `seconds`. */
export function releasing(t: number, seconds: number): number {
  return t >= seconds ? 0 : 1 - t / seconds;
}

/** The throttle that keeps the tyres just short of spinning; none while they do spin. */
export function feathered(): number {
  if (S.spin > 0) return 0;
  const wanted = (0.97 * step.trac * WHEEL_R) / step.ratio + step.engFric;
  const full = torqueCurve(S.rpm, RTOP()) * fxTorque() * (1 + S.boost * BOOST_GAIN) * shiftPowerMul();
  return Math.min(1, wanted / full);
}

/** Seconds from a revved-up launch to 100 km/h, changing up at a share of the rev ceiling. Heat is left out. */
export function sprint(hz = 60, shiftAt = 0.96, throttle = (): number => 1): number {
  Object.assign(S, { clutch: 1, gear: '1', gas: 1 });
  drive(2, () => S.rpm > 0.6 * RTOP(), hz);
  let shiftedAt: number | null = null;
  const driver = (t: number) => {
    S.waterT = 85;
    const sinceShift = shiftedAt === null ? Infinity : t - shiftedAt;
    const settled = S.clutch === 0 && sinceShift > 0.5;
    if (settled && wheelRpm(S.speed, gearRatio(S.gear) * carFinal()) >= shiftAt * RTOP()) {
      shiftedAt = t;
      Object.assign(S, { clutch: 1, gas: 0 });
      trySetGear(gearOf(gearNumber(S.gear) + 1));
    } else if (sinceShift >= 0.2) {
      S.gas = throttle();
      S.clutch = shiftedAt === null ? releasing(t, 0.6) : releasing(sinceShift - 0.2, 0.15);
    }
    return S.speed * KMH_PER_MS >= 100;
  };
  return drive(40, driver, hz);
}

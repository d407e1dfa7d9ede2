/** A car's real horsepower, and the ceiling that it sets on the drive force at speed. */
import { clamp, lerp, smoothstep } from '../core/math';
import { HP_FULL, HP_REAL, hasTurbo } from '../rules/carTables';
import { BOOST_GAIN, KMH_PER_MS, MAX_RPM, TURBO_MAX, UPG_MAX, WATTS_PER_HP } from './constants';
import { mixPower, turboBar, upgradeTorque } from './factors';
import { carWg, ownSetup } from './setup';

const UNLISTED_HP = 80;
/** The ceiling blends in between these speeds, km/h. */
const CAP_FROM = 70;
const CAP_FULL = 140;

/** Power of a set of levels against the stock car's; `useLive` counts the wastegate and mixture too. */
export function upgPowerMult(
  motor: number,
  exhaust: number,
  turbo: number,
  useLive: boolean,
  setup = ownSetup(),
): number {
  const { id } = setup;
  const engine = upgradeTorque(motor, exhaust, id) * (useLive ? mixPower(setup) : 1);
  if (!hasTurbo(id)) return engine;
  const bar = turboBar(turbo, id) * (useLive ? carWg(setup) : 1);
  return (engine * (1 + bar * BOOST_GAIN)) / (1 + TURBO_MAX * BOOST_GAIN);
}

/** Peak power in W with these levels and the car's tuning: exactly its stock and full horsepower at the two ends. */
export function realPeakW(motor: number, exhaust: number, turbo: number, setup = ownSetup()): number {
  const stock = HP_REAL[setup.id] ?? UNLISTED_HP;
  const full = HP_FULL[setup.id] ?? Math.round(1.75 * stock);
  const gain = upgPowerMult(motor, exhaust, turbo, true, setup) - 1;
  const fullGain = upgPowerMult(UPG_MAX, UPG_MAX, UPG_MAX, false, setup) - 1;
  return Math.max(0.5 * stock, lerp(stock, full, gain / Math.max(0.01, fullGain))) * WATTS_PER_HP;
}

/** Peak power in W with the levels that are fitted. */
export function peakWatts(setup = ownSetup()): number {
  const { motor, exhaust, turbo } = setup.upg;
  return realPeakW(motor, exhaust, turbo, setup);
}

/** The power in W to which the physics holds the car. */
export function ceilingWatts(setup = ownSetup()): number {
  return peakWatts(setup) * (setup.car.vcal ?? 1);
}

/** A drive force in N, held to what `peakW` allows at this rpm and speed (m/s). */
export function powerCapF(force: number, rpm: number, speed: number, peakW: number, ceil = MAX_RPM): number {
  const kmh = speed * KMH_PER_MS;
  if (kmh <= CAP_FROM || force <= 0) return force;
  const allowed = (peakW * clamp(rpm / ceil, 0.25, 1) ** 1.15) / Math.max(8, speed);
  const weight = smoothstep((kmh - CAP_FROM) / (CAP_FULL - CAP_FROM));
  return Math.min(force, lerp(force, allowed, weight));
}

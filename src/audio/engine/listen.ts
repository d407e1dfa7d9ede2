// From a car's state to what the synthesiser hears of it.
import { finite } from '../../core/json';
import { clamp, clamp01, lerp } from '../../core/math';
import { redLine, type SoundProfile } from '../profiles/profile';
import { turboSesK } from '../sfx/turbo';
import type { HeardCar, HeardUpgrades } from '../state';
import type { EngineFrame } from './frame';

const blowerCopies = new WeakMap<SoundProfile, SoundProfile>();

/** A supercharger is played on the turbo's voices, through a copy of the profile that is made once. */
export function withBlower(P: SoundProfile): SoundProfile {
  if (!P.blw) return P;
  let copy = blowerCopies.get(P);
  if (!copy) {
    const [, ...voices] = P.blw;
    copy = { ...P, turbo: [1, ...voices] };
    blowerCopies.set(P, copy);
  }
  return copy;
}

/** A supercharger is driven by the crankshaft: it blows as soon as the engine turns. */
function blowerBoost(P: SoundProfile, rpm: number, gas: number): number {
  if (!P.blw) return 0;
  const [idleBoost] = P.blw;
  return lerp(idleBoost, 1, gas) * clamp(rpm / (0.55 * redLine(P)), 0.12, 1);
}

/** Fills in what the car itself tells; `now.rpm` must be known. Whatever is no number counts as 0. */
export function hearCar(now: EngineFrame, P: SoundProfile, car: HeardCar): void {
  now.gas = clamp01(finite(car.gas));
  now.clutch = clamp01(finite(car.clutch));
  now.boost = Math.max(clamp(finite(car.boost), 0, 1.25), blowerBoost(P, now.rpm, now.gas));
  now.spin = clamp(finite(car.spinVis), 0, 2);
  now.running = car.running;
  const recordingPlays = finite(car.time) < finite(car.sampleUntil);
  now.crank = !car.running && finite(car.cranking) > 0 && !recordingPlays;
}

/** Fills in the upgrades, and how loud they make the turbo of the car `key`. */
export function hearUpgrades(now: EngineFrame, P: SoundProfile, key: string, upgrades: HeardUpgrades): void {
  now.motor = Math.max(0, finite(upgrades.motor));
  now.exhaust = Math.max(0, finite(upgrades.exhaust));
  now.turbo = Math.max(0, finite(upgrades.turbo));
  const factor = turboSesK(key, now.turbo, P);
  const size = 1 + 0.06 * Math.min(now.turbo, 4);
  now.turboScale = size * factor;
  now.blowOffScale = size * Math.sqrt(factor);
}

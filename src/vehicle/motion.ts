import { KMH_PER_MS } from './constants';
import { S } from './state';

/** The speedometer's reading. */
export function kmh(): number {
  return Math.abs(S.speed) * KMH_PER_MS;
}

/** Shakes the car at least this much. */
export function shakeAtLeast(strength: number): void {
  S.shake = Math.max(S.shake, strength);
}

/** 100 km/h in m/s: where the first phase of every acceleration model ends. */
export const V100 = 27.78;

import { clamp01 } from '../core/math';
import { car } from '../vehicle/cars';
import { kmh } from '../vehicle/motion';
import { S } from '../vehicle/state';

const clipped = { f: 0, hit: false };

/** Share of the traction limit that overpowered tyres still pass on; sets how they show it. */
function slidingShare(force: number, excess: number): number {
  const againstMotion = force < 0 !== S.speed < 0;
  if (againstMotion && Math.abs(S.speed) > 0.8) {
    S.dragLock = excess;
    return 0.72;
  }
  // Wheelspin fades out between 85 and 110 km/h, and the reverse gear's speed limit shows none.
  const slowness = clamp01(1 - (kmh() - 85) / 25);
  const atReverseLimit = S.gear === 'R' && Math.abs(S.speed) >= 15;
  S.spin = atReverseLimit ? 0 : excess * slowness * 0.65 * (car().drive === 'awd' ? 0.6 : 1);
  return slowness > 0.05 ? Math.max(0.53, 0.74 - 0.18 * excess - 0.12 * S.spinHeat) : 1;
}

/**
 * Holds a drive force to the traction limit (both in N); beyond it the wheels spin, or lock under engine braking.
 * The answer is always the same record.
 */
export function tractionClip(force: number, limit: number): Readonly<{ f: number; hit: boolean }> {
  clipped.hit = Math.abs(force) > limit;
  clipped.f = force;
  if (clipped.hit) clipped.f = Math.sign(force) * limit * slidingShare(force, Math.min(1, Math.abs(force) / limit - 1));
  return clipped;
}

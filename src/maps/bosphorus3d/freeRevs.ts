/** In the air ("hava") the engine is heard and shown revving freely. Physics gets its own values back before it runs. */

import { vib } from '../../audio/sfx/haptics';
import { limiterPop } from '../../audio/sfx/limiter';
import { clamp, clamp01 } from '../../core/math';
import { BOOST_GAIN, NOS_PWR, NOS_REV, RPM_PER_NM } from '../../vehicle/constants';
import { engineFriction, fxTorque, mixPower, torqueCurve } from '../../vehicle/factors';
import { RTOP } from '../../vehicle/revs';
import { S } from '../../vehicle/state';
import { b3Zip } from './jump';

/** Airborne above `esik` m; the free engine's inertia factor; the rate at which it falls back in step, per second. */
const B3_HV = { esik: 0.02, atalet: 0.7, senk: 14 };
const CUT_SECONDS = 0.06;
const IN_STEP_RPM = 40;
const OVERSHOOT_RPM = 300;

/** The shown engine speed, null while it is the true one, and what remains of its limiter's cut. */
export const FREE_REVS = { hvR: null as number | null, hvCut: 0 };
/** Whether shown values are in place, the true ("gerçek") ones, and those that were written. */
const swapped = { swp: false, rpmG: 0, cutG: 0, rpmV: 0, cutV: 0 };

export function endFreeRevs(): void {
  FREE_REVS.hvR = null;
  FREE_REVS.hvCut = 0;
}

/** Puts the true engine speed back ("geri"), unless other code has written one since. */
export function b3DevirGeri(): void {
  if (!swapped.swp) return;
  swapped.swp = false;
  if (S.rpm === swapped.rpmV) S.rpm = swapped.rpmG;
  if (S.limCut === swapped.cutV) S.limCut = swapped.cutG;
}

/** Nm that speed up an engine without any load. */
function spareTorque(rpm: number, throttle: number, nitro: boolean): number {
  const extras = (1 + S.boost * BOOST_GAIN) * (nitro ? NOS_PWR : 1) * mixPower();
  const health = (0.9 + 0.1 * Math.min(1, rpm / 3000)) * (S.dmg > 0.1 ? 1 - Math.min(0.5, S.dmg) : 1);
  const friction = engineFriction(rpm) + (1 - S.gas) * (6 + 0.013 * rpm);
  return throttle * torqueCurve(rpm, RTOP()) * fxTorque() * extras * health - friction;
}

function revFreely(dt: number): void {
  const rpm = FREE_REVS.hvR ?? S.rpm;
  const nitro = S.nosOn !== 0 && S.nosDelay <= 0;
  const limit = RTOP() + (nitro ? NOS_REV : 0);
  const throttle = FREE_REVS.hvCut > 0 ? 0 : clamp01(S.gas);
  FREE_REVS.hvCut = Math.max(0, FREE_REVS.hvCut - dt);
  const gain = spareTorque(rpm, throttle, nitro) * RPM_PER_NM * B3_HV.atalet * dt;
  FREE_REVS.hvR = clamp(rpm + gain, S.rpm, limit + OVERSHOOT_RPM);
  if (FREE_REVS.hvR <= limit || FREE_REVS.hvCut > 0) return;
  FREE_REVS.hvCut = CUT_SECONDS;
  // The physics' own cut has been heard already.
  if (S.limCut > 0) return;
  limiterPop();
  vib(22);
}

function fallInStep(rpm: number, dt: number): void {
  FREE_REVS.hvR = rpm + (S.rpm - rpm) * Math.min(1, B3_HV.senk * dt);
  FREE_REVS.hvCut = Math.max(0, FREE_REVS.hvCut - dt);
  if (Math.abs(FREE_REVS.hvR - S.rpm) < IN_STEP_RPM) endFreeRevs();
}

/** A frame of the shown engine speed ("devir"), which it leaves in `S`. */
export function b3HvDevir(dt: number): void {
  const airborne = S.running && !(S.tow > 0) && b3Zip(S.dist, S.speed) > B3_HV.esik;
  if (airborne && S.gear !== 'N' && S.clutch < 0.5) revFreely(dt);
  else if (FREE_REVS.hvR !== null) fallInStep(FREE_REVS.hvR, dt);
  if (FREE_REVS.hvR === null) return;
  swapped.swp = true;
  swapped.rpmG = S.rpm;
  swapped.cutG = S.limCut;
  S.rpm = swapped.rpmV = FREE_REVS.hvR;
  S.limCut = swapped.cutV = Math.max(S.limCut, FREE_REVS.hvCut);
}

/** The thief before a strip: he brakes in panic, or swerves if it lies far enough ahead. */

import { clamp01, lerp, smoothstep } from '../../../core/math';
import { chance, randomOf } from '../../../core/random';
import { LNS } from '../../../drive/lanes';
import { onRoad, trfPos } from '../../../drive/traffic';
import { S } from '../../../vehicle/state';
import { isChaseCar } from '../cars';
import { msnEv, setSpeed } from '../helpers';
import { MSN } from '../state';
import { MSN_CFG as C } from '../tuning';
import type { ChaseCar, Strip } from '../types';
import { msnThiefGuards } from './guards';

/** His swerve ends at this share of his way to the strip, and takes at least so many seconds. */
const SWERVE = { share: 0.85, least: 0.25 };

/** The chance that he dodges a strip laid `gap` metres before his nose. */
export function msnSpikeDodgeP(gap: number): number {
  if (C.spkFarM <= C.spkNearM) return gap >= C.spkFarM ? 1 : 0;
  return clamp01((gap - C.spkNearM) / (C.spkFarM - C.spkNearM));
}

/** The neighbour lanes that are empty from behind him to beyond the strip. */
export function msnSpikeFreeLanes(thief: ChaseCar, strip: Strip): number[] {
  const blocks = (lane: number, tail: number, shown: number, target: number | null) =>
    (Math.abs(shown - lane) < 0.6 || target === lane) &&
    tail + C.carLen > trfPos(thief) - C.civBack &&
    tail < strip.pos + C.civFront;
  const taken = (lane: number) =>
    blocks(lane, S.dist, S.laneVis, S.lane) ||
    LNS.trf.some((car) => car !== thief && blocks(lane, trfPos(car), car.lane, isChaseCar(car) ? car.tgt : car.lnT));
  const own = Math.round(thief.lane);
  return [own - 1, own + 1].filter((lane) => onRoad(lane) && !taken(lane));
}

/** His plan to swerve, as late as he can; null when he will not. */
export function msnSpikeDodgeRoll(thief: ChaseCar, strip: Strip, gap: number): Strip['dg'] {
  const likelihood = msnSpikeDodgeP(gap);
  if (!C.spkDodgeOn || likelihood <= 0) return null;
  const lanes = msnSpikeFreeLanes(thief, strip);
  if (!lanes.length) msnEv('spike_nolane');
  if (!lanes.length || !chance(likelihood)) return null;
  const end = (SWERVE.share * Math.max(0, gap)) / Math.max(1, thief.v);
  const T = Math.max(SWERVE.least, Math.min(C.spkDodgeT, end - C.spkDodgeReact));
  return { from: thief.lane, to: randomOf(lanes), t: 0, t0: Math.max(C.spkDodgeReact, end - T), T };
}

/** He has eyes for nothing but the strip. */
export function lockToLane(thief: ChaseCar): void {
  Object.assign(thief, { tgt: null, sig: 0, nit: 0 });
  const calmed = { sig: 0, sigDir: 0, sigFake: false, pend: null, nitOn: 0, burstOn: 0, dodge: null, dodgeReq: 0 };
  if (MSN.th) Object.assign(MSN.th, calmed);
  MSN.sway = null;
  MSN.swayRot = 0;
}

export function msnSpikeThief(thief: ChaseCar, strip: Strip, dt: number): void {
  const { k, lt } = strip;
  setSpeed(thief, Math.max(C.thMinV, thief.v - (C.spkPanic0 + C.spkPanicK * k) * dt));
  thief.brk = 1;
  const ramp = Math.min(1, lt / 0.35);
  const phase = 7 * lt + strip.ph0;
  strip.base += (strip.lane - strip.base) * Math.min(1, 4 * dt);
  thief.lane = strip.base + (C.spkWob0 + C.spkWobK * k) * ramp * Math.sin(phase);
  MSN.swayRot = (0.04 + 0.1 * k) * ramp * Math.cos(phase);
}

export function msnSpikeDodge(thief: ChaseCar, { dg: plan }: Strip, dt: number): void {
  if (!plan) return;
  plan.t += dt;
  thief.lane = lerp(plan.from, plan.to, smoothstep((plan.t - plan.t0) / plan.T));
  thief.brk = plan.t < plan.t0 + 0.15 ? 1 : 0;
  if (C.aggrOn) msnThiefGuards(thief);
}

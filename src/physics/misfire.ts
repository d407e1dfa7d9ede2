/** Bangs: the misfires of a broken or faulty engine, and the lift-off backfires of a sports exhaust. */

import { exhaustPop } from '../audio/pops/bang';
import { popkSeviye } from '../audio/pops/protection';
import { vib } from '../audio/sfx/haptics';
import { limiterPop } from '../audio/sfx/limiter';
import { POPK } from '../audio/state';
import { between, chance } from '../core/random';
import { blackPuff, exhaustFlame } from '../render/fx/exhaust/misfire';
import { shakeAtLeast } from '../vehicle/motion';
import { S } from '../vehicle/state';
import { approach, misfiring, runDown, step } from './step';

const salvoGap = (): number => between(0.06, 0.18);

/** Remembers for a moment how far the throttle was down, so that a lift can be told from coasting. */
function trackThrottle(dt: number): void {
  S.gasHi = Math.max(S.gas, S.gasHi - 1.5 * dt);
  if (S.gas > 0.5) S.bfArm = 1;
}

/** A broken piston answers a lift with two to four misfires in a row. */
function queueSalvo(): void {
  if (S.bfArm && S.gasHi > 0.5 && S.gas < 0.35 && S.rpm > 1400) {
    S.bfArm = 0;
    S.bfN = Math.max(S.bfN, Math.floor(between(2, 5)));
  }
  if (S.bfN > 0 && S.misT > 0.18) S.misT = salvoGap();
}

function pistonBang(salvo: boolean): void {
  exhaustPop(salvo);
  blackPuff(salvo ? 3 : 2);
  exhaustFlame(salvo ? 3 : 1);
  shakeAtLeast(salvo ? 0.45 : 0.3);
  S.joltV -= salvo ? 0.14 : 0.08;
  vib(salvo ? 18 : 10);
  if (S.rpm > 1200) S.rpm -= between(120, 300);
}

function misfire(): void {
  const salvo = S.pistonBroken && S.bfN > 0;
  if (salvo) {
    S.bfN--;
    S.misT = salvoGap();
    S.misCut = 0.08;
  } else {
    S.misT = S.gas < 0.35 ? between(0.25, 0.85) : between(0.5, 1.7);
    S.misCut = chance(0.25) ? 0.18 : 0.05;
  }
  if (S.pistonBroken) pistonBang(salvo);
  else limiterPop();
}

export function misfireStep(dt: number): void {
  if (misfiring()) {
    const unevenness = 0.9 + 0.1 * Math.sin(21 * S.time) + 0.07 * Math.sin(6.3 * S.time);
    step.engT *= (S.pistonBroken ? 1 : 0.78) * unevenness;
    S.misT -= dt;
    trackThrottle(dt);
    if (S.pistonBroken) queueSalvo();
    if (S.misT <= 0) misfire();
    if (chance(1.5 * dt)) shakeAtLeast(0.3);
  }
  if (S.misCut > 0) {
    S.misCut = runDown(S.misCut, dt);
    step.engT *= 0.15;
  }
}

function backfire(): void {
  S.bfE--;
  S.bfET = between(0.07, 0.16);
  const engineSoundPopsItself = popkSeviye() > 0 && POPK.pv;
  if (!engineSoundPopsItself) exhaustPop(false);
  exhaustFlame(1);
  vib(8);
  shakeAtLeast(0.12);
}

export function backfireStep(dt: number): void {
  trackThrottle(dt);
  if (misfiring()) return;
  const { exhaust } = step.setup.upg;
  const lifted = S.bfArm && S.gas < 0.15 && S.gasHi > 0.6;
  if (lifted && exhaust >= 2 && S.rpm > 4200 && step.inGear && S.bfE <= 0) {
    S.bfArm = 0;
    S.bfE = exhaust >= 3 && chance(0.6) ? 2 : 1;
    S.bfET = 0.05;
  }
  if (S.bfE <= 0) return;
  S.bfET -= dt;
  if (S.bfET <= 0) backfire();
}

/** A misfiring engine cannot hold its idle. */
export function idleHuntStep(dt: number): void {
  if (!S.running || !misfiring() || !step.offLoad || S.gas >= 0.35 || S.rpm >= 1500) return;
  const target = 700 + 900 * S.gas + 150 * Math.sin(6.5 * S.time) + 70 * Math.sin(2.1 * S.time);
  S.rpm = approach(S.rpm, target, 5 * dt);
}

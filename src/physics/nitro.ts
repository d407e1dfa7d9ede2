import { nosSfxStart, nosSfxStop } from '../audio/sfx/nitroHiss';
import { guard } from '../core/guard';
import { career, levelOver } from '../drive/level';
import { MPR } from '../drive/netRace';
import { spendNitro, spNitroPaid } from '../garage/allowances';
import { nosFlame } from '../render/fx/exhaust/nitroFlames';
import { NFX } from '../render/fx/state';
import { NOS_DELAY, NOS_DUR } from '../vehicle/constants';
import { S } from '../vehicle/state';
import { runDown, step } from './step';

/** Seconds after a shot in which its heat does no damage. */
const HEAT_GRACE = 5;

function resultCardUp(): boolean {
  return career.LEVEL !== null && levelOver();
}

/** Fires the drive's one shot. Where it comes out of the player's stock, that is where it is paid. */
export function fireNitro(): void {
  if (!S.nos || S.nosOn || !S.running || resultCardUp()) return;
  S.nos = 0;
  S.nosOn = 1;
  S.nosDelay = NOS_DELAY;
  S.nosT = NOS_DUR;
  if (MPR.on ? !MPR.nosFree : spNitroPaid()) spendNitro();
  guard(nosSfxStart);
}

function endShot(): void {
  S.nosOn = S.nosT = S.nosDelay = 0;
  guard(nosSfxStop);
}

function burn(dt: number): void {
  if (S.nosDelay > 0) {
    S.nosDelay = runDown(S.nosDelay, dt);
    return;
  }
  S.nosT -= dt;
  if (S.nosT <= 0) endShot();
}

export function nitroStep(dt: number): void {
  if (resultCardUp()) {
    S.gas = 0;
    if (S.nosOn) endShot();
  }
  if (S.nosOn) burn(dt);
  step.nosB = S.nosOn !== 0 && S.nosDelay <= 0;

  if (!S.running) {
    NFX.a = NFX.pop = 0;
    NFX.was = false;
  } else if (step.nosB || NFX.a > 0.01) {
    nosFlame();
  }
  S.nosCool = step.nosB ? HEAT_GRACE : runDown(S.nosCool, dt);
  step.nosGrace = S.nosCool > 0;
}

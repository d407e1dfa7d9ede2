/** Skins with the launch effect ("kalkış") stand on their rear wheels on a hard launch. */

import { kfxSnd } from '../audio/sfx/bumperScrape';
import { KFX_L } from '../audio/sfx/state';
import { smoothstep } from '../core/math';
import { kfxOn } from '../render/fx/skins/effects';
import { kfxScr, kfxTavan } from '../render/fx/skins/lift';
import { JMP } from '../render/fx/state';
import { gearNumber } from '../vehicle/gears';
import { S } from '../vehicle/state';
import { runDown } from './step';

function lifts(): boolean {
  const allowed = S.running && !JMP.air && S.gear === '1' && S.clutch < 0.5 && S.gas >= 0.5 && S.speed < 30;
  if (!allowed || !kfxOn('kalkis')) return false;
  return S.fxLA !== 0 || (S.speed > 0.05 && S.speed < KFX_L.v0 && S.acc >= KFX_L.amin);
}

/** Seconds over which the nose comes down: slowly through a quick shift, at once when the driver lifts. */
function fallTime(): number {
  if (JMP.air) return 0;
  if (S.clutch >= 0.5) return KFX_L.dc;
  const gear = gearNumber(S.gear);
  if (gear < 2 || S.acc <= 0 || S.gas < 0.5) return 0;
  return gear === 2 ? KFX_L.d2 : KFX_L.ds;
}

function springTowards(target: number, dt: number): void {
  if (target <= 0 && Math.abs(S.fxL) <= 0.0001 && Math.abs(S.fxLV) <= 0.001) {
    S.fxL = S.fxLV = 0;
    S.fxLD = 0;
    return;
  }
  S.fxLV += ((target - S.fxL) * 45 - S.fxLV * 13) * dt;
  S.fxL += S.fxLV * dt;
}

/** True while the rear bumper scrapes the road. */
function rise(dt: number): boolean {
  const ceiling = kfxTavan();
  S.fxLR = Math.min(1, S.fxLR + dt / KFX_L.rs);
  S.fxLH = S.fxL;
  S.fxLD = 1;
  springTowards(ceiling * smoothstep(S.fxLR), dt);
  if (S.fxL > ceiling) {
    S.fxL = ceiling;
    S.fxLV = Math.min(0, S.fxLV);
  }
  return S.fxL >= KFX_L.esik * ceiling;
}

function fall(dt: number): void {
  const seconds = fallTime();
  S.fxLR = 0;
  S.fxLD = seconds > 0 ? runDown(S.fxLD, dt / seconds) : 0;
  springTowards(S.fxLH * smoothstep(S.fxLD), dt);
  if (S.fxL < 0) {
    S.fxL = 0;
    S.fxLV = Math.max(0, S.fxLV);
  }
}

export function frontLiftStep(dt: number): void {
  S.fxLA = lifts() ? 1 : 0;
  if (!S.fxLA) fall(dt);
  if (S.fxLA && rise(dt)) kfxScr(dt);
  else if (KFX_L.sx) kfxSnd(dt, 0);
}

/** The heist's camera: it moves on to show what is dragged behind the player, and shakes. */

import { clamp } from '../../core/math';
import { PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { MSN3 } from './state';
import { MSN3_CFG as C } from './tuning.data';

/** Design units that a car ahead of the player takes, besides its length. */
const FRONT_CAR = 120;
/** The rate of a camera that wants to stay, design units a second. */
const LEAST_RATE = 60;

function wantedShift(): number {
  switch (MSN3.ph) {
    case 'release':
      return C.relCamShift;
    case 'drop':
      return C.dropCamShift;
    case 'pull':
      return C.pullCamShift + (S.time < MSN3.camKick ? C.crashCamShift : 0);
    case 'result':
      return C.pullCamShift;
    default:
      return 0;
  }
}

/** Moves the shift that the phase asks for. */
export function aimCamera(dt: number): void {
  const reach = C.camLerp * dt;
  MSN3.cam = clamp(wantedShift(), MSN3.cam - reach, MSN3.cam + reach);
}

const showsFrontCar = (): boolean => C.camBotCap && ['pull', 'drop', 'result'].includes(MSN3.ph);

/** The largest shift of the world. The limit itself moves gently, so that the picture never jumps. */
export function msn3CamMax(dt: number): number {
  const most = shell.DW - C.camRightPad;
  const lead = showsFrontCar() ? (MSN3.frontRel ?? 0) : 0;
  const limit = Math.max(0, Math.min(most, shell.DW - C.camEdge - FRONT_CAR - (lead + C.carLen) * PXM));
  if (!C.camMaxFix) return limit;
  MSN3.camMaxF ??= limit;
  MSN3.camMaxF += (limit - MSN3.camMaxF) * Math.min(1, dt / C.camMaxTau);
  return Math.min(MSN3.camMaxF, most);
}

/** What the shift would be without the heist. */
function followBase(base: number, shift: number, target: number, dt: number, rate: number): number {
  const way = target === shift ? 0 : target - base;
  const most = (Math.max(Math.abs(way) * 1.4, rate || LEAST_RATE) * dt) / (way < 0 ? C.camBackK : 1);
  return base + clamp(way, -most, most);
}

/** A critically damped spring with a limited speed. */
function springShift(dt: number): void {
  if (!C.camSmooth) {
    const reach = C.camLerp * dt;
    MSN3.camApplied = clamp(MSN3.cam, MSN3.camApplied - reach, MSN3.camApplied + reach);
    return;
  }
  const pull = C.camW ** 2 * (MSN3.cam - MSN3.camApplied) - 2 * C.camW * MSN3.camV;
  MSN3.camV = clamp(MSN3.camV + pull * dt, -C.camMaxV, C.camMaxV);
  MSN3.camApplied += MSN3.camV * dt;
}

export function msn3CamTick(shift: number, target: number, dt: number, rate: number): number {
  const base = followBase(MSN3.wBase ?? shift - MSN3.camApplied, shift, target, dt, rate);
  MSN3.wBase = base;
  springShift(dt);
  const both = base + MSN3.camApplied;
  return MSN3.ph === 'release' ? both : Math.min(both, msn3CamMax(dt));
}

export function msn3ShakeY(): number {
  if (C.shkMode === 'rnd') return (Math.random() - 0.5) * MSN3.shk * 7;
  return C.shkAmp * Math.min(1, MSN3.shk) * Math.sin(2 * Math.PI * C.shkHz * S.time);
}

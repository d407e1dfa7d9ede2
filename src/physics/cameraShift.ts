/** The car pulls ahead of the camera under power and falls back under braking: the sense of speed. */

import { clamp } from '../core/math';
import { ofMode } from '../drive/mode';
import { shell } from '../shell/state';
import { driveLaunch } from '../vehicle/factors';
import { kmh } from '../vehicle/motion';
import { S } from '../vehicle/state';
import { approach, step } from './step';

/** In design units. */
function targetShift(): number {
  if (S.accVis > 0.3 && S.gas > 0.15) return (Math.max(40, shell.DW / 2 - 225) + (step.nosB ? 80 : 0)) * 0.85;
  if (S.accVis < -0.35) return S.brake > 0.1 ? -25 : 0;
  return Math.abs(S.speed) < 1.5 ? 0 : S.wOff;
}

/** The camera's usual next shift: towards the target, by at most `rate` design units a second. */
export const followCar = (shift: number, target: number, dt: number, rate: number): number =>
  shift + clamp(1.4 * (target - shift), -rate, rate) * dt;

export function cameraShiftStep(dt: number): void {
  S.accVis = approach(S.accVis, S.acc, 1.5 * dt);
  const target = targetShift();
  const rate =
    target > S.wOff ? clamp(12 * S.accVis, 8, 60) * driveLaunch(kmh(), step.setup.car) : clamp(-12 * S.accVis, 8, 110);
  S.wOff = (ofMode('cameraShift') ?? followCar)(S.wOff, target, dt, rate);
}

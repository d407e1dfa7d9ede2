/** The car pulls ahead of the camera under power and falls back under braking: the sense of speed. */

import { clamp } from '../../core/math';
import { msn3CamTick } from '../../missions/hooks';
import { MSN3, MSN3_CFG } from '../../missions/state';
import { shell } from '../../shell/state';
import { driveLaunch } from '../factors';
import { kmh } from '../motion';
import { S } from '../state';
import { approach, step } from './step';

/** The phases in which the heist has its own camera. */
const HEIST_SHOTS = ['pull', 'release', 'result'];

/** In design units. */
function targetShift(): number {
  if (S.accVis > 0.3 && S.gas > 0.15) return (Math.max(40, shell.DW / 2 - 225) + (step.nosB ? 80 : 0)) * 0.85;
  if (S.accVis < -0.35) return S.brake > 0.1 ? -25 : 0;
  return Math.abs(S.speed) < 1.5 ? 0 : S.wOff;
}

export function cameraShiftStep(dt: number): void {
  S.accVis = approach(S.accVis, S.acc, 1.5 * dt);
  const target = targetShift();
  const gap = target - S.wOff;
  const rate =
    gap > 0 ? clamp(12 * S.accVis, 8, 60) * driveLaunch(kmh(), step.setup.car) : clamp(-12 * S.accVis, 8, 110);

  if (MSN3.on && (MSN3.cam || HEIST_SHOTS.includes(MSN3.ph))) {
    S.wOff = msn3CamTick(S.wOff, target, dt, rate);
    return;
  }
  const slowing = MSN3.on && gap < 0 ? MSN3_CFG.camBackK : 1;
  S.wOff += (clamp(1.4 * gap, -rate, rate) * dt) / slowing;
}

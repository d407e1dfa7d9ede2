/** The container heist. */

import type { DriveMode } from '../../drive/mode';
import { followCar } from '../../physics/cameraShift';
import { msn3CamTick } from './camera';
import { msn3Release, msn3Tap } from './hud/touches';
import { msn3Hit } from './outcome';
import { heistPicture } from './picture';
import { drivesItself } from './scenes';
import { silence } from './sound';
import { msn3Leave } from './start';
import { MSN3 } from './state';
import { msn3Tick } from './tick';
import { MSN3_TRF } from './traffic';
import { MSN3_CFG } from './tuning.data';

/** The phases in which the heist has its own camera. */
const OWN_SHOTS = ['pull', 'release', 'result'];

/**
 * The heist's camera takes over in its own phases and whenever MSN3.cam is set. Otherwise the
 * usual one follows, with its time divided by camBackK when the shift has to shrink: a divisor of
 * 2 would move it as if half the time had passed.
 */
function cameraShift(shift: number, target: number, dt: number, rate: number): number {
  if (MSN3.cam || OWN_SHOTS.includes(MSN3.ph)) return msn3CamTick(shift, target, dt, rate);
  return followCar(shift, target, target < shift ? dt / MSN3_CFG.camBackK : dt, rate);
}

/** The player's crew hooks a container off a moving lorry. */
export const heist: DriveMode = {
  on: () => MSN3.on,
  showsResult: () => MSN3.ph === 'result',
  traffic: MSN3_TRF,
  step: msn3Tick,
  leave: msn3Leave,
  silence,
  caption: () => ({ title: '', subtitle: '' }),
  ...heistPicture,

  tap: msn3Tap,
  release: msn3Release,
  // A crash reported by the driving code counts as a civilian hit, so it goes through msn3Hit and
  // its checks, and raises civHits.
  crash: () => msn3Hit('civ', MSN3_CFG.polHitCivil),
  cameraShift,

  // The heist can slow time but not speed it up: a slowK of 0.4 gives 0.4, and 1.3 gives 1.
  timeScale: () => Math.min(1, MSN3.slowK),

  scripted: true,
  ownCast: true,
  ramming: true,
  hardImpacts: true,
  ownStatus: true,
  steeringLocked: drivesItself,
  pedalsLocked: drivesItself,
  barLocked: drivesItself,
};

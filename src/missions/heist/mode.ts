/** The container heist. */

import type { DriveMode } from '../../drive/mode';
import { followCar } from '../../physics/cameraShift';
import { gorevTekrar } from '../daily/navigation';
import { msn3CamTick, msn3Hit, msn3Leave, msn3Release, msn3Tap, msn3Tick } from '../hooks';
import { heistPicture } from './picture';
import { drivesItself } from './scenes';
import { MSN3 } from './state';
import { MSN3_TRF } from './traffic';
import { MSN3_CFG } from './tuning.data';

/** The phases in which the heist has its own camera. */
const OWN_SHOTS = ['pull', 'release', 'result'];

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
  retry: gorevTekrar,
  caption: () => ({ title: '', subtitle: '' }),
  ...heistPicture,

  tap: msn3Tap,
  release: msn3Release,
  crash: () => msn3Hit('civ', MSN3_CFG.polHitCivil),
  cameraShift,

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

/** The container heist. */

import type { DriveMode } from '../../drive/mode';
import { followCar } from '../../physics/cameraShift';
import { gorevTekrar } from '../daily/navigation';
import { msn3CamTick, msn3Hit, msn3Leave, msn3Release, msn3Tap, msn3Tick } from '../hooks';
import { MSN3, MSN3_CFG, MSN3_TRF } from '../state';
import { heistPicture } from './picture';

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
  sparesEngine: true,
  ownCast: true,
  ramming: true,
  hardImpacts: true,
  steeringLocked: () => MSN3.ph === 'drop' || MSN3.ph === 'release' || Boolean(MSN3.winCine),
};

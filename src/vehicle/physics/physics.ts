/** One step of the player's car, in its fixed order, and then the rules of the drive that it is on. */

import { laneTick } from '../../career/lanes/laneChange';
import { laneTrafficSpawn } from '../../career/lanes/spawn';
import { trafficTick } from '../../career/lanes/traffic';
import { levelTick } from '../../career/run/tick';
import { career, FREE_TRF, LNS } from '../../career/state';
import type { TrafficSource } from '../../career/types/traffic';
import { guard } from '../../core/guard';
import { ligEndActive, ligEndHold, prizeEndActive } from '../../league/hooks';
import { b3DevirGeri } from '../../maps/hooks';
import { kuTick, msn3Tick, msnTick } from '../../missions/hooks';
import { KU, KU_TRF, MSN, MSN_TRF, MSN3, MSN3_TRF } from '../../missions/state';
import { mprTick } from '../../multiplayer/hooks';
import { MPR } from '../../multiplayer/state';
import { fovTick } from '../../render/camera';
import { oilTick } from '../../render/fx/debris/oil';
import { boltTick } from '../../render/fx/debris/pieces';
import { wxTick } from '../../render/fx/weather/lightning';
import { carFinal, gearRatio } from '../gears';
import { ownSetup } from '../setup';
import { shiftTimersStep } from '../shiftGrade';
import { S } from '../state';
import { bodyMotionStep } from './bodyMotion';
import { cameraShiftStep } from './cameraShift';
import { clutchStep, engineSpeedStep, followWheels } from './clutch';
import { comfortAveragesStep, passengerStep } from './comfort';
import { damageStep, steamStep } from './damage';
import { engineStep } from './engine';
import { accelerationStep, distanceStep, speedStep } from './forces';
import { fuelStep } from './fuel';
import { engineHeatStep } from './heat';
import { crankingStep, pushStartStep, stallStep, towStep } from './ignition';
import { idleHuntStep } from './misfire';
import { nitroStep } from './nitro';
import { roadStep } from './road';
import { runDown, step } from './step';
import { tyreHapticsStep, wheelEffectsStep } from './wheelEffects';

/** An end-of-race panel has frozen the picture. */
function held(): boolean {
  // A finished multiplayer race isn't enough by itself: `MPR.fin` holds the picture only together
  // with a prize or an active league end.
  return ligEndHold() || prizeEndActive() || (MPR.fin !== null && (MPR.prize || ligEndActive()));
}

/**
 * Fills the shared `step` object that later steps read, such as the camera shift with
 * `step.setup.car`.
 */
function readControls(): void {
  const setup = ownSetup();
  step.setup = setup;
  step.eng = 1 - S.clutch;
  // Neutral makes this 0 and reverse makes it negative, so a divisor or a comparison has to allow
  // for both.
  step.ratio = gearRatio(S.gear, setup) * carFinal(setup);
  step.inGear = S.gear !== 'N';
}

/**
 * The factor on `dt` is the loss per second: a `grindFlash` of 1 lasts 1 / 2.5 = 0.4 s, while
 * `msgT` counts plain seconds.
 */
function fadeSignals(dt: number): void {
  S.ignPulse = runDown(S.ignPulse, dt);
  S.ignBad = runDown(S.ignBad, dt);
  S.shake = runDown(S.shake, 2.2 * dt);
  S.stallFlash = runDown(S.stallFlash, 0.8 * dt);
  S.grindFlash = runDown(S.grindFlash, 2.5 * dt);
  S.msgT = runDown(S.msgT, dt);
}

/**
 * The first mode that is on wins, in this order; free traffic is the fallback.
 */
function laneTraffic(): TrafficSource {
  if (MSN.on) return MSN_TRF;
  if (MSN3.on) return MSN3_TRF;
  return KU.on ? KU_TRF : FREE_TRF;
}

/**
 * The mission ticks come last, so they see the traffic after this step's spawning and movement.
 */
function laneDriveStep(dt: number): void {
  laneTick(dt);
  laneTrafficSpawn(laneTraffic());
  trafficTick(dt);
  if (MSN.on) msnTick(dt);
  if (MSN3.on) msn3Tick(dt);
  if (KU.on) kuTick(dt);
}

/** Advances the race by `dt` seconds, at most 1/20. */
export function physics(dt: number): void {
  // A map may have left display values in the rpm: nothing reads it before this.
  guard(b3DevirGeri);
  // Stands after the restore above, which therefore happens even while held. Everything below
  // stops, including the message timer and the modes' rules.
  if (held()) return;

  roadStep(dt);
  towStep(dt);
  nitroStep(dt);
  // The three steps above run before this, so whatever they read of the set-up or ratio in `step`
  // dates from the previous step.
  readControls();
  crankingStep(dt);
  shiftTimersStep(dt);

  engineStep(dt);
  clutchStep(dt);
  tyreHapticsStep(dt);
  engineSpeedStep(dt);
  pushStartStep(dt);
  accelerationStep(dt);

  comfortAveragesStep(dt);
  bodyMotionStep(dt);
  // Reads `S.speed` ahead of `speedStep`, and needs the `step.setup` that `readControls` has
  // filled in.
  cameraShiftStep(dt);
  fovTick(dt);

  speedStep(dt);
  passengerStep(dt);
  distanceStep(dt);
  fuelStep(dt);
  followWheels(dt);
  idleHuntStep(dt);
  stallStep();

  wheelEffectsStep(dt);
  // A flash raised by a step above loses its first share at once; one raised by the modes' ticks
  // below keeps its full strength until the next step.
  fadeSignals(dt);
  engineHeatStep(dt);
  boltTick(dt);
  wxTick(dt);
  oilTick(dt);
  damageStep(dt);
  steamStep();

  // At most one branch runs: a career level takes precedence over multiplayer, and both over lane
  // driving, so the mission ticks stay idle during either.
  if (career.LEVEL) levelTick(dt);
  else if (MPR.on) mprTick(dt);
  else if (LNS.on) laneDriveStep(dt);
}

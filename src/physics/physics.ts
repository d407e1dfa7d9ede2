/** One step of the player's car, in its fixed order, and then the rules of the drive that it is on. */

import { LNS } from '../drive/lanes';
import { restoreRevs } from '../drive/maps/sound';
import { leadingMode, modeHas } from '../drive/mode';
import { onlyWatching } from '../drive/watching';
import { fovTick } from '../render/camera';
import { oilTick } from '../render/fx/debris/oil';
import { boltTick } from '../render/fx/debris/pieces';
import { wxTick } from '../render/fx/weather/lightning';
import { carFinal, gearRatio } from '../vehicle/gears';
import { ownSetup } from '../vehicle/setup';
import { shiftTimersStep } from '../vehicle/shiftGrade';
import { S } from '../vehicle/state';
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
import { laneTick } from './lanes/laneChange';
import { laneTrafficSpawn } from './lanes/spawn';
import { trafficTick } from './lanes/traffic';
import { idleHuntStep } from './misfire';
import { nitroStep } from './nitro';
import { roadStep } from './road';
import { runDown, step } from './step';
import { tyreHapticsStep, wheelEffectsStep } from './wheelEffects';

/**
 * Fills `step` from the pedal and the gear for the stages after it: a pedal at 0.3 gives an
 * engagement of 0.7. It must run before them in each step, or they would work with the gear and
 * clutch of the step before.
 */
function readControls(): void {
  const setup = ownSetup();
  step.setup = setup;
  step.eng = 1 - S.clutch;
  step.ratio = gearRatio(S.gear, setup) * carFinal(setup);
  step.inGear = S.gear !== 'N';
}

/**
 * The factors are fading speeds: from 1, `shake` is gone after 0.45 s, `stallFlash` after 1.25 s
 * and `grindFlash` after 0.4 s. The values without a factor count down in seconds, and none falls
 * below 0.
 */
function fadeSignals(dt: number): void {
  S.ignPulse = runDown(S.ignPulse, dt);
  S.ignBad = runDown(S.ignBad, dt);
  S.shake = runDown(S.shake, 2.2 * dt);
  S.stallFlash = runDown(S.stallFlash, 0.8 * dt);
  S.grindFlash = runDown(S.grindFlash, 2.5 * dt);
  S.msgT = runDown(S.msgT, dt);
}

function modeStep(dt: number): void {
  const mode = leadingMode();
  if (mode?.traffic) {
    // Leaves the whole function, so while the lanes are off a mode with traffic does not get its
    // own step either.
    if (!LNS.on) return;
    laneTick(dt);
    laneTrafficSpawn(mode.traffic);
    trafficTick(dt);
  }
  mode?.step?.(dt);
}

/** Advances the race by `dt` seconds, at most 1/20. */
export function physics(dt: number): void {
  // A map may have left display values in the rpm: nothing reads it before this.
  restoreRevs();
  // Comes after the revs are restored, so a held car has its true rpm back although nothing else
  // moves.
  if (modeHas('held')) return;

  roadStep(dt);
  towStep(dt);
  nitroStep(dt);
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
  fadeSignals(dt);
  engineHeatStep(dt);
  // Loose pieces and oil are skipped for a mere spectator; the weather tick runs either way.
  const seen = !onlyWatching();
  if (seen) boltTick(dt);
  wxTick(dt);
  if (seen) oilTick(dt);
  damageStep(dt);
  steamStep();

  // The mode comes last and so sees the speed, distance, fuel and damage that this step has
  // produced.
  modeStep(dt);
}

// What the engine does in answer to the driver: blow-off bursts, and the pops of lifting, shifting and coasting.

import { guard } from '../../core/guard';
import { finite } from '../../core/json';
import { clamp01 } from '../../core/math';
import { between } from '../../core/random';
import { egzPopFx } from '../hooks';
import { MFD, mfdBasla, mfdTick } from '../pops/downshift';
import { popkIzin } from '../pops/protection';
import { salvoEvents } from '../pops/salvos';
import { redLine, type SoundProfile } from '../profiles/profile';
import { BOV_KIS } from '../sfx/turbo.data';
import { type EngineMemory, type HeardCar, POPK } from '../state';
import type { EngineFrame } from './frame';
import { heardGear } from './heardGear';

/** On a fast display the pedal's spring moves it less in a frame. */
const lifted = (last: EngineMemory, now: EngineFrame): boolean => last.gas - now.gas > 0.18 * Math.min(1, now.pace);

function blowOffBurst(last: EngineMemory, P: SoundProfile, car: HeardCar, now: EngineFrame): void {
  const hasValve = now.blowOffScale > 0 && !(P.blw && now.turbo === 0);
  if (!hasValve || now.t < last.bovReady || last.boost <= 0.12) return;
  const shifting = car.gear !== last.gear || (last.clutch < 0.45 && now.clutch >= 0.65);
  const pressureLost = last.boost - now.boost > 0.15 && now.gas < 0.4;
  if (!shifting && !pressureLost && !lifted(last, now)) return;
  const [share] = shifting ? BOV_KIS.vites : BOV_KIS.birak;
  const [level] = P.bov;
  last.bov = Math.min(0.06, level * 0.5 * share * clamp01(last.boost) * now.blowOffScale);
  last.bovReady = now.t + 0.22;
}

/** Arms the pops at a downshift, also one made through neutral. */
function noticeDownshift(last: EngineMemory, car: HeardCar, now: EngineFrame): void {
  const gear = heardGear(car.gear);
  if (MFD.on && gear > 0 && gear < (heardGear(last.gear) || last.dsG)) {
    last.dsA = true;
    last.dsR = -1;
    last.dsR0 = last.rpmP || now.rpm;
    last.dsS = false;
  }
  if (gear > 0) last.dsG = gear;
  else if (car.gear === 'R' || Math.abs(finite(car.speed, 1)) < 0.5) last.dsG = 0;
}

/** They start if the returning clutch spins the engine up within half a second. */
function awaitClutch(last: EngineMemory, P: SoundProfile, car: HeardCar, now: EngineFrame): void {
  if (now.gas >= 0.15 || car.gear === 'N') last.dsA = false;
  if (!last.dsA || now.clutch >= 0.5) return;
  if (last.dsR < 0) last.dsR = now.t;
  const spunUp = now.rpm >= 0.55 * redLine(P);
  if (spunUp) mfdBasla(P, car, last, now.rpm, now.t);
  if (spunUp || now.t - last.dsR > 0.5) last.dsA = false;
}

function overrunPops(last: EngineMemory, P: SoundProfile, car: HeardCar, now: EngineFrame): void {
  const { t } = now;
  if (lifted(last, now) && last.gas > 0.35) last.overrunUntil = t + 1.15;
  const coasting = now.gas < 0.12 && now.rpm > 2200 && car.gear !== 'N' && now.clutch < 0.5 && now.lim > 0.5;
  if (!coasting || t >= last.overrunUntil || t < last.popReady) return;
  const [chance, level] = P.pop;
  if (Math.random() >= 1 - (1 - chance) ** now.dt) return;
  // It must not cut a bang short.
  if (popkIzin()) last.pop = Math.max(last.pop, level * between(0.65, 1));
  last.popReady = t + 0.12;
  guard(egzPopFx, Math.min(1, last.pop / 0.06), 'pv');
}

/** For a running, audible engine. `last` still holds the inputs of the frame before. */
export function engineEvents(last: EngineMemory, P: SoundProfile, car: HeardCar, now: EngineFrame): void {
  blowOffBurst(last, P, car, now);
  POPK.pv = P.pv !== undefined;
  if (P.lft || P.shp) salvoEvents(last, P, car, now);
  noticeDownshift(last, car, now);
  awaitClutch(last, P, car, now);
  if (last.dsS) mfdTick(P, car, last, now.rpm, now.gas, now.clutch, now.t);
  overrunPops(last, P, car, now);
}

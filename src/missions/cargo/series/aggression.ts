/** The series' police attack harder. A hit makes one stagger first, and crashes it only the second time. */

import { guard } from '../../../core/guard';
import { kuHit } from '../outcome';
import { isChasing, takePlayerSpeed } from '../police/cars';
import { kuPolisKaza } from '../police/crash';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { PoliceCar } from '../types';
import { kuSpSdlBasla, kuSpSdlBit, kuSpSdlTick, lockWheels, mayStagger, SMOKE, smoke, smokeEvery } from './stagger';

/** What a wrecking hit costs the player, m/s. */
const WRECKING_COST = 2.5;
/** The pause before the next lane change of a car that a structure is about to hit. */
const HELD = 3;

/** The second ram from behind wrecks it, where the mission takes three. */
function answerRam(car: PoliceCar): void {
  car.vur0 = car.vur;
  if (car.sdlN === 0) {
    kuSpSdlBasla(car, car.i % 2 ? 1 : -1, 'arka');
    return;
  }
  car.vur = C.ramHit;
  kuPolisKaza(car);
  takePlayerSpeed(WRECKING_COST);
  guard(() => kuHit('ram', C.playerRamDmg));
}

function lockBrakes(car: PoliceCar, dt: number): void {
  if (car.fst !== 'fren') {
    if (car.fkil) car.tr.kilit = 0;
    car.fkil = false;
    return;
  }
  if (!car.fkil) {
    car.fkil = true;
    car.fkT = 0;
    lockWheels(car, 0.6);
  }
  car.fkT -= dt;
  if (car.fkT > 0) return;
  car.fkT = smokeEvery();
  smoke(car, SMOKE.brakes);
}

function obeyFate(car: PoliceCar, lane: number): void {
  kuSpSdlBit(car);
  car.tgt = lane;
  car.lcCd = Math.max(car.lcCd, HELD);
}

function stepCar(car: PoliceCar, dt: number): void {
  if (car.vur > car.vur0 && mayStagger(car)) {
    answerRam(car);
    if (!isChasing(car)) return;
  }
  car.vur0 = car.vur;
  if (car.sdl && car.ykK) obeyFate(car, car.ykK.lane);
  if (car.sdl) kuSpSdlTick(car, car.sdl, dt);
  else lockBrakes(car, dt);
}

export function kuSpAgrTick(dt: number): void {
  for (const car of KU.cops) {
    if (isChasing(car)) stepCar(car, dt);
    else if (car.st === 'kaza') car.sdl = null;
  }
}

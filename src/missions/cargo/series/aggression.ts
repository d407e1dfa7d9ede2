/** The series' police attack harder. A hit makes one stagger first, and crashes it only the second time. */

import { guard } from '../../../core/guard';
import { clamp, TAU } from '../../../core/math';
import { chance } from '../../../core/random';
import { kuParc } from '../../../crash3d/particles';
import { kuKzs } from '../../../crash3d/sound/placed';
import { kuEv, STAGE } from '../../../crash3d/state';
import { fewEffects } from '../../../crash3d/view';
import { placeOnRoad, trfPos } from '../../../drive/traffic';
import { S } from '../../../vehicle/state';
import { MSN3_CFG } from '../../heist/tuning.data';
import { kuHit } from '../../hooks';
import { kuPolisKaza } from '../hooks';
import { kuOnFrenBitir } from '../police/attack';
import { isChasing, takePlayerSpeed } from '../police/cars';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { PoliceCar } from '../types';
import { isLabelled } from './crash/cause';
import { KC_SDL as K, KC_AGR } from './tuning.data';
import type { Stagger } from './types';

/** What a wrecking hit costs the player, m/s. */
const WRECKING_COST = 2.5;
/** The pauses before the next lane change: after a stagger, and for a car that a structure is about to hit. */
const PAUSE = { steadied: 0.6, held: 3 };
/** Puffs of tyre smoke: from where to where on the car and how high, m, and their size. */
const SMOKE = {
  stagger: { from: -0.4, to: 2, height: 0.12, size: 0.7 },
  brakes: { from: -0.3, to: 0.9, height: 0.1, size: 0.6 },
};

const onLane = (lane: number): number => clamp(Math.round(lane), 0, C.lanes - 1);
const smokeEvery = (): number => (fewEffects() ? KC_AGR.dumanLo : KC_AGR.dumanHi);

function smoke({ tr }: PoliceCar, { from, to, height, size }: (typeof SMOKE)[keyof typeof SMOKE]): void {
  STAGE.lastikSz = size;
  kuParc(trfPos(tr) + from + Math.random() * (to - from), height, 'lastik', tr.lane);
  STAGE.lastikSz = 1;
}

function lockWheels({ tr }: PoliceCar, squeal: number): void {
  const position = trfPos(tr);
  tr.kilit = 1;
  tr.kPos = position;
  kuKzs('lastik', position, tr.lane, squeal);
}

/** The one harpoon car is spared, and what a structure is about to hit keeps its course. */
const mayStagger = (car: PoliceCar): boolean => car !== KU.emp?.c && !car.ykK;

export function kuSpSdlBasla(car: PoliceCar, dir: 1 | -1, neden: Stagger['neden']): void {
  if (car.st === 'kaza') return;
  const { tr } = car;
  if (car.fst !== 'bekle') kuOnFrenBitir(car, 'sendele');
  car.sdlN++;
  car.sal = tr.salA = 0;
  car.vur0 = car.vur;
  car.sdl = { t: 0, v: tr.v, v0: tr.v, ln0: tr.lane, dir, wob: chance(0.5) ? 1 : -1, kT: 0, neden };
  car.lcCd = Math.max(car.lcCd, K.T);
  kuEv(`cop_sendele:${car.i}:${neden}`);
  lockWheels(car, 0.8);
}

export function kuSpSdlBit(car: PoliceCar): void {
  const { tr } = car;
  car.sdl = null;
  tr.kilit = 0;
  tr.salA = 0;
  car.lcCd = PAUSE.steadied;
  car.tgt = onLane(tr.lane);
}

/** How far it swings just now, radians, and to which side. */
export const swingOf = ({ t, wob }: Stagger): number =>
  MSN3_CFG.ramYaw * wob * Math.exp(-t / K.tau) * Math.sin(TAU * MSN3_CFG.ramWobHz * t);

function kuSpSdlTick(car: PoliceCar, stagger: Stagger, dt: number): void {
  const { tr } = car;
  stagger.t += dt;
  stagger.v = Math.max(stagger.v0 * K.vMinK, stagger.v - K.dec * dt);
  tr.brk = tr.kilit = 1;
  tr.salA = swingOf(stagger);
  const slid = stagger.dir * K.kay * (1 - Math.exp(-stagger.t / K.kayT));
  tr.lane = clamp(stagger.ln0 + slid + tr.salA * K.wobLn, 0, C.lanes - 1);
  car.tgt = onLane(tr.lane);
  stagger.kT -= dt;
  if (stagger.kT <= 0) {
    stagger.kT = smokeEvery();
    smoke(car, SMOKE.stagger);
  }
  placeOnRoad(tr, trfPos(tr), Math.min(tr.v, stagger.v));
  if (stagger.t >= K.T) kuSpSdlBit(car);
}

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
  car.lcCd = Math.max(car.lcCd, PAUSE.held);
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

/** A first hit from the side: always while the player is slow, and often at speed. */
function staggersInstead(car: PoliceCar, atOnce: boolean): boolean {
  const spared = atOnce || isLabelled() || car.ykHit > 0 || car.sdlN > 0 || !car.yanVur || !mayStagger(car);
  return car.st !== 'kaza' && !spared && chance(S.speed < K.yavasV ? 1 : K.pHiz);
}

export function staggerFirst(): void {
  kuPolisKaza.wrap((crash) => (car, atOnce = false) => {
    if (!KU.sp) {
      crash(car, atOnce);
      return;
    }
    if (staggersInstead(car, atOnce)) {
      car.yanVur = false;
      kuSpSdlBasla(car, car.tr.lane >= S.laneVis ? 1 : -1, 'yan');
      return;
    }
    if (car.sdl) {
      car.sdl = null;
      car.tr.salA = car.tr.kilit = 0;
    }
    crash(car, atOnce);
  });
}

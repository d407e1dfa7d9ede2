/** A police car that has been hit staggers: it brakes, swings and slides aside, and drives on. */

import { clamp, TAU } from '../../../core/math';
import { chance } from '../../../core/random';
import { kuParc } from '../../../crash3d/particles';
import { kuKzs } from '../../../crash3d/sound/placed';
import { kuEv, STAGE } from '../../../crash3d/state';
import { fewEffects } from '../../../crash3d/view';
import { placeOnRoad, trfPos } from '../../../drive/traffic';
import { S } from '../../../vehicle/state';
import { MSN3_CFG } from '../../heist/tuning.data';
import { kuOnFrenBitir } from '../police/attack';
import { isLabelled } from '../police/cause';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { PoliceCar } from '../types';
import { KC_SDL as K, KC_AGR } from './tuning.data';
import type { Stagger } from './types';

/** The pause before the next lane change. */
const STEADIED = 0.6;
/** Puffs of tyre smoke: from where to where on the car and how high, m, and their size. */
export const SMOKE = {
  stagger: { from: -0.4, to: 2, height: 0.12, size: 0.7 },
  brakes: { from: -0.3, to: 0.9, height: 0.1, size: 0.6 },
};

const onLane = (lane: number): number => clamp(Math.round(lane), 0, C.lanes - 1);
export const smokeEvery = (): number => (fewEffects() ? KC_AGR.dumanLo : KC_AGR.dumanHi);

export function smoke({ tr }: PoliceCar, { from, to, height, size }: (typeof SMOKE)[keyof typeof SMOKE]): void {
  STAGE.lastikSz = size;
  kuParc(trfPos(tr) + from + Math.random() * (to - from), height, 'lastik', tr.lane);
  STAGE.lastikSz = 1;
}

export function lockWheels({ tr }: PoliceCar, squeal: number): void {
  const position = trfPos(tr);
  tr.kilit = 1;
  tr.kPos = position;
  kuKzs('lastik', position, tr.lane, squeal);
}

/** The one harpoon car is spared, and what a structure is about to hit keeps its course. */
export const mayStagger = (car: PoliceCar): boolean => car !== KU.emp?.c && !car.ykK;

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
  car.lcCd = STEADIED;
  car.tgt = onLane(tr.lane);
}

/** How far it swings just now, radians, and to which side. */
export const swingOf = ({ t, wob }: Stagger): number =>
  MSN3_CFG.ramYaw * wob * Math.exp(-t / K.tau) * Math.sin(TAU * MSN3_CFG.ramWobHz * t);

export function kuSpSdlTick(car: PoliceCar, stagger: Stagger, dt: number): void {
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

/** A first hit from the side: always while the player is slow, and often at speed. */
function mayOnlyStagger(car: PoliceCar, atOnce: boolean): boolean {
  const spared = atOnce || isLabelled() || car.ykHit > 0 || car.sdlN > 0 || !car.yanVur || !mayStagger(car);
  return car.st !== 'kaza' && !spared && chance(S.speed < K.yavasV ? 1 : K.pHiz);
}

/** Whether a hit that would crash the car makes it stagger instead. */
export function staggersInstead(car: PoliceCar, atOnce: boolean): boolean {
  if (mayOnlyStagger(car, atOnce)) {
    car.yanVur = false;
    kuSpSdlBasla(car, car.tr.lane >= S.laneVis ? 1 : -1, 'yan');
    return true;
  }
  if (car.sdl) {
    car.sdl = null;
    car.tr.salA = car.tr.kilit = 0;
  }
  return false;
}

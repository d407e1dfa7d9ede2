/** The hit that a simulated police crash begins with: who or what has hit the car, from where, and how hard. */

import { own } from '../../../../core/json';
import { clamp } from '../../../../core/math';
import { between, chance } from '../../../../core/random';
import { KZF } from '../../../../crash3d/body/simulator';
import { CARS } from '../../../../vehicle/cars';
import { S, vehicle } from '../../../../vehicle/state';
import { aheadOfPlayer } from '../../police/cars';
import { KU_CFG as C } from '../../tuning.data';
import type { PoliceCar } from '../../types';
import { KC_KZ } from '../tuning.data';
import type { CrashCause, CrashHit } from '../types';
import { civilianAhead } from './note';

const USUAL_MASS = 1400;
const WRECK_MASS = 2075;
/** Cars whose lanes differ by this much touch at their edges. */
const FULL_OFFSET = 0.55;
/** The fastest and the slowest that a side hit pushes, m/s. */
const PUSH = { least: 2, most: 8 };
/** From this place on a hit counts as one at the front. */
const FRONT = 0.6;

type Hit = Omit<CrashHit, 'neden' | 'cesit' | 'kama'> & { kama?: number };

const massOf = (car?: string): number => own(CARS, car ?? '')?.mass || USUAL_MASS;

/** Head-on into something that drives at `v`, `lanes` to the side of it. */
const runInto = (car: PoliceCar, v: number, oz: number, mS: number): Hit => ({
  ...{ ox: 1, oz, dvx: -Math.max(0, car.tr.v - v), dvz: 0, mS, yan: false },
});

function byPlayer(car: PoliceCar, fromSide: boolean): Hit {
  const oz = clamp((car.tr.lane - S.laneVis) / FULL_OFFSET, -1, 1);
  const away = oz >= 0 ? -1 : 1;
  const push = Math.min(PUSH.most, Math.max(0, car.latV) * KZF.CFG.seritM);
  const dvx = S.speed - car.tr.v;
  const mS = massOf(vehicle.CAR);
  if (!fromSide) return { ox: -1, oz, dvx, dvz: 0.5 * away * push, mS, yan: false };
  const ox = clamp(-aheadOfPlayer(car) / C.carLen, -1, 1);
  return { ox, oz: -away, dvx, dvz: away * Math.max(PUSH.least, push), mS, yan: true };
}

function byCivilian(car: PoliceCar): Hit {
  const civilian = civilianAhead(car);
  const offset = civilian ? clamp(car.tr.lane - civilian.lane, -0.6, 0.6) : 0;
  return runInto(car, civilian?.v ?? 0, offset, massOf(civilian?.car));
}

const HITS: Record<CrashCause, (car: PoliceCar) => Hit> = {
  oyuncu_yan: (car) => byPlayer(car, true),
  oyuncu_arka: (car) => byPlayer(car, false),
  oyuncu_fren: (car) => runInto(car, S.speed, clamp(car.tr.lane - S.laneVis, -0.6, 0.6), massOf(vehicle.CAR)),
  sivil: byCivilian,
  enkaz: (car) => runInto(car, 0, 0.2, WRECK_MASS),
  barikat: (car) => runInto(car, 0, 0.1, 6000),
  yikim: ({ tr }) => ({ ox: 0.2, oz: 1, dvx: -0.4 * Math.max(0, tr.v), dvz: -3, mS: 4000, yan: true, kama: 1 }),
  bilinmeyen: (car) => runInto(car, 0.5 * car.tr.v, 0.1, USUAL_MASS),
};

export const kuSpKzfGeo0 = (car: PoliceCar, neden: CrashCause): CrashHit => ({
  kama: KZF.kama(),
  ...HITS[neden](car),
  neden,
});

/** Most hits are harder than they were: a van from the side, or so fast that the car goes over its nose. */
export function kuSpKzfGeo(car: PoliceCar, neden: CrashCause): CrashHit {
  const hit = kuSpKzfGeo0(car, neden);
  const { p, kama, dvz, mS, ond, vMin, dik } = KC_KZ.cesit;
  if (neden === 'yikim' || !chance(p)) return hit;
  if (hit.yan) {
    const away = Math.sign(hit.dvz) || (hit.oz > 0 ? -1 : 1);
    const van = Math.max(hit.mS, between(...mS));
    return { ...hit, dvz: away * between(...dvz), mS: van, kama: between(...kama), cesit: 'yan_sert' };
  }
  if (hit.ox < FRONT || Math.abs(hit.dvx) < vMin) return hit;
  const closing = Math.max(Math.abs(hit.dvx) * between(...ond), dik);
  return { ...hit, dvx: Math.sign(hit.dvx) * closing, kama: between(...kama), cesit: 'on_sert' };
}

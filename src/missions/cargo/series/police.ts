/** How the series bends the mission's police to its levels. */

import { guard } from '../../../core/guard';
import {
  kuAtkK,
  kuCopMake,
  kuEmpTick,
  kuFinalTick,
  kuFormasyon,
  kuKonus,
  kuSeritAyir,
  kuTipTick,
  kuZorSec,
} from '../hooks';
import { isChasing } from '../police/cars';
import { KU_ISI } from '../police.data';
import { KU } from '../state';
import type { PoliceCar } from '../types';
import { kuSpFmSerit } from './formation';
import { KC_AGR } from './tuning.data';

const NEVER = 1e9;

const withoutPlane = (): boolean => KU.sp?.ucak === false;
const withoutHarpoon = (): boolean => KU.sp?.emp === false;

const kindOf = (number: number): PoliceCar['kind'] => KU_ISI.tipler.find((kind) => kind === number) ?? 0;

/** Without a harpoon nobody has to stay behind the player. */
function allMayAttack(): null {
  KU.rearC = null;
  if (KU.atkC && !isChasing(KU.atkC)) KU.atkC = null;
  KU.kesC = KU.atkC;
  return null;
}

export function bendPolice(): void {
  kuZorSec.wrap((usual) => () => KU.sp?.tabana ?? usual());
  kuAtkK.wrap((usual) => () => (KU.sp ? (KU.sp.atkK ?? usual()) * KC_AGR.atkK : usual()));
  kuCopMake.wrap((make) => (lane, position, v) => {
    const car = make(lane, position, v);
    const kinds = KU.sp?.tipler;
    if (kinds?.length) car.kind = kindOf(kinds[car.i % kinds.length]);
    return car;
  });
  kuFormasyon.wrap((usual) => () => (withoutHarpoon() ? allMayAttack() : usual()));
  kuSeritAyir.wrap((usual) => (car, target, position) => {
    const lane = usual(car, target, position);
    return KU.sp && KU.zorV ? (guard(kuSpFmSerit, car, lane, position) ?? lane) : lane;
  });
  kuTipTick.wrap((usual) => (car, dt, position, attack) => {
    if (!KU.sp) return usual(car, dt, position, attack);
    if (car.sdl) return { vT: car.sdl.v, lnT: Math.round(car.tr.lane) };
    return usual(car, dt, position, KU.sp.attack);
  });

  // The line at the end of the escape, and the radio, belong to the plane.
  kuFinalTick.wrap((usual) => (dt) => {
    if (!withoutPlane()) usual(dt);
  });
  kuKonus.wrap((usual) => (group, options) => !withoutPlane() && usual(group, options));
  kuEmpTick.wrap((usual) => (dt) => {
    if (withoutHarpoon()) KU.empBek = NEVER;
    else usual(dt);
  });
}

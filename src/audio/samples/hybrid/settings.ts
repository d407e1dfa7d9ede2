import { clamp, clamp01 } from '../../../core/math';
import { fromDb } from '../../nodes';
import { oncePerPair } from '../keys';
import { OPEN_FROM } from '../laws';
import { addOnOf } from '../modes';
import { VERI_ARAC } from '../modes.data';
import { __HB_H8, __HB_H8V, type AddOn } from '../variants.data';
import { __HB_ARAC } from './cars.data';
import { type HybridSettings, NO_BAND, PAR, TABAN } from './settings.data';

function ofMode(mode: string, car: string): HybridSettings {
  const own = __HB_ARAC[car] ?? __HB_ARAC[VERI_ARAC.get(car) ?? ''];
  const row: typeof own = { ...own, h8: __HB_H8.par[car], ...__HB_H8V.par[car] };
  return Object.assign({ ...PAR[mode] }, ...['hepsi', ...(TABAN[mode] ?? []), mode].map((name) => row[name]));
}

function ofAddOn({ taban, veri, par, seviye = 0, rolD = 0, cikis = 0 }: AddOn, car: string): HybridSettings {
  const settings = { ...ofMode(taban, veri ?? car), ...par };
  settings.cikis += clamp(cikis, -6, 6);
  for (const band of ['o', 'low', 'tork', 'doku', 'dRol'] as const) {
    if (settings[band] > NO_BAND) settings[band] += clamp(seviye, -6, 6);
  }
  settings.oRol += rolD;
  settings.rolL += rolD;
  return settings;
}

/** The settings of a hybrid mode for a car. */
export const par = oncePerPair((mode, car) => {
  const addOn = addOnOf(car, mode);
  return addOn ? ofAddOn(addOn, car) : ofMode(mode, car);
});

/** The share of the speed range at which nothing is left of the idle. */
const IDLING_UP_TO = 0.15;

const gains = { o: 0, low: 0, tork: 0, doku: 0 };

/** The gain (kazanç) of each band, by throttle, load and share of the speed range. One record serves every frame. */
export function kazanc(p: HybridSettings, gs: number, ls: number, rn: number, idling: boolean): typeof gains {
  const speed = clamp01(rn / IDLING_UP_TO);
  gains.o = fromDb(p.o + p.oG * gs + p.oR * rn + (idling ? p.oRol : 0));
  gains.low = fromDb(p.low + p.lowG * gs + p.lowL * ls * gs + p.lowR * rn + (idling ? p.rolL : 0));
  gains.tork = fromDb(p.tork) * gs ** p.torkP * (0.4 + 0.6 * ls);
  gains.doku = fromDb(p.doku) * (0.3 + 0.7 * gs) + fromDb(p.dRol) * (1 - speed) * clamp01(1 - gs / OPEN_FROM);
  return gains;
}

/** The convoy's measures, at the scales at which its lanes are drawn and in metres of the road. */

import { tirOlcek } from '../../render/cars/lorries/models';
import { cache } from '../../shell/cache';
import { PXM } from '../../shell/raceLayout';
import { konvoyGeometri } from './convoy/geometry';
import { MSN3_OLCUM } from './convoy/measures';
import { konteynerKip } from './convoy/settings';
import type { ConvoyGeometry } from './convoy/types';
import { MSN3 } from './state';
import { MSN3_CFG as C } from './tuning.data';

/** A lane change passes through hundreds of scales. */
const MSN3_GEOC = cache<number, ConvoyGeometry>({ scope: 'drive', limit: 700 });

const measure = (scale: number): ConvoyGeometry =>
  konvoyGeometri(MSN3_OLCUM, scale, { aciMax: C.swayMax, tekerYuva: C.tekerYuva });

export function msn3Geo(scale: number): ConvoyGeometry {
  const withPicture = konteynerKip() === 'sprite' ? 1 : 0;
  const key = Math.round(scale * 1e4) * 2 + withPicture;
  return MSN3_GEOC.get(key) ?? MSN3_GEOC.keep(key, measure(scale));
}

/** The scale in a lane. */
export const msn3LaneK = (lane: number): number => MSN3_OLCUM.oyunOlcek * tirOlcek(lane);

/** At the own car's scale, by which all lengths are taken. */
export const MSN3_G0 = measure(MSN3_OLCUM.oyunOlcek);

/** The container's length, m. */
export const msn3KontLenM = (): number => MSN3_G0.konteyner.w / PXM;

/** From the load's front back to its rear: the container, or the trailer from its coupling. */
export const msn3DorseRearM = (): number => (MSN3.K?.load ? msn3KontLenM() : -MSN3_G0.dorse.bbox.x0 / PXM);

/** The load's length, m. */
export function msn3DorseLenM(): number {
  const { x0, x1 } = MSN3_G0.dorse.bbox;
  return MSN3.K?.load ? msn3KontLenM() : (x1 - x0) / PXM;
}

/** From the coupling to the tractor's nose, m. */
export const msn3TirFrontM = (): number => MSN3_G0.tir.bbox.x1 / PXM;

export const msn3DorseRear = (): number => (MSN3.K ? MSN3.K.pos - msn3DorseRearM() : 0);

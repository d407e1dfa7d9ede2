/** The landing corridor: straight road, long enough to land, to load the car, and to climb over what ends it. */

import { kopruTip } from '../../../drive/maps/zones';
import { KU } from '../state';
import { KU_CFG as C, KU_MZ } from '../tuning.data';
import type { Corridor } from '../types';
import { kuKapsama } from './obstacles';

/** Why there is none yet: in or right after an obstacle, the next one too near, or too far. */
export interface Wait {
  neden: 'icinde' | 'yakin' | 'uzak';
}

/** Nothing may stand from so far behind the corridor's start to so far after it, m. */
const CLEAR = { behind: 60, ahead: 20 };

export const isCorridor = (found: Corridor | Wait): found is Corridor => 'E' in found;

/** The length of a corridor on a road without obstacles, m. */
export function kuKorSanal(): number {
  const base = KU.zor === 'zor' ? C.korSanalZor : C.korSanal;
  return KU.mz === 'zor' ? Math.max(KU_MZ.alt, base - KU_MZ.fark) : base;
}

const virtual = (from: number, length: number): Corridor => ({
  ...{ bas: from, E: from + length, tip: 'tepe', sanal: true, kisa: false },
});

/** Looks for a corridor that starts at `from`. Who has waited long takes a shorter one, or a virtual one. */
export function kuKoridorBul(from: number, waited: number): Corridor | Wait {
  if (KU.duzluk || kopruTip() === null) return virtual(from, kuKorSanal());
  const obstacles = kuKapsama(from - CLEAR.behind, from + C.korBak);
  if (obstacles.some(([a, b]) => a <= from + CLEAR.ahead && b >= from - CLEAR.behind)) return { neden: 'icinde' };

  const next = obstacles.find(([a]) => a > from);
  const length = next ? next[0] - from : Number.POSITIVE_INFINITY;
  const patient = waited >= C.bekleTavan;
  if (next && length <= C.korMax) {
    const kisa = length < C.korMin;
    if (kisa && !(patient && length >= C.kisaMin)) return { neden: 'yakin' };
    return { bas: from, E: next[0], tip: next[2], sanal: false, kisa };
  }
  return patient ? virtual(from, C.korHedef) : { neden: 'uzak' };
}

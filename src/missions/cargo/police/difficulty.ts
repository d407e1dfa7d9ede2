/** How hard the police are: by the player's rating, the difficulty of the escape, and without one by his health. */

import { guard } from '../../../core/guard';
import { clamp, clamp01 } from '../../../core/math';
import { myZQR } from '../../../vehicle/rating';
import { msn3ZqrInterp, msn3ZqrValid } from '../../heist/rating';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { RatingScale } from '../types';

/** The factors on the police's speed that a rating may bring. */
const SLOWEST = 0.85;
const FASTEST = 1.75;

export function kuZorlukHesap(rating: number): RatingScale {
  const valid = msn3ZqrValid(rating);
  const s = clamp(valid ? msn3ZqrInterp(rating, 1) : 1, SLOWEST, FASTEST);
  const u = (s - SLOWEST) / (FASTEST - SLOWEST);
  return {
    ...{ zqr: valid ? rating : null, s, u },
    m: { copVmax: 0.93 * s, copAcc: s ** 0.8, copDec: s ** 0.8, copRamDv: s, copHitDmg: 0.9 + 0.5 * u },
    add: { copMax: u < 0.25 ? -1 : u > 0.65 ? 1 : 0 },
  };
}

/** Scales the police to the player's rating. */
export function kuZorlukKur(): void {
  KU.Z = kuZorlukHesap(guard(myZQR) ?? Number.NaN);
  KU.agr = 1;
}

/** Without a difficulty a damaged player meets gentler police. */
export function kuAgrTick(dt: number): void {
  if (KU.zorV || !KU.Z) {
    KU.agr = 1;
    return;
  }
  const warmingUp = KU.ph === 'radio' || (KU.ph === 'kacis' && KU.tPh < C.agrIsin);
  const goal = 0.7 + 0.6 * clamp01(KU.hp / 100);
  KU.agr += ((warmingUp ? Math.min(1, goal) : goal) - KU.agr) * Math.min(1, C.agrHiz * dt);
}

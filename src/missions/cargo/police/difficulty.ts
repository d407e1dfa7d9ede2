/** How hard the police are: by the player's rating, the difficulty of the escape, and without one by his health. */

import { guard } from '../../../core/guard';
import { clamp, clamp01 } from '../../../core/math';
import { lsGet } from '../../../shell/storage';
import { myZQR } from '../../../vehicle/rating';
import { msn3ZqrInterp, msn3ZqrValid } from '../../heist/rating';
import { kuEmpKur } from '../harpoon/attempt';
import { kuAtkK, kuKacisKur, kuPinT, kuZorlukKur, kuZorSec, kuZv, type PoliceSetting } from '../hooks';
import { KU_ISI, KU_ZOR } from '../police.data';
import { kuMzOku } from '../road/mountain';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { RatingScale } from '../types';

/** The factors on the police's speed that a rating may bring. */
const SLOWEST = 0.85;
const FASTEST = 1.75;
/** With a difficulty they keep up with any car, m/s. */
const NO_LIMIT = 150;

/** A developer's setting; no screen writes it. */
kuZorSec.define(function kuZorSec() {
  const setting = lsGet('zq_kargo_zor');
  if (setting === 'eski') return null;
  return setting === 'z' || setting === 'zor' ? 'zor' : 'kolay';
});

kuKacisKur.define(function kuKacisKur(): void {
  KU.mz = kuMzOku();
  KU.zor = kuZorSec();
  KU.zorV = KU.zor && KU_ZOR[KU.zor];
  kuEmpKur();
});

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

kuZorlukKur.define(function kuZorlukKur(): void {
  KU.Z = kuZorlukHesap(guard(myZQR) ?? Number.NaN);
  KU.agr = 1;
});

/** How aggression changes a setting. */
function aggression(key: PoliceSetting): number {
  if (key === 'copHitDmg') return KU.agr;
  if (key === 'copHitCd' || key === 'copHitGlob') return 1 / KU.agr;
  return key === 'copVmax' ? 0.96 + 0.04 * KU.agr : 1;
}

const kuZv0 = (key: PoliceSetting): number => (C[key] + (KU.Z?.add[key] ?? 0)) * (KU.Z?.m[key] ?? 1) * aggression(key);

function kuZorZv(key: PoliceSetting, value: number): number {
  const { zorV, Z } = KU;
  if (!zorV) return value;
  if (key === 'copMax') return zorV.cops;
  if (key === 'copVmax') return NO_LIMIT;
  return key === 'copHitDmg' ? zorV.dmg * KU_ISI.vurusHP * (Z?.m.copHitDmg ?? 1) : value;
}

kuZv.define((key) => kuZorZv(key, kuZv0(key)));

/** A factor on the player's speed, by which they gain on him. */
export const kuCopHizK = (): number => KU.zorV?.spd ?? 1;

kuAtkK.define(() => (KU.zor ? KU_ISI.atkK[KU.zor] : 1));

kuPinT.define(() => KU.zorV?.pin ?? C.pinT);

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

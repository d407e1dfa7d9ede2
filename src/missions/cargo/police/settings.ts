/** What the rating and the difficulty make of the police's settings. */

import { KU_ISI } from '../police.data';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';

type PoliceSetting = 'copMax' | 'copVmax' | 'copAcc' | 'copDec' | 'copHitDmg' | 'copRamDv' | 'copHitCd' | 'copHitGlob';

/** With a difficulty they keep up with any car, m/s. */
const NO_LIMIT = 150;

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

export const kuZv = (key: PoliceSetting): number => kuZorZv(key, kuZv0(key));

/** A factor on the player's speed, by which they gain on him. */
export const kuCopHizK = (): number => KU.zorV?.spd ?? 1;

/** A factor on the wait between attacks. */
export function kuAtkK(): number {
  const usual = KU.zor ? KU_ISI.atkK[KU.zor] : 1;
  return KU.variant.attackPause?.(usual) ?? usual;
}

/** The seconds of being boxed in that end the run. */
export const kuPinT = () => KU.zorV?.pin ?? C.pinT;

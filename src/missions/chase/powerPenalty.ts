/** The patrol car of a police chase is weaker: in the daily mission the more it is damaged. */

import { clamp01 } from '../../core/math';
import { curChapterKey } from '../../drive/level';
import { KMH_PER_MS } from '../../vehicle/constants';
import { carStats } from '../../vehicle/estimator';
import { S } from '../../vehicle/state';
import { MSN } from './state';

/** Thrust fades out over this last stretch below the reduced top speed, m/s. */
const FADE = 1.5;

/** The car's top speed in m/s, measured once for each run (`seq`) of the mission. */
const PZ = { seq: -1, v: 0 };

export const inDailyChase = (): boolean => MSN.on && !MSN.sp;

/** The share of the power that is lost. */
export function pzK(): number {
  if (inDailyChase()) return MSN.hp < 25 ? 0.15 : MSN.hp < 50 ? 0.1 : MSN.hp < 75 ? 0.05 : 0;
  return MSN.on && curChapterKey() === 'takip' ? 0.05 : 0;
}

/** The factor on a positive drive force (güç: power). */
export function pzGuc(): number {
  const left = 1 - pzK();
  if (left >= 1) return 1;
  if (PZ.seq !== MSN.seq) {
    PZ.seq = MSN.seq;
    PZ.v = carStats(null).vmax / KMH_PER_MS;
  }
  return PZ.v > 0 ? left * clamp01((PZ.v * left - S.speed) / FADE) : left;
}

/** How many levels of each chapter the player has seen (gör) on the career screens; the rest show as new. */

import { finite, isRecord } from '../../core/json';
import { CHAPTER_KEYS } from '../../rules/rewards';
import { getS, putS } from '../../shell/storage';
import { isChapterKey, KAR, KARG } from '../state';

/** What counts as seen from the start (taban: base): only levels added since are news. */
// biome-ignore format: a table
export const KAR_TABAN: typeof KARG.g = {
  egitim: 13, sehir: 60, kargo: 20, manevra: 10, dag: 20, kis: 20, firtina: 10, ariza: 20, taksi: 20,
  yaris: 20, drag: 24, serit: 12, sokak: 12, uzun: 20, usta: 20, yuz: 100, yuz2: 150,
};
const MOST = 999;

const store = () => putS('zq_kar_gor', { s: 1, g: KARG.g });

/** Notes that the player has seen a chapter with so many levels. */
export function karGorIsaretle(key: string, count: number): void {
  if (!isChapterKey(key) || !(Math.min(MOST, count) > (KARG.g[key] ?? 0))) return;
  KARG.g[key] = Math.min(MOST, count);
  store();
  KAR.v++;
}

export function loadSeen(): void {
  const stored = getS('zq_kar_gor');
  if (!isRecord(stored) || stored.s !== 1 || !isRecord(stored.g)) {
    KARG.g = { ...KAR_TABAN };
    store();
    return;
  }
  KARG.g = {};
  for (const key of CHAPTER_KEYS) {
    const count = finite(stored.g[key]);
    if (Number.isInteger(count) && count >= 1 && count <= MOST) KARG.g[key] = count;
  }
}

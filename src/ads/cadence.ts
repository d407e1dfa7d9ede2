/** When an ad is due between two levels, and when one should be kept ready. */

import { finite, isRecord } from '../core/json';
import { career, curChapterKey } from '../drive/level';
import { MPR } from '../drive/netRace';
import { shell } from '../shell/state';
import { getS, putS } from '../shell/storage';
import { adFree, adPrepareInterstitial } from './bridge';
import { adInterstitial } from './interstitial';

/** An ad after every (her) fourth won level, and after every third result of a championship (şampiyona). */
export const SP_AD_HER = 4;
export const SP_AD_HER_SAMP = 3;
export const SP_AD_SAMP: readonly string[] = ['yuz', 'yuz2', 'yuz3'];
/** A prepared ad is let go (bırak) this long after the demand for it ended, ms. */
export const AD_INT_BIRAK_MS = 120_000;

/** Wins and championship results counted; `bekle` while an ad waits for the next break. */
export const SP_AD = { n: 0, c: 0, bekle: false };
/** A preparation is open (açık), and when the demand for it ended. */
export const ADINT = { acik: false, birakT: 0 };

export const spAdKaydet = (): void => putS('zq_spad', { n: SP_AD.n, c: SP_AD.c });

/** The result before the one that makes an ad due has it loaded. */
function count(counter: 'n' | 'c', every: number): void {
  const rest = ++SP_AD[counter] % every;
  spAdKaydet();
  if (rest === 0) SP_AD.bekle = true;
  else if (rest < every - 1) return;
  adPrepareInterstitial();
  ADINT.acik = true;
}

/** Counts (say) a won level. */
export function spAdSay(key: string): void {
  if (key !== 'egitim' && !SP_AD_SAMP.includes(key) && !adFree()) count('n', SP_AD_HER);
}

/** Counts a championship's result, won or lost. */
export function spAdSampSay(key: string): void {
  if (SP_AD_SAMP.includes(key) && !adFree() && !MPR.on) count('c', SP_AD_HER_SAMP);
}

/** An ad is drawing near (yaklaşıyor) in this chapter, or without one in any. */
export function spAdYaklasiyor(key: string | null = null): boolean {
  const inChampionships = SP_AD.c % SP_AD_HER_SAMP >= SP_AD_HER_SAMP - 2;
  const inLevels = SP_AD.n % SP_AD_HER >= SP_AD_HER - 2;
  if (!key) return inChampionships || inLevels;
  return SP_AD_SAMP.includes(key) ? inChampionships : inLevels;
}

/** The demand (istek) for a prepared ad. */
export function adIntIstek(): boolean {
  const racing = shell.SCREEN === 'game';
  if (adFree() || !(SP_AD.bekle || spAdYaklasiyor(racing ? curChapterKey() : null))) return false;
  return shell.SCREEN === 'levels' || (racing && career.LEVEL !== null && !MPR.on);
}

/** A shown ad has used up (tüket) the preparation. */
export function adIntTuket(): void {
  if (adFree()) return;
  ADINT.acik = false;
  ADINT.birakT = 0;
}

/** Shows (göster) the ad if one is due. */
export function spAdGoster(): void {
  if (!SP_AD.bekle) return;
  SP_AD.bekle = false;
  adIntTuket();
  adInterstitial('sp');
}

export function loadInterstitials(): void {
  const stored = getS('zq_spad');
  SP_AD.n = isRecord(stored) ? Math.max(0, Math.trunc(finite(stored.n))) : 0;
  SP_AD.c = isRecord(stored) ? Math.max(0, Math.trunc(finite(stored.c))) : 0;
}

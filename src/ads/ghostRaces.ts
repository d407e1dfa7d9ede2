/** An interstitial at the start of every third ghost race of a day. */

import { gunSunucu, gunYeni } from '../account/serverDay';
import { parseRecord, textOf, wholeFrom } from '../core/json';
import { lsGet, lsRemove, lsSet } from '../shell/storage';
import { adFree, adPrepareInterstitial } from './bridge';
import { adIntTuket } from './cadence';
import { adInterstitial } from './interstitial';

const GHOST_AD_EVERY = 3;

/** The races `m` since the last ad, and the ads of that day. */
export const GHAD = { day: '', m: 0, shown: 0 };

const saveGHad = (): boolean => lsSet('zq_ghad', JSON.stringify(GHAD));

function ghostDailyCheck(): void {
  const change = gunYeni(GHAD, gunSunucu());
  if (change === 1) GHAD.m = GHAD.shown = 0;
  if (change) saveGHad();
}

export function loadGhostAds(): void {
  const { day, m, shown } = parseRecord(lsGet('zq_ghad'));
  Object.assign(GHAD, { day: textOf(day), m: wholeFrom(m), shown: wholeFrom(shown) });
  lsRemove('zq_gnos');
  ghostDailyCheck();
}

/** The ghost screen opens. */
export function ghostPrepareAd(): void {
  if (GHAD.m >= 1) adPrepareInterstitial();
}

function ghostInterstitial(): void {
  GHAD.shown++;
  adIntTuket();
  adInterstitial('gh');
}

/** A ghost race is about to be set up. */
export function ghostAdGate(): void {
  if (adFree()) return;
  ghostDailyCheck();
  if (++GHAD.m < GHOST_AD_EVERY) adPrepareInterstitial();
  else {
    GHAD.m = 0;
    ghostInterstitial();
  }
  saveGHad();
}

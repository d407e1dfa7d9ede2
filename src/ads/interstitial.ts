import { ADPREP } from '../account/ads';
import { adFree, adLog, adsNative, pageHidden, tellAds } from './bridge';
import { adParmakBekle } from './fingers';

const COVERS_WITHIN_MS = 2000;

/** An interstitial waits ("bekle") for the fingers. */
let AD_INT_BEKLE = false;

/** Measures ("ölç") whether an interstitial really covers the game, and reports it. */
export function adIntOlc(place: string): void {
  if (!adsNative()) return;
  let covered = pageHidden();
  const note = (): void => {
    covered ||= pageHidden();
  };
  globalThis.document?.addEventListener('visibilitychange', note);
  setTimeout(() => {
    globalThis.document?.removeEventListener('visibilitychange', note);
    adLog(`int_${place}`, covered, covered ? '' : 'noad');
  }, COVERS_WITHIN_MS);
}

/** Requests an ad between two runs. Nothing waits for it. */
export function adInterstitial(place = 'sp'): void {
  if (adFree() || !adsNative() || AD_INT_BEKLE) return;
  AD_INT_BEKLE = true;
  ADPREP.intT = 0;
  const show = (): void => {
    AD_INT_BEKLE = false;
    tellAds('showInterstitial');
  };
  adParmakBekle(show, () => (AD_INT_BEKLE = false));
  adIntOlc(place);
}

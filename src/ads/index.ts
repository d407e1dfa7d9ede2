/*
 * Restores the stored interstitial counts, and separately starts watching fingers and gives the
 * host its callbacks for rewarded results and interstitial events.
 */
import { bridges } from '../host/bridges';
import { loadInterstitials } from './cadence';
import { watchFingers } from './fingers';
import { loadGhostAds } from './ghostRaces';
import { takeAdEvent } from './levelBreak';
import { takeAdResult } from './rewarded';

export function loadAds(): void {
  loadInterstitials();
  loadGhostAds();
}

export function startAds(): void {
  watchFingers();
  bridges.__zqads = takeAdResult;
  bridges.__zqadret = (seq, event) => takeAdEvent(seq, event);
}

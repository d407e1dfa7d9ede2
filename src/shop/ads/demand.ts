/** Ads are loaded only while one is likely to be wanted, and never in the middle of a race. */

import { ADBEK, ADREW, ADS, adInFlight } from '../../account/ads';
import { adFree, adHazir, adPrepareInterstitial, adPrepareRewarded, adsSay, withdrawRequest } from '../../ads/bridge';
import { AD_INT_BIRAK_MS, ADINT, adIntIstek, SP_AD } from '../../ads/cadence';
import { GHAD } from '../../ads/ghostRaces';
import { x3Left } from '../../career/result/adReward';
import { monoNow } from '../../core/clock';
import { guard } from '../../core/guard';
import { career, LS, levelOver } from '../../drive/level';
import { MPR } from '../../drive/netRace';
import { NITRO_AD_MAX, NITRO_MAX } from '../../garage/allowances';
import { fixHasar } from '../../garage/damageStore';
import { NITROD } from '../../garage/state';
import { ligEndHold } from '../../league/match/end';
import { prizeEndActive } from '../../league/prizes/end';
import { onScreen } from '../../shell/navigation';

/** How long a request may stay without an ad, and the pauses ("soğuma") after the first and after later ones, ms. */
const ADREW_PEN = 60_000;
const ADREW_SOG1 = 120_000;
const ADREW_SOG2 = 300_000;
const TICK_MS = { rewarded: 1200, interstitial: 1500 };

/** Nobody is driving ("sürmüyor"). */
function adSurmuyor(): boolean {
  // Any screen other than the game counts as not driving. In a network race one sign of its end is
  // enough; otherwise levelOver() decides.
  if (!onScreen('game')) return true;
  return MPR.on ? ligEndHold() || prizeEndActive() || MPR.fin !== null || MPR.over : levelOver();
}

/** An occasion ("fırsat") for a rewarded ad is near. */
function adRewFirsat(): boolean {
  if (fixHasar() && adSurmuyor()) return true;
  // With 3 shots left the ghost screen wants no ad, while the market does, since there any room
  // below NITRO_MAX is enough.
  if (onScreen('ghost')) return NITROD.left <= 0 && NITROD.ad < NITRO_AD_MAX;
  if (onScreen('market')) return NITROD.left < NITRO_MAX && NITROD.ad < NITRO_AD_MAX;
  return onScreen('game') && career.LEVEL !== null && !MPR.on && !LS.x3 && x3Left() > 0;
}

/**
 * Gives up on a request that has brought no ad within ADREW_PEN. The pause it sets makes `wanted`
 * false in the same tick, so adRewDemandTick goes on to withdraw the request.
 */
function ageOpenRequest(now: number): void {
  const repairing = adInFlight() && (ADBEK.on ? ADBEK.tag : ADS.tag) === 'fix';
  // A repair ad in flight keeps restarting the clock, and 0 means that no clock is running yet.
  if (repairing || !ADREW.acT) ADREW.acT = now;
  if (now - ADREW.acT <= ADREW_PEN) return;
  ADREW.acT = 0;
  // The counter rises before it is compared: the first failure pauses for 120 s, later ones for
  // 300 s, until a loaded ad sets it back to 0.
  ADREW.sogUntil = now + (++ADREW.basarisiz === 1 ? ADREW_SOG1 : ADREW_SOG2);
}

export function adRewDemandTick(): void {
  const now = monoNow();
  const loaded = adsSay('rewardedReady');
  if (loaded) ADREW.acT = ADREW.basarisiz = 0;
  else if (ADREW.open) ageOpenRequest(now);
  // A loaded ad is wanted even during a pause, which holds back only new requests.
  const wanted = (loaded || now >= ADREW.sogUntil) && adRewFirsat();
  if (adInFlight() || wanted === ADREW.open) return;
  if (wanted) {
    // Keeps the answer of the bridge: if the request was not accepted, the next tick tries again.
    ADREW.open = adPrepareRewarded();
    ADREW.acT = now;
  } else if (adHazir('cancelPrepare')) {
    withdrawRequest('rewarded');
    ADREW.open = false;
    ADREW.acT = 0;
  }
}

/**
 * Called on each tick without demand; the first call starts the clock, and the request is dropped
 * once AD_INT_BIRAK_MS has passed. Demand that returns earlier resets the clock.
 */
function letRequestGo(): void {
  ADINT.birakT ||= monoNow();
  if (monoNow() - ADINT.birakT < AD_INT_BIRAK_MS) return;
  ADINT.birakT = 0;
  ADINT.acik = false;
  // The request is marked closed in either case, but is withdrawn only if neither SP_AD nor GHAD
  // still counts on it.
  if (!SP_AD.bekle && GHAD.m < 1) withdrawRequest('interstitial');
}

export function adIntDemandTick(): void {
  if (adFree()) {
    if (ADINT.acik) withdrawRequest('interstitial');
    ADINT.acik = false;
  } else if (adIntIstek()) {
    ADINT.birakT = 0;
    // A new request waits until nobody is driving; one already open is left alone.
    if (ADINT.acik || !adSurmuyor()) return;
    adPrepareInterstitial();
    ADINT.acik = true;
  } else if (ADINT.acik) letRequestGo();
}

/**
 * Call it once: the timers are never cleared, so a second call would double the ticks.
 */
export function startAdDemand(): void {
  setInterval(() => guard(adRewDemandTick), TICK_MS.rewarded);
  setInterval(() => guard(adIntDemandTick), TICK_MS.interstitial);
}

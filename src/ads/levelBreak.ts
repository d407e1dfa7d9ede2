/** The ad before the next level, which starts only when the player is back and the game runs smoothly again. */

import { AD_RET, ADPREP } from '../account/ads';
import { career } from '../drive/level';
import { gpuHealFlush } from '../graphics/gpuGuard';
import { gpuYazilimKanit } from '../graphics/gpuProbe';
import { gfxSuggest } from '../graphics/ladder';
import { dropToLowTier } from '../graphics/settings';
import { resize } from '../shell/resize';
import { shell } from '../shell/state';
import {
  adRetCancel,
  adRetClearTimers,
  adRetFps,
  adRetLog,
  adRetOnHidden,
  adRetRun,
  adRetSample,
  adRetTimer,
} from './adReturn';
import { adEv, adFree, adHazir, adPrepKova, adsNative, pageHidden, tellAds } from './bridge';
import { adIntTuket, SP_AD } from './cadence';
import { adParmakBekle } from './fingers';
import { adInterstitial, adIntOlc } from './interstitial';

/** Waits in ms: for an ad that tells nothing to appear, for anything at all, and before each measurement. */
const WAIT = { unseen: 1500, longest: 60_000, first: 1000, second: 300 };
/** The share of the earlier frame rate that counts as normal. */
const RECOVERED = 0.7;

const isRunning = (seq: number): boolean => AD_RET.on && AD_RET.seq === seq;
const recovered = (fps: number): boolean => AD_RET.ref <= 1 || fps >= RECOVERED * AD_RET.ref;
const goOnAtTheLatest = (seq: number): void => adRetTimer(() => adRetRun(seq), WAIT.longest, seq);

function showReporting(seq: number): void {
  ADPREP.intK = adPrepKova(ADPREP.intT);
  ADPREP.intT = 0;
  const show = (): void => {
    if (!isRunning(seq)) return;
    adEv('ad_try_int');
    if (!tellAds('showInterstitialV2', String(seq))) takeAdEvent(seq, 'failed');
  };
  adParmakBekle(show, () => takeAdEvent(seq, 'failed', true));
  adIntOlc('sp');
}

/** Shows ("göster") an interstitial if one is due, and then goes on. */
export function spAdGosterThen(then: () => void): void {
  if (!SP_AD.bekle) {
    then();
    return;
  }
  adRetCancel();
  const { seq } = AD_RET;
  const context = { screen: shell.SCREEN, level: career.LEVEL, key: JSON.stringify(career.LEVEL) };
  const native = adsNative() && adHazir('showInterstitialV2') && !adFree();
  Object.assign(AD_RET, { on: true, fn: then, ref: adRetFps(), shown: false, closed: false, context, native });
  SP_AD.bekle = false;
  adIntTuket();
  // The timers come first: an ad that appears at once must find them, to stop them.
  goOnAtTheLatest(seq);
  if (native) showReporting(seq);
  else {
    adRetTimer(() => adRetRun(seq), WAIT.unseen, seq);
    adInterstitial();
  }
}

function reportEvent(event: unknown, fingersStayed: boolean): void {
  if (fingersStayed) adEv('ad_no_int_pmk');
  else if (event === 'shown') adEv('ad_ok_int');
  else if (event === 'failed') adEv('ad_no_int_fail');
  else if (event === 'noad') {
    adEv('ad_no_int_nrdy');
    adEv(`ad_ni_${ADPREP.intK}`);
  }
}

/** What the network tells of the interstitial with that number. */
export function takeAdEvent(number: unknown, event: unknown, fingersStayed = false): void {
  const seq = Number(number);
  if (!isRunning(seq)) return;
  reportEvent(event, fingersStayed);
  if (event === 'shown') adRetOnHidden();
  if (event !== 'closed' && event !== 'failed' && event !== 'noad') return;
  AD_RET.closed = true;
  if (pageHidden()) return;
  AD_RET.hid = false;
  if (event === 'closed') adRetOnVisible();
  else adRetRun(seq);
}

function goOn(seq: number, step: number, fps1: number, fps2?: number): void {
  adRetLog({ ref: Math.round(AD_RET.ref), fps1: Math.round(fps1), fps2: fps2 && Math.round(fps2), step });
  adRetRun(seq);
}

function lightenGraphics(): void {
  if (!gpuYazilimKanit()) {
    gfxSuggest();
    return;
  }
  if (shell.GQUAL !== 'lo') dropToLowTier();
  if (shell.DPR_LIM <= 1) return;
  shell.DPR_LIM = 1;
  resize();
}

function adRetEvaluate2(seq: number, fps1: number, fps2: number): void {
  if (!recovered(fps2)) lightenGraphics();
  goOn(seq, recovered(fps2) ? 1 : 2, fps1, fps2);
}

function adRetEvaluate(seq: number, fps1: number): void {
  if (recovered(fps1)) {
    goOn(seq, 0, fps1);
    return;
  }
  gpuHealFlush();
  adRetTimer(() => adRetSample(seq, (fps2) => adRetEvaluate2(seq, fps1, fps2)), WAIT.second, seq);
}

/** The game is visible again, but the network has not said that its ad is closed. */
function awaitClosing(seq: number): void {
  if (AD_RET.visibleWait) return;
  AD_RET.hid = false;
  AD_RET.visibleWait = true;
  const giveUp = (): void => {
    AD_RET.closed = true;
    adRetRun(seq);
  };
  adRetTimer(giveUp, WAIT.longest, seq);
}

/** The game is visible again, perhaps after an ad. */
export function adRetOnVisible(): void {
  const { seq } = AD_RET;
  if (!AD_RET.on || pageHidden() || AD_RET.measuring) return;
  if (AD_RET.native && AD_RET.shown && !AD_RET.closed) {
    awaitClosing(seq);
    return;
  }
  adRetClearTimers();
  AD_RET.hid = false;
  AD_RET.measuring = true;
  goOnAtTheLatest(seq);
  adRetTimer(() => adRetSample(seq, (fps) => adRetEvaluate(seq, fps)), WAIT.first, seq);
}

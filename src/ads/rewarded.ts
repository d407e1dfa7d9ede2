/** Ads that the player asks for. The reward is paid in the answer, and nowhere else. */

import { ADBEK, ADPREP, ADREW, ADS, ADS_OFF, type AdAnswer, adCdBaslat, adCdKalan, adInFlight } from '../account/ads';
import { monoNow } from '../core/clock';
import { attempt, guard } from '../core/guard';
import { textOf, wholeFrom } from '../core/json';
import { clamp } from '../core/math';
import { showOverCard } from '../drive/cardMessage';
import { career } from '../drive/level';
import { bridges } from '../host/bridges';
import { _L } from '../i18n/text';
import { INK } from '../shell/palette';
import { shell } from '../shell/state';
import { TOAST } from '../shell/toast';
import { withdrawMsg } from '../vehicle/message';
import {
  adEv,
  adHazir,
  adLog,
  adPrepareRewarded,
  adPrepKova,
  adsNative,
  adsSay,
  pageHidden,
  tellAds,
  withdrawRequest,
} from './bridge';
import { AD_TAVAN_REW, adParmakBekle } from './fingers';

/** The longest wait ("bekle") for an ad that is still loading, ms. */
const AD_BEKLE_MS = 6000;
const LOOK_EVERY = 300;
/** Between two tries to show an ad that is not loaded. */
const FORCED_APART_MS = 30_000;
/** From this version on the bridge knows ads that are confirmed to our server. */
const SSV_PROTOCOL = 3;

function hold(tag: string, answer: AdAnswer | null): void {
  Object.assign(ADS, { busy: true, tag, cb: answer, t0: monoNow() });
}

function release(): void {
  Object.assign(ADS, { busy: false, tag: '', cb: null });
}

function noAd(tag: string, answer: AdAnswer, reported: string): void {
  adEv('ad_no_rew_nrdy');
  adLog(tag, false, reported);
  guard(answer, false, 'noad');
}

function fail(answer: AdAnswer, error: 'err' | 'parmak'): void {
  release();
  adEv(`ad_no_rew_${shortCode(error)}`);
  guard(answer, false, error, '');
}

/** Takes the one place for an ad, and calls `show` once the fingers are up. */
function showWhenUntouched(tag: string, answer: AdAnswer, show: () => void, ceiling = AD_TAVAN_REW): void {
  hold(tag, answer);
  const giveUp = (): void => {
    if (ADS.cb !== answer) return;
    stopListening();
    fail(answer, 'parmak');
  };
  adParmakBekle(show, giveUp, ceiling);
}

/** `stillWanted` is asked at the last moment. */
function adShowNative(tag: string, answer: AdAnswer, ceiling?: number, stillWanted = (): boolean => true): void {
  if (adInFlight()) return;
  ADPREP.rewT = 0;
  const show = (): void => {
    if (!stillWanted()) {
      release();
      adEv('ad_bek_gec');
      noAd(tag, answer, 'noad_ip');
    } else if (!tellAds('showRewarded', tag)) fail(answer, 'err');
  };
  showWhenUntouched(tag, answer, show, ceiling);
}

function noteHiding(): void {
  if (pageHidden()) ADBEK.gizlendi = true;
}

const stopListening = (): void => globalThis.document?.removeEventListener('visibilitychange', noteHiding);

const playerStayed = (): boolean =>
  !ADBEK.gizlendi && !pageHidden() && shell.SCREEN === ADBEK.ekran && career.LEVEL === ADBEK.lvl;

/** Ends ("bitir") the wait: the ad is there, the player has left ("ip"), or the time is out. */
function adBekBitir(tag: string, answer: AdAnswer, result: 'ok' | 'ip' | 'to'): void {
  ADBEK.on = false;
  release();
  adEv(`ad_bek_${result}`);
  withdrawMsg(_L('Yükleniyor…'));
  if (TOAST.note === _L('Yükleniyor…')) TOAST.ttl = 0;
  if (result === 'ok') {
    adShowNative(tag, answer, clamp(AD_TAVAN_REW - (monoNow() - ADBEK.t0), 1000, 2000), () => {
      stopListening();
      return playerStayed();
    });
    return;
  }
  stopListening();
  if (!ADREW.open) withdrawRequest('rewarded');
  noAd(tag, answer, result === 'ip' ? 'noad_ip' : 'noad_bek');
}

function adRewBekle(tag: string, answer: AdAnswer): void {
  adPrepareRewarded();
  Object.assign(ADBEK, { on: true, tag, t0: monoNow(), ekran: shell.SCREEN, lvl: career.LEVEL, gizlendi: false });
  globalThis.document?.addEventListener('visibilitychange', noteHiding);
  // Without a tag, so that a late answer to an earlier ad cannot end the wait.
  hold('', null);
  showOverCard(_L('Yükleniyor…'), INK.grey, AD_BEKLE_MS / 1000);
  if (TOAST.note === _L('Yükleniyor…')) TOAST.ttl = AD_BEKLE_MS / 1000;
  const look = (): void => {
    if (!playerStayed()) adBekBitir(tag, answer, 'ip');
    else if (monoNow() - ADBEK.t0 >= AD_BEKLE_MS) adBekBitir(tag, answer, 'to');
    else if (adsSay('rewardedReady')) adBekBitir(tag, answer, 'ok');
    else setTimeout(look, LOOK_EVERY);
  };
  setTimeout(look, LOOK_EVERY);
}

/** A repair is tried whatever has failed before: without it the player may be unable to drive. */
function showUnloaded(tag: string, answer: AdAnswer): void {
  const isRepair = tag === 'fix';
  if (!isRepair && monoNow() < ADREW.sogUntil) {
    adEv('ad_nr_sog');
    noAd(tag, answer, 'noad_cd');
    return;
  }
  adEv(`ad_nr_${adPrepKova(ADPREP.rewT)}`);
  if (!adInFlight() && adHazir('prepareRewarded')) {
    adRewBekle(tag, answer);
    return;
  }
  adPrepareRewarded();
  if (!isRepair && monoNow() - ADS.zorlaT < FORCED_APART_MS) noAd(tag, answer, 'noad_js');
  else {
    if (!isRepair) ADS.zorlaT = monoNow();
    adShowNative(tag, answer);
  }
}

function askNetwork(tag: string, answer: AdAnswer): void {
  adEv('ad_try_rew');
  if (!adsNative()) {
    adEv('ad_no_rew_nrdy');
    adEv('ad_nr_sdk');
    adPrepareRewarded();
    answer(false, 'noad');
  } else if (adHazir('rewardedReady') && !adsSay('rewardedReady')) showUnloaded(tag, answer);
  else adShowNative(tag, answer);
}

/** Shows a rewarded ad and answers once. While another is awaited or on show, there is no answer at all. */
export function adShow(tag: string, answer: AdAnswer): void {
  if (ADS_OFF) answer(true, 'test');
  else if (adCdKalan(tag) > 0) answer(false, 'cd');
  else if (!ADBEK.on) askNetwork(tag, answer);
}

/** Shows an ad whose network tells our server that the account `uid` has watched it for `custom`. */
export function adShowSsv(tag: string, uid: string, custom: string, answer: AdAnswer): void {
  const protocol = wholeFrom(attempt(() => bridges.ZQADS?.protocolVersion?.(), 0));
  const show = (): void => {
    if (!tellAds('showRewardedSsv', tag, uid, custom)) fail(answer, 'err');
  };
  if (ADS_OFF || protocol < SSV_PROTOCOL || !adHazir('showRewardedSsv')) answer(false, 'yok', '');
  else if (adInFlight()) answer(false, 'busy', '');
  else if (adsSay('rewardedSsvReady')) showWhenUntouched(tag, answer, show);
  else {
    release();
    tellAds('prepareRewardedSsv', uid, custom);
    answer(false, 'noad', '');
  }
}

function shortCode(error: string): string {
  if (error.startsWith('noad')) return 'nrdy';
  if (error === 'parmak') return 'pmk';
  return ['skip', 'show', 'busy', 'err'].find((code) => error.startsWith(code)) ?? 'other';
}

/** The network's answer. One that is late or comes twice finds no ad of its tag, and pays nothing. */
export function takeAdResult(tag: unknown, ok: unknown, error?: unknown, network?: unknown): void {
  const { cb: answer, tag: shown } = ADS;
  if (!ADS.busy || !answer || tag !== shown) return;
  const [watched, reason] = [Boolean(ok), textOf(error)];
  release();
  ADREW.open = false;
  if (watched) {
    ADREW.acT = ADREW.basarisiz = ADREW.sogUntil = 0;
    adCdBaslat(shown);
  }
  tellAds('cancelPrepare', 'rewarded');
  adEv(watched ? 'ad_ok_rew' : `ad_no_rew_${shortCode(reason)}`);
  adLog(shown, watched, reason);
  guard(answer, watched, reason || undefined, textOf(network));
}

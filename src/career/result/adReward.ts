/** Watching an ad multiplies a level's reward: five times at first, less as the day's count grows. */

import { adFailMsg } from '../../account/ads';
import { cloudPush } from '../../account/hooks';
import { gunSunucu, gunYeni, oyunSimdi } from '../../account/serverDay';
import { adShow } from '../../ads/rewarded';
import { upgradeBlip } from '../../audio/sfx/chimes';
import { monoNow, wallNow } from '../../core/clock';
import { finite, parseRecord } from '../../core/json';
import { clamp } from '../../core/math';
import { showOverCard } from '../../drive/cardMessage';
import { career, curChapterKey, curLevel, holdRun, LS } from '../../drive/level';
import { TONE } from '../../drive/tone';
import type { RunState } from '../../drive/types/run';
import { saveShop } from '../../garage/saves';
import { earnCoins } from '../../garage/wallet';
import { fmtMoney } from '../../i18n/figures';
import { _L, _T } from '../../i18n/text';
import type { ChapterKey } from '../../rules/rewards';
import { lsGet, lsSet } from '../../shell/storage';
import { chaseTableMissing, claimWaitsForServer, kc30RxKapi, raiseClaim } from '../progress/replays';

/** The multiplier of a replay, which the server pays. */
export const SP_AD_MUL = 5;
/** The day's watches up to the first count pay 5×, up to the second 3×, later ones 2×; `X5_TOP` caps them unless 0. */
const X5_N5 = 5;
const X5_N3 = 10;
const X5_TOP: number = 0;
/** From one 2× to the next, ms. */
const X5_CD = 180_000;
const X5_MUL = [0, 5, 3, 2];
const UNLIMITED = 1_000_000;

/** The server day's watches by multiplier, and the game-clock time of the last (son) one. */
export const X3D = { day: '', used: 0, n5: 0, n3: 0, n2: 0, son: 0 };
/** `monoNow` of the last 2×: setting the device's clock cannot shorten the wait. */
let X5_MONO = 0;

const store = () => lsSet('zq_x3', JSON.stringify(X3D));
const watched = () => X3D.n5 + X3D.n3 + X3D.n2;

export function loadAdRewards(): void {
  const { day, used, n5, n3, n2, son } = parseRecord(lsGet('zq_x3'));
  const count = (value: unknown) => Math.max(0, Math.trunc(finite(value)));
  const beforeTiers = n5 === undefined && n3 === undefined;
  Object.assign(X3D, {
    day: typeof day === 'string' ? day : '',
    n5: count(beforeTiers ? used : n5),
    n3: count(n3),
    n2: count(n2),
    son: finite(son),
  });
  X3D.used = watched();
  X5_MONO = 0;
}

/** Rolls the counts over to a new server day (gün), and returns the day. */
export function x5Gun(): string {
  const today = gunSunucu();
  const change = gunYeni(X3D, today);
  if (change === 1) X3D.used = X3D.n5 = X3D.n3 = X3D.n2 = X3D.son = X5_MONO = 0;
  if (change) store();
  return today;
}

/** Today's state (durum): tier `kd`, its multiplier, watches left, the wait in ms, and whether a watch pays now. */
export function x5Durum() {
  x5Gun();
  const now = oyunSimdi();
  if (X3D.son > now) {
    X3D.son = now;
    store();
  }
  const total = watched();
  const kalan = X5_TOP ? Math.max(0, X5_TOP - total) : UNLIMITED;
  const kd = kalan === 0 ? 0 : total < X5_N5 ? 1 : total < X5_N3 ? 2 : 3;
  const byGameClock = X3D.son ? X3D.son + X5_CD - now : 0;
  const byLaunchClock = X5_MONO ? X5_MONO + X5_CD - monoNow() : 0;
  const bekleMs = kd === 3 && X3D.n2 > 0 ? clamp(Math.max(byGameClock, byLaunchClock), 0, X5_CD) : 0;
  return { kd, m: X5_MUL[kd], kalan, bekleMs, hazir: kd > 0 && bekleMs <= 0 };
}

/** Counts (say) a paid watch of a tier. */
export function x5Say(tier: number): void {
  x5Gun();
  X3D[tier === 3 ? 'n2' : tier === 2 ? 'n3' : 'n5']++;
  if (tier === 3) X5_MONO = monoNow() || 1;
  X3D.used = watched();
  X3D.son = oyunSimdi();
  store();
}

/** Watches that may still multiply a run's reward: a replay only has the day's first five. */
export function x3Left(run: RunState = LS): number {
  x5Gun();
  return career.LEVEL && !run.replay && !run.daily ? x5Durum().kalan : Math.max(0, X5_N5 - watched());
}

/** The counts for the cloud save. */
export const x5sKayit = () => ({
  g: X3D.day,
  n5: X3D.n5,
  n3: X3D.n3,
  n2: X3D.n2,
  son: Math.round(X3D.son),
  ct: wallNow(),
});

/** The countdown (sayaç) of a wait. */
export function x5Sayac(ms: number): string {
  const seconds = Math.ceil(ms / 1000);
  return `⏳ ${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
}

const TEXTS = {
  2: { offer: _T('▶ KAZANCI 2× YAP'), taken: _T('✓ 2× ALINDI'), toast: _T('Reklam izlendi — kazanç 2× oldu! +🪙') },
  3: { offer: _T('▶ KAZANCI 3× YAP'), taken: _T('✓ 3× ALINDI'), toast: _T('Reklam izlendi — kazanç 3× oldu! +🪙') },
  5: { offer: _T('▶ KAZANCI 5× YAP'), taken: _T('✓ 5× ALINDI'), toast: _T('Reklam izlendi — kazanç 5× oldu! +🪙') },
};
const textsFor = (multiplier: number) => TEXTS[multiplier === 2 || multiplier === 3 ? multiplier : 5];

/** The button's (düğme) label before and after the watch, and the message. */
export const x5DugmeEt = (multiplier: number): string => _L(textsFor(multiplier).offer);
/** The label of the result card's ad button once its reward is taken ("alındı"). */
export const x5AlindiEt = (multiplier: number): string => _L(textsFor(multiplier).taken);
export const x5Toast = (multiplier: number): string => _L(textsFor(multiplier).toast);

function refuse(text: string, colour: string, seconds: number): true {
  showOverCard(text, colour, seconds);
  return true;
}

/** Says why this run's reward cannot be multiplied at all, if that is so. */
function refusedForRun(key: ChapterKey, idx: number): boolean {
  if (kc30RxKapi(key, idx) || (LS.replay && chaseTableMissing(key)))
    return refuse(_L('Bu seride 5× ödül yakında'), TONE.warn, 2.4);
  if (claimWaitsForServer()) return refuse(_L('Ödül, sunucuya bağlanınca ödenir'), TONE.muted, 2);
  if (LS.replayPending) return refuse(_L('Yükleniyor…'), TONE.muted, 2);
  if (LS.replayLimit) return refuse(_L('Günlük 3 tekrar ödülü kullanıldı.'), TONE.warn, 2.2);
  return LS.daily && refuse(_L('Günlük görev ödülü 5× yapılamaz.'), TONE.warn, 2.2);
}

/** Says why no watch pays at this moment, if that is so. */
function refusedForNow(run: RunState): boolean {
  const { kd, bekleMs } = x5Durum();
  if (run.replay ? x3Left(run) === 0 : kd === 0) {
    return refuse(_L('Bugünlük reklam ödülü doldu — yarın yenilenir.'), TONE.warn, run.replay ? 2.2 : 2.4);
  }
  return !run.replay && bekleMs > 0 && refuse(x5Sayac(bekleMs), TONE.muted, 2.2);
}

/** The tier is decided again here: the day may have turned during the ad. */
function multiply(run: RunState, base: number): void {
  if (run.x3 || refusedForNow(run)) return;
  const tier = run.replay ? 1 : x5Durum().kd;
  x5Say(tier);
  run.x3 = 1;
  run.x3m = run.replay ? SP_AD_MUL : X5_MUL[tier];
  if (!run.replay) earnCoins(base * (run.x3m - 1));
  else if (run.replayClaim) {
    raiseClaim(run.replayClaim, SP_AD_MUL);
    cloudPush();
  }
  saveShop();
  upgradeBlip();
  showOverCard(`${x5Toast(run.x3m)} ${fmtMoney(base * (run.x3m - 1))}`, TONE.success, 2.4);
}

/** The reward-ad button of a won level's card. */
export function lvlWatchX3(): void {
  const key = curChapterKey();
  if (!key || !career.LEVEL || LS.x3 || refusedForRun(key, career.LEVEL.idx) || refusedForNow(LS)) return;
  const base = LS.replay ? (LS.pay ?? curLevel().r) : LS.adBase;
  const run = holdRun();
  adShow('x3', (finished, error) => {
    if (finished) multiply(run.state, base);
    else showOverCard(adFailMsg(error), TONE.warn, 2.2);
  });
}

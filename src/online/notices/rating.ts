/** After an hour of play the menu asks, once, for a rating in the store. */

import { ADS } from '../../account/ads';
import { rateYasakIsaretle } from '../../account/hooks';
import { hasAccount } from '../../account/server';
import { CLOUD, GEMS, STAT } from '../../account/state';
import { upgradeBlip } from '../../audio/sfx/chimes';
import { wallNow } from '../../core/clock';
import { inRect, type Point } from '../../core/geometry';
import { attempt } from '../../core/guard';
import { fieldsOf } from '../../core/json';
import { saveShop } from '../../garage/saves';
import { earnCoins } from '../../garage/wallet';
import { bridges } from '../../host/bridges';
import { fmtMoney } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { boldFont, font } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { taking, type Window } from '../../shell/screen';
import { getS, lsGet, lsSet, putS } from '../../shell/storage';
import { showToast } from '../../shell/toast';
import { ygLikeBtn } from '../../shell/widgets/buttons';
import { S } from '../../vehicle/state';
import { RATE, SWAPN } from '../state';
import { callStore, hasStore } from '../updates/store';
import { BODY_INK, buttonPair, dismissButton, drawNoticeBox, FOOTNOTE_INK, fixedBox, noticeLine } from './style';
import { menuIsBusy, somebodySpeaks } from './turns';

/** Seconds of play before it asks. */
const RATE_SAAT = 3600;
/** Coins for a rating ("ödül": reward); 0 switches that off. */
const RATE_ODUL: number = 0;
/** A player who has just been refused an ad is in no mood to be asked. */
const QUIET_AFTER_NO_AD_MS = 600_000;
const GEM_ANSWER_SECONDS = 15;

/** The accounts on this device that may not buy ("yasak": ban), and so are not asked. */
const RATEY = { liste: [] as string[] };

export function loadRating(): void {
  RATE.durum = lsGet('zq_rate') ?? '';
  RATEY.liste = (lsGet('zq_billyasak') ?? '').split(',').filter(Boolean);
}

const rateYasakIcinde = (uid: string): boolean => RATEY.liste.includes(uid);
const rateYasak = (): boolean => RATEY.liste.length > 0 && (!CLOUD.uid || rateYasakIcinde(CLOUD.uid));

rateYasakIsaretle.define((uid) => {
  if (!uid) return;
  RATE.on = false;
  if (rateYasakIcinde(uid)) return;
  RATEY.liste.push(uid);
  lsSet('zq_billyasak', RATEY.liste.join(','));
});

/** Waits ("bekle") for the first answer about gems, which would tell of a ban. */
function rateBekle(): boolean {
  const waited = S.time - GEMS.t;
  return hasAccount() && !GEMS.cevap && waited >= 0 && waited < GEM_ANSWER_SECONDS;
}

/** Whether there is anywhere to rate the game. A browser has no store. */
export const canRate = (): boolean => hasStore() || Boolean(bridges.ZQRATE?.ask);

/** Whether the settings ("ayar") still offer it. */
export const rateAyardaGorunur = (): boolean => RATE.durum !== '1' && !rateYasak();

/** Whether the player qualifies ("uygun") for being asked. */
const rateUygun = (): boolean => STAT.play >= RATE_SAAT && rateAyardaGorunur() && canRate();

function rateSet(answer: '1' | 'skip'): void {
  RATE.durum = answer;
  RATE.on = false;
  lsSet('zq_rate', answer);
}

/** The reward's trace ("iz"): none, sound, or damaged. */
function rateOdulIz(): 0 | 1 | 2 {
  if (lsGet('zq_rateo2') === null) return 0;
  return fieldsOf(getS('zq_rateo')).v === 1 ? 1 : 2;
}

/** Pays the reward, but only once its trace can be read back; gives the coins paid. */
function rateOdulVer(): number {
  if (RATE_ODUL <= 0 || !CLOUD.uid || RATE.durum === '1' || lsGet('zq_rateodul') === '1' || rateOdulIz()) return 0;
  putS('zq_rateo', { v: 1, u: CLOUD.uid, t: wallNow() });
  lsSet('zq_rateodul', '1');
  if (rateOdulIz() !== 1) return 0;
  earnCoins(RATE_ODUL);
  saveShop();
  return RATE_ODUL;
}

function rateOdulBildir(coins: number): void {
  if (coins) showToast(`🪙 +${fmtMoney(coins)}`, INK.gold);
}

function askForReview(): boolean {
  return attempt(() => {
    bridges.ZQRATE?.ask?.();
    return Boolean(bridges.ZQRATE?.ask);
  }, false);
}

/** Goes ("git") to the store's page, or to the platform's own dialog. What comes of it is never told. */
export function rateGit(): void {
  if (rateYasak() || rateBekle()) return;
  if (callStore() || askForReview()) rateOdulBildir(rateOdulVer());
  rateSet('1');
}

function rateCheck(): void {
  if (RATE.on || RATE.durum === 'skip' || !rateUygun() || rateBekle()) return;
  if (wallNow() - ADS.AD_NOAD_T < QUIET_AFTER_NO_AD_MS) return;
  RATE.on = !menuIsBusy() && !somebodySpeaks() && !SWAPN.on;
}

export function rateRects() {
  const box = fixedBox(RATE_ODUL > 0 ? 248 : 224);
  const [atla, git] = buttonPair(box);
  return { box, atla, git };
}

function drawRate(): void {
  const { box, atla, git } = rateRects();
  drawNoticeBox(box, INK.gold);
  noticeLine(box, 32, _L('⭐ BİZİ DEĞERLENDİRİR MİSİN?'), boldFont(16), INK.gold);
  noticeLine(box, 66, '★ ★ ★ ★ ★', boldFont(22), INK.gold);
  noticeLine(box, 100, _L('Bir saati geçti — umarız keyif alıyorsundur.'), font(12.5), BODY_INK);
  noticeLine(box, 122, _L('Kısa bir değerlendirme oyunu daha çok kişiye ulaştırır.'), font(12.5), BODY_INK);
  if (RATE_ODUL > 0) {
    const offer = _L('Değerlendirme yap, 🪙 ') + fmtMoney(RATE_ODUL) + _L(' altın kazan');
    noticeLine(box, 148, offer, boldFont(13), INK.gold);
  }
  noticeLine(box, RATE_ODUL > 0 ? 170 : 146, _L('Bu pencere bir daha kendiliğinden çıkmaz.'), font(10.5), FOOTNOTE_INK);
  dismissButton(atla, _L('ATLA'));
  ygLikeBtn(git, _L('⭐ DEĞERLENDİR'), INK.gold, '#2a2413');
}

function rateTap(g: Point): void {
  if (inRect(g, rateRects().git)) {
    upgradeBlip();
    rateGit();
  } else rateSet('skip');
}

export const ratingWindow: Window = {
  over: ['menu'],
  open: () => RATE.on,
  step: rateCheck,
  draw: drawRate,
  tap: taking(rateTap),
};

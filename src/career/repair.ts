/** Repairing the engine without coins: by watching an ad, or with gems through the server. */

import { adCdBaslat, adFailMsg, adInFlight } from '../account/ads';
import { type GemReply, gemSet, gemUcusta, spendGems } from '../account/gems';
import { cloudPush, cloudRegister } from '../account/hooks';
import { gunSunucu, gunYeni } from '../account/serverDay';
import { CLOUD, GEMS } from '../account/state';
import { markUnsaved } from '../account/unsaved';
import { adShow } from '../ads/rewarded';
import { upgradeBlip } from '../audio/sfx/chimes';
import { wallNow } from '../core/clock';
import { finite, isRecord, own, parseRecord, textOf } from '../core/json';
import { TONE } from '../drive/tone';
import { fixHasar, onLoan, saveDmg } from '../garage/damageStore';
import { garageFx, gemUcustaUyar } from '../garage/feedback';
import { fixCost, fixGemNeed, fixGemRid, fixTier } from '../garage/repairPrice';
import { saveShop } from '../garage/saves';
import { DMGS, FIX_AD_DAILY, FIXAD, garage } from '../garage/state';
import { cutBackTo } from '../garage/wallet';
import { fmtMoney } from '../i18n/figures';
import { _L } from '../i18n/text';
import { engineRuined } from '../physics/ignition';
import { navPush } from '../shell/navigation';
import { lsGet, lsSet, putS, storeTogether } from '../shell/storage';
import { showMsg } from '../vehicle/message';
import { S, vehicle } from '../vehicle/state';

/** A gem repair that has been sent and not answered for certain: request id, repair tier, account, time. */
interface RepairMark {
  rid: string;
  tier: string;
  u: string;
  t: number;
}

const REQUEST_ID = /^[0-9a-f]{32}$/;
/** The server no longer accepts the request id. */
const STALE_REQUEST = 409;

const storeAdCount = () => lsSet('zq_fixad', JSON.stringify(FIXAD));

/** Repairs by ad left on this server day. */
export function fixAdLeft(): number {
  const change = gunYeni(FIXAD, gunSunucu());
  if (change === 1) FIXAD.used = 0;
  if (change) storeAdCount();
  return Math.max(0, FIX_AD_DAILY - FIXAD.used);
}

function repairForFree(thanks: string): void {
  if (!fixHasar()) return;
  fixAdLeft();
  FIXAD.used++;
  storeAdCount();
  fixApply();
  adCdBaslat('fix', true);
  showMsg(thanks, TONE.go, 2.6);
}

/** A ruined engine starts no drive, so no coin could ever be earned for its repair. */
const stranded = () => engineRuined() && garage.MONEY < fixCost();

function adEnded(finished: boolean, error?: string): void {
  if (finished) repairForFree(_L('🔧 Motor onarıldı — reklam için teşekkürler!'));
  else if (error === 'noad' && stranded()) repairForFree(_L('🔧 Motor onarıldı!'));
  else showMsg(adFailMsg(error), TONE.warn, 2.5);
}

/** Offers an ad for the engine's repair. */
export function fixWatchAd(): void {
  if (!fixHasar()) return;
  if (gemUcusta()) gemUcustaUyar();
  else if (adInFlight()) return;
  else if (fixAdLeft() === 0) showMsg(_L('Bugünlük reklamla tamir hakkın doldu — yarın yenilenir.'), TONE.warn, 2.5);
  else adShow('fix', adEnded);
}

/** A car's pending mark (işaret), if it is this account's. With `next` it is stored first, or with null deleted. */
export function fixGemIsaret(carKey: string, next?: RepairMark | null): RepairMark | null {
  const marks = parseRecord(lsGet('zq_gemfix'));
  if (next !== undefined) {
    lsSet('zq_gemfix', JSON.stringify({ ...marks, [carKey]: next ?? undefined }));
    return next;
  }
  const mark = own(marks, carKey);
  if (!isRecord(mark) || typeof mark.rid !== 'string' || !REQUEST_ID.test(mark.rid) || mark.u !== CLOUD.uid)
    return null;
  return { rid: mark.rid, tier: textOf(mark.tier), u: CLOUD.uid, t: finite(mark.t) };
}

function offerGems(need: number): void {
  GEMS.err = `${_L('GEM ile tamir')} · 💎 ${fmtMoney(need)} / ${fmtMoney(GEMS.bal)}`;
  navPush('gemshop');
}

const complain = (text: string) => garageFx(0, text, TONE.danger);

function repairPaidCar(carKey: string): void {
  const coins = garage.MONEY;
  // A lent car may be of the same model: the player's own then waits in the store.
  if (carKey === vehicle.CAR && !onLoan()) fixApply();
  else {
    delete DMGS[carKey];
    putS('zq_dmgs', DMGS);
  }
  cutBackTo(coins);
  saveShop();
  markUnsaved();
  cloudPush();
}

function takeAnswer(carKey: string, need: number, status: number, answer: GemReply): void {
  const paid = answer.ok === true;
  const tooFew = !paid && answer.error === 'gems';
  if ((paid || tooFew) && typeof answer.gems === 'number') gemSet(answer.gems);
  if (paid || tooFew || status === STALE_REQUEST) fixGemIsaret(carKey, null);
  if (paid) {
    repairPaidCar(carKey);
    showMsg(_L('🔧 Motor onarıldı!') + (answer.already ? '' : ` · 💎 ${finite(answer.gemsUsed, need)}`), TONE.go, 2.6);
  } else if (tooFew) offerGems(finite(answer.need, need));
  else if (answer.error === 'kind' || answer.error === 'skin') complain(_L('GEM SİSTEMİ SUNUCUDA HAZIR DEĞİL'));
  else complain(_L('Tamir tamamlanamadı — hasar duruyor, tekrar dene.'));
}

/** An unanswered request is repeated under its old id, so that the gems are never taken twice. */
export async function fixWithGem(): Promise<void> {
  if (!fixHasar()) return;
  if (GEMS.busy) return gemUcustaUyar();
  const carKey = vehicle.CAR;
  const tier = fixTier();
  const need = fixGemNeed();
  const mark = fixGemIsaret(carKey);
  const unanswered = mark?.tier === tier ? mark.rid : null;
  // The earlier attempt may have been charged already, so a repeat needs no balance.
  if (!unanswered && GEMS.bal < need) return offerGems(need);
  if (!CLOUD.uid || !CLOUD.token) {
    complain(_L('SUNUCUYA BAĞLANILAMADI'));
    cloudRegister();
    return;
  }
  const rid = unanswered ?? fixGemRid();
  fixGemIsaret(carKey, { rid, tier, u: CLOUD.uid, t: wallNow() });
  GEMS.ucus = wallNow();
  await spendGems({ kind: 'fix', tier, car: carKey, rid, need }, (answer, status) => {
    if (answer) storeTogether(() => takeAnswer(carKey, need, status, answer));
    else complain(_L('BAĞLANTI HATASI'));
  });
}

/** Repairs the current car; the caller has taken the payment. */
export function fixApply(): void {
  S.dmg = S.dmgSavedAt = 0;
  S.pistonBroken = S.blockCracked = S.dmgWarned = false;
  saveShop();
  saveDmg();
  upgradeBlip();
}

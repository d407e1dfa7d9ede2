/** Deleting ("sil") the account: a typed word, a long hold, and then nothing is left here or on the server. */

import { askServer, mpFetchJson } from '../../account/server';
import { account, CLOUD } from '../../account/state';
import { monoNow } from '../../core/clock';
import { _L, _T } from '../../i18n/text';
import { lockProfile } from '../../online/cloud/flight';
import { svUid } from '../../online/presence/statusServer';
import { SV_BASE } from '../../shell/build';
import { pointerMap } from '../../shell/state';
import { wipeStorage } from '../../shell/storage';
import { askText, txtCancel } from '../../shell/widgets/textEntry';
import { ACC } from '../state';

/** How long the button that deletes the account must be held. */
export const ACC_HOLD_MS = 5000;
/** The word ("kelime") to type. */
const ACC_SIL_KELIME = 'DELETE';
const LONGEST_WORD = 12;
/** A hold that no frame has seen for so long is over: the app was hidden. */
const UNSEEN_MS = 700;

const FAILURES = {
  refused: _T('Silme başarısız — tekrar dene.'),
  silent: _T('Silme başarısız — internet?'),
  noAccount: _T('Sunucuya bağlanılamadı.'),
};

/** Whether the word that confirms a deletion is typed. */
export const accSilOk = (): boolean => ACC.silTxt.trim() === ACC_SIL_KELIME;

/** Whether the error on show is one for the support ("destek"). */
export const accSilDestekMi = (): boolean =>
  !ACC.delBusy && Object.values(FAILURES).some((failure) => _L(failure) === ACC.err);

export const isHolding = (): boolean => ACC.holdPid !== null;

function endHold(): void {
  Object.assign(ACC, { hold: 0, holdPid: null });
}

function resetWindow(open: boolean): void {
  ACC.silNesil++;
  Object.assign(ACC, { silAcik: open, silTxt: '', silScroll: 0, err: '' });
  endHold();
}

/** Opens the window that deletes the account. */
export function accSilAc(): void {
  resetWindow(true);
  ACC.msg = '';
}

/** Closes the window that deletes the account, unless the request is out. */
export function accSilKapat(): void {
  if (ACC.delBusy) return;
  resetWindow(false);
  txtCancel();
}

export function askWord(): void {
  const generation = ACC.silNesil;
  askText(_L('Buraya DELETE yaz'), LONGEST_WORD, (text) => {
    if (text === null || !ACC.silAcik || generation !== ACC.silNesil) return;
    Object.assign(ACC, { silTxt: text.slice(0, LONGEST_WORD), err: '' });
  });
}

/** True when a hold has begun. */
export function beginHold(finger: number): boolean {
  if (!accSilOk()) ACC.err = _L('Önce kutuya büyük harflerle DELETE yaz.');
  if (!accSilOk() || isHolding()) return false;
  Object.assign(ACC, { err: '', msg: '', hold: monoNow(), holdSeen: monoNow(), holdPid: finger });
  return true;
}

/** A finger has let go ("bırak") of the button too early. */
export function accSilBirak(finger: number): void {
  if (ACC.holdPid !== finger) return;
  endHold();
  if (!ACC.delBusy) ACC.err = _L('Silmek için düğmeyi 5 saniye basılı tut (geri alınamaz)');
}

function startAfresh(): void {
  // First, or the push on leaving the page would store and send the profile once more.
  lockProfile();
  const body = JSON.stringify({ uid: svUid(), anchor: account.ANCHOR || undefined });
  const headers = { 'Content-Type': 'application/json' };
  mpFetchJson(`${SV_BASE}/api/delete`, { method: 'POST', headers, body, keepalive: true }).catch(() => {});
  wipeStorage();
  location.reload();
}

/** Runs ("çalıştır") the deletion. */
async function accSilCalistir(): Promise<void> {
  if (ACC.delBusy || !ACC.silAcik || !accSilOk()) return;
  if (!CLOUD.uid) {
    ACC.err = _L(FAILURES.noAccount);
    return;
  }
  Object.assign(ACC, { delBusy: true, msg: _L('Siliniyor…'), err: '' });
  const { body } = await askServer('/me', { method: 'DELETE' });
  if (body?.ok) startAfresh();
  else Object.assign(ACC, { delBusy: false, msg: '', err: _L(body ? FAILURES.refused : FAILURES.silent) });
}

/** The hold's share of a frame. */
export function stepHold(): void {
  if (ACC.holdPid === null) return;
  const now = monoNow();
  // An invitation that pops up takes the button out of the finger's hold, and hears of no release.
  const broken = now - ACC.holdSeen > UNSEEN_MS || !pointerMap.has(ACC.holdPid) || !accSilOk();
  ACC.holdSeen = now;
  if (!broken && now - ACC.hold < ACC_HOLD_MS) return;
  endHold();
  if (!broken) void accSilCalistir();
}

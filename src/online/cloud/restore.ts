/** Becoming an account: its profile replaces the stored one, and the game restarts from that. */

import { ev } from '../../account/events';
import { account, CLOUD, type LinkedProfile } from '../../account/state';
import { loadStats } from '../../account/stats';
import { rstKaydet } from '../../account/telemetry';
import { loadRanks } from '../../career/progress/ranks';
import { wallNow } from '../../core/clock';
import { guard } from '../../core/guard';
import { fieldsOf, numberFrom, textOf } from '../../core/json';
import { loadFavourites } from '../../garage/favourites';
import { PLAIN_MONEY } from '../../garage/saves';
import { storeBalance, storeForeignBalance } from '../../garage/sums';
import { _L } from '../../i18n/text';
import { wholeCoins } from '../../rules/money';
import { choicesOf } from '../../rules/save/choices';
import { INK } from '../../shell/palette';
import { restartLocked } from '../../shell/restart';
import { shell } from '../../shell/state';
import { allOrNothing, lsRemove, lsSet, putS } from '../../shell/storage';
import { showToast } from '../../shell/toast';
import { noteUid } from '../inbox/store';
import { storedAnchor } from './anchor';
import { lockProfile } from './flight';
import { revisionOf, unansweredReceipts } from './receipts';
import { pendG4 } from './record';
import { forgetProfile, storeCareer, storeEntitlements, storeGarage, storePlayer } from './restoredSave';
import { storeMerged, storeTold } from './told';

/** The marks of what this device has lost or has yet to fetch: a whole profile settles them. */
export const SETTLED_MARKS = ['zq_prog_lost', 'zq_money_lost', 'zq_pend_due'] as const;

function storeMoney(reply: LinkedProfile, sameAccount: boolean): void {
  const money = wholeCoins(numberFrom(reply.money));
  if (reply._mz && sameAccount) storeBalance();
  else storeForeignBalance(money);
  lsSet('zq_money', PLAIN_MONEY);
  putS('zq_cap', storedAnchor((reply._mz && CLOUD.cap) || { seq: 0, L: money, t: wallNow(), u: [], p: [] }));
  const receipts = account.RST_SEBEP === '409' && reply._mz && sameAccount ? unansweredReceipts() : [];
  if (receipts.length > 0) putS('zq_pend', { l: receipts });
  else lsRemove('zq_pend2');
  if (!sameAccount) putS('zq_harc', []);
}

function storeProfile(reply: LinkedProfile, uid: string, gpgLinked: boolean): void {
  const sameAccount = uid === CLOUD.uid;
  const save = fieldsOf(reply.save);
  if (!sameAccount) forgetProfile();
  putS('zq_cloud', { u: uid, t: textOf(reply.token) });
  if (gpgLinked || reply.gpg !== undefined) putS('zq_gpg', gpgLinked || reply.gpg ? 1 : 0);
  storeMoney(reply, sameAccount);
  if (account.RST_SEBEP === '409' && sameAccount) storeMerged();
  else storeTold(choicesOf(save));
  storeCareer(save, uid, sameAccount);
  storeGarage(save);
  storePlayer(save, sameAccount);
  storeEntitlements(fieldsOf(reply.ents), save);
  for (const mark of SETTLED_MARKS) lsRemove(mark);
  lsSet('zq_rev', String(revisionOf(reply) || revisionOf({ rev: reply.updated_at })));
}

/** The game goes on as the player that it was: what was changed in memory on the way is read again. */
function giveUp(): void {
  loadStats();
  loadFavourites();
  loadRanks();
  account.RST_SEBEP = '';
  showToast(_L('Kayıt bu cihaza yazılamadı — depolama alanını kontrol et.'), INK.red);
}

function isStaleMerge(reply: LinkedProfile): boolean {
  const rev = revisionOf(reply);
  return account.RST_SEBEP === '409' && rev > 0 && rev < CLOUD.rev && pendG4(reply);
}

/** Stores a whole profile and restarts; false when nothing was stored. The caller sets `RST_SEBEP` first. */
export function applyLinkedSave(reply: LinkedProfile, gpgLinked = false): boolean {
  if (CLOUD.kilit) return false;
  // The restored account is judged by its own progress.
  lsRemove('zq_tk15y');
  if (isStaleMerge(reply)) {
    ev('c409_iptal');
    return false;
  }
  const uid = typeof reply.uid === 'number' ? String(reply.uid) : textOf(reply.uid);
  shell.SAVE_YAZ = 1;
  const stored = allOrNothing(() => storeProfile(reply, uid, gpgLinked));
  if (stored) guard(noteUid, uid);
  shell.SAVE_YAZ = 0;
  if (!stored) {
    giveUp();
    return false;
  }
  lockProfile();
  if (account.RST_SEBEP === '409' && CLOUD.acuzUyg) account.RST_SEBEP = '409a';
  rstKaydet(account.RST_SEBEP || 'kayit');
  restartLocked();
  return true;
}

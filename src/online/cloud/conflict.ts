/** The server holds a newer save than the one that a push built on: this device's own, or another's to be merged. */

import { ev } from '../../account/events';
import { cloudSonraYukle } from '../../account/saveWait';
import { account, CLOUD, type LinkedProfile, type SavedRecord } from '../../account/state';
import { markUnsaved } from '../../account/unsaved';
import { guard } from '../../core/guard';
import { isOneOf, isRecord, textOf, type Unchecked } from '../../core/json';
import { favGoc409 } from '../../garage/favourites';
import { garage } from '../../garage/state';
import { _L } from '../../i18n/text';
import { choicesOf, choicesSince, choose, nameWears } from '../../rules/save/choices';
import { zqSaveMerge } from '../../rules/save/merge';
import type { SaveConflict } from '../../rules/wire/saves';
import { INK } from '../../shell/palette';
import { lsRemove, lsSet, putS } from '../../shell/storage';
import { revkSuz, revkUygula } from '../../shop/refunds/revocations';
import { showMsg } from '../../vehicle/message';
import type { Refusal } from './anchor';
import { makbuzUzlas, rebaseMoney, returnPaidTwice } from './balance';
import { restartWouldDisturb } from './moments';
import { balanceOf, revisionOf } from './receipts';
import { buildSave, pendG4 } from './record';
import { applyLinkedSave } from './restore';
import { awaitChoices, choicesForServer, choicesHad, tellChoices, trustServer } from './told';

/** `_acuz`: the opening sync has made it. `kalkan`: the server's protection of the money has, whatever the revision. */
type Conflict = Unchecked<SaveConflict> & { _acuz?: 1; kalkan?: unknown };

const REVISION_SOURCES = ['save', 'save_eski', 'tahsil', 'unknown'];

function reportSource({ revSrc }: Conflict): void {
  const named = isOneOf(REVISION_SOURCES, revSrc) ? revSrc : 'diger';
  ev(`c409_k_${revSrc ? named : 'yok'}`);
}

/** Two stale refusals in a row, each of the newest revision known here, mean that the server has gone back. */
function provesRollback(sentRev: number): boolean {
  if (sentRev === 0 || sentRev !== CLOUD.rev) return false;
  CLOUD.c409eski = CLOUD.c409eski ? 0 : 1;
  return CLOUD.c409eski === 0;
}

/** The server's save with all that this device owns and has won now, and has chosen since the server last knew. */
function withLocalProgress(theirs: unknown): unknown {
  if (!isRecord(theirs)) return theirs;
  const merged = guard(() => {
    // A copy, since the result shares records with it.
    const local = structuredClone(buildSave().save);
    const save = zqSaveMerge(local, structuredClone(theirs));
    choose(save, choicesForServer(choicesOf(local)));
    guard(revkSuz, local, save);
    return save;
  });
  return merged ?? theirs;
}

/** Whether a save that waits would change anything here. */
function bringsNews({ save }: LinkedProfile): boolean {
  const ours = choicesOf(buildSave().save);
  return !pendG4({ save }) || Object.keys(choicesSince(ours, choicesForServer(ours))).length > 0;
}

/** What the next push tells. The choices of a save that waits must not be undone on the server. */
export function recordToSend(): SavedRecord {
  if (CLOUD.pend) returnPaidTwice(CLOUD.pend);
  const record = buildSave();
  const ours = choicesOf(record.save);
  tellChoices(ours);
  const others = choicesSince(ours, choicesForServer(ours));
  if (Object.keys(others).length === 0) return record;
  const save = structuredClone(record.save);
  choose(save, others);
  return { ...record, save };
}

/** Takes a conflict, met by a body with that revision and money. */
export function cloudConflict(reply: Conflict, sentRev: number, sentMoney: number, refusal: Refusal): void {
  if (!reply._acuz) reportSource(reply);
  const rev = revisionOf(reply);
  const stale = !reply.kalkan && rev > 0 && rev <= CLOUD.rev;
  const fresh = !stale && rev > 0;
  if (stale && !provesRollback(sentRev)) {
    markUnsaved();
    ev('c409_eski');
    return;
  }
  if (stale) {
    Object.assign(CLOUD, { rev, revGeri: 1 });
    ev('c409_geri_sarma');
  } else if (fresh) Object.assign(CLOUD, { rev: Math.max(CLOUD.rev, rev), c409eski: 0 });
  if (makbuzUzlas(reply, 'c409_makbuz')) return;

  const had = (fresh && choicesHad(reply.sums)) || trustServer(choicesOf(buildSave().save));
  nameWears(reply.save, had);
  awaitChoices({ theirs: choicesOf(reply.save), had });
  const pending: LinkedProfile = { uid: CLOUD.uid, token: CLOUD.token, ...reply };
  const server = balanceOf(reply);
  if (fresh && server !== null) {
    rebaseMoney(reply, server, sentMoney, refusal);
    Object.assign(pending, { money: garage.MONEY, _mz: 1 });
  }
  CLOUD.pend = pending;
  // Should a push get through while it waits, and the game be closed, no conflict would bring that save again.
  lsSet('zq_pend_due', '1');
  showMsg(_L('☁ Kayıt başka cihazda güncellendi — yeni kayıt yükleniyor'), INK.gold, 3.6);
  cloudApplyPending();
}

/** Drops the waiting save unless it would change anything here. */
function dropUnlessNew(): boolean {
  if (CLOUD.pend && bringsNews(CLOUD.pend)) return false;
  CLOUD.pend = null;
  lsRemove('zq_pend_due');
  awaitChoices(null);
  return true;
}

/** Drops the waiting save if revision `known` is newer and that save holds nothing new. */
export function dropStalePending(known: number): void {
  const { pend } = CLOUD;
  if (!pend || !revisionOf(pend) || known <= revisionOf(pend)) return;
  ev(dropUnlessNew() ? 'pend_bayat' : 'pend_bayat_red');
}

/** Restarts the game with the save that waits, once that cuts nothing short. */
export function cloudApplyPending(): void {
  revkUygula();
  if (!CLOUD.pend || restartWouldDisturb()) return;
  dropStalePending(CLOUD.rev);
  const { pend } = CLOUD;
  if (!pend) return;
  returnPaidTwice(pend);
  CLOUD.pend = null;
  account.RST_SEBEP = '409';
  // While it waited the player may have won, bought, earned and pushed: all of that stays.
  const save = withLocalProgress(pend.save);
  if (isRecord(save)) guard(favGoc409, save);
  applyLinkedSave({
    ...pend,
    save,
    money: pend._mz ? garage.MONEY : pend.money,
    rev: Math.max(revisionOf(pend), CLOUD.rev),
  });
}

function awaitOwnSave(profile: LinkedProfile): void {
  // At the revision known here, the server's last save is one of this device's.
  const had = choicesHad([]) ?? choicesOf(buildSave().save);
  nameWears(profile.save, had);
  awaitChoices({ theirs: choicesOf(profile.save), had });
  CLOUD.pend = { ...profile, rev: CLOUD.rev, _mz: 1 };
}

/** Takes in what the account that is already here has on the server: a push brings any conflict, and the game restarts. */
export function mergeOwnSave({ token }: LinkedProfile): void {
  // The server may no longer know the login that is here. What is under way with it gets no answer that counts.
  Object.assign(CLOUD, { token: textOf(token), busy: false });
  putS('zq_cloud', { u: CLOUD.uid, t: CLOUD.token });
  markUnsaved();
  cloudSonraYukle();
}

/** Takes in the server's save if a closed game, or a damaged storage, has left something of it to be taken in. */
export function finishMerge(save: Record<string, unknown>): void {
  awaitOwnSave({ uid: CLOUD.uid, token: CLOUD.token, save });
  if (!dropUnlessNew()) cloudApplyPending();
}

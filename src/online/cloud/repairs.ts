/** Fetching back from the server what the storage has lost, or what a closed game never took in. */

import { askServer } from '../../account/server';
import { CLOUD } from '../../account/state';
import { mergeProgress, progressLost } from '../../career/progress/progress';
import { fieldsOf, finite, isRecord, type Unchecked } from '../../core/json';
import { garage } from '../../garage/state';
import { coinsLackedBy, distrustSums } from '../../garage/sums';
import { setBalance } from '../../garage/wallet';
import type { PurchasesReply } from '../../rules/wire/saves';
import { lsGet, lsRemove } from '../../shell/storage';
import { capKur } from './anchor';
import { finishMerge } from './conflict';
import { profileLocked } from './flight';
import { adoptBalance, balanceOf, makbuzBul, makbuzRevAl, zqPendSil } from './receipts';

/** A lost balance has counted on from 0: the server's comes under it. */
export function mendBalance(reply: Unchecked<PurchasesReply>): void {
  const server = balanceOf(reply);
  const sinceDamage = garage.MONEY;
  if (server === null) return;
  const lacking = coinsLackedBy(reply.sums);
  if (lacking === null) distrustSums();
  if (!adoptBalance(server + (lacking ?? sinceDamage))) {
    setBalance(sinceDamage);
    return;
  }
  lsRemove('zq_money_lost');
  // The server's last save may be this device's own, whose reply was lost.
  if (makbuzBul(reply.sid)) makbuzRevAl(reply);
  zqPendSil();
  capKur(CLOUD.saveSeq, server);
}

const mergeDue = (): boolean => lsGet('zq_pend_due') === '1' && !CLOUD.pend;

/** Downloads the server's save if lost progress or an unfinished merge needs it. */
export async function mendSave(): Promise<void> {
  if (!progressLost() && !mergeDue()) return;
  const { ok, body } = await askServer('/load');
  if (!ok || !body || profileLocked()) return;
  if (progressLost()) {
    const { prog, done } = fieldsOf(body.save);
    mergeProgress(prog, done);
  }
  // A server that is ahead answers the next push with a conflict, and that merges.
  if (!mergeDue() || finite(body.updated_at) > CLOUD.rev) return;
  if (isRecord(body.save)) finishMerge(body.save);
  else lsRemove('zq_pend_due');
}

/** The launch's first question: what the account has bought, and where its save stands on the server. */

import { ev } from '../../account/events';
import { entsSenkron } from '../../account/hooks';
import { type Answer, askServer, hasAccount } from '../../account/server';
import { account, CLOUD, GEMS } from '../../account/state';
import { markUnsaved } from '../../account/unsaved';
import { wallNow } from '../../core/clock';
import { fieldsOf, finite, isRecord, listOf, textOf, textsOf, type Unchecked } from '../../core/json';
import { ownsCar } from '../../garage/keys';
import { balanceLost } from '../../garage/receipts';
import { deviceId } from '../../garage/sums';
import { GAME_VC } from '../../rules/build';
import { isKnownCar } from '../../rules/carTables';
import type { Entitlements } from '../../rules/wire/accounts';
import type { PurchasesReply } from '../../rules/wire/saves';
import { gemBekAnahtar, gemBekYaz } from '../../shop/buy/gemMarks';
import { billGrant } from '../../shop/store/grant';
import { kilitAc, kilitKaldir, kilitYanit, kilitYerel } from '../gates/lock';
import { makbuzUzlas } from './balance';
import { acilisEkraniAcik, acilisRevDenetle } from './openingSync';
import { mendBalance, mendSave } from './repairs';

type Undelivered = NonNullable<Entitlements['gemBek']>[number];

const MOST_UNDELIVERED = 20;

/** A receipt that the answer does not name stays until a push is accepted: its request may still be on its way. */
function settleReceipts(reply: Unchecked<PurchasesReply>): void {
  // Called only if receipts were waiting when the request left. If none wait by now, the reply is
  // merely reported as stale.
  if (!CLOUD.makbuzBekle || CLOUD.makbuzlar.length === 0) ev('acilis_makbuz_bayat');
  else if (typeof reply.sid === 'string' && !makbuzUzlas(reply, 'acilis_makbuz')) ev('acilis_makbuz_yok');
}

/** Cars whose gems the server has taken: their next purchase completes the delivery. */
function markUndelivered(list: unknown): void {
  // The cut comes before the checks, so entries that are skipped below use up the limit too.
  for (const { kind, id, coins } of listOf(list)
    .slice(0, MOST_UNDELIVERED)
    .map(fieldsOf<Undelivered>)) {
    const car = textOf(id);
    // Missing coins become -1 and are skipped, while a price of 0 is kept. A car already owned
    // needs no mark.
    if (kind !== 'car' || !isKnownCar(car) || ownsCar(car) || finite(coins, -1) < 0) continue;
    gemBekYaz(gemBekAnahtar({ kind, id: car }, car), finite(coins));
  }
}

function grant(ents: Unchecked<Entitlements>, uid: string, late: boolean): void {
  const changed = billGrant({
    noads: Boolean(ents.noads),
    skins: textsOf(ents.skins),
    cars: textsOf(ents.cars),
    gemsNow: typeof ents.gems === 'number' ? ents.gems : undefined,
    tam: 1,
    late,
    revoke: ents.revoke,
    rvUid: uid,
    rvErr: Boolean(ents.revokeErr),
  });
  if (changed) markUnsaved();
  // The account may have changed while the request was under way, and these marks belong to the
  // one that asked.
  if (uid === CLOUD.uid) markUndelivered(ents.gemBek);
}

function takeAnswer(
  { status, ok, body }: Answer<'/purchases'>,
  uid: string,
  receiptsWaited: boolean,
  late: boolean,
): void {
  const reply = ok && body?.ok ? body : null;
  if (status === 401 && uid === CLOUD.uid) kilitYanit(status, body);
  if (reply) {
    // A lost balance is mended first; receipts are reconciled only against a balance that still
    // exists.
    if (balanceLost()) mendBalance(reply);
    else if (receiptsWaited) settleReceipts(reply);
    // Must run before the reset below: a download that starts here sets CLOUD.acuz before its
    // first await, so the first push stays held when revDog is cleared.
    acilisRevDenetle(reply, uid);
  }
  // Cleared after a failure too, or senkronHazir would go on waiting for receipts. settleReceipts
  // reads makbuzBekle, so it has to come earlier.
  CLOUD.makbuzBekle = CLOUD.revDog = 0;
  // Asked again in the next round: what got no answer, and what a lost balance waits for.
  if (status === 0 || (ok && !body) || balanceLost()) account.ENTS_SORULDU = false;
  // Either flag tells senkronHazir that the question is settled, so a failed request does not hold
  // up the opening.
  account[reply ? 'ENTS_YANIT' : 'ENTS_HATA'] = true;
  if (!reply) return;
  if (uid === CLOUD.uid) kilitKaldir();
  if (isRecord<Entitlements>(reply.ents)) grant(reply.ents, uid, late);
}

async function ask(): Promise<void> {
  // Set before the await, so that the next round of the service cycle does not send a second
  // request.
  account.ENTS_SORULDU = true;
  if (kilitYerel()) kilitAc();
  const { uid } = CLOUD;
  // Compared after the await: if the count has moved meanwhile, the grant is marked as late.
  const { answers } = GEMS;
  const receiptsWaited = CLOUD.makbuzBekle > 0;
  // Holds the first push, for ten seconds at most, until the server's revision is known.
  if (acilisEkraniAcik()) CLOUD.revDog = wallNow();
  const answer = await askServer(`/purchases?vc=${GAME_VC}&dev=${deviceId()}`);
  if (!CLOUD.kilit) takeAnswer(answer, uid, receiptsWaited, answers !== GEMS.answers);
}

entsSenkron.define(() => {
  if (!hasAccount()) return;
  // Later rounds come here as well; they ask again only if takeAnswer has cleared the flag, but
  // mendSave runs each time.
  if (!account.ENTS_SORULDU) void ask();
  void mendSave();
});

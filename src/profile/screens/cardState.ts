/** The player's card: its state, and what it asks of the server. */

import { type Answer, askServer } from '../../account/server';
import { CLOUD } from '../../account/state';
import { monoNow } from '../../core/clock';
import { fieldsOf, textOf } from '../../core/json';
import { _L } from '../../i18n/text';
import { playerCardFrom } from '../../league/friends/replies';
import { FRND } from '../../league/state';
import { GAME_VC } from '../../rules/build';
import type { PlayerCard } from '../../rules/wire/friends';
import type { Address } from '../../rules/wire/replies';
import { navPush } from '../../shell/navigation';

const GIVE_UP_MS = 8000;
const ASK_CODE_AGAIN_MS = 10_000;

/** The player's own card, and what it has fetched. */
export const PC = {
  card: null as PlayerCard | null,
  /** The reply to request number `seq` is awaited; why it failed. */
  busy: false,
  seq: 0,
  err: '',
  /** The friend code is being asked for, and the monotonic time before which nobody but the player asks again. */
  codeBusy: false,
  codeDue: 0,
  /** Seconds left of the "copied" look. */
  copyT: 0,
  /** The choice of the showcase car ("vitrin seçici") is open. */
  vsec: false,
};

/** The reply to a GET; null for any kind of failure. */
async function ask<A extends Address>(address: A): Promise<Answer<A>['body']> {
  const { ok, body } = await askServer(address, { ms: GIVE_UP_MS });
  return ok && !fieldsOf(body).error ? body : null;
}

/** The player's friend code; empty while unknown. */
export const pcCode = (): string => PC.card?.code || FRND.code;

/** Asks for the friend code, unless it is known. */
export function pcCodeEnsure(): void {
  if (PC.codeBusy || !CLOUD.uid || pcCode()) return;
  PC.codeBusy = true;
  void ask('/mp/friends').then((reply) => {
    FRND.code = textOf(reply?.code) || FRND.code;
    PC.codeBusy = false;
    PC.codeDue = monoNow() + ASK_CODE_AGAIN_MS;
  });
}

/** Opens the player's card, and asks the server for its figures. */
export function pcardOpen(): void {
  navPush('pcard');
  Object.assign(PC, { vsec: false, card: null, err: '', copyT: 0, busy: CLOUD.uid !== '' });
  pcCodeEnsure();
  if (!CLOUD.uid) return;
  const request = ++PC.seq;
  void ask(`/mp/card?uid=${encodeURIComponent(CLOUD.uid)}&vc=${GAME_VC}`).then((reply) => {
    if (request !== PC.seq) return;
    PC.busy = false;
    PC.card = reply && playerCardFrom(reply.card);
    if (!PC.card) PC.err = _L('Çevrimiçi veriler alınamadı');
  });
}

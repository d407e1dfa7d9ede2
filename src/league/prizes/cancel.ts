/** Gives a paid entry back, and whatever else ends an entry before its race. */

import { cloudPush } from '../../account/hooks';
import { askServer, hasAccount } from '../../account/server';
import { markUnsaved } from '../../account/unsaved';
import { MP } from '../../drive/racers';
import { _L, _T } from '../../i18n/text';
import type { PrizeCancelBody } from '../../rules/wire/prizes';
import { PRIZE, type SaveTicket } from '../state';

export const PRIZE_WAIT_MS = 8000;
export const CONNECTION_FAILED = _T('Bağlantı hatası — tekrar dene.');

/** The server has moved coins: the next save brings the balance. */
export function fetchBalance(): void {
  markUnsaved();
  cloudPush();
}

/** Stops the proof of the car that an entry waits for. */
export function prizeSyncCancel(): void {
  PRIZE.syncGen++;
  clearTimeout(PRIZE.sync?.timer);
  Object.assign(PRIZE, { sync: null, busy: false });
}

/** The car could not be proved in time. */
export function prizeSyncFail(ticket: SaveTicket): void {
  if (ticket !== PRIZE.sync) return;
  clearTimeout(ticket.timer);
  Object.assign(PRIZE, { sync: null, busy: false, err: _L(CONNECTION_FAILED) });
}

export function giveBack(id: string) {
  const json: PrizeCancelBody = { id };
  return askServer('/mp/prizecancel', { json, ms: PRIZE_WAIT_MS });
}

/** Leaves the queue, and gives back an entry that no race has taken yet. */
export async function prizeCancel(): Promise<void> {
  const { id, active } = PRIZE;
  Object.assign(PRIZE, { active: false, k: null, id: null, msg: '' });
  if (active && MP.searching) MP.cancelMatch();
  if (id === null || !hasAccount()) return;
  const { body } = await giveBack(id);
  if (!body?.ok || !body.refunded) return;
  PRIZE.msg = _L('Katılım bedeli iade edildi (+2.500 🪙)');
  fetchBalance();
}

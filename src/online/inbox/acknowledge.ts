/** The server sends a notice again and again, until it is told that all up to some id have arrived. */

import { NOTE } from '../../account/inbox';
import { askServer, hasAccount } from '../../account/server';
import { CLOUD } from '../../account/state';
import { wallNow } from '../../core/clock';
import { noteSave } from './store';

const waitAfter = (failures: number): number => (failures ? Math.min(60_000, 2000 * 2 ** failures) : 0);

/** Sends ("gönder") the acknowledgement when one is due. */
export function noteAckGonder(): void {
  const { uid, ackWant: id } = NOTE;
  if (NOTE.ackBusy || id <= NOTE.ackDone || !hasAccount() || uid !== CLOUD.uid) return;
  if (wallNow() - NOTE.ackT2 < waitAfter(NOTE.ackFail)) return;
  NOTE.ackBusy = true;
  NOTE.ackT2 = wallNow();
  void askServer('/noticeack', { json: { id } }).then(({ ok }) => {
    if (uid !== NOTE.uid) return;
    NOTE.ackBusy = false;
    NOTE.ackFail = ok ? 0 : NOTE.ackFail + 1;
    if (!ok) return;
    NOTE.ackDone = Math.max(NOTE.ackDone, id);
    noteSave();
  });
}

export function acknowledgeUpTo(id: number): void {
  if (id > NOTE.ackWant) Object.assign(NOTE, { ackWant: id, ackFail: 0 });
  noteSave();
  noteAckGonder();
}

/** Marks everything as read ("oku"). */
export function noteOku(): void {
  const newest = Math.max(NOTE.otoMax, ...NOTE.list.map(({ id }) => id));
  if (newest <= NOTE.seen) return;
  NOTE.seen = newest;
  acknowledgeUpTo(newest);
}

import { type InboxItem, type InboxNotice, NOTE } from '../../account/inbox';
import { upgradeBlip } from '../../audio/sfx/chimes';
import { wallNow } from '../../core/clock';
import { _L } from '../../i18n/text';
import { hasRunOut, holdsGift, noteSave, removeFrom } from './store';

const ARMED_MS = 3000;

/** Whether an item can be deleted ("silinebilir"): not a friend request, nor a gift that can still be claimed. */
export const noteSilinebilir = (item: InboxItem): boolean => !item.kind && (!holdsGift(item) || hasRunOut(item));

export const clearingArmed = (): boolean => wallNow() < NOTE.temizleT;

function forget(notices: readonly InboxNotice[]): void {
  const ids = notices.map(({ id }) => id);
  NOTE.silinen = [...new Set([...NOTE.silinen, ...ids])];
  removeFrom(NOTE.list, ({ id }) => ids.includes(id));
  noteSave();
  upgradeBlip();
}

/** Deletes the notice that is being read. */
export function noteSil(m: InboxNotice): void {
  if (!noteSilinebilir(m)) {
    NOTE.giftError = _L('Önce ödülünü al.');
    return;
  }
  Object.assign(NOTE, { view: null, giftError: '', scroll: NOTE.listScroll });
  forget([m]);
}

/** On a second tap, deletes all ("hepsi") that is read, except gifts and invitations that still count. */
export function noteTemizleHepsi(): void {
  const confirmed = clearingArmed();
  NOTE.temizleT = confirmed ? 0 : wallNow() + ARMED_MS;
  if (!confirmed) return;
  const isRead = (m: InboxNotice) => m.id <= NOTE.seen || m.openedAt > 0;
  NOTE.scroll = NOTE.listScroll = 0;
  forget(NOTE.list.filter((m) => isRead(m) && (!m.room || hasRunOut(m)) && noteSilinebilir(m)));
}

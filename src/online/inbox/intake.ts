/** Takes in the notices that the server sends. */

import { type InboxNotice, NOTE } from '../../account/inbox';
import { oyunSimdi } from '../../account/serverDay';
import { CLOUD } from '../../account/state';
import { noteChime } from '../../audio/sfx/chimes';
import { wallNow } from '../../core/clock';
import { guard } from '../../core/guard';
import { FREQ } from '../../league/state';
import { isRefused, pinvPopupActive, popUp } from '../presence/invitation';
import { acknowledgeUpTo } from './acknowledge';
import {
  hasRunOut,
  holdsGift,
  isTooOld,
  noteHediyeAlindi,
  noteOtoMu,
  noteSave,
  noteTavan,
  noteTemizle,
  noteUid,
  noticeFrom,
  removeFrom,
} from './store';

/** The server sends no more at a time. */
const FULL_BATCH = 20;
const BLINK_SECONDS = 6;

/** A gift that is claimed already has no place in the inbox; one that was claimed on another device leaves it. */
function hide(m: InboxNotice): void {
  NOTE.otoMax = Math.max(NOTE.otoMax, m.id);
  const listed = noteHediyeAlindi(m) && NOTE.list.find(({ id }) => id === m.id);
  if (!listed || listed.gift_taken) return;
  listed.gift_taken = 1;
  noteSave();
}

/** True when the notice is new, and now in the list. */
function takeIn(m: InboxNotice): boolean {
  m.ts ||= Math.floor(oyunSimdi());
  if (!m.id || isTooOld(m) || NOTE.silinen.includes(m.id)) return false;
  if (noteOtoMu(m.gift_id) || noteHediyeAlindi(m)) hide(m);
  else if (!NOTE.known.has(m.id)) {
    NOTE.known.add(m.id);
    NOTE.list.push(m);
    return true;
  }
  return false;
}

/** Hidden notices must not clog the server's queue. An unseen gift stays in it, for a new installation's sake. */
function acknowledgeHidden(): void {
  const belowGifts = NOTE.list.filter((m) => holdsGift(m) && m.id > NOTE.seen).map(({ id }) => id - 1);
  const target = Math.min(NOTE.otoMax, ...belowGifts);
  if (target > NOTE.ackWant) acknowledgeUpTo(target);
}

/** Takes ("al") a batch. An account's first of a launch comes without a chime. */
export function noteAl(batch: unknown): void {
  if (!Array.isArray(batch) || !noteUid(CLOUD.uid)) return;
  const chimes = NOTE.ready;
  NOTE.ready = true;
  for (const { id } of NOTE.list) NOTE.known.add(id);
  const fresh = batch.map(noticeFrom).filter(takeIn);
  if (batch.length >= FULL_BATCH) acknowledgeHidden();
  if (!fresh.length) return;

  NOTE.list = noteTavan(NOTE.list.sort((a, b) => b.id - a.id));
  NOTE.blink = BLINK_SECONDS;
  NOTE.blinkUntil = wallNow() + BLINK_SECONDS * 1000;
  if (chimes) guard(noteChime);
  const [invitation] = fresh
    .filter((m) => m.room && m.id > NOTE.popSeen && !hasRunOut(m) && !isRefused(m))
    .sort((a, b) => b.id - a.id);
  if (invitation) popUp(invitation);
  noteSave();
}

/** The inbox's housekeeping, on every screen. */
export function noteTick(): void {
  removeFrom(FREQ.list, isTooOld);
  if (noteTemizle()) noteSave();
  NOTE.blink = Math.max(0, (NOTE.blinkUntil - wallNow()) / 1000);
  pinvPopupActive();
}

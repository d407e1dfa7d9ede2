/** The inbox's contents: whose they are, how long they live, and how they are stored. */

import { type FriendRequest, type InboxNotice, NOTE, REQUEST_OUTCOMES, type RequestOutcome } from '../../account/inbox';
import { oyunSimdi } from '../../account/serverDay';
import { fieldsOf, isOneOf, listOf, parseJson, textOf, wholeFrom } from '../../core/json';
import { FREQ } from '../../league/state';
import type { Notice } from '../../rules/wire/inbox';
import { getS, lsGet, lsSet, putS } from '../../shell/storage';

const DAY_MS = 86_400_000;
/** The life ("ömür") of anything in the inbox, and of a notice once it is seen. */
const LONGEST_LIFE_MS = 7 * DAY_MS;
const NOTE_ACIK_OMUR = 3 * DAY_MS;
/** Notices that were withdrawn ("geri çekilen"). */
const NOTE_GERI_CEKILEN = [207, 208, 209];
const MOST = { notices: 30, requests: 100, outcomes: 200, deleted: 200, claimedGifts: 40 };

/** Gifts that the daily reward has claimed by itself ("oto"), and whose notices are therefore hidden. */
let NOTE_OTO: number[] = [];

const count = (value: unknown): number => Math.max(0, wholeFrom(value));

/** The ids in a stored list. */
export const idsIn = (list: unknown): number[] => listOf(list).map(count).filter(Boolean);

/** A notice from the server or from the storage; its id is 0 if it has no valid one. */
export function noticeFrom(value: unknown): InboxNotice {
  const m = fieldsOf<Notice & { openedAt: number }>(value);
  return {
    id: Number.isSafeInteger(m.id) ? count(m.id) : 0,
    ts: count(m.ts),
    until: count(m.until),
    tr: textOf(m.tr),
    en: textOf(m.en),
    room: textOf(m.room),
    pw: textOf(m.pw),
    frm: textOf(m.frm),
    gift_id: count(m.gift_id),
    gift_taken: m.gift_taken === 1 ? 1 : 0,
    openedAt: count(m.openedAt),
  };
}

function requestFrom(value: unknown): FriendRequest {
  const { key, uid, ts, nick, av } = fieldsOf(value);
  return {
    kind: 'friend-request',
    key: textOf(key),
    uid: textOf(uid),
    ts: count(ts),
    nick: textOf(nick),
    av: count(av),
  };
}

function outcomeFrom(value: unknown): RequestOutcome {
  const { key, uid, ts, state } = fieldsOf(value);
  return {
    key: textOf(key),
    uid: textOf(uid),
    ts: count(ts),
    state: isOneOf(REQUEST_OUTCOMES, state) ? state : 'gone',
  };
}

/** Whether a notice's gift ("hediye") has been claimed. */
export const noteHediyeAlindi = (m: InboxNotice): boolean => m.gift_id > 0 && m.gift_taken === 1;
export const holdsGift = (m: InboxNotice): boolean => m.gift_id > 0 && m.gift_taken !== 1;
export const noteOtoMu = (giftId: number): boolean => NOTE_OTO.includes(giftId);

/** An invitation is nothing without its time; other notices may have none. */
export const hasRunOut = (m: InboxNotice, now = oyunSimdi()): boolean =>
  (m.until > 0 || m.room !== '') && m.until <= now;

export const isTooOld = ({ ts }: { ts: number }, now = oyunSimdi()): boolean => now - ts >= LONGEST_LIFE_MS;

export const outcomeOf = ({ key }: FriendRequest): RequestOutcome | undefined =>
  NOTE.freqResolved.find((outcome) => outcome.key === key);

/** The cap ("tavan"), which spares gifts that wait to be claimed. */
export const noteTavan = (list: InboxNotice[]): InboxNotice[] =>
  list.filter((m, place) => place < MOST.notices || holdsGift(m));

/** The number of unread ("okunmamış") notices. */
export function noteOkunmamis(): number {
  let unread = 0;
  for (const m of NOTE.list) if (m.id > NOTE.seen) unread++;
  return unread;
}

function isDead(m: InboxNotice, now: number): boolean {
  if (NOTE_GERI_CEKILEN.includes(m.id) || hasRunOut(m, now) || isTooOld(m, now)) return true;
  const isBeingRead = NOTE.view !== null && !NOTE.view.kind && NOTE.view.id === m.id;
  return (m.openedAt > 0 && now - m.openedAt > NOTE_ACIK_OMUR) || (noteHediyeAlindi(m) && !isBeingRead);
}

/** Starts the clocks that a notice lacks; true if there was one to start. */
function stamp(m: InboxNotice, now: number): boolean {
  const before = m.ts + m.openedAt;
  m.ts ||= Math.floor(now);
  if (m.id <= NOTE.seen) m.openedAt ||= Math.floor(now);
  return m.ts + m.openedAt !== before;
}

/** Takes out of a list, in place; true if anything went. */
export function removeFrom<T>(list: T[], goes: (item: T, now: number) => boolean, now = oyunSimdi()): boolean {
  let kept = 0;
  for (const item of list) if (!goes(item, now)) list[kept++] = item;
  const removed = kept < list.length;
  list.length = kept;
  return removed;
}

/** Cleans ("temizle") out what has had its time; true when anything has changed. It runs in every frame. */
export function noteTemizle(): boolean {
  const now = oyunSimdi();
  let changed = false;
  for (const m of NOTE.list) changed = stamp(m, now) || changed;
  const { view, pop } = NOTE;
  if (view && (view.kind ? isTooOld(view, now) : isDead(view, now))) {
    Object.assign(NOTE, { view: null, scroll: 0, listScroll: 0 });
  }
  if (pop && isDead(pop, now)) NOTE.pop = null;
  changed = removeFrom(NOTE.list, isDead, now) || changed;
  changed = removeFrom(NOTE.friendReqs, isTooOld, now) || changed;
  return removeFrom(NOTE.freqResolved, isTooOld, now) || changed;
}

function capped(inbox: Pick<typeof NOTE, 'list' | 'friendReqs' | 'freqResolved' | 'silinen'>): typeof inbox {
  return {
    list: noteTavan(inbox.list),
    friendReqs: inbox.friendReqs.slice(0, MOST.requests),
    freqResolved: inbox.freqResolved.slice(0, MOST.outcomes),
    silinen: inbox.silinen.slice(-MOST.deleted),
  };
}

export function noteSave(): void {
  noteTemizle();
  const { uid, seen, popSeen, ackWant, ackDone } = NOTE;
  putS('zq_notice', { uid, seen, popSeen, ackWant, ackDone, ...capped(NOTE) });
}

export function loadInbox(): void {
  NOTE_OTO = idsIn(parseJson(lsGet('zq_note_oto')));
  const stored = fieldsOf(getS('zq_notice'));
  NOTE.uid = textOf(stored.uid);
  if (!NOTE.uid) return;
  for (const mark of ['seen', 'popSeen', 'ackWant', 'ackDone'] as const) NOTE[mark] = count(stored[mark]);
  const contents = capped({
    list: listOf(stored.list)
      .map(noticeFrom)
      .filter(({ id }) => id > 0),
    friendReqs: listOf(stored.friendReqs).map(requestFrom),
    freqResolved: listOf(stored.freqResolved).map(outcomeFrom),
    silinen: idsIn(stored.silinen),
  });
  Object.assign(NOTE, contents);
  if (noteTemizle()) noteSave();
}

/** Binds the inbox to an account, and empties another's. False for no account. */
export function noteUid(uid: string): boolean {
  if (!uid || uid === NOTE.uid) return uid !== '';
  Object.assign(NOTE, { uid, list: [], friendReqs: [], freqResolved: [], known: new Set(), ready: false, pop: null });
  Object.assign(NOTE, { seen: 0, popSeen: 0, otoMax: 0, ackWant: 0, ackDone: 0, ackFail: 0, ackT2: 0, ackBusy: false });
  Object.assign(NOTE, { view: null, scroll: 0, listScroll: 0, __acilis: 0, giftError: '', freqError: '' });
  Object.assign(FREQ, { owner: uid, list: [], busy: false, seq: FREQ.seq + 1 });
  noteSave();
  return true;
}

/** Hides for good the notices of a gift that was claimed without the inbox. */
export function noteOtoEkle(giftId: number): void {
  if (giftId <= 0 || noteOtoMu(giftId)) return;
  NOTE_OTO = [...NOTE_OTO, giftId].slice(-MOST.claimedGifts);
  lsSet('zq_note_oto', JSON.stringify(NOTE_OTO));
  if (removeFrom(NOTE.list, (m) => m.gift_id === giftId)) noteSave();
}

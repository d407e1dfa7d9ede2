/** The inbox over the menu: opening, closing, and what a tap does. */

import { type FriendRequest, type InboxItem, type InboxNotice, NOTE } from '../../account/inbox';
import { oyunSimdi } from '../../account/serverDay';
import { inRect, type Point } from '../../core/geometry';
import { taking, type Window } from '../../shell/screen';
import { grabList, offsetIn, type ScrolledList, wheelList } from '../../shell/widgets/scrolling';
import { freqRespond } from '../friends/requests';
import { joinRoomOf } from '../presence/invitation';
import { noteOku } from './acknowledge';
import { noteSil, noteTemizleHepsi } from './deleting';
import { drawNoteBox } from './drawing';
import { noteGiftClaim } from './gifts';
import { cardClaimRect, cardRect, giftOf, noteCards, noteMaxScroll, noteRects } from './layout';
import { hasRunOut, noteSave, outcomeOf, removeFrom } from './store';

export function noteOpen(): void {
  // __acilis takes NOTE.seen before noteOku() runs, so it keeps the value from before this
  // opening.
  Object.assign(NOTE, { on: true, view: null, scroll: 0, __acilis: NOTE.seen, giftError: '', freqError: '' });
  noteOku();
}

export function noteClose(): void {
  Object.assign(NOTE, { on: false, view: null, freqError: '' });
  // Answered requests stay in the list while the window is open, so that their outcome can be
  // read, and leave it on closing, before the save.
  removeFrom(NOTE.friendReqs, (request) => outcomeOf(request) !== undefined);
  noteSave();
}

/** From an item back to the list, and from there out. */
function noteBack(): void {
  // Returns to the scroll position that read() put aside.
  if (NOTE.view) Object.assign(NOTE, { view: null, scroll: NOTE.listScroll });
  else noteClose();
}

function read(item: InboxItem): void {
  // NOTE.scroll is read into listScroll before the assignment sets it to 0.
  Object.assign(NOTE, { view: item, listScroll: NOTE.scroll, scroll: 0, giftError: '', freqError: '' });
  // Only notices carry an opening time, and only the first opening is recorded and saved.
  if (item.kind || item.openedAt) return;
  item.openedAt = Math.floor(oyunSimdi());
  noteSave();
}

function listTap(g: Point): void {
  const { body, temizle } = noteRects();
  // Needs at least one notice in NOTE.list; friend requests alone do not make the button work.
  if (NOTE.list.length && inRect(g, temizle)) noteTemizleHepsi();
  // The body is tested first, so the part of a card scrolled out of view cannot be hit.
  const card = inRect(g, body) && noteCards().find((each) => inRect(g, cardRect(each, body)));
  if (!card) return;
  const gift = giftOf(card.item);
  // The claim button lies on the card, so it is tested before the card itself, or the tap would
  // open the item.
  if (gift && inRect(g, cardClaimRect(card, body))) void noteGiftClaim(gift);
  else read(card.item);
}

function requestTap(request: FriendRequest, g: Point): void {
  const { accept, decline } = noteRects();
  // Once a request has an outcome its buttons do nothing, so it cannot be answered twice.
  if (outcomeOf(request)) return;
  if (inRect(g, accept)) void freqRespond(request.uid, 1, request.ts);
  else if (inRect(g, decline)) void freqRespond(request.uid, 0, request.ts);
}

/**
 * The action button serves gifts and invitations. A gift goes first should a notice have both, and
 * an invitation that has run out does nothing.
 */
function noticeTap(m: InboxNotice, g: Point): void {
  const { sil, action } = noteRects();
  if (inRect(g, sil)) noteSil(m);
  else if (inRect(g, action) && m.gift_id) void noteGiftClaim(m);
  else if (inRect(g, action) && m.room && !hasRunOut(m)) {
    // Closing clears NOTE.view, but m still holds the notice for joining.
    noteClose();
    joinRoomOf(m);
  }
}

/**
 * While the inbox is open every tap counts as taken, even one outside the box, which acts as a
 * step back: from an item to the list, from the list to the menu.
 */
export function noteTap(g: Point): boolean {
  if (!NOTE.on) return false;
  const { box, ok } = noteRects();
  if (!inRect(g, box) || inRect(g, ok)) noteBack();
  else if (!NOTE.view) listTap(g);
  else if (NOTE.view.kind) requestTap(NOTE.view, g);
  else noticeTap(NOTE.view, g);
  return true;
}

const CONTENTS: ScrolledList = { type: 'notescroll', ...offsetIn(NOTE, 'scroll', noteMaxScroll), tap: noteTap };

export const inboxWindow: Window = {
  over: ['menu'],
  open: () => NOTE.on,
  // The list may have become shorter.
  step: () => NOTE.on && CONTENTS.scrollTo(NOTE.scroll),
  draw: drawNoteBox,
  // Only a finger that comes down inside the body may drag the list.
  grab: (at, finger) => grabList(CONTENTS, at, finger, inRect(at, noteRects().body)),
  tap: noteTap,
  scroll: (turn) => wheelList(CONTENTS, turn, noteRects().body.h),
  back: taking(noteBack),
};

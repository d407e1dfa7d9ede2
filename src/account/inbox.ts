/** What the server has for this player: the inbox, and who else is online. */

import type { OnlineReply } from '../rules/wire/presence';

/** An announcement, a gift or an invitation to a room. Times are the server's, ms; what it lacks is 0 or empty. */
export interface InboxNotice {
  kind?: undefined;
  id: number;
  ts: number;
  until: number;
  /** Turkish; or a JSON record of texts by language; or "@L:" and a text of the translation tables. */
  tr: string;
  en: string;
  /** An invitation: the room's code, its password, and who invites. */
  room: string;
  pw: string;
  frm: string;
  gift_id: number;
  gift_taken: 0 | 1;
  /** When it was first opened, or first found seen. */
  openedAt: number;
}

export interface FriendRequest {
  kind: 'friend-request';
  key: string;
  uid: string;
  ts: number;
  nick: string;
  av: number;
}

export const REQUEST_OUTCOMES = ['accepted', 'declined', 'gone'] as const;

/** How the friend request with that `key` was answered. */
export interface RequestOutcome {
  key: string;
  uid: string;
  ts: number;
  state: (typeof REQUEST_OUTCOMES)[number];
}

export type InboxItem = InboxNotice | FriendRequest;

/** The inbox. */
export const NOTE = {
  /** The account that owns the contents. */
  uid: '',
  /** Newest id first. */
  list: [] as InboxNotice[],
  friendReqs: [] as FriendRequest[],
  freqResolved: [] as RequestOutcome[],
  /** Ids that the player has deleted ("silinen"), which are never taken in again. */
  silinen: [] as number[],
  /** The highest ids that are seen, have had their chance to pop up, and were hidden as claimed by themselves ("oto"). */
  seen: 0,
  popSeen: 0,
  otoMax: 0,
  /** Ids taken in for this account in this launch, and whether a first batch has come. */
  known: new Set<number>(),
  ready: false,
  /** The mail button asks for attention for so many more seconds, until this wall time. */
  blink: 0,
  blinkUntil: 0,
  /** The invitation that has popped up, until this time of the server. */
  pop: null as InboxNotice | null,
  popUntil: 0,
  /** Acknowledging: the id to tell, the id told, a request in flight, the last attempt, failures in a row. */
  ackWant: 0,
  ackDone: 0,
  ackBusy: false,
  ackT2: 0,
  ackFail: 0,

  /** The window is open, and shows this item or else the list. */
  on: false,
  view: null as InboxItem | null,
  scroll: 0,
  /** The list's scroll while an item is read. */
  listScroll: 0,
  /** Until this wall time a second tap clears ("temizle") the list. */
  temizleT: 0,
  /** `seen` as it was at the opening ("açılış"). */
  __acilis: 0,
  /** The error lines of a claim or a deletion, and of an answer to a friend request. */
  giftError: '',
  freqError: '',
};

export type OnlinePlayer = OnlineReply['who'][number];

/** The players who are online, and their panel. */
export const ONLINE = {
  /** How many they are, and the wall time at which the server last told. */
  n: 0,
  t: 0,
  who: [] as OnlinePlayer[],
  /** The panel is open; it is for picking players to invite; an invitation is in flight. */
  on: false,
  pick: false,
  busy: false,
  /** The wall time from which each account may be invited again. */
  cool: new Map<string, number>(),
  /** The message line, and its seconds left. */
  msg: '',
  msgCol: '',
  msgT: 0,
  scroll: 0,
  /** Paging: the number of this opening, a page in flight, the next one's cursor, no more pages, not before. */
  pageSeq: 0,
  pageBusy: false,
  next: '',
  pageDone: false,
  retryAt: 0,
};

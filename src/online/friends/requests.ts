/** Friend requests, which the inbox keeps with their answers. */

import { NOTE, type RequestOutcome } from '../../account/inbox';
import { askServer, authHdr } from '../../account/server';
import { oyunSimdi } from '../../account/serverDay';
import { CLOUD } from '../../account/state';
import { fieldsOf } from '../../core/json';
import { _L } from '../../i18n/text';
import { friendName, reloadList, sayError } from '../../league/friends/list';
import { freqKey, freqResolvedKey } from '../../league/friends/requests';
import { FREQ } from '../../league/state';
import type { FriendAnswerBody, InvitesReply, NewFriend } from '../../rules/wire/friends';
import { INK } from '../../shell/palette';
import { showMsg } from '../../vehicle/message';
import { isTooOld, noteSave, noteTemizle, removeFrom } from '../inbox/store';

type Request = InvitesReply['freqs'][number];

const WAIT_MS = 8000;
const SHOWN_SECONDS = 2.5;
/** The inbox holds no more. A shorter list from the server is all that there is to show. */
const FULL_LIST = 100;

const inboxIsOwn = (): boolean => CLOUD.uid !== '' && NOTE.uid === CLOUD.uid;

/** Brings the inbox's requests up to date with those that a poll has brought. */
export function freqInboxSync(rows: readonly Request[]): void {
  if (!inboxIsOwn()) return;
  const before = JSON.stringify(NOTE.friendReqs);
  const cleaned = noteTemizle();
  const live = new Map(rows.filter((row) => row.uid && row.ts > 0 && !isTooOld(row)).map((row) => [freqKey(row), row]));
  if (rows.length < FULL_LIST) removeFrom(NOTE.friendReqs, ({ key }) => !live.has(key) && !freqResolvedKey(key));
  for (const [key, { uid, ts, nick, av }] of live) {
    const known = NOTE.friendReqs.find((request) => request.key === key);
    if (freqResolvedKey(key)) continue;
    if (known) Object.assign(known, { nick: nick || known.nick, av: av || known.av });
    else NOTE.friendReqs.push({ kind: 'friend-request', key, uid, ts, nick: nick ?? '', av });
  }
  NOTE.friendReqs = NOTE.friendReqs.sort((a, b) => b.ts - a.ts).slice(0, FULL_LIST);
  // Most polls bring nothing new, and then nothing is stored.
  if (cleaned || JSON.stringify(NOTE.friendReqs) !== before) noteSave();
}

function settle(uid: string, ts: number, state: RequestOutcome['state']): void {
  // The newest first: when there are too many, the last go.
  NOTE.freqResolved.unshift({ key: freqKey({ uid, ts }), uid, ts: ts || Math.floor(oyunSimdi()), state });
  noteSave();
  removeFrom(FREQ.list, (request) => request.uid === uid && request.ts === ts);
  reloadList();
}

const say = (text: string, colour: string): void => showMsg(`👥 ${text}`, colour, SHOWN_SECONDS);

function fail(text: string): void {
  sayError(text);
  NOTE.freqError = text;
  say(text, INK.red);
}

/** Accepts (1) or declines (0) the friend request that an account has made at the time `ts`. */
export async function freqRespond(uid: string, ok: 0 | 1, ts: number): Promise<void> {
  if (FREQ.busy || !inboxIsOwn()) return;
  const answer: FriendAnswerBody = { uid, ts, ok };
  const [seq, askedAs] = [++FREQ.seq, authHdr().Authorization];
  FREQ.busy = true;
  NOTE.freqError = '';
  const { body } = await askServer('/mp/friendresp', { json: answer, ms: WAIT_MS });
  if (seq !== FREQ.seq || askedAs !== authHdr().Authorization) return;
  FREQ.busy = false;
  if (body?.ok && body.accepted) {
    settle(uid, ts, 'accepted');
    say(friendName(fieldsOf<NewFriend>(body.friend)) + _L(' arkadaş listene eklendi ✓'), INK.green);
  } else if (body?.ok) settle(uid, ts, body.declined ? 'declined' : 'gone');
  else if (body?.error === 'noreq') {
    NOTE.freqError = _L('SÜRESİ GEÇTİ');
    settle(uid, ts, 'gone');
  } else fail(body?.error === 'full' ? _L('Arkadaş listen dolu (200).') : _L('İstek işlenemedi — tekrar dene.'));
}

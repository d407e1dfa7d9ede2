/** The list of friends: loading it, and adding to it. */

import { askServer, hasAccount } from '../../account/server';
import { wallNow } from '../../core/clock';
import { fieldsOf, finite, listOf, own, textOf, type Unchecked } from '../../core/json';
import { withCount } from '../../i18n/figures';
import { _L, _T } from '../../i18n/text';
import { GAME_VC } from '../../rules/build';
import type { FriendAddBody, FriendRequestRow, FriendsReply, NewFriend } from '../../rules/wire/friends';
import { go, onScreen } from '../../shell/navigation';
import { askText } from '../../shell/widgets/textEntry';
import { cleanFriendCode, FRIEND_CODE_LENGTH } from '../friendCode';
import { FREQ, FRND, type ListedFriend } from '../state';
import { personFrom } from './replies';
import { takeRequests } from './requests';

const ADD_REFUSALS = {
  nouser: _T('Bu kodla oyuncu bulunamadı.'),
  self: _T('Kendini ekleyemezsin 🙂'),
  full: _T('Arkadaş listen dolu (200).'),
};

/** How a player without a name is spoken of. */
export const friendName = ({ nick }: { nick?: unknown }): string => textOf(nick) || _L('Oyuncu');

/** Shows a line of one kind in place of any other. */
export const sayError = (err: string): void => void Object.assign(FRND, { err, msg: '' });
export const sayMessage = (msg: string): void => void Object.assign(FRND, { msg, err: '' });

const listed = (rows: unknown, marks: Partial<ListedFriend> = {}): ListedFriend[] =>
  listOf(rows).map((row) => ({ ...personFrom(row), req: false, pend: false, ...marks }));

const byPresence = (a: FriendRequestRow, b: FriendRequestRow): number => b.online - a.online || b.zqr - a.zqr;

function takeList(reply: Unchecked<FriendsReply>): void {
  const asking = listed(reply.in, { req: true });
  Object.assign(FRND, {
    code: textOf(reply.code),
    now: finite(reply.now) || wallNow(),
    list: [...asking, ...listed(reply.friends).sort(byPresence), ...listed(reply.out, { pend: true })],
  });
  takeRequests(asking.map(({ uid, nick, av, rts }) => ({ uid, nick, av, ts: rts })));
}

const askList = () => askServer(`/mp/friends?vc=${GAME_VC}`);

async function load(): Promise<void> {
  FRND.busy = true;
  const { ok, body } = await askList();
  FRND.busy = false;
  if (!body) FRND.err = _L('Liste alınamadı — internet?');
  else if (!ok || body.error) FRND.err = _L('Liste alınamadı — tekrar dene.');
  else takeList(body);
}

/** Shows the friends screen and loads its list. */
export async function frOpen(): Promise<void> {
  go('friends');
  sayError(hasAccount() ? '' : _L('Sunucuya bağlanılamadı — interneti kontrol et.'));
  if (hasAccount()) await load();
}

/** The list is out of date: it is loaded again at once if it is on show, else by whoever returns to it. */
export function reloadList(): void {
  if (onScreen('friends')) void frOpen();
  else FRND.list = null;
}

/** Brings requests that a poll has found into the list on show: it is loaded again without a word. */
export async function listNewRequests(): Promise<void> {
  const isListed = ({ uid, ts }: (typeof FREQ.list)[number]) =>
    FRND.list?.some((row) => row.uid === uid && row.rts === ts);
  if (!onScreen('friends') || FRND.busy || FREQ.list.every(isListed)) return;
  const { ok, body } = await askList();
  if (ok && body && !body.error) takeList(body);
}

async function add(code: string): Promise<void> {
  const request: FriendAddBody = { code };
  FRND.busy = true;
  sayError('');
  const { body } = await askServer('/mp/friendadd', { json: request });
  FRND.busy = false;
  if (!body) sayError(_L('Eklenemedi — internet?'));
  else if (!body.ok) sayError(_L(own(ADD_REFUSALS, body.error) ?? _T('Eklenemedi — tekrar dene.')));
  else {
    const name = friendName(fieldsOf<NewFriend>(body.friend));
    reloadList();
    sayMessage(body.pending ? `⌛ ${name}${_L(' — istek gönderildi, onaylayınca eklenir')}` : name + _L(' eklendi ✓'));
  }
}

/** Asks to be the friend of whoever has the typed code. */
export async function frAdd(typed: string | null): Promise<void> {
  const code = cleanFriendCode(typed);
  if (code.length !== FRIEND_CODE_LENGTH) {
    if (code) sayError(_L('Kod 6 karakter olmalı.'));
  } else if (code === FRND.code) sayError(_L('Bu senin kendi kodun 🙂'));
  else await add(code);
}

export function frAddByCode(): void {
  askText(_L('Arkadaş kodu (6 hane)'), FRIEND_CODE_LENGTH, (typed) => void frAdd(typed), { blankless: true });
}

const MINUTE_MS = 60_000;
/** For so long after a sign of life a player still counts as being there. */
const ONLINE_MS = 2.5 * MINUTE_MS;

/** When somebody was last there, in words. */
export function seenText(seen: number, now = wallNow()): string {
  const ago = Math.max(0, now - seen);
  const minutes = Math.round(ago / MINUTE_MS);
  const hours = Math.round(minutes / 60);
  if (!seen) return _L('hiç girmemiş');
  if (ago < ONLINE_MS) return _L('çevrimiçi');
  if (minutes < 60) return withCount(_L('{n} dk önce'), minutes);
  return hours < 24 ? withCount(_L('{n} saat önce'), hours) : withCount(_L('{n} gün önce'), Math.round(hours / 24));
}

/** Another player's card: fetching it, and making and ending a friendship there. */

import { type Answer, askServer, hasAccount } from '../../account/server';
import { _L } from '../../i18n/text';
import { GAME_VC } from '../../rules/build';
import type { FriendAddBody, UnfriendBody } from '../../rules/wire/friends';
import type { Address } from '../../rules/wire/replies';
import { navPush, onScreen } from '../../shell/navigation';
import { type CardOrigin, FRND } from '../state';
import { frOpen, reloadList, sayError, sayMessage } from './list';
import { playerCardFrom } from './replies';

/** Asks for something of the card on show, which gives way to a notice until the answer has come. */
async function ask<A extends Address>(address: A, json?: object): Promise<Answer<A>['body']> {
  const { cardSeq } = FRND;
  FRND.cardBusy = true;
  const { body } = await askServer(address, { json });
  if (cardSeq === FRND.cardSeq) FRND.cardBusy = false;
  return body;
}

/** Opens another player's card, by friend code or else by account. */
export async function cardOpen(code: string, uid: string, from: CardOrigin = 'friends'): Promise<void> {
  navPush('mpcard');
  const cardSeq = FRND.cardSeq + 1;
  Object.assign(FRND, { card: null, cardErr: '', cardBusy: false, cardFrom: from, cardSeq });
  if (!hasAccount()) {
    FRND.cardErr = _L('Bağlantı yok.');
    return;
  }
  const who = code ? `code=${encodeURIComponent(code)}` : `uid=${encodeURIComponent(uid)}`;
  const reply = await ask(`/mp/card?${who}&vc=${GAME_VC}`);
  if (cardSeq !== FRND.cardSeq) return;
  FRND.card = reply && playerCardFrom(reply.card);
  if (!reply) FRND.cardErr = _L('Kart alınamadı — internet?');
  else if (!FRND.card) FRND.cardErr = _L('Kart alınamadı.');
}

export async function cardAddFriend(): Promise<void> {
  const { card } = FRND;
  if (!card || card.friend) return;
  const request: FriendAddBody = card.code ? { code: card.code } : { uid: card.uid };
  const reply = await ask('/mp/friendadd', request);
  if (!reply?.ok) return;
  reloadList();
  if (reply.pending) card.pend = 1;
  else card.friend = 1;
}

export async function cardUnfriend(): Promise<void> {
  const { card } = FRND;
  if (!card?.uid) return;
  const request: UnfriendBody = { uid: card.uid };
  sayError('');
  const reply = await ask('/mp/unfriend', request);
  if (!reply) sayError(_L('Çıkarılamadı — internet?'));
  else if (!reply.ok) sayError(_L('Çıkarılamadı — tekrar dene.'));
  else {
    card.friend = 0;
    reloadList();
    sayMessage(_L('Arkadaşlıktan çıkarıldı.'));
  }
}

/** Forgets the first tap of the two that end a friendship, and what was said about it. */
export function cardDisarm(): void {
  if (FRND.unfConfirm) sayError('');
  FRND.unfConfirm = false;
}

/** The card is left: a list that has changed is loaded again. */
export function cardLeft(): void {
  cardDisarm();
  if (onScreen('friends') && !FRND.list) void frOpen();
}

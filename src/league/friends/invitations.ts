/** Invitations from friends to their rooms, and to friends into the player's own. */

import { askServer } from '../../account/server';
import { oyunSimdi } from '../../account/serverDay';
import { own } from '../../core/json';
import { MPL } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { _L, _T } from '../../i18n/text';
import { mpInviteJoin } from '../../multiplayer/invitation';
import type { FriendInviteBody, Invitation } from '../../rules/wire/friends';
import { FRND, INV } from '../state';
import { friendName, sayError, sayMessage } from './list';

const INVITATION_MS = 120_000;
const ROOM_GONE = _T('Davet artık geçerli değil — yeni bir davet iste.');

/** Why the server sends no invitation, of either kind. */
export const INVITE_REFUSALS = {
  noroom: ROOM_GONE,
  notmember: ROOM_GONE,
  slow: _T('Davet sınırı: 20 sn bekle; 10 dakikada en çok 20 davet.'),
  notfriend: _T('Yalnız arkadaşlarını davet edebilirsin.'),
};

/** When an invitation runs out, by the server's clock; 0 for never. */
const endOf = ({ ts }: Invitation): number => (ts ? ts + INVITATION_MS : 0);

const isOpen = (invitation: Invitation): boolean => {
  const end = endOf(invitation);
  return !INV.answered.has(invitation.id) && (!end || end > oyunSimdi());
};

/** Holds these invitations, as far as they can still be answered. */
export function holdInvitations(invitations: Invitation[]): void {
  if (invitations !== INV.list || !invitations.every(isOpen)) INV.list = invitations.filter(isOpen);
}

/** Declines an invitation, or tells the server that it was accepted. */
export function invAck(id: string): void {
  INV.answered.add(id);
  holdInvitations(INV.list);
  void askServer('/mp/inviteack', { json: { id } });
}

/** Goes to the room of the invitation on show. */
export function invAccept(): void {
  const [first] = INV.list;
  if (!first) return;
  invAck(first.id);
  mpInviteJoin(first.room, first.pw, endOf(first));
}

async function send(uid: string, nick: string | null): Promise<void> {
  const invitation: FriendInviteBody = { to: uid, room: MP.code, pw: MPL.lastPw };
  FRND.invBusy = true;
  sayError('');
  const { body } = await askServer('/mp/invite', { json: invitation });
  FRND.invBusy = false;
  const presence = body?.online ? _L(' (çevrimiçi ✓)') : _L(' — çevrimdışı, görünce gelir');
  if (!body) sayError(_L('Davet gönderilemedi — internet?'));
  else if (body.ok) sayMessage(`🎮 ${friendName({ nick })}${_L(' davet edildi')}${presence}`);
  else sayError(_L(own(INVITE_REFUSALS, body.error) ?? _T('Davet gönderilemedi.')));
}

/** Invites a friend to the room that the player is in. */
export function invSend(uid: string, nick: string | null): void {
  if (!MP.code) sayError(_L('Önce bir oda oluştur/katıl — davet oda kodunu taşır.'));
  else if (!FRND.invBusy) void send(uid, nick);
}

/** Invites a friend of the list or on a card, who must be there to see it. */
export function inviteFriend(friend: { uid: string; nick: string | null; online: 0 | 1 }): void {
  if (friend.online) invSend(friend.uid, friend.nick);
  else sayError(friendName(friend) + _L(' çevrimdışı — daveti görmez.'));
}

/** Another player's card, and what can be done with him: befriend, invite or leave him. */

import { CLOUD } from '../../account/state';
import { inRect, type Point } from '../../core/geometry';
import { MP } from '../../drive/racers';
import { _L } from '../../i18n/text';
import { cardAddFriend, cardDisarm, cardLeft, cardUnfriend } from '../../league/friends/card';
import { inviteFriend } from '../../league/friends/invitations';
import { sayError } from '../../league/friends/list';
import { FRND } from '../../league/state';
import { MPB_BACK } from '../../multiplayer/state';
import { drawBackdropAndBack } from '../../profile/screens/parts';
import type { PlayerCard } from '../../rules/wire/friends';
import { write, writeFitted } from '../../shell/draw/text';
import { textLine, wrapText } from '../../shell/draw/textBlocks';
import { boldFont, font } from '../../shell/fonts';
import { navBack } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import type { Screen } from '../../shell/screen';
import { shell } from '../../shell/state';
import { menuButton } from '../../shell/widgets/buttons';
import { invBannerTap } from './banner';
import { CARD, CARD_ADD, CARD_INV, CARD_UNF } from './cardLayout';
import { drawPlayerCard } from './cardPanels';

/**
 * One's own card has no buttons, and cardTap ignores everything on it but the banner and the way
 * back.
 */
const isOwn = ({ uid }: PlayerCard): boolean => uid === CLOUD.uid;

/** The heading and the hint below it. */
function relation(card: PlayerCard): [heading: string, hint: string] {
  // The first case that fits wins: own card, no friend, friend offline, friend online. So `pend`
  // matters only for someone who is not yet a friend, and the room code only for a friend who is
  // online.
  if (isOwn(card)) return [_L('OYUNCU PROFİLİ'), ''];
  if (!card.friend)
    return [_L('👥 BAĞLANTI'), card.pend ? _L('istek onay bekliyor') : _L('birlikte yarışmak için arkadaş ekle')];
  const heading = _L('👥 ARKADAŞIN');
  if (!card.online) return [heading, _L('çevrimdışı — davet görmez')];
  return [heading, MP.code ? _L('✓ arkadaşın · davete hazır') : _L('davet için önce oda oluştur/katıl')];
}

function drawFriendButtons({ online }: PlayerCard): void {
  // An invitation needs both a friend who is online and a room to invite him to. Otherwise the
  // button is merely grey: a tap on it still reaches inviteFriend.
  const ready = online && MP.code;
  const invite = ready ? _L('🎮 MAÇA DAVET ET') : _L('🎮 MAÇA DAVET');
  menuButton(CARD_INV, FRND.invBusy ? '⏳ …' : invite, ready ? INK.teal : INK.grey, 14);
  if (FRND.unfConfirm) menuButton(CARD_UNF, _L('⚠ EMİN MİSİN?'), INK.orange, 13);
  else menuButton(CARD_UNF, _L('✕ ÇIKAR'), INK.grey, 13);
}

function drawActions(card: PlayerCard): void {
  const { x, y, w } = CARD.actions;
  const [heading, hint] = relation(card);
  // A message hides an error for as long as there is one.
  const [text, colour] = FRND.msg ? [FRND.msg, INK.teal] : [FRND.err, INK.red];
  write(heading, x + 14, y + 17, boldFont(12), INK.green);
  writeFitted(hint, x + 14, y + 38, 12, INK.grey, 'left', w - 28, font);
  // Lines are 17 apart. On a screen 540 high the buttons start 104 below the top of the box, so
  // three lines, at 60, 77 and 94, fit above them.
  for (const [i, line] of wrapText(text, w - 28, 12, boldFont).entries())
    textLine(line, x + 14, y + 60 + 17 * i, w - 28, 12, colour, 'left', true);
  if (isOwn(card)) return;
  if (card.friend) drawFriendButtons(card);
  else if (card.pend) menuButton(CARD_ADD, '⏳ …', INK.grey, 14);
  else menuButton(CARD_ADD, _L('＋ ARKADAŞ EKLE').replace('＋', '+'), INK.green, 14);
}

function drawCard(): void {
  // Loading comes before an error, and an error before the card. With none of them only the
  // backdrop and the way back are drawn.
  const { card, cardBusy, cardErr } = FRND;
  const notice = (text: string, colour: string) =>
    writeFitted(text, shell.DW / 2, shell.DH / 2, 16, colour, 'center', shell.DW - 80);
  drawBackdropAndBack();
  if (cardBusy) notice(_L('Kart yükleniyor…'), INK.grey);
  else if (cardErr) notice(cardErr, INK.red);
  else if (card) {
    // The panels come first: drawPlayerCard also paints the box that drawActions writes into.
    drawPlayerCard(card);
    drawActions(card);
  }
}

/**
 * Ending a friendship takes two taps on its button. The first sets unfConfirm, which turns the
 * label into a question; the second carries it out.
 */
function tapFriendButtons(card: PlayerCard, g: Point): void {
  if (!inRect(g, CARD_UNF)) {
    cardDisarm();
    if (inRect(g, CARD_INV)) inviteFriend(card);
  } else if (FRND.unfConfirm) {
    // Cleared before the request starts, so a further tap asks again instead of sending a second
    // request.
    FRND.unfConfirm = false;
    void cardUnfriend();
  } else {
    FRND.unfConfirm = true;
    sayError(_L('Tekrar dokun: arkadaşlık İKİ TARAFTAN silinir.'));
  }
}

export function cardTap(g: Point): void {
  const { card, cardBusy } = FRND;
  // The banner lies over the card and has first claim on the tap. The way back comes next, ahead
  // of the checks on the card, so that one can leave while it loads or after it has failed.
  if (invBannerTap(g)) return;
  if (inRect(g, MPB_BACK)) navBack('friends');
  else if (!card || cardBusy || isOwn(card)) return;
  else if (card.friend) tapFriendButtons(card, g);
  else if (!card.pend && inRect(g, CARD_ADD)) void cardAddFriend();
}

export const playerCardScreen: Screen = { leave: cardLeft, draw: drawCard, tap: cardTap };

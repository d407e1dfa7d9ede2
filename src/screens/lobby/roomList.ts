/** The lobby's list of open rooms. */

import { saveAndClip } from '../../carart/photoFrame';
import { hexA } from '../../core/color';
import { inRect, type Point } from '../../core/geometry';
import { MPL } from '../../drive/netRace';
import { _L } from '../../i18n/text';
import { joinByCode, mpJoinFlow } from '../../multiplayer/lobby/joinRoom';
import { keepRoomsFresh, showRoomsFromTop } from '../../multiplayer/lobby/openRooms';
import { NO_RATING_LIMIT } from '../../rules/rating';
import type { ListedRoom } from '../../rules/wire/rooms';
import { framed } from '../../shell/draw/panels';
import { label, write } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { menuButton } from '../../shell/widgets/buttons';
import { drawScrollThumb } from '../../shop/ink';
import { myZQR } from '../../vehicle/rating';
import { drawPanel } from './frame';
import { mplRoomsClose, mplRoomsCode, mpRoomRect, mpRoomsBody, mpRoomsMaxScroll, mpRoomsRefreshRect } from './layout';

/** Who fits into a room. */
const MOST_PLAYERS = 4;

/**
 * The row's place comes from its index through mpRoomRect, the same call tapRoomList makes, so
 * what is drawn and what is tapped stay together. A row looks different for a full room and for a
 * rating above the room's limit.
 */
function drawRoom({ code, name, lock, n, mt, who }: ListedRoom, index: number): void {
  const r = mpRoomRect(index);
  const body = mpRoomsBody();
  // Rows wholly above or below the list are skipped, while a row that is partly in view is still
  // drawn and cut by the clip set in drawRoomList. With a body from 100 to 400, a row from 50 to
  // 90 is skipped and one from 80 to 120 is drawn.
  if (r.y + r.h < body.y || r.y > body.y + body.h) return;
  // The limit itself still gets in: a rating of 500 fits a room with mt 500, and 501 does not.
  const admitted = myZQR() <= mt;
  const full = n >= MOST_PLAYERS;
  const joinable = admitted && !full;
  const [middle, title] = [r.y + r.h / 2, (lock ? '🔒 ' : '') + (name || _L('ODA'))];
  framed(r, 9, joinable ? '#13241f' : '#131a26', joinable ? INK.green : INK.line, 1.2);
  // With player names to show, the title moves up to leave the second line to them; otherwise it
  // sits on the middle. In a row 500 wide it may run from 12 to 252, just short of the rating
  // limit at 260.
  write(
    title,
    r.x + 12,
    who.length ? r.y + 13 : middle,
    boldFont(13),
    admitted ? INK.white : INK.dim,
    'left',
    0.48 * r.w,
  );
  if (who.length) write(who.join(', '), r.x + 12, r.y + 28, font(11), INK.grey, 'left', 0.46 * r.w);
  // A limit at or above NO_RATING_LIMIT counts as none and shows as ∞.
  const limited = mt < NO_RATING_LIMIT;
  write(limited ? `≤ZQR ${mt}` : 'ZQR ∞', r.x + 0.52 * r.w, middle, boldFont(12), limited ? INK.orange : INK.grey);
  write(code.toUpperCase(), r.x + r.w - 64, middle, boldFont(13), INK.teal, 'right');
  write(`${n}/${MOST_PLAYERS}`, r.x + r.w - 14, middle, boldFont(14), full ? INK.orange : INK.green, 'right');
}

/**
 * An error goes before everything else. After that, roomsOk tells a list that arrived empty from
 * one that is still awaited.
 */
function emptyLines(): string[] {
  if (MPL.roomsErr) {
    return [_L('Oda listesi alınamadı — bağlantını kontrol et.'), _L('birkaç saniyede bir yeniden deneniyor…')];
  }
  return [MPL.roomsOk ? _L('Şu an açık oda yok — ➕ ODA KUR ile ilk odayı sen kur!') : _L('Açık odalar aranıyor…')];
}

export function drawRoomList(): void {
  const { ctx } = shell;
  const body = mpRoomsBody();
  const refresh = mpRoomsRefreshRect();
  const most = mpRoomsMaxScroll();
  keepRoomsFresh(most);
  drawPanel(_L('🚪 AÇIK ODALAR'), INK.teal, _L('dokun → katıl'));
  menuButton(mplRoomsCode(), _L('# KODLA KATIL'), INK.gold, 12);
  menuButton(mplRoomsClose(), '✕', INK.red, 14);

  if (MPL.rooms.length === 0) {
    const middle = body.x + body.w / 2;
    label('🚪', middle, body.y + 0.32 * body.h, font(40), hexA('#ffffff', 0.5));
    for (const [i, line] of emptyLines().entries()) {
      write(line, middle, body.y + 0.5 * body.h + 24 * i, font(13), i ? INK.dim : INK.grey, 'center', body.w - 20);
    }
  }
  // The clip keeps half-scrolled rows inside the body. The restore after the rows must stay paired
  // with it, or the thumb and the refresh button below would be clipped as well.
  saveAndClip(body, 0);
  MPL.rooms.forEach(drawRoom);
  ctx.restore();
  // Besides hiding a thumb that has nowhere to go, this test keeps the division by most away from
  // zero.
  if (most > 0) {
    // The thumb takes the share of the list that is in view, but at least 30. A body of 300 with
    // 300 more to scroll gives 150; with 3000 more it would be about 27, so 30 is used.
    const length = Math.max(30, (body.h * body.h) / (body.h + most));
    drawScrollThumb(body.x + body.w + 2, body.y, body.h, length, MPL.roomsScroll / most);
  }
  menuButton(refresh, MPL.roomsBusy ? _L('Yükleniyor…') : _L('YENİLE'), INK.teal, 12);
  write(_L('↕ kaydır'), body.x + body.w - 6, refresh.y + refresh.h / 2, font(11), INK.dim, 'right');
}

/**
 * A full room is turned away here with a message, which the lobby's error bar shows; other rooms
 * go on to the join flow with their code and lock.
 */
function tapRoom({ code, lock, n }: ListedRoom): void {
  if (n >= MOST_PLAYERS) MPL.err = _L('Oda dolu — en fazla 4 oyuncu katılabilir.');
  else mpJoinFlow(code, lock);
}

export function tapRoomList(at: Point): void {
  // The body is tested first because a row that is scrolled partly out still has its whole
  // rectangle, and a tap on the hidden part must not join that room.
  const room = inRect(at, mpRoomsBody()) && MPL.rooms.find((_, i) => inRect(at, mpRoomRect(i)));
  // The buttons are tested before the room found above, so a button wins where the two would
  // overlap.
  if (inRect(at, mpRoomsRefreshRect())) showRoomsFromTop();
  else if (inRect(at, mplRoomsClose())) MPL.showRooms = false;
  else if (inRect(at, mplRoomsCode())) joinByCode();
  else if (room) tapRoom(room);
}

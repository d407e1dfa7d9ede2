/*
 * Paints the inbox panel: a list of cards, or the full text of one item while NOTE.view holds it.
 * Control enters at drawNoteBox, which takes its rectangles from noteRects, paints the frame,
 * passes the middle to drawList or to drawSheet and drawText, and ends with the buttons. The
 * functions here only read NOTE. Text is placed by the same layout functions that set the scroll
 * limit, so both agree.
 */
import { drawAvatar } from '../../account/avatars';
import { type InboxItem, type InboxNotice, NOTE } from '../../account/inbox';
import { hexA } from '../../core/color';
import type { Rect } from '../../core/geometry';
import { _L } from '../../i18n/text';
import { framed, framedDisc, veil } from '../../shell/draw/panels';
import { box, disc } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { textLine } from '../../shell/draw/textBlocks';
import { font } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { menuButton, menuButtonRaw } from '../../shell/widgets/buttons';
import { clippedTo, thumbOf } from '../layout';
import { clearingArmed, noteSilinebilir } from './deleting';
import { noteGiftState } from './gifts';
import {
  type Card,
  cardClaimRect,
  cardRect,
  giftOf,
  LINE_HEIGHT,
  noteCards,
  noteMaxScroll,
  noteReadLayout,
  noteRects,
  titleWidth,
} from './layout';
import { hasRunOut, outcomeOf } from './store';
import { noteInboxTitle, noteZaman } from './texts';

const ERROR_INK = '#ff8b8b';
const BUTTON_TEXT = 13;
/** The picture's radius, and its distance from text and buttons. */
const PICTURE = { least: 30, most: 64, margin: 20 };

type Rects = ReturnType<typeof noteRects>;

function drawClaimButton(r: Rect, gift: InboxNotice, button = menuButton): void {
  const { text, disabled } = noteGiftState(gift);
  button(r, text, disabled ? INK.grey : INK.green, BUTTON_TEXT);
}

function drawCard(card: Card, body: Rect): void {
  const r = cardRect(card, body);
  // Only a card wholly outside the body is skipped; one that is partly scrolled away is drawn, and
  // cut by the clip in drawNoteBox.
  if (r.y + r.h < body.y || r.y > body.y + body.h) return;
  const { item, lines } = card;
  const width = titleWidth(item, body);
  // A two-line card, 72 high, has its title at 16 and 34 and its age at 56; a one-line card, 54
  // high, uses 19 and 39. Change these together with CARD in the layout.
  const [firstLine, age] = lines.length > 1 ? [16, 56] : [19, 39];
  framed(r, 8, '#172235');
  // Friend requests carry no id, so the kind is tested first. The dot goes by NOTE.__acilis, not
  // by NOTE.seen.
  if (!item.kind && item.id > NOTE.__acilis) disc(INK.blue, r.x + 12, r.y + 19, 3);
  for (const [i, line] of lines.entries()) {
    textLine(line, r.x + 24, r.y + firstLine + 18 * i, width, 13, INK.white, 'left', true);
  }
  textLine(noteZaman(item.ts), r.x + 24, r.y + age, width, 10, INK.grey);
  const gift = giftOf(item);
  if (gift) drawClaimButton(cardClaimRect(card, body), gift, menuButtonRaw);
}

function drawList(body: Rect): void {
  const cards = noteCards();
  for (const card of cards) drawCard(card, body);
  if (!cards.length) textLine(_L('Henüz mesaj yok.'), body.x + 4, body.y + 11, body.w, 13, INK.grey);
}

/** The sheet under a message, and below it, where there is room, a picture of what it brings. */
function drawSheet(item: InboxItem, { x, y, w, h }: Rect): void {
  const sheet = { x: x - 12, y: y - 6, w: w + 24, h: Math.min(h, noteReadLayout(item).height) + 12 };
  framed(sheet, 10, '#172235');
  framed({ x: sheet.x, y: sheet.y + 8, w: 3, h: sheet.h - 16 }, 1.5, INK.blue);

  const [top, bottom] = [sheet.y + sheet.h, y + h];
  const middle = { x: x + w / 2, y: (top + bottom) / 2 };
  // A picture needs a gap of at least 100 below the sheet: 120 gives 60 - 20 = 40, while 90 gives
  // 25, under the least radius, and nothing is drawn.
  const radius = Math.min(PICTURE.most, (bottom - top) / 2 - PICTURE.margin);
  if (radius < PICTURE.least) return;
  if (item.kind) drawAvatar(middle.x, middle.y, radius, item.av, INK.blue);
  else {
    framedDisc(middle.x, middle.y, radius, '#131d2e', hexA(INK.blue, 0.35), 1.5);
    const picture = item.gift_id ? '🎁' : item.room ? '🏁' : '📨';
    label(picture, middle.x, middle.y + 0.05 * radius, font(Math.round(radius)), INK.white);
  }
}

function drawText(item: InboxItem, body: Rect): void {
  const { titleLines, bodyLines, bodyTop } = noteReadLayout(item);
  const drawLines = (lines: readonly string[], top: number, size: number, colour: string, bold: boolean) => {
    for (const [i, line] of lines.entries()) {
      const down = top + 11 + LINE_HEIGHT * i - NOTE.scroll;
      // The margin of one line keeps lines that are half visible at an edge; those further out
      // cannot show.
      if (down < -LINE_HEIGHT || down > body.h + LINE_HEIGHT) continue;
      textLine(line, body.x + 4, body.y + down, body.w - 8, size, colour, 'left', bold);
    }
  };
  drawLines(titleLines, 0, 15, INK.blue, true);
  drawLines(bodyLines, bodyTop, 14, INK.white, false);
}

function centred(text: string, y: number, size: number, colour: string, bold = false): void {
  textLine(text, shell.DW / 2, y, shell.DW - 120, size, colour, 'center', bold);
}

function drawItemButtons(item: InboxItem, { body, sil, action, accept, decline }: Rects): void {
  if (item.kind) {
    centred(NOTE.freqError, body.y + body.h + 13, 10, ERROR_INK);
    // A request that has its outcome can no longer be answered, so both buttons go, but the error
    // line stays.
    if (outcomeOf(item)) return;
    menuButton(accept, _L('✓ KABUL'), INK.green, BUTTON_TEXT);
    menuButton(decline, _L('✕ REDDET'), INK.grey, BUTTON_TEXT);
    return;
  }
  if (item.gift_id) drawClaimButton(action, item);
  else if (item.room && hasRunOut(item)) menuButton(action, _L('SÜRESİ GEÇTİ'), INK.grey, BUTTON_TEXT);
  else if (item.room) menuButton(action, _L('KATIL'), INK.green, BUTTON_TEXT);
  // Grey while a gift can still be claimed: noteSil then refuses and sets NOTE.giftError.
  menuButton(sil, _L('🗑 SİL'), noteSilinebilir(item) ? '#e05548' : INK.grey, BUTTON_TEXT);
}

function drawClearButton(r: Rect): void {
  // The question goes away by itself, as clearingArmed turns false three seconds after the first
  // tap.
  if (clearingArmed()) menuButton(r, _L('EMİN MİSİN?'), INK.amber, BUTTON_TEXT);
  else menuButton(r, _L('🧹 TEMİZLE'), INK.grey, BUTTON_TEXT);
}

export function drawNoteBox(): void {
  const rects = noteRects();
  const { body, ok } = rects;
  const { view } = NOTE;
  veil('rgba(0,0,0,0.82)');
  framed(rects.box, 14, '#101826', INK.blue, 1.5);
  framed(rects.header, 9, '#080e19');
  centred(view ? noteInboxTitle() : _L('📨 MESAJLAR'), rects.box.y + 30, 16, INK.white, true);
  if (view) centred(noteZaman(view.ts), rects.box.y + 52, 10, INK.grey);

  // Stands outside the clip because the sheet reaches 12 beyond the body at each side and 6 above
  // it.
  if (view) drawSheet(view, body);
  clippedTo(body, () => (view ? drawText(view, body) : drawList(body)));
  const thumb = thumbOf(body, NOTE.scroll, noteMaxScroll(), 20);
  if (thumb) box(INK.blue, body.x + body.w - 3, thumb.y, 3, thumb.h);

  // Friend requests alone bring no clear button, since clearing deletes only notices.
  if (view) drawItemButtons(view, rects);
  else if (NOTE.list.length) drawClearButton(rects.temizle);
  // A gift's claim button fills the row above the lower button, so the error moves up over it.
  centred(NOTE.giftError, giftOf(view) ? rects.action.y - 12 : ok.y - 12, 11, ERROR_INK);
  menuButton(ok, view ? _L('← GERİ') : _L('TAMAM'), INK.blue, BUTTON_TEXT);
}

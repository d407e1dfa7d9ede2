/** Where things stand in the inbox: in its list of cards, and in the larger view that shows one item. */

import { type InboxItem, type InboxNotice, NOTE } from '../../account/inbox';
import type { Rect } from '../../core/geometry';
import { wrapText } from '../../shell/draw/textBlocks';
import { boldFont } from '../../shell/fonts';
import { shell } from '../../shell/state';
import { hasRunOut } from './store';
import { noteParts } from './texts';

export const LINE_HEIGHT = 21;
/**
 * The heights must hold the text offsets in drawCard; the gap separates one card from the next.
 */
const CARD = { oneLine: 54, twoLines: 72, gap: 8 };

export interface Card {
  item: InboxItem;
  lines: readonly string[];
  /** From the top of the list. */
  top: number;
  h: number;
}

/**
 * A claimed gift still counts, so that its button stays and can say so.
 */
export const giftOf = (item: InboxItem | null): InboxNotice | null =>
  item && !item.kind && item.gift_id ? item : null;

/** The room that an item's own buttons take from its text. */
function actionHeight(item: InboxItem | null): number {
  if (!item) return 0;
  if (item.kind) return 52;
  // A gift gets more than an invitation, because NOTE.giftError is drawn above its button.
  if (item.gift_id) return 64;
  return item.room ? 42 : 0;
}

/**
 * Depends on the screen's size and on NOTE.view, so ask again after either changes. On a screen of
 * 800 by 400 an open gift gets a box of 768 by 368 and a body 368 - 78 - 68 - 64 = 158 high.
 */
export function noteRects() {
  const { DW, DH } = shell;
  const [w, h] = NOTE.view ? [DW - 32, DH - 32] : [Math.min(680, DW - 64), Math.min(DH - 60, 420)];
  const box = { x: (DW - w) / 2, y: (DH - h) / 2, w, h };
  const ok = { x: DW / 2 - 110, y: box.y + h - 54, w: 220, h: 40 };
  const inActionRow = (left: number, width: number): Rect => ({ x: DW / 2 + left, y: ok.y - 42, w: width, h: 32 });
  return {
    box,
    header: { x: box.x + 8, y: box.y + 8, w: w - 16, h: 58 },
    body: { x: box.x + 20, y: box.y + 78, w: w - 40, h: h - 78 - 68 - actionHeight(NOTE.view) },
    ok,
    /** Delete, and clear all. */
    sil: { ...ok, x: ok.x - 162, w: 150 },
    temizle: { ...ok, x: ok.x + ok.w + 12, w: 150 },
    /** Claim or join. */
    action: inActionRow(-90, 180),
    accept: inActionRow(-146, 140),
    decline: inActionRow(6, 140),
  };
}

const claimWidth = (body: Rect): number => Math.min(138, body.w * 0.32);

export const cardRect = ({ top, h }: Card, body: Rect): Rect => ({
  x: body.x,
  y: body.y + top - NOTE.scroll,
  w: body.w - 10,
  h,
});

export function cardClaimRect(card: Card, body: Rect): Rect {
  const w = claimWidth(body);
  return { x: body.x + body.w - 18 - w, y: cardRect(card, body).y + card.h / 2 - 16, w, h: 32 };
}

/**
 * Keeps the title clear of the claim button: a body 640 wide leaves 590, or 590 - 138 - 14 = 438
 * beside a gift.
 */
export const titleWidth = (item: InboxItem, body: Rect): number =>
  body.w - 50 - (giftOf(item) ? claimWidth(body) + 14 : 0);

/** A card's title ("başlık") in at most two lines ("satır"). */
function noteBaslikSatir(item: InboxItem, body: Rect): readonly string[] {
  // Size and font must match what drawCard draws, or the lines would break in the wrong places.
  const lines = wrapText(noteParts(item).title, titleWidth(item, body), 13, boldFont);
  return lines.length > 2 ? [lines[0], `${lines[1]}…`] : lines;
}

export function noteCards(): Card[] {
  const { body } = noteRects();
  // A new array, so the sort by time below leaves the order of NOTE.list alone, on which
  // noteTavan's cap depends.
  const items = [...NOTE.list.filter((m) => !m.room || !hasRunOut(m)), ...NOTE.friendReqs];
  let next = 0;
  return items
    .sort((a, b) => b.ts - a.ts)
    .map((item) => {
      const lines = noteBaslikSatir(item, body);
      const card = { item, lines, top: next, h: lines.length > 1 ? CARD.twoLines : CARD.oneLine };
      // A two-line card followed by a one-line card gives tops of 0 and 80, and 142 for the next.
      next += card.h + CARD.gap;
      return card;
    });
}

export function noteReadLayout(item: InboxItem) {
  // The body is sized for NOTE.view, so the item should be the one in view.
  const width = noteRects().body.w - 18;
  const { title, body } = noteParts(item);
  const titleLines = wrapText(title, width, 15, boldFont);
  const bodyLines = body ? wrapText(body, width, 14) : [];
  const bodyTop = titleLines.length * LINE_HEIGHT + (body ? 12 : 0);
  // One title line and three body lines give a bodyTop of 21 + 12 = 33 and a height of 33 + 63 =
  // 96.
  return { titleLines, bodyLines, bodyTop, height: bodyTop + bodyLines.length * LINE_HEIGHT };
}

function listHeight(): number {
  const last = noteCards().at(-1);
  return last ? last.top + last.h : 0;
}

/**
 * Zero when everything fits; 300 of text in a body of 158 can scroll by 142.
 */
export const noteMaxScroll = (): number =>
  Math.max(0, (NOTE.view ? noteReadLayout(NOTE.view).height : listHeight()) - noteRects().body.h);

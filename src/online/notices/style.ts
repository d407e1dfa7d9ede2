/** The look of the menu's notices, and the fitting of their texts. */

import type { Rect } from '../../core/geometry';
import { dialogBox, veil } from '../../shell/draw/panels';
import { fittedFont, label, linesWithin } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { ygLikeBtn } from '../../shell/widgets/buttons';

export const BODY_INK = '#c8d2e0';
export const FOOTNOTE_INK = '#7e8ba0';
const SMALLEST_TEXT = 9;

export function drawNoticeBox(box: Rect, accent: string): void {
  veil('rgba(4,6,10,0.72)');
  dialogBox(box, accent);
}

/** A centred line, `down` from the box's top. */
export function noticeLine(box: Rect, down: number, text: string, face: string, colour: string): void {
  label(text, box.x + box.w / 2, box.y + down, face, colour, 'center', box.w - 24);
}

export const dismissButton = (r: Rect, text: string): void => ygLikeBtn(r, text, INK.grey, '#20262f');
export const actionButton = (r: Rect, text: string): void => ygLikeBtn(r, text, INK.teal, '#123028');

/** The box of a notice with fixed lines. */
export function fixedBox(h: number): Rect {
  const w = Math.min(560, shell.DW - 60);
  return { x: (shell.DW - w) / 2, y: (shell.DH - h) / 2 - 6, w, h };
}

/** The box of one that is as high as its text needs. */
export function grownBox(w: number, h: number): Rect {
  return { x: (shell.DW - w) / 2, y: Math.max(6, (shell.DH - h) / 2 - 4), w, h };
}

/** The left and the right button, whose top is `up` from the box's bottom. */
export function buttonPair({ x, y, w, h }: Rect, up = 62): [Rect, Rect] {
  const left = { x: x + 20, y: y + h - up, w: (w - 56) / 2, h: 46 };
  return [left, { ...left, x: x + w - 20 - left.w }];
}

interface Paragraph {
  lines: string[];
  face: string;
  /** The height of a line, and of all. */
  lh: number;
  h: number;
}

/** Shrinks a text until it takes no more than `maxLines`, or cannot shrink any more. */
export function yeni8nPara(text: string, maxW: number, px: number, bold: boolean, maxLines: number): Paragraph {
  const face = bold ? boldFont(px) : font(px);
  const lines = linesWithin(text, maxW, face);
  if (lines.length > maxLines && px > SMALLEST_TEXT) return yeni8nPara(text, maxW, px - 0.5, bold, maxLines);
  const lh = Math.round(1.5 * px);
  return { lines, face, lh, h: lines.length * lh };
}

/** The largest bold font in which a title fits one line. */
export const yeni8nFit = (text: string, maxW: number, px: number, minPx: number): string =>
  fittedFont(text, maxW, px, minPx);

export function drawParagraph(box: Rect, top: number, { lines, face, lh }: Paragraph, colour: string): void {
  for (const [i, line] of lines.entries()) noticeLine(box, top + lh * (i + 0.5), line, face, colour);
}

/** The two notices about an update: a title, with `spare` units kept free beside it, a paragraph, and buttons. */
export function updateNoticeLayout(widest: number, title: string, spare: number, text: string, maxLines: number) {
  const w = Math.min(widest, shell.DW - 40);
  const paragraph = yeni8nPara(text, w - 48, 13.5, false, maxLines);
  const box = grownBox(w, 34 + 26 + paragraph.h + 18 + 46 + 18);
  return { box, title, titleFace: yeni8nFit(title, w - 48 - spare, 20, 11), paragraph };
}

export function drawUpdateNotice({ box, title, titleFace, paragraph }: ReturnType<typeof updateNoticeLayout>): void {
  drawNoticeBox(box, INK.teal);
  noticeLine(box, 34, title, titleFace, INK.gold);
  drawParagraph(box, 60, paragraph, BODY_INK);
}

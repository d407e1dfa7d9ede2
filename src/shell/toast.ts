import { roundRect } from './canvas';
import { wrapText } from './draw/textBlocks';
import { boldFont, setFont } from './fonts';
import { INK } from './palette';
import type { Window } from './screen';
import { type ScreenName, shell } from './state';

const SHOWN_SECONDS = 4.5;
const USUAL_TOP = 22;
const TEXT_SIZE = 14;
const LINE_H = 18;
/** Where that would cover buttons, money or a title, it stands elsewhere. */
const TOP: Partial<Record<ScreenName, number>> = {
  menu: 142,
  starter: 157,
  daily: 440,
  invite: 58,
  levels: 76,
  garage: 156,
  cars: 180,
  dyno: 72,
  avasel: 490,
  settings: 474,
  gemshop: 187,
  skinshop: 122,
  market: 462,
  noads: 490,
  mplobby: 56,
  mplb: 510,
  ghost: 512,
  friends: 493,
  gorev: 58,
};
/** In the garage it keeps to the car's side of the panel, and on the menu beside the title. */
const GARAGE_PANEL_W = 444;
const MENU_TITLE_W = 340;

/** `atTop` while a dialog stands where it would be on the menu. */
export const TOAST = { note: '', noteCol: '', ttl: 0, atTop: false };

/** Shows a short notice on any screen but the race. */
function gpgNote(text: string, color = '#54c47a'): void {
  TOAST.note = text;
  TOAST.noteCol = color;
  TOAST.ttl = SHOWN_SECONDS;
}

export { gpgNote as showToast };

/** A drive begins: what still shows would be old news after it, unless it warns, or came only now and was never seen. */
export function forgetToast(): void {
  if (TOAST.noteCol !== INK.red && TOAST.ttl < SHOWN_SECONDS) TOAST.ttl = 0;
}

/** Draws the toast. */
export function gpgDrawNote(): void {
  if (TOAST.ttl <= 0 || !TOAST.note) return;
  const { ctx, SCREEN } = shell;
  const inMenu = SCREEN === 'menu';
  const usualTop = inMenu && TOAST.atTop ? USUAL_TOP : (TOP[SCREEN] ?? USUAL_TOP);
  const left = inMenu && !TOAST.atTop ? MENU_TITLE_W : 0;
  const room = shell.DW - left - (SCREEN === 'garage' ? GARAGE_PANEL_W : 0);
  const lines = wrapText(TOAST.note, room - 48, TEXT_SIZE, boldFont);
  const h = 8 + LINE_H * lines.length;
  const top = Math.min(usualTop, shell.DH - h - 2);
  ctx.save();
  ctx.globalAlpha = Math.min(1, TOAST.ttl * 2);
  setFont(ctx, boldFont(TEXT_SIZE));
  let textWidth = 0;
  for (const line of lines) textWidth = Math.max(textWidth, ctx.measureText(line).width);
  roundRect(left + (room - textWidth - 28) / 2, top, textWidth + 28, h, 8);
  ctx.fillStyle = 'rgba(11,14,19,0.92)';
  ctx.fill();
  ctx.strokeStyle = TOAST.noteCol;
  ctx.lineWidth = 1.5;
  ctx.stroke();
  ctx.fillStyle = TOAST.noteCol;
  ctx.textAlign = 'center';
  ctx.textBaseline = 'middle';
  for (let i = 0; i < lines.length; i++) ctx.fillText(lines[i], left + room / 2, top + 13 + LINE_H * i, room - 48);
  ctx.restore();
}

/** The notice's time runs only while it is seen. */
export const toastWindow: Window = {
  step: (dt) => (TOAST.ttl = Math.max(0, TOAST.ttl - dt)),
  draw: gpgDrawNote,
};

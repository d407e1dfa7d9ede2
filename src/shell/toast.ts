import { roundRect } from './canvas';
import { boldFont } from './fonts';
import { shell } from './state';

const SHOWN_SECONDS = 4.5;
/** On the main menu it stands lower, clear of the money, the player's card and the title. */
const TOP = { menu: 128, elsewhere: 22 };

export const TOAST = { note: '', noteCol: '', ttl: 0 };

/** Shows a short notice at the top of any screen but the race. */
export function gpgNote(text: string, color = '#54c47a'): void {
  TOAST.note = text;
  TOAST.noteCol = color;
  TOAST.ttl = SHOWN_SECONDS;
}

/** The notice's time runs only while it is seen. */
export function gpgDrawNote(): void {
  if (TOAST.ttl <= 0 || !TOAST.note) return;
  const { ctx, DW } = shell;
  const top = shell.SCREEN === 'menu' ? TOP.menu : TOP.elsewhere;
  TOAST.ttl = Math.max(0, TOAST.ttl - shell.FDT);
  ctx.save();
  ctx.globalAlpha = Math.min(1, TOAST.ttl * 2);
  ctx.font = boldFont(12);
  const textWidth = Math.min(ctx.measureText(TOAST.note).width, DW - 48);
  roundRect((DW - textWidth - 28) / 2, top, textWidth + 28, 26, 8);
  ctx.fillStyle = 'rgba(11,14,19,0.92)';
  ctx.fill();
  ctx.strokeStyle = TOAST.noteCol;
  ctx.lineWidth = 1.5;
  ctx.stroke();
  ctx.fillStyle = TOAST.noteCol;
  ctx.textAlign = 'center';
  ctx.textBaseline = 'middle';
  ctx.fillText(TOAST.note, DW / 2, top + 13, textWidth);
  ctx.restore();
}

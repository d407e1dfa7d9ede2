import { hexA, lerpCol } from '../../core/color';
import type { Rect } from '../../core/geometry';
import { clamp } from '../../core/math';
import { upperCase } from '../../i18n/text';
import { isOnScreen } from '../ask';
import { roundRect } from '../canvas';
import { letterSpace } from '../draw/lineBreaks';
import { fading, framed } from '../draw/panels';
import { box } from '../draw/shapes';
import { fittedFont, write } from '../draw/text';
import { boldFont, setFont } from '../fonts';
import { gradG } from '../gradients';
import { stillLayer } from '../keptPicture';
import { INK } from '../palette';
import { shell } from '../state';
import { uiSpr } from '../uiSprites';

export { uiSpr } from '../uiSprites';

const SMALLEST_LABEL = 9;
/** What a label leaves free of its button's width, at least and at most. */
const MARGINS = [10, 26] as const;

/** Dark scan lines over a rounded rectangle. */
export function btnScan(r: Rect, radius: number, alpha: number): void {
  if (shell.GQUAL === 'lo') return;
  const { ctx } = shell;
  ctx.save();
  roundRect(r.x, r.y, r.w, r.h, radius);
  ctx.clip();
  ctx.fillStyle = `rgba(0,0,0,${alpha})`;
  for (let y = r.y + 2; y < r.y + r.h; y += 4) ctx.fillRect(r.x, y, r.w, 1);
  ctx.restore();
}

function setLabelStyle(color: string, size: number): void {
  const { ctx } = shell;
  ctx.fillStyle = color;
  setFont(ctx, boldFont(size));
  ctx.textAlign = 'center';
  ctx.textBaseline = 'middle';
}

function drawButtonBody(r: Rect, color: string): void {
  const { ctx } = shell;
  const radius = Math.min(16, 0.32 * r.h);
  const body = ctx.createLinearGradient(0, r.y, 0, r.y + r.h);
  body.addColorStop(0, 'rgba(31,17,10,0.94)');
  body.addColorStop(1, 'rgba(13,7,4,0.94)');
  roundRect(r.x, r.y, r.w, r.h, radius);
  ctx.fillStyle = body;
  ctx.fill();
  ctx.fillStyle = hexA(color, 0.07);
  ctx.fill();
  btnScan(r, radius, 0.16);

  roundRect(r.x, r.y, r.w, r.h, radius);
  ctx.strokeStyle = color;
  ctx.lineWidth = 2;
  ctx.shadowColor = color;
  ctx.shadowBlur = 12;
  ctx.stroke();
  ctx.shadowBlur = 0;

  ctx.beginPath();
  ctx.moveTo(r.x + 12, r.y + 2.5);
  ctx.lineTo(r.x + r.w - 12, r.y + 2.5);
  ctx.strokeStyle = 'rgba(255,255,255,0.08)';
  ctx.lineWidth = 1;
  ctx.stroke();
}

/** The neon button, drawn without the sprite cache: for scrolled or zoomed content. */
export function menuButtonRaw(r: Rect | null, label: string, color: string, size = 16): void {
  if (!r) return;
  const { ctx } = shell;
  drawButtonBody(r, color);

  const text = upperCase(label);
  const room = r.w - clamp(0.08 * r.w, ...MARGINS);
  const tooWide = () => ctx.measureText(text).width > room;
  setLabelStyle(color, size);
  ctx.letterSpacing = letterSpace(1.5);
  if (tooWide()) ctx.letterSpacing = '0px';
  for (let fitted = size; fitted > SMALLEST_LABEL && tooWide(); ) setFont(ctx, boldFont(--fitted));
  ctx.shadowBlur = 9;
  ctx.fillText(text, r.x + r.w / 2, r.y + r.h / 2 + 0.5);
  ctx.shadowBlur = 0;
  ctx.letterSpacing = '0px';
}

/** The neon button. It leaves its label's colour, font and alignment set. */
export function menuButton(r: Rect | null, label: string, color: string, size = 16): void {
  if (!r) return;
  uiSpr('mb', r, `${label}|${color}|${size}`, () => menuButtonRaw(r, label, color, size));
  setLabelStyle(color, size);
}

/** The way back, which looks the same on every screen. Without a label it is an arrow. */
export function backButton(r: Rect, label = ''): void {
  if (label) menuButton(r, label, INK.teal, 14);
  else menuButton(r, '←', INK.teal, 22);
}

export function tabButton(r: Rect, label: string, active: boolean, accent = '#ffd166'): void {
  const { ctx } = shell;
  roundRect(r.x, r.y, r.w, r.h, 10);
  ctx.fillStyle = active ? '#1a2233' : '#141a24';
  ctx.fill();
  ctx.strokeStyle = active ? accent : '#39465c';
  ctx.lineWidth = active ? 2 : 1.5;
  ctx.stroke();
  setLabelStyle(active ? accent : '#8593a8', 13);
  ctx.fillText(label, r.x + r.w / 2, r.y + r.h / 2);
}

function makeScreenGradient(): CanvasGradient {
  const gradient = shell.ctx.createLinearGradient(0, 0, 0, shell.DH);
  gradient.addColorStop(0, '#161d2b');
  gradient.addColorStop(1, '#0b0e13');
  return gradient;
}

function paintScreenBg(): void {
  const { DW, DH } = shell;
  box(gradG('scrbg', makeScreenGradient), 0, 0, DW, DH);
}

const drawScreenBg = stillLayer(paintScreenBg);

/** The common background of the menu screens. One with a still layer of its own paints it there. */
export function screenBg(): void {
  if (isOnScreen()) drawScreenBg();
  else paintScreenBg();
}

/** The body of a button that buys, repairs or confirms. One that is `live` glows. */
export function actionPlate(r: Rect, fg: string, bg: string, live = true): void {
  if (live) framed(r, 12, '', hexA(fg, 0.14), 8);
  framed(r, 12, fading(r, live ? lerpCol(bg, fg, 0.2) : bg), fg, live ? 2 : 1.2);
}

/** The button of the game's dialogs. It leaves the text alignment centred. */
export function ygLikeBtn(r: Rect, label: string, fg: string, bg: string): void {
  actionPlate(r, fg, bg);
  write(label, r.x + r.w / 2, r.y + r.h / 2, fittedFont(label, r.w - 16, 15, 9), fg, 'center', r.w - 8);
}

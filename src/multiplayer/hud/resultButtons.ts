/** The two buttons under the finished results. */

import { hexA } from '../../core/color';
import type { Rect } from '../../core/geometry';
import { upperCase } from '../../i18n/text';
import { roundRect } from '../../shell/canvas';
import { fading, framed } from '../../shell/draw/panels';
import { box, strokePath } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { shell } from '../../shell/state';
import { MP_LOBBTN, MP_REMBTN } from '../state';

/** Height, gap, the margin in which a tap still counts, and the size of the label. */
export const MPSB = { h: 46, gap: 10, pad: 4, font: 14 };
const RADIUS = 11;

/** Places the buttons under a board. */
export function mpSonucBtnYerles(x: number, y: number, w: number, h: number): void {
  const button = { y: y + h + MPSB.gap, w: (w - MPSB.gap) / 2, h: MPSB.h };
  Object.assign(MP_REMBTN, button, { x });
  Object.assign(MP_LOBBTN, button, { x: x + button.w + MPSB.gap });
}

function drawActive(r: Rect, colour: string): void {
  const { ctx } = shell;
  ctx.shadowColor = colour;
  ctx.shadowBlur = 14;
  framed(r, RADIUS, colour);
  ctx.shadowBlur = 0;
  framed(r, RADIUS, fading(r, 'rgba(255,255,255,0.28)', 'rgba(0,0,0,0.22)'));
  roundRect(r.x + 1.5, r.y + 1.5, r.w - 3, r.h - 3, RADIUS - 1.5);
  strokePath('rgba(255,255,255,0.35)', 1);
}

function drawWaiting(r: Rect, colour: string, progress: number): void {
  const { ctx } = shell;
  ctx.save();
  framed(r, RADIUS, 'rgba(16,21,31,0.94)');
  ctx.clip();
  box(hexA(colour, 0.14 + 0.3 * progress), r.x, r.y, r.w * progress, r.h);
  ctx.restore();
  framed(r, RADIUS, '', hexA(colour, 0.35 + 0.45 * progress), 1.5);
}

/** Draws one; until it is `active` it fills up by `progress`. */
export function mpSonucBtnCiz(r: Rect, text: string, colour: string, active: boolean, progress: number): void {
  if (active) drawActive(r, colour);
  else drawWaiting(r, colour, progress);
  const ink = active ? '#0b0e13' : hexA('#a9b8cc', 0.4 + 0.45 * progress);
  label(upperCase(text), r.x + r.w / 2, r.y + r.h / 2, boldFont(MPSB.font), ink, 'center', r.w - 14);
}

/** A racer's colour on the board, where the first and the last of the four would be taken for signals. */
export function mpSonucRenk(colour: string): string {
  if (colour === '#ffd166') return '#e8eef7';
  return colour === '#ff9f43' ? '#ff6b6b' : colour;
}

/** What is written and pointed at around the own car. */

import { career, levelOver } from '../../../career/state';
import { TAU } from '../../../core/math';
import { _L } from '../../../i18n/text';
import { polygon, standAt, strokePath } from '../../../shell/draw/shapes';
import { label } from '../../../shell/draw/text';
import { boldFont } from '../../../shell/fonts';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';

/** An arrow that points left, from its tip. */
const ARROW = [0, 0, 22, -11, 22, -4, 40, -4, 40, 4, 22, 4, 22, 11];

function warn(text: string, colour: string): void {
  const { ctx } = shell;
  const opacity = ctx.globalAlpha;
  ctx.globalAlpha = opacity * (0.6 + 0.4 * Math.sin(14 * S.time));
  label(text, 59, -32.8, boldFont(15), '#0b0e13');
  label(text, 58, -34, boldFont(15), colour);
  ctx.globalAlpha = opacity;
}

/** Wheelspin or locked wheels, above the car in its frame. */
export function drawGripWarning(): void {
  if (S.spinVis > 0.25) warn(_L('PATİNAJ!'), 'rgb(255,159,67)');
  else if (S.dragVis > 0.3) warn(_L('TEKER KİLİTLENDİ!'), 'rgb(255,107,107)');
}

/** Blinks behind the car of a player who has missed that the parking bay lies behind the start. */
export function drawParkBackHint(x: number, y: number): void {
  if (!career.PARK_HINT_ON || !career.LEVEL || S.tow > 0 || levelOver() || Math.sin(TAU * S.time) < 0) return;
  const ctx = standAt(x - 46, y - 18);
  polygon('#ffd166', ARROW);
  ctx.closePath();
  strokePath('rgba(0,0,0,0.35)', 2);
  ctx.restore();
}

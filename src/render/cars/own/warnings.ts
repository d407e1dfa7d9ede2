/** What is written and pointed at around the own car. */

import { TAU } from '../../../core/math';
import { career, levelOver } from '../../../drive/level';
import { modeHas } from '../../../drive/mode';
import { _L } from '../../../i18n/text';
import { plate, polygon, standAt, strokePath } from '../../../shell/draw/shapes';
import { label, widthOf } from '../../../shell/draw/text';
import { boldFont } from '../../../shell/fonts';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';

/** An arrow that points left, from its tip. */
const ARROW = [0, 0, 22, -11, 22, -4, 40, -4, 40, 4, 22, 4, 22, 11];

/** The middle of a warning's plate, and its height. */
const WARNING = { x: 58, y: -18, h: 22 };

/** On a plate, as it must be read against any landscape; only its frame blinks. */
function warn(text: string, colour: string): void {
  const { ctx } = shell;
  const { x, y, h } = WARNING;
  const opacity = ctx.globalAlpha;
  const w = widthOf(text, boldFont(14)) + h;
  plate('rgba(9,12,18,0.9)', x - w / 2, y - h / 2, w, h, h / 2);
  ctx.globalAlpha = opacity * (0.6 + 0.4 * Math.sin(14 * S.time));
  strokePath(colour, 2);
  ctx.globalAlpha = opacity;
  label(text, x, y + 0.5, boldFont(14), colour);
}

/** Wheelspin or locked wheels, above the car in its frame. Not while it drives itself: the player can't help it. */
export function drawGripWarning(): void {
  if (modeHas('pedalsLocked')) return;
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

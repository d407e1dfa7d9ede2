/** The neon button of the settings, the market and free drive's panel. */

import { hexA } from '../../core/color';
import type { Rect } from '../../core/geometry';
import { upperCase } from '../../i18n/text';
import { roundRect } from '../canvas';
import { letterSpace } from '../draw/lineBreaks';
import { boldFont, setFont } from '../fonts';
import { shell } from '../state';
import { uiSpr } from '../uiSprites';

/** `dim` is a choice that is not the chosen one; `off` is switched off. */
interface NeonLook {
  dim?: boolean;
  off?: boolean;
}

const SEGMENT_GAP = 8;
const SMALLEST_TEXT = 7;

/** Divides a rectangle into equal segments, side by side. */
export function setSegRects({ x, y, w, h }: Rect, count: number): Rect[] {
  const width = (w - SEGMENT_GAP * (count - 1)) / count;
  return Array.from({ length: count }, (_, i) => ({ x: x + i * (width + SEGMENT_GAP), y, w: width, h }));
}

/** Sets the font at which a label fits: it gives up its letter spacing first, then its size. */
function fitLabel(label: string, room: number, size: number): void {
  const { ctx } = shell;
  setFont(ctx, boldFont(size));
  ctx.letterSpacing = letterSpace(1.5);
  if (ctx.measureText(label).width <= room) return;
  ctx.letterSpacing = '0px';
  for (let smaller = size - 1; smaller >= SMALLEST_TEXT && ctx.measureText(label).width > room; smaller--) {
    setFont(ctx, boldFont(smaller));
  }
}

export function setNeonRaw(r: Rect, label: string, colour: string, size: number, { dim, off }: NeonLook): void {
  const { ctx } = shell;
  ctx.save();
  roundRect(r.x, r.y, r.w, r.h, Math.min(14, 0.32 * r.h));
  ctx.fillStyle = 'rgba(9,13,21,0.92)';
  ctx.fill();
  ctx.fillStyle = hexA(colour, off ? 0 : dim ? 0.05 : 0.14);
  ctx.fill();
  ctx.lineWidth = 1.8;
  ctx.strokeStyle = off ? '#46506a' : hexA(colour, dim ? 0.4 : 1);
  ctx.shadowColor = colour;
  ctx.shadowBlur = off || dim ? 0 : 9;
  ctx.stroke();
  ctx.shadowBlur = 0;

  const capitals = upperCase(label);
  fitLabel(capitals, r.w - 10, size);
  ctx.textAlign = 'center';
  ctx.textBaseline = 'middle';
  ctx.fillStyle = off ? '#6b7588' : dim ? '#93a3bc' : colour;
  ctx.fillText(capitals, r.x + r.w / 2, r.y + r.h / 2 + 1);
  ctx.restore();
}

export function setNeon(r: Rect, label: string, colour: string, size = 14, look: NeonLook = {}): void {
  uiSpr('neon', r, `${label}|${colour}|${size}|${look.off ? 'off' : look.dim ? 'dim' : ''}`, () =>
    setNeonRaw(r, label, colour, size, look),
  );
}

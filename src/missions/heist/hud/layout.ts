/** Where the heist's panel and buttons are, and its bars. */

import type { Rect } from '../../../core/geometry';
import { box, plate } from '../../../shell/draw/shapes';
import { fittedFont } from '../../../shell/draw/text';
import { ROAD_H, ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { outlined } from '../../chase/hud/layout';
import { MSN3 } from '../state';

const BAR = { w: 280, h: 16, pitch: 21 };
const INK = '#f2f5fa';
export const TRACK = 'rgba(255,255,255,0.10)';
/** Of whatever needs no attention. */
export const CALM_BORDER = '#39465c';
export const DARK = 'rgba(10,13,19,0.82)';

function barCount(): number {
  if (MSN3.ph === 'pull') return 3;
  return MSN3.ph === 'kanca' && MSN3.hook ? 2 : 1;
}

export function panelRect(): Rect {
  return { x: shell.DW / 2 - 150, y: ROAD_Y + 8, w: 300, h: 11 + barCount() * BAR.pitch };
}

export const barRect = (index: number): Rect => ({
  x: shell.DW / 2 - BAR.w / 2,
  y: ROAD_Y + 16 + index * BAR.pitch,
  w: BAR.w,
  h: BAR.h,
});

export const msn3BtnRect = (): Rect => ({ x: shell.DW / 2 - 78, y: ROAD_Y + ROAD_H - 62, w: 156, h: 48 });

export function msn3Lbl(text: string, r: Rect): void {
  outlined(text, r.x + r.w / 2, r.y + r.h / 2 + 0.5, fittedFont(text, r.w - 8, 11, 7), INK);
}

/** A bar that is filled to a share, with its text. */
export function msn3BarLbl(r: Rect, share: number, colour: string, text: string): void {
  plate(TRACK, r.x, r.y, r.w, r.h, 5);
  if (share > 0) plate(colour, r.x, r.y, Math.max(6, r.w * Math.min(1, share)), r.h, 5);
  msn3Lbl(text, r);
}

/** A stretch of a bar, from one share to another. */
export const stretch = (colour: string, r: Rect, from: number, to: number): void =>
  box(colour, r.x + r.w * from, r.y, r.w * (to - from), r.h);

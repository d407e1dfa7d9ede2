/** A thumb is broader than many buttons: a touch that only just misses a small one is moved onto it. */
import type { Point, Rect } from '../../core/geometry';
import { clamp } from '../../core/math';
import { shell } from '../state';

/** A thumb's breadth in window pixels, and the most that a button reaches beyond its edge, in design units. */
const THUMB = 46;
const LONGEST_REACH = 12;

/** The buttons on show. The records are used again, since the list is made anew in every frame. */
const buttons: (Rect & { reach: number })[] = [];
const count = { drawing: 0, shown: 0 };

export function noteButton({ x, y, w, h }: Rect): void {
  if (count.drawing === buttons.length) buttons.push({ x, y, w, h, reach: 0 });
  const button = buttons[count.drawing++];
  button.x = x;
  button.y = y;
  button.w = w;
  button.h = h;
  button.reach = LONGEST_REACH;
}

/** For a button that spends, just after it has been drawn: only a touch on it presses it. */
export function withholdReach({ x, y }: Rect): void {
  const button = buttons[count.drawing - 1];
  if (button?.x === x && button.y === y) button.reach = 0;
}

/** Begins the list again; what was noted until now is on show if the frame is `complete`, else under a window. */
export function restartButtons(complete: boolean): void {
  count.shown = complete ? count.drawing : 0;
  count.drawing = 0;
}

const reachOf = (size: number, most: number): number => clamp((THUMB / shell.scale - size) / 2, 0, most);

/** The nearest point of the nearest button that reaches the touch; the touch itself when none does. */
export function meantBy(touch: Point): Point {
  let meant = touch;
  let least = Number.POSITIVE_INFINITY;
  for (const { x, y, w, h, reach } of buttons.slice(0, count.shown)) {
    const nearest = { x: clamp(touch.x, x + 1, x + w - 1), y: clamp(touch.y, y + 1, y + h - 1) };
    const [dx, dy] = [Math.abs(touch.x - nearest.x), Math.abs(touch.y - nearest.y)];
    if (dx > 1 + reachOf(w, reach) || dy > 1 + reachOf(h, reach) || dx + dy >= least) continue;
    meant = nearest;
    least = dx + dy;
  }
  return meant;
}

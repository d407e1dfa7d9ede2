import { hexA } from '../core/color';
import { clamp01 } from '../core/math';
import { slab } from '../shell/draw/panels';
import { fittedFont, widthOf, write } from '../shell/draw/text';
import { INK } from '../shell/palette';
import { shell } from '../shell/state';

// The shops' own strokes.

/** The colour of every scroll bar's thumb. */
export const SCROLL_THUMB = 'rgba(133,147,168,0.35)';

/** The thumb of a scroll bar that runs down from `top`. */
export function drawScrollThumb(x: number, top: number, track: number, length: number, share: number): void {
  slab(x, top + (track - length) * clamp01(share), 3, length, 1.5, SCROLL_THUMB);
}

/** Shows a message line for as long as it has left. */
export function drawShopMessage(
  message: { t: string; ttl: number; col?: string },
  x: number,
  y: number,
  size: number,
): void {
  if (message.ttl <= 0) return;
  const face = fittedFont(message.t, shell.DW - 80, size, 9);
  const w = widthOf(message.t, face) + 28;
  const colour = message.col ?? INK.orange;
  slab(x - w / 2, y - size + 2, w, 2 * size - 4, size - 2, 'rgba(10,13,19,0.92)', hexA(colour, 0.6));
  write(message.t, x, y + 0.5, face, colour, 'center');
}

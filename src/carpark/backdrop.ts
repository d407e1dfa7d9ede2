import type { Rect } from '../core/geometry';
import { drawBehind } from '../render/sticker';
import { menuLiteOn } from './lightMode';
import { meetDrawLite } from './lightScene';
import { meetDrawRaw, shadeForMenu } from './scene';
import { MEETSC } from './state';

/**
 * Covers the screen with the car park, live or light. Call it first, under the frame's plain transform. What these opaque
 * panels will hide need not be drawn.
 */
export function meetDraw(panels: readonly Rect[] = []): void {
  if (menuLiteOn()) meetDrawLite();
  else drawBehind(panels, meetDrawRaw);
}

/** Draws the car park's backdrop, darkened towards the left for the main menu. */
export function drawMenuBackdrop(): void {
  meetDraw();
  if (!(MEETSC.dk && menuLiteOn())) shadeForMenu();
}

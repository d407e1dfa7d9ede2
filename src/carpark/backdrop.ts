import { menuLiteOn } from './lightMode';
import { meetDrawLite } from './lightScene';
import { meetDrawRaw, shadeForMenu } from './scene';
import { MEETSC } from './state';

/** Covers the screen with the car park, live or light. Call it first, under the frame's plain transform. */
export function meetDraw(): void {
  if (menuLiteOn()) meetDrawLite();
  else meetDrawRaw();
}

/** Draws the car park's backdrop, darkened towards the left for the main menu. */
export function drawMenuBackdrop(): void {
  meetDraw();
  if (!(MEETSC.dk && menuLiteOn())) shadeForMenu();
}

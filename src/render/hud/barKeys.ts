/** The keys of the race's top bar, and the place of its menu button. */

import type { Point, Rect } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { R } from '../../shell/canvas';
import { BAR_PADR } from '../../shell/margins';
import { BAR_Y } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import type { KeyState } from './materials';
import { embossed, lighter, pushKey } from './materials';
import { DIM } from './style';

const CORNER = 7;

export const MENU_BTN = R(() => ({ x: shell.DW - 76 - BAR_PADR, y: BAR_Y + 3, w: 66, h: 30 }));

export const menuBarRect = (): Rect => MENU_BTN;

/** Whether a point lies on the top bar's menu button. */
export function menuBarHit(g: Point): boolean {
  const { x, y, w, h } = MENU_BTN;
  return inRect(g, { x: x - 2, y: y - 1, w: w + 4, h: h + 2 });
}

/** A key of the bar, a little lower than its rectangle so that the bar shows round it. */
export function paintBarKey(
  { x, w }: Rect,
  text: string,
  size: number,
  colour: string,
  state: KeyState = 'ready',
): void {
  const y = pushKey({ x: x + 1, y: BAR_Y + 3.5, w: w - 2, h: 26.5 }, CORNER, colour, state);
  embossed(text, x + w / 2, y + 0.8, size, state === 'off' ? DIM : lighter(colour, 0.6), w - 9);
}

/** Where things lie on the friends screen. */

import type { Rect } from '../../core/geometry';
import { R } from '../../shell/canvas';
import { shell } from '../../shell/state';

export const FR_CODE: Rect = { x: 24, y: 104, w: 328, h: 112 };
export const FR_SHARE: Rect = { x: 40, y: 232, w: 296, h: 44 };
export const FR_ADD: Rect = { x: 40, y: 288, w: 296, h: 40 };
export const FR_HELP: Rect = { x: 40, y: 344, w: 296, h: 64 };

/** The rows of a page. */
export const ROWS = 6;

/** The card that holds the list. */
export const FR_LIST = R(() => ({ x: 368, y: 104, w: Math.max(420, shell.DW - 392), h: 416 }));
/** In the heading's line: below the rows there is no room for them. */
export const FR_PGUP = R(() => ({ x: FR_LIST.x + FR_LIST.w - 96, y: FR_LIST.y + 6, w: 42, h: 32 }));
export const FR_PGDN = R(() => ({ ...FR_PGUP, x: FR_PGUP.x + 46 }));

export const frRowRect = (index: number): Rect => ({
  x: FR_LIST.x + 16,
  y: 160 + 56 * index,
  w: FR_LIST.w - 32,
  h: 52,
});

const fromRight = (row: Rect, left: number, w: number): Rect => ({ x: row.x + row.w - left, y: row.y + 9, w, h: 34 });

/** A row's button, and a request's second one, which declines. */
export const frInvRect = (index: number): Rect => fromRight(frRowRect(index), 96, 88);
export const frReqNoRect = (index: number): Rect => fromRight(frRowRect(index), 136, 34);

/** The row width from which the columns stand at their usual places. */
const ROOMY = 536;

/** Where the columns of a row begin; the rating ends at its place. */
export function frCols({ x, w }: Rect) {
  const lack = Math.max(0, ROOMY - w);
  return {
    place: x + 12,
    avatar: x + 42,
    name: x + 64,
    status: x + 200 - lack / 2,
    car: x + 324 - lack,
    rating: x + w - 110,
  };
}

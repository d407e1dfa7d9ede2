import type { Rect } from '../../core/geometry';
import { R } from '../../shell/canvas';
import { shell } from '../../shell/state';

// Where things lie on the screen of recorded runs.

/** The card on the left, with its buttons: distance, car, nitro, the record, and the start. */
export const GH_CARD: Rect = { x: 24, y: 104, w: 344, h: 416 };
export const GH_DIST: Rect = { x: 40, y: 188, w: 312, h: 40 };
export const GH_CAR: Rect = { x: 40, y: 240, w: 312, h: 40 };
export const GH_NOS: Rect = { x: 40, y: 344, w: 312, h: 36 };
export const GH_TOP: Rect = { x: 40, y: 392, w: 312, h: 40 };
export const GH_GO: Rect = { x: 40, y: 448, w: 312, h: 48 };

export const ROWS = 10;

/** The board's card. */
export const ghLbCard = R(() => ({ x: 384, y: 104, w: Math.max(420, shell.DW - 408), h: 416 }));

/** The two switches above the board: its cars, and its time. */
export const BOARD = R(() => {
  const w = (ghLbCard.w - 40) / 2;
  const selRect = { x: ghLbCard.x + 16, y: ghLbCard.y + 56, w, h: 34 };
  return { selRect, wkRect: { ...selRect, x: ghLbCard.x + 24 + w } };
});

export const rowRect = (row: number): Rect => ({
  x: ghLbCard.x + 8,
  y: ghLbCard.y + 128 + 26 * row,
  w: ghLbCard.w - 16,
  h: 23,
});

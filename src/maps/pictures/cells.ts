/** Trees stand in dozens, and to shrink a picture costs four times what it costs to copy one: each is shrunk once. */

import { ask } from '../../shell/ask';
import { type Picture, PictureCache } from '../../shell/pictures';
import { shell } from '../../shell/state';
import { readGrid } from './draw';
import type { Texture } from './sheet';

/** More than ever stand in a view. */
const MOST_KEPT = 96;
/** New sizes in one frame on show. The others are shrunk as they are drawn, as all are while the camera zooms. */
const MOST_NEW = 2;
/** No sheet has so many cells, and none is so wide on a screen. */
const CELLS = 64;
const COLUMNS = 4096;

/** Tells the sheets apart. */
const ids = new WeakMap<Texture, number>();
let lastId = 0;

function idOf(sheet: Texture): number {
  const known = ids.get(sheet);
  if (known) return known;
  ids.set(sheet, ++lastId);
  return lastId;
}

const keptCells = new PictureCache<number>({ scope: 'drive', limit: MOST_KEPT });
let room = MOST_NEW;

/** A part of a sheet, in shares of its width and height, and where it is shown. */
export interface Part {
  from: number;
  to: number;
  top: number;
  bottom: number;
  x: number;
  y: number;
  w: number;
  h: number;
}

export function beginCells(): void {
  room = MOST_NEW;
}

function newCell(key: number, sheet: Texture, { from, to, top, bottom }: Part, w: number, h: number): Picture | null {
  const shrink = (g: CanvasRenderingContext2D) => {
    const sw = (to - from) * sheet.width;
    const sh = (bottom - top) * sheet.height;
    g.drawImage(sheet, from * sheet.width, top * sheet.height, sw, sh, 0, 0, w, h);
  };
  return ask(() => keptCells.paint(key, { x: 0, y: 0, w, h, scale: 1 }, shrink), null, room-- <= 0);
}

/** Copies a cell that begins at a share of its sheet onto whole pixels; false if it leans, or isn't shrunk yet. */
export function copyCell(sheet: Texture, part: Part): boolean {
  const { ctx } = shell;
  const { a, b, d, e, f } = readGrid(ctx);
  if (b !== 0 || a <= 0) return false;
  const { from, x, y, w, h } = part;
  const width = Math.round(a * w);
  const key = (idOf(sheet) * COLUMNS + width) * CELLS + Math.round(from * CELLS);
  const kept = keptCells.use(key) ?? newCell(key, sheet, part, width, Math.round(d * h));
  if (!kept) return false;
  ctx.resetTransform();
  // Its foot stays on the ground, though a copy serves for all heights of its width.
  ctx.drawImage(kept.cv, Math.round(a * x + e), Math.round(d * (y + h) + f) - kept.h);
  ctx.setTransform(a, b, 0, d, e, f);
  return true;
}

/** Placing a map's pictures in camera space. Only what can be seen of a wide one is drawn. */

import { mod } from '../../core/math';
import type { MapLayer } from '../../drive/maps/module';
import { fovVL, fovVW } from '../../render/camera';
import { PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { keptBlock } from './keptBlocks';
import { addCover, hiddenRows, type Outline, passCover } from './outline';
import type { Sheet } from './sheet';

const VIEW_MARGIN = 40;
/** The x at which the camera's own metre stands, whatever the parallax. */
export const ANCHOR_X = 190;

/** The visible strip of camera space, with a margin on either side. */
export const view = { vL: 0, vR: 0 };

/** Brings `view` up to date; the store does so at the start of a frame. */
export function readView(): void {
  view.vL = fovVL() - S.wOff - VIEW_MARGIN;
  view.vR = view.vL + fovVW() + 2 * VIEW_MARGIN;
}

/** Whether anything between two x lies in the visible strip, or within `margin` of it. */
export const inView = (left: number, right: number, margin = 0): boolean =>
  right >= view.vL - margin && left <= view.vR + margin;

/** Where a metre of the world stands in a layer that passes at `parallax` times the road's speed. */
export const layerX = (metre: number, parallax: number, px: number): number => ANCHOR_X + (metre * PXM - px) * parallax;

/** How a point becomes a pixel of the canvas in the present layer. The context tells it in a new object, so it is asked once. */
const grid = { a: 1, b: 0, d: 1, e: 0, f: 0, known: false };

/** For a layer that draws into another canvas under a transform of its own. */
export function setGrid(a: number, b: number, e: number, d = a, f = 0): void {
  grid.a = a;
  grid.b = b;
  grid.d = d;
  grid.e = e;
  grid.f = f;
  grid.known = true;
}

export function readGrid(ctx: CanvasRenderingContext2D): Readonly<typeof grid> {
  if (!grid.known) {
    const { a, b, d, e, f } = ctx.getTransform();
    setGrid(a, b, e, d, f);
  }
  return grid;
}

/** A layer that draws sheets. All of them stand in the transform in which it begins. */
export function onOwnGrid(layer: MapLayer): MapLayer {
  return (px, horizon, viewDist) => {
    grid.known = false;
    layer(px, horizon, viewDist);
  };
}

/** The nearest x on a whole pixel of the canvas. Parts that meet anywhere else let a line of what is behind them through. */
function onPixel(x: number, leaningOverlap: number): number {
  const { a, b, e } = grid;
  return b === 0 && a !== 0 ? (Math.round(a * x + e) - e) / a : x + leaningOverlap;
}

/** The sheet that is being drawn: its upper left corner, and the x between which its present part lies. */
const part = { x: 0, y: 0, from: 0, to: 0 };

/** Draws the present part from one y to another. */
function drawPart(ctx: CanvasRenderingContext2D, sheet: Sheet, top: number, bottom: number): void {
  if (bottom <= top) return;
  const { x, y, from, to } = part;
  const density = sheet.width / sheet.w;
  const sy = ((top - y) * sheet.height) / sheet.h;
  const sh = ((bottom - top) * sheet.height) / sheet.h;
  const last = sheet._p.length - 1;
  for (let i = 0; i <= last; i++) {
    const slice = sheet._p[i];
    const begins = x + slice[0] / density;
    const ends = x + slice[2] / density;
    if (ends < from - 1 || begins > to + 1) continue;
    const left = i > 0 && begins > from - 1 ? Math.max(from, onPixel(begins, 0)) : from;
    const right = i < last && ends < to + 1 ? Math.min(to, onPixel(ends, 1)) : to;
    const sx = Math.max(0, (left - x) * density - slice[3]);
    const sw = Math.min(slice[4], (right - x) * density - slice[3]) - sx;
    if (sw > 0) ctx.drawImage(slice[1], sx, sy, sw, sh, left, top, right - left, bottom - top);
  }
}

/** The rows of a block that a nearer picture must hide for its stretched rest to cost less than a copy of it all. */
const MOSTLY = 0.9;

const area = { x: 0, y: 0, w: 0, h: 0 };

/** Copies one of a sheet's blocks. False if it is cut off within the view, or must be stretched. */
function copyBlock(ctx: CanvasRenderingContext2D, sheet: Sheet, outline: Outline, i: number, from: number, to: number) {
  const { a, d, e, f } = grid;
  const { x, y } = part;
  const left = outline[i - 1]?.[0] ?? 0;
  const [right, top, bottom] = outline[i];
  const cut = (x + left < from - 1 && from > view.vL) || (x + right > to + 1 && to < view.vR);
  if (ctx !== shell.ctx || cut) return false;
  area.x = Math.round(a * left);
  area.y = Math.floor(d * top);
  area.w = Math.round(a * right) - area.x;
  area.h = Math.ceil(d * bottom) - area.y;
  const column = Math.round(a * x + e) + area.x;
  // The next tile may begin a pixel further on.
  if (i === outline.length - 1 && column + area.w < Math.round(a * Math.min(to, x + right) + e)) return false;
  const copy = keptBlock(outline[i], sheet, area, a);
  if (!copy) return false;
  ctx.resetTransform();
  ctx.drawImage(copy, column, Math.round(d * y + f) + area.y);
  ctx.setTransform(a, 0, 0, d, e, f);
  return true;
}

/** Draws the present part block by block, each but for what will be hidden of it. */
function drawBlocks(ctx: CanvasRenderingContext2D, sheet: Sheet, outline: Outline): void {
  const { x, y, from, to } = part;
  const { a, e } = grid;
  const corner = Math.round(a * x + e);
  const last = outline.length - 1;
  part.to = from;
  for (let i = 0; i <= last && part.to < to; i++) {
    const block = outline[i];
    const ends = i < last ? (corner + Math.round(a * block[0]) - e) / a : to;
    if (ends <= from) continue;
    part.from = part.to;
    part.to = Math.min(to, ends);
    const height = block[2] - block[1];
    const hidden = hiddenRows(part.from, part.to, y + block[1], y + block[2]);
    if (height <= 0 || hidden.bottom - hidden.top >= height) continue;
    const { top, bottom } = hidden;
    if (bottom - top < MOSTLY * height && copyBlock(ctx, sheet, outline, i, from, to)) continue;
    drawPart(ctx, sheet, y + block[1], top);
    drawPart(ctx, sheet, bottom, y + block[2]);
  }
}

/** Draws what lies between `from` and `to` of a sheet whose upper left corner is at (x, y), and will be seen. */
export function drawColumns(sheet: Sheet, x: number, y: number, from: number, to: number, ctx = shell.ctx): void {
  readGrid(ctx);
  passCover(sheet.outline);
  part.x = x;
  part.y = y;
  part.from = from;
  part.to = to;
  // Blocks that lean cannot meet on whole pixels.
  if (sheet.outline && grid.b === 0 && grid.a > 0) drawBlocks(ctx, sheet, sheet.outline);
  else drawPart(ctx, sheet, y, y + sheet.h);
}

/** Announces a sheet that this frame will draw, level and opaque as it is: what it hides is not drawn before it. */
export function expectPiece(sheet: Sheet | null, x: number, baseY: number, from = view.vL, to = view.vR): void {
  if (!sheet?.outline || x >= to || x + sheet.w <= from) return;
  addCover(sheet.outline, x, baseY - sheet.h, Math.max(x, from), Math.min(x + sheet.w, to));
}

/** The same for a sheet that will be repeated across the view. */
export function expectRow(sheet: Sheet, originX: number, baseY: number): void {
  for (let x = view.vL - mod(view.vL - originX, sheet.w); x < view.vR; x += sheet.w) expectPiece(sheet, x, baseY);
}

/** Draws a sheet with its left edge at `x`, standing on `baseY`. Tells whether any of it shows. */
export function drawPiece(sheet: Sheet, x: number, baseY: number, ctx = shell.ctx): boolean {
  const from = Math.max(x, view.vL);
  const to = Math.min(x + sheet.w, view.vR);
  if (to > from) drawColumns(sheet, x, baseY - sheet.h, from, to, ctx);
  return to > from;
}

/** Draws one tile of a row between `from` and `to`, so that it joins its neighbours without a seam. */
export function drawTile(sheet: Sheet, x: number, baseY: number, from: number, to: number): void {
  readGrid(shell.ctx);
  const left = x > from ? onPixel(x, 0) : from;
  const right = x + sheet.w < to ? onPixel(x + sheet.w, 1) : to;
  if (right > left) drawColumns(sheet, x, baseY - sheet.h, left, right);
}

/** Repeats a sheet from `from` to `to`, standing on `baseY`; one of its copies begins at `originX`. */
export function drawRow(sheet: Sheet, originX: number, baseY: number, from = view.vL, to = view.vR): void {
  for (let x = from - mod(from - originX, sheet.w); x < to; x += sheet.w) drawTile(sheet, x, baseY, from, to);
}

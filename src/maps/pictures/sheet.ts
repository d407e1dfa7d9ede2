/** A map's picture in the form in which it is drawn: whole, or in slices that any graphics chip can hold. */

import type { Rect } from '../../core/geometry';
import type { Job } from '../../core/job';
import { newSurface } from '../../shell/surface';
import { hbDilim } from '../release';
import { heldBetween, type Outline } from './outline';

export type Texture = ImageBitmap | HTMLCanvasElement | HTMLImageElement;

/** The columns from `x0` to `x1`. Its picture begins at column `origin`; `settled` is 1 once no bitmap is to replace it. */
type Slice = [x0: number, picture: Texture, x1: number, origin: number, columns: number, settled: 0 | 1];

export interface Sheet {
  /** Marks a holder ("tutucu") of slices for the release. */
  readonly tut: 1;
  /** Pixels. */
  readonly width: number;
  readonly height: number;
  /** Design units. */
  readonly w: number;
  readonly h: number;
  /** Its size as a share of its file's. */
  readonly _f: number;
  readonly _p: readonly Slice[];
  /** Null: any of it may show. */
  readonly outline: Outline | null;
}

/** How a wide picture is cut: each slice reaches so many columns beyond its own on either side. */
export interface Slicing {
  /** Pictures of more columns than this are cut. */
  above(): number;
  /** A slice's own columns. Without: `SLICE_COLUMNS`. */
  columns?: number;
  before: number;
  after: number;
}

export const SLICE_COLUMNS = 2048;

/** A sheet of one picture that shows `w` × `h` design units. */
export function sheetOf(picture: Texture, w = picture.width, h = picture.height, _f = 1): Sheet {
  const { width, height } = picture;
  return { tut: 1, width, height, w, h, _f, _p: [[0, picture, width, 0, width, 1]], outline: null };
}

/** The picture of a sheet that is not sliced. */
export const pictureOf = (sheet: Sheet): Texture => sheet._p[0][1];

/** Copies the source's columns from `left` on, `scale` times their size, over a whole surface. */
export function copyColumns(onto: CanvasRenderingContext2D, source: Sheet, left: number, scale: number): void {
  const { width, height } = onto.canvas;
  for (const [x0, picture, x1, origin] of source._p) {
    const from = Math.max(0, Math.round((x0 - left) * scale));
    const to = Math.min(width, Math.round((x1 - left) * scale));
    if (to <= from) continue;
    const sx = Math.max(0, left + from / scale - origin);
    const sw = Math.min((to - from) / scale, picture.width - sx);
    onto.drawImage(picture, sx, 0, sw, source.height, from, 0, to - from, height);
  }
}

/** One bitmap takes less memory than a canvas with its texture. */
function turnIntoBitmap(slice: Slice): void {
  if (typeof createImageBitmap !== 'function') return;
  const canvas = slice[1];
  slice[5] = 0;
  void createImageBitmap(canvas)
    .then((bitmap) => {
      if (bitmap.width !== canvas.width) return bitmap.close();
      slice[1] = bitmap;
      hbDilim([[0, canvas]], true);
    })
    .catch(() => {})
    .finally(() => {
      slice[5] = 1;
    });
}

interface CopyOptions {
  /** The copy's size as a share of the file's. Without: the source's. */
  scale?: number;
  slicing?: Slicing;
  /** Works on each slice once it is filled, in the pixels that may hold anything. */
  retouch?(surface: CanvasRenderingContext2D, held: Rect): void;
}

/** Where a slice may hold anything, in pixels. Its first column is column `origin` of a copy that is `width` wide. */
function heldPixels({ outline, w }: Sheet, width: number, origin: number, slice: HTMLCanvasElement): Rect | null {
  if (!outline) return { x: 0, y: 0, w: slice.width, h: slice.height };
  const density = width / w;
  const held = heldBetween(outline, origin / density, (origin + slice.width) / density);
  if (!held) return null;
  const x = Math.max(0, Math.floor(held.left * density) - origin);
  const y = Math.max(0, Math.floor(held.top * density));
  const right = Math.min(slice.width, Math.ceil(held.right * density) - origin);
  const bottom = Math.min(slice.height, Math.ceil(held.bottom * density));
  return { x, y, w: right - x, h: bottom - y };
}

/** Copies a sheet, a slice at each step. */
export function* copyOf(source: Sheet, { scale = source._f, slicing, retouch }: CopyOptions): Job<Sheet> {
  const width = Math.max(1, Math.round((source.width * scale) / source._f));
  const height = Math.max(1, Math.round((source.height * scale) / source._f));
  const ratio = width / source.width;
  const cut = slicing && width > slicing.above() ? slicing : null;
  const step = cut ? (cut.columns ?? SLICE_COLUMNS) : width;
  const slices: Slice[] = [];
  let done = false;
  try {
    for (let x0 = 0; x0 < width; x0 += step) {
      if (x0 > 0) yield;
      const x1 = Math.min(width, x0 + step);
      const origin = Math.max(0, x0 - (cut?.before ?? 0));
      const columns = Math.min(width, x1 + (cut?.after ?? 0)) - origin;
      const surface = newSurface(columns, height);
      slices.push([x0, surface.canvas, x1, origin, columns, 1]);
      copyColumns(surface, source, origin / ratio, ratio);
      const held = retouch && heldPixels(source, width, origin, surface.canvas);
      if (held) retouch(surface, held);
    }
    done = true;
  } finally {
    if (!done) hbDilim(slices, true);
  }
  if (cut) slices.forEach(turnIntoBitmap);
  return { tut: 1, width, height, w: source.w, h: source.h, _f: scale, _p: slices, outline: source.outline };
}

/** Lays a colour over what a surface holds, and leaves it as transparent as it was. */
export function tint(surface: CanvasRenderingContext2D, colour: string): void {
  surface.save();
  surface.resetTransform();
  surface.globalCompositeOperation = 'source-atop';
  surface.fillStyle = colour;
  surface.fillRect(0, 0, surface.canvas.width, surface.canvas.height);
  surface.restore();
}

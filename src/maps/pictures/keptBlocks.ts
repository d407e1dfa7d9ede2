/** Blocks of wide pictures at the size at which they show: to stretch a landscape costs ten times what it costs to copy it. */

import { ask } from '../../shell/ask';
import { PictureCache } from '../../shell/pictures';
import type { Block } from './outline';
import type { Sheet } from './sheet';

/** More than a view holds. */
const MOST_KEPT = 160;
/** So many are made in a frame on show: what is new in it must not hold it up. */
const MOST_NEW = 1;
/** A copy serves for all scales that differ by less than this: half a pixel across a usual block. */
const NEAR = 0.002;

const kept = new PictureCache<Block>({ scope: 'drive', limit: MOST_KEPT });
let room = 0;

/** At the start of a frame of a map that keeps its blocks. */
export function beginBlocks(): void {
  room = MOST_NEW;
}

/** Whole pixels from the sheet's own corner. */
interface PixelArea {
  x: number;
  y: number;
  w: number;
  h: number;
}

/** Draws a sheet from its corner on. Its slices overlap by a column, so that no seam shows. */
function drawSlices(surface: CanvasRenderingContext2D, { width, height, w, h, _p }: Sheet): void {
  const density = width / w;
  for (const [x0, picture, x1, origin, columns] of _p) {
    const sx = x0 - origin;
    const sw = Math.min(columns - sx, x1 - x0 + 1);
    surface.drawImage(picture, sx, 0, sw, height, x0 / density, 0, sw / density, h);
  }
}

const newBlock = (block: Block, sheet: Sheet, { x, y, w, h }: PixelArea, scale: number): HTMLCanvasElement | null =>
  ask(
    () => kept.paint(block, { x: -x, y: -y, w, h, scale }, (surface) => drawSlices(surface, sheet), sheet).cv,
    null,
    room-- <= 0,
  );

/** A block at `scale`, or nearly so; null if it must be stretched in this frame. */
export function keptBlock(block: Block, sheet: Sheet, area: PixelArea, scale: number): HTMLCanvasElement | null {
  const known = kept.use(block);
  const fits = known?.a === sheet && known.w === area.w && known.h === area.h;
  if (fits && Math.abs(known.scale / scale - 1) < NEAR) return known.cv;
  return newBlock(block, sheet, area, scale) ?? (fits ? known.cv : null);
}

/** The road's surface on a slope. A slanted copy costs ten times a level one, so it is kept sheared, in two slices. */

import { ask } from '../../../shell/ask';
import { PictureCache } from '../../../shell/pictures';
import { shell } from '../../../shell/state';
import { copyLeaning, isItsTurn, leanOf, leanStep, nearlyLeaning, roomToLean, Steadiness, stepsShow } from '../../lean';

/** A kept slope differs a little from the road's: in slices, each at its true height, that does not add up. */
const SLICES = 2;

/**
 * By surface: its picture changes with the speed, but not its canvas. The slices lie one below the other: to copy a part
 * of a picture costs half as much if it is as wide as the whole.
 */
const SHEARED = new PictureCache<object>({ scope: 'drive' });

const steadiness = new Steadiness<HTMLCanvasElement>(new WeakMap());

const sliceAt = (width: number, slice: number): number => Math.round((slice * width) / SLICES);

/** How far a slice's ends stand above and below its middle. */
const reachOf = (width: number, slope: number): number => Math.ceil((roomToLean(slope) * width) / SLICES / 2) + 1;

function keep(surface: object, picture: HTMLCanvasElement, height: number, slope: number) {
  const { width } = picture;
  const reach = reachOf(width, slope);
  const sliceH = height + 2 * reach;
  const paint = (c: CanvasRenderingContext2D) => {
    c.resetTransform();
    c.imageSmoothingEnabled = stepsShow();
    for (let slice = 0; slice < SLICES; slice++) {
      const left = sliceAt(width, slice);
      const w = sliceAt(width, slice + 1) - left;
      const top = slice * sliceH + reach;
      if (c.imageSmoothingEnabled) {
        c.setTransform(1, slope, 0, 1, 0, top - (slope * w) / 2);
        c.drawImage(picture, left, 0, w, picture.height, 0, 0, w, height);
      } else copyLeaning(c, { cv: picture, x: left + w / 2, h: picture.height }, left, w, -left, top, slope, height);
    }
  };
  const frame = { x: 0, y: reach, w: Math.ceil(width / SLICES), h: SLICES * sliceH, scale: 1 };
  return SHEARED.paint(surface, frame, paint, picture, height, slope);
}

const newSlope = (...shape: Parameters<typeof keep>) => ask(() => keep(...shape), null);

/** Makes the canvas of a surface before a road's first slope: a new one is felt in the frame that needs it. */
export function prepareLeaningGround(surface: object, picture: HTMLCanvasElement): void {
  if (!SHEARED.has(surface)) keep(surface, picture, picture.height, 0);
}

/** The same while the slope changes too fast for anything to be kept, or the frame is full. */
function drawSlanted(
  picture: HTMLCanvasElement,
  height: number,
  first: number,
  end: number,
  x: number,
  y: number,
  lean: number,
) {
  const { ctx } = shell;
  const { width } = picture;
  ctx.resetTransform();
  ctx.translate(x, y);
  ctx.rotate(lean);
  for (let tile = first - width; tile < end + height; tile += width) ctx.drawImage(picture, tile - x, 0, width, height);
}

/**
 * Lays copies of a surface's picture side by side, from the pixel `first` on and as far as `end`. Their upper edge runs
 * through (x, y), and leans as a transform does that begins with `a` and `b`. The caller restores the transform.
 */
export function drawLeaningGround(
  surface: object,
  picture: HTMLCanvasElement,
  height: number,
  first: number,
  end: number,
  x: number,
  y: number,
  a: number,
  b: number,
): void {
  const { ctx } = shell;
  const { width } = picture;
  const step = leanStep(width / SLICES / 2, 1);
  const slope = leanOf(a, b, picture.height, step);
  const steady = steadiness.isSteady(picture, 0, height, slope);
  const near = nearlyLeaning(SHEARED.get(surface), picture, height, slope, step);
  const kept =
    SHEARED.find(surface, 1, picture, height, slope) ??
    (steady && (!near || isItsTurn(surface)) ? newSlope(surface, picture, height, slope) : near);
  if (!kept) {
    drawSlanted(picture, height, first, end, x, y, Math.atan2(b, a));
    return;
  }
  ctx.resetTransform();
  const sliceH = kept.h / SLICES;
  for (let tile = first; tile < end; tile += width) {
    for (let slice = 0; slice < SLICES; slice++) {
      const left = sliceAt(width, slice);
      const w = sliceAt(width, slice + 1) - left;
      if (tile + left + w <= 0 || tile + left >= end) continue;
      const top = Math.round(y + (tile + left + w / 2 - x) * (b / a)) - kept.y;
      ctx.drawImage(kept.cv, 0, slice * sliceH, w, sliceH, tile + left, top, w, sliceH);
    }
  }
}

import { clamp01 } from '../../core/math';
import { blank, brightness, isBodyAt, mixInto, type Pixels, wordsOf, type Xy } from './image';
import { countNearby, flood, floodFrom, forNeighbours, type Mask, maskOf } from './masks';

// The pictures here are boxes cut out around one wheel, all of one size; `hub` is measured from their corner.

function distanceFrom([cx, cy]: Xy, width: number): (index: number) => number {
  return (index) => Math.sqrt(((index % width) - cx) ** 2 + (Math.floor(index / width) - cy) ** 2);
}

/**
 * Puts back, over a freshly drawn wheel, all that lies outside its tyre and the body that reaches into it.
 * Returns the distance from the hub of the nearest body pixel restored.
 */
export function restoreBody(withWheel: Pixels, before: Pixels, hub: Xy, tyre: number): number {
  const { data, width, height } = before;
  const [fresh, old] = [wordsOf(withWheel), wordsOf(before)];
  const isBody = (index: number) => data[index * 4 + 3] > 60 && isBodyAt(data, index * 4);
  const restored = new Uint8Array(old.length);
  const alongTyre: number[] = [];
  for (let y = 0, index = 0; y < height; y++) {
    for (let x = 0; x < width; x++, index++) {
      const squared = (x - hub[0]) * (x - hub[0]) + (y - hub[1]) * (y - hub[1]);
      if (squared <= tyre * tyre) continue;
      fresh[index] = old[index];
      restored[index] = 1;
      if (squared <= (tyre + 1) * (tyre + 1) && isBody(index)) alongTyre.push(index);
    }
  }

  const distance = distanceFrom(hub, width);
  let nearest = Math.min(...alongTyre.map(distance));
  floodFrom(alongTyre, width, height, (index) => {
    if (restored[index] || !isBody(index)) return false;
    fresh[index] = old[index];
    restored[index] = 1;
    nearest = Math.min(nearest, distance(index));
    return true;
  });
  return nearest;
}

/** How to find a fender that hangs over its tyre. */
export interface FenderRule {
  /** Below `lo` a pixel is dark; along the arch's mouth it is all fender from `hi`. */
  lo: number;
  hi: number;
  /** The fender's lowest row, in tyre radii below the hub. */
  dy: number;
}

/** A fender's lip: how much of each pixel it covers, and how near to the hub it comes. */
interface Lip {
  cover: Float32Array;
  nearest: number;
}

/** Finds the lip within `reach` of the hub. Null when there is none, or when what was found cuts into the tyre. */
export function fenderOverSinif(image: Pixels, rule: FenderRule, hub: Xy, tyre: number, reach: number): Lip | null {
  const { data, width, height } = image;
  const distance = distanceFrom(hub, width);
  const light = (index: number) => (data[index * 4 + 3] < 8 ? 0 : brightness(data, index * 4));
  const mouth = flood(
    width,
    height,
    (index) => light(index) < rule.lo,
    (x, y) => distance(y * width + x) <= 0.6 * tyre,
  );
  const qualifies = (index: number) => !mouth[index] && Math.floor(index / width) - hub[1] <= rule.dy * tyre;
  const fender = flood(width, height, qualifies, (x, y) => distance(y * width + x) > tyre + 4);

  const cover = new Float32Array(fender.length);
  let nearest = Number.POSITIVE_INFINITY;
  for (let index = 0; index < cover.length; index++) {
    if (!fender[index] || distance(index) > reach) continue;
    cover[index] = touches(mouth, index, width) ? clamp01((light(index) - rule.lo) / (rule.hi - rule.lo)) : 1;
    if (cover[index] > 0.02) nearest = Math.min(nearest, distance(index));
  }
  return Number.isFinite(nearest) && nearest >= 0.75 * tyre ? { cover, nearest } : null;
}

function touches(mask: Mask, index: number, width: number): boolean {
  let found = false;
  forNeighbours(index, width, mask.length, (neighbour) => {
    if (mask[neighbour]) found = true;
  });
  return found;
}

/** Lays the lip of `before` over a freshly drawn wheel, and returns the lip alone. */
export function layLip(withWheel: Pixels, before: Pixels, { cover }: Lip): Pixels {
  const lip = blank(before.width, before.height);
  cover.forEach((share, index) => {
    if (share <= 0) return;
    const [r, g, b] = before.data.subarray(index * 4, index * 4 + 3);
    lip.data.set([r, g, b, Math.round(share * 255)], index * 4);
    mixInto(withWheel.data, index * 4, r, g, b, share);
  });
  return lip;
}

const UNCOVERED_MARGIN = 6;

/** The tyre that the lip hides, and a little more, taken from the bare wheel. */
export function tyreUnderLip(bareWheel: Pixels, { cover }: Lip, hub: Xy, radius: number): Pixels {
  const { width, height } = bareWheel;
  const distance = distanceFrom(hub, width);
  const nearLip = countNearby(
    maskOf(cover.length, (index) => cover[index] > 0),
    width,
    height,
    UNCOVERED_MARGIN,
  );
  const band = blank(width, height);
  nearLip.forEach((count, index) => {
    if (count > 0 && distance(index) <= radius)
      band.data.set([...bareWheel.data.subarray(index * 4, index * 4 + 3), 255], index * 4);
  });
  return band;
}

/** A skin with wheels of its own has its red calipers painted in. They are split (ayır) off, or they would turn. */
import type { Disc } from '../state';
import { canvasOf, copiedPixels } from '../surfaces';

function redPixels(rim: Uint8ClampedArray): Uint8Array {
  return new Uint8Array(rim.length / 4).map((_, pixel) => {
    const [red, green, blue, alpha] = rim.subarray(4 * pixel, 4 * pixel + 4);
    return alpha > 0 && red > 85 && red - green > 55 && red - blue > 50 ? 1 : 0;
  });
}

/** A mask with one more pixel all round, to take the caliper's soft edge along. */
function widened(mask: Uint8Array, side: number): Uint8Array {
  const wider = mask.slice();
  for (let y = 1; y < side - 1; y++) {
    for (let x = 1; x < side - 1; x++) {
      if (!mask[y * side + x]) continue;
      for (let row = y - 1; row <= y + 1; row++) wider.fill(1, row * side + x - 1, row * side + x + 2);
    }
  }
  return wider;
}

/** Takes the caliper out of a square rim's pixels and returns it; its place gets the opposite side's colours. */
export function splitCaliper(rim: Uint8ClampedArray, side: number): Uint8ClampedArray | null {
  const mask = widened(redPixels(rim), side);
  if (!mask.includes(1)) return null;
  const caliper = new Uint8ClampedArray(rim.length);
  mask.forEach((marked, pixel) => {
    if (!marked) return;
    const opposite = mask.length - 1 - pixel;
    caliper.set(rim.subarray(4 * pixel, 4 * pixel + 4), 4 * pixel);
    if (!mask[opposite]) rim.copyWithin(4 * pixel, 4 * opposite, 4 * opposite + 3);
  });
  return caliper;
}

/** Splits the red caliper off a skin's own rim disc and returns it as a layer; null when there is none. */
export function kalAyir({ cv, r }: Disc): Disc | null {
  const pixels = copiedPixels(cv);
  const caliper = splitCaliper(pixels.data, cv.width);
  if (!caliper) return null;
  cv.getContext('2d')?.putImageData(pixels, 0, 0);
  pixels.data.set(caliper);
  return { cv: canvasOf(pixels), r };
}

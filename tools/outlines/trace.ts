/** Finds a picture's outline in its alpha channel. All lengths are its own pixels. */
import type { Block } from '../../src/maps/pictures/outline';

/** Alpha up to this is not seen, and from this on nothing is seen through it. */
const ALPHA = { clear: 1, opaque: 253 };
/** As shares of the picture's height: the width of a block, and the blur that a smaller copy and its filter add. */
const BLOCK_WIDTH = 0.36;
const BLUR = 1 / 45;
const LEAST_BLUR = 4;
/** One more drawing call costs about as much as so many pixels: a share of the height's square, or a low picture's least. */
const CALL_COST = { share: 0.02, least: 1000 };

/** The first row of the longest run of rows that hold, and the row after its last. */
function longestRun(rows: boolean[]): [number, number] {
  let best: [number, number] = [0, 0];
  let from = 0;
  rows.forEach((holds, row) => {
    if (!holds) from = row + 1;
    else if (row + 1 - from > best[1] - best[0]) best = [from, row + 1];
  });
  return best;
}

function blockOf(alpha: Uint8Array, width: number, blur: number, left: number, right: number): Block {
  const height = alpha.length / width;
  const rows = Array.from({ length: height }, (_, y) =>
    alpha.subarray(y * width + Math.max(0, left - blur), y * width + Math.min(width, right + blur)),
  );
  const filled = rows.map((row) => row.some((a) => a > ALPHA.clear));
  if (!filled.includes(true)) return [right, 0, 0, 0, 0];
  const top = Math.max(0, filled.indexOf(true) - blur);
  const bottom = Math.min(height, filled.lastIndexOf(true) + 1 + blur);
  const [from, to] = longestRun(rows.map((row) => row.every((a) => a >= ALPHA.opaque)));
  const [solidTop, solidBottom] = [from + blur, to === height ? to : to - blur];
  return solidBottom > solidTop ? [right, top, bottom, solidTop, solidBottom] : [right, top, bottom, 0, 0];
}

/** The pixels that a block has drawn, less those that it hides. */
const costOf = ([right, top, bottom, solidTop, solidBottom]: Block, left: number): number =>
  (right - left) * (bottom - top - (solidBottom - solidTop));

/** Neighbours that are much alike become one block. `halo` is room for what the game will add around the shape. */
export function trace(alpha: Uint8Array, width: number, halo = 0): Block[] {
  const height = alpha.length / width;
  const blur = halo + Math.max(LEAST_BLUR, Math.ceil(BLUR * height));
  const step = Math.ceil(BLOCK_WIDTH * height);
  const blocks: Block[] = [];
  for (let left = 0; left < width; left += step) {
    const right = Math.min(width, left + step);
    const next = blockOf(alpha, width, blur, left, right);
    const lastLeft = blocks.at(-2)?.[0] ?? 0;
    const joined = blockOf(alpha, width, blur, lastLeft, right);
    const last = blocks.at(-1);
    const apart = last
      ? costOf(last, lastLeft) + costOf(next, left) + Math.max(CALL_COST.least, CALL_COST.share * height ** 2)
      : 0;
    if (last && costOf(joined, lastLeft) <= apart) blocks[blocks.length - 1] = joined;
    else blocks.push(next);
  }
  return blocks;
}

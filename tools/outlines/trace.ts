/** Finds a picture's outline in its alpha channel. All lengths are its own pixels. */
import type { Block } from '../../src/maps/pictures/outline';

/** Alpha up to this is not seen, and from this on nothing is seen through it. */
const ALPHA = { clear: 1, opaque: 253 };
/** The blur that a smaller copy and its filter add, as a share of the picture's height. */
const BLUR = 1 / 45;
const LEAST_BLUR = 4;

/**
 * How finely a picture is traced: the width of a block as a share of its height, and what one more drawing call costs,
 * in pixels: a share of the height's square, or a low picture's least.
 */
export const GRAIN = {
  land: { block: 0.36, call: { share: 0.02, least: 1000 } },
  /** For the night's lights: all that they may shine on is erased, copied and stretched besides. */
  lights: { block: 0.1, call: { share: 0, least: 250 } },
};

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
export function trace(alpha: Uint8Array, width: number, { block, call } = GRAIN.land, halo = 0): Block[] {
  const height = alpha.length / width;
  const blur = halo + Math.max(LEAST_BLUR, Math.ceil(BLUR * height));
  const step = Math.ceil(block * height);
  const blocks: Block[] = [];
  for (let left = 0; left < width; left += step) {
    const right = Math.min(width, left + step);
    const next = blockOf(alpha, width, blur, left, right);
    const lastLeft = blocks.at(-2)?.[0] ?? 0;
    const joined = blockOf(alpha, width, blur, lastLeft, right);
    const last = blocks.at(-1);
    const apart = last
      ? costOf(last, lastLeft) + costOf(next, left) + Math.max(call.least, call.share * height ** 2)
      : 0;
    if (last && costOf(joined, lastLeft) <= apart) blocks[blocks.length - 1] = joined;
    else blocks.push(next);
  }
  return blocks;
}

/** Outlines a sheet of things that stand apart: a block for each thing, and an empty one before it. */
export function traceThings(alpha: Uint8Array, width: number): Block[] {
  const height = alpha.length / width;
  const blur = Math.max(LEAST_BLUR, Math.ceil(BLUR * height));
  const filled = Array.from({ length: width }, () => false);
  alpha.forEach((a, at) => {
    if (a > ALPHA.clear) filled[at % width] = true;
  });
  const blocks: Block[] = [];
  for (let left = filled.indexOf(true); left >= 0; ) {
    let end = left;
    while (filled.indexOf(true, end) >= 0 && filled.indexOf(true, end) <= end + 2 * blur)
      end = filled.indexOf(true, end) + 1;
    const from = Math.max(0, left - blur);
    const to = Math.min(width, end + blur);
    if (from > 0) blocks.push([from, 0, 0, 0, 0]);
    blocks.push(blockOf(alpha, width, blur, from, to));
    left = filled.indexOf(true, end);
  }
  if (blocks.length > 0 && blocks[blocks.length - 1][0] < width) blocks.push([width, 0, 0, 0, 0]);
  return blocks;
}

// Passes that prepare a source picture before it is composed.
import { boxIn, carRows, forBox, luma, mixInto, type Pixels, saturation } from './image';
import { countNearby, type Mask, maskOf } from './masks';

/**
 * A rectangle of a kit's picture and what happens in it: `k` its tones become a ramp of light greys, `n` neutral
 * greys, `c` cooler; `x` nothing happens, whatever other entries say. Tones darker than `lo` are left alone.
 */
export type FlattenEntry = readonly [
  x: number,
  y: number,
  w: number,
  h: number,
  mode: 'k' | 'n' | 'c' | 'x',
  lo?: number,
  gain?: number,
];

const SOFT_START = 12;

/** Moves a kit's body tones towards grey, so that it takes paint like a base picture. Lamps and strong colours stay. */
export function flattenKit(image: Pixels, entries: readonly FlattenEntry[]): void {
  const { data, width, height } = image;
  const excluded = new Uint8Array(width * height);
  const { top, bottom } = carRows(image);
  const visit = ([x, y, w, h]: FlattenEntry, work: (index: number) => void) =>
    forBox(boxIn(image, x, Math.max(top, y), x + w, Math.min(bottom, y + h)), width, work);
  for (const entry of entries) if (entry[4] === 'x') visit(entry, (index) => excluded.fill(1, index, index + 1));

  for (const entry of entries) {
    const [, , , , mode, lo = mode === 'k' ? 55 : 100, gain = 1] = entry;
    if (mode === 'x') continue;
    visit(entry, (index) => {
      const at = index * 4;
      if (excluded[index] || data[at + 2] < data[at] - 4 || saturation(data, at) > 90) return;
      const light = luma(data[at], data[at + 1], data[at + 2]);
      const weight = Math.min(1, (light - lo + SOFT_START) / SOFT_START);
      if (weight <= 0) return;
      const grey = Math.min(255, mode === 'k' ? 150 + (light - 55) * 0.45 : light * gain);
      if (mode === 'c') mixInto(data, at, 0.7 * data[at], 0.88 * data[at + 1], data[at + 2], weight);
      else mixInto(data, at, grey, grey, grey, weight);
    });
  }
}

const HALO_PASSES = 4;
const MOST_LAYERS = 400;

/** Paints over the cyan marks ("işaret") in a block of a livery with the colours around them. Returns their area. */
export function skinIsaretPx(block: Pixels): number {
  const { data, width, height } = block;
  const isCyan = (index: number, lead: number, balance: number) => {
    const [r, g, b] = data.subarray(index * 4, index * 4 + 3);
    return g - r > lead && b - r > lead && Math.abs(g - b) < balance;
  };
  const grown = (mask: Mask, joins: (index: number) => boolean) => {
    const nearby = countNearby(mask, width, height, 1);
    return maskOf(mask.length, (index) => mask[index] === 1 || (nearby[index] > 0 && joins(index)));
  };
  let marked = maskOf(
    width * height,
    (index) => isCyan(index, 45, 38) && data[index * 4 + 1] > 110 && data[index * 4 + 2] > 110,
  );
  if (!marked.includes(1)) return 0;
  // Compression leaves a faint halo; one more ring takes the pixels that it has only tinged.
  for (let pass = 0; pass < HALO_PASSES; pass++) marked = grown(marked, (index) => isCyan(index, 22, 30));
  marked = grown(marked, () => true);

  const area = marked.reduce((sum, mark) => sum + mark, 0);
  let layers = 0;
  while (layers < MOST_LAYERS && fillLayer(block, marked)) layers++;
  return area;
}

/** Gives each marked pixel at the rim the mean of its unmarked neighbours. False when there was none. */
function fillLayer(block: Pixels, marked: Mask): boolean {
  const { data, width } = block;
  const filled: number[] = [];
  marked.forEach((mark, index) => {
    if (!mark) return;
    const x = index % width;
    const y = Math.floor(index / width);
    const known: number[] = [];
    forBox(boxIn(block, x - 1, y - 1, x + 2, y + 2), width, (other) => {
      if (!marked[other]) known.push(other * 4);
    });
    if (known.length === 0) return;
    for (let c = 0; c < 3; c++) data[index * 4 + c] = known.reduce((sum, at) => sum + data[at + c], 0) / known.length;
    filled.push(index);
  });
  for (const index of filled) marked[index] = 0;
  return filled.length > 0;
}

/** Layer pictures are compressed: a smaller sum of channel differences is noise. */
const DIFF_T = 34;
/** So far around a difference the layer is copied too. */
export const DIFF_R = 2;

/** Copies a layer onto the target only where it differs from the base picture, and a little around that. */
export function copyDifference(target: Pixels, base: Pixels, layer: Pixels): void {
  const differs = maskOf(base.width * base.height, (index) => {
    let sum = 0;
    for (let at = index * 4; at < index * 4 + 3; at++) sum += Math.abs(layer.data[at] - base.data[at]);
    return sum > DIFF_T;
  });
  countNearby(differs, base.width, base.height, DIFF_R).forEach((count, index) => {
    if (count > 0) target.data.set([...layer.data.subarray(index * 4, index * 4 + 3), 255], index * 4);
  });
}

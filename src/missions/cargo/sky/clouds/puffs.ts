/** The round puffs that a cloud is heaped up from. */

import { kuAtmHash as H } from '../noise';
import type { BakeJob } from './bake';

/** Its middle, radius, height for its width, and density. */
export type Puff = readonly [x: number, y: number, r: number, squash: number, weight: number];

const BAND_PUFFS = 44;

function bandPuffs(s: number, w: number, h: number): Puff[] {
  return Array.from({ length: BAND_PUFFS }, (_, i) => {
    const y = h * (0.5 + 0.12 * (H(s, 70 + i) - 0.5));
    return [w * H(s, 10 + i), y, w * (0.015 + 0.05 * H(s, 40 + i)), 0.3, 0.8];
  });
}

// biome-ignore format: a table
const HEAP = {
  k: { least: 16, tall: (h: number) => 0.3 + 0.7 * h, spread: (h: number) => 0.5 + 0.42 * h, size: 1, feet: 5 },
  c: { least: 30, tall: (h: number) => 0.5 + 0.8 * h, spread: () => 0.96, size: 0.5, feet: 7 },
};

/** A heap that is highest in its middle, on a row of flat puffs. */
function heapPuffs(kind: 'k' | 'c', s: number, w: number, h: number): Puff[] {
  const { least, tall, spread, size, feet } = HEAP[kind];
  const height = tall(H(s, 3));
  const breadth = 0.9 * spread(H(s, 2));
  const shift = (H(s, 4) - 0.5) * 0.14;
  const heap = Array.from({ length: least + Math.floor(8 * H(s, 1)) }, (_, i): Puff => {
    const across = 0.5 + shift + (H(s, 10 + i) - 0.5) * breadth;
    const envelope = Math.max(0.15, Math.cos((across - 0.5) * 1.1 * Math.PI));
    const r = w * (0.075 + 0.12 * envelope * (0.45 + 0.55 * H(s, 40 + i))) * size;
    const y = 0.8 * h - 0.55 * r - envelope * h * 0.34 * H(s, 70 + i) * height;
    return [w * across, y, r, 0.92, 0.8 + 0.5 * H(s, 100 + i)];
  });
  for (let j = 0; j < feet; j++) {
    const r = w * (0.06 + 0.06 * H(s, 140 + j));
    heap.push([w * (0.2 + (0.6 * (j + 0.6 * H(s, 130 + j))) / 5.2), 0.79 * h - 0.18 * r, 1.5 * r, 0.38, 1]);
  }
  return heap;
}

/** In units of a grid of this width and height. Cirrus has none. */
export function kuAtmPuflar({ t, seed }: Pick<BakeJob, 't' | 'seed'>, w: number, h: number): Puff[] {
  if (t === 's') return [];
  return t === 'b' ? bandPuffs(seed, w, h) : heapPuffs(t, seed, w, h);
}

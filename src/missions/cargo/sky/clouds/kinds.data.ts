/** Cumulus, storm cloud, band along the horizon, and cirrus. */
export type CloudKind = 'k' | 'c' | 'b' | 's';

export const CLOUD_KINDS: readonly CloudKind[] = ['k', 'c', 'b', 's'];

/** A cloud that can be drawn. */
export interface Cell {
  c: HTMLCanvasElement;
  w: number;
  h: number;
  /** From a picture, which nothing painted here replaces. */
  a?: 1;
}

/** How many of each kind there are, and how wide the two large ones, by effects level. */
export const CELLS: readonly (Record<CloudKind, number> & { w: number })[] = [
  { w: 192, k: 4, c: 3, b: 2, s: 2 },
  { w: 256, k: 6, c: 4, b: 3, s: 2 },
  { w: 320, k: 8, c: 5, b: 3, s: 3 },
];

const FLAT: readonly [w: number, h: number] = [384, 48];

export function cellSize(kind: CloudKind, w: number): readonly [w: number, h: number] {
  if (kind === 'k') return [w, Math.floor(w / 2)];
  return kind === 'c' ? [w, Math.round(0.46 * w)] : FLAT;
}

const SEEDS: Record<CloudKind, readonly [first: number, step: number]> = {
  k: [11, 7],
  c: [31, 5],
  b: [51, 9],
  s: [71, 13],
};

export const cellSeed = (kind: CloudKind, i: number): number => SEEDS[kind][0] + SEEDS[kind][1] * i;

/** One of them by a number; null while it is not painted. */
export const cellAt = (cells: readonly (Cell | null)[], i: number): Cell | null => cells[Math.floor(i) % cells.length] ?? null;

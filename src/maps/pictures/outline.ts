/**
 * Where a wide picture holds anything, and where nothing gets through it. An empty or hidden pixel costs as much as any
 * other, and they are most of a landscape's layers. `npm run outlines` traces the files.
 */

/**
 * A picture's columns up to `right`, from where the block before ends: the rows that hold anything, and among them the
 * rows that are opaque throughout. Design units from the upper left corner.
 */
export type Block = readonly [right: number, top: number, bottom: number, solidTop: number, solidBottom: number];
export type Outline = readonly Block[];

/** By file: its length in bytes when it was traced, then its blocks in pixels; all parted by spaces. */
export type OutlineTable = Readonly<Record<string, string>>;

/** A file's outline, unless the file has changed since it was traced. */
export function outlineOf(row: string | undefined, bytes: number, density: number): Outline | null {
  const [traced, ...pixels] = row?.split(' ').map(Number) ?? [];
  if (traced !== bytes) return null;
  const n = pixels.map((length) => length / density);
  return Array.from({ length: n.length / 5 }, (_, block): Block => {
    const at = 5 * block;
    return [n[at], n[at + 1], n[at + 2], n[at + 3], n[at + 4]];
  });
}

/** Where a picture holds anything, design units from its upper left corner. Good until the next call. */
const held = { left: 0, top: 0, right: 0, bottom: 0 };

/** The smallest rectangle with all that a picture holds between two of its x; null if that is nothing. */
export function heldBetween(outline: Outline, from: number, to: number): Readonly<typeof held> | null {
  held.left = held.top = Infinity;
  held.right = held.bottom = -Infinity;
  let begins = 0;
  for (let i = 0; i < outline.length; i++) {
    const block = outline[i];
    const left = Math.max(from, begins);
    const right = Math.min(to, block[0]);
    begins = block[0];
    if (block[2] <= block[1] || right <= left) continue;
    held.left = Math.min(held.left, left);
    held.right = right;
    held.top = Math.min(held.top, block[1]);
    held.bottom = Math.max(held.bottom, block[2]);
  }
  return held.right > held.left ? held : null;
}

/** A picture that is sure to be drawn between `from` and `to` in this frame, with its upper left corner at (x, y). */
interface Cover {
  outline: Outline;
  x: number;
  y: number;
  from: number;
  to: number;
  /** Its turn is still to come, so it hides what is drawn now. */
  due: boolean;
}

/** The frame's covers are the first `n` of the pool. */
const covers = { n: 0, pool: [] as Cover[] };

export function forgetCovers(): void {
  covers.n = 0;
}

/** Until a picture of this outline is drawn, what it will hide is left out. */
export function addCover(outline: Outline, x: number, y: number, from: number, to: number): void {
  covers.pool[covers.n] ??= { outline, x, y, from, to, due: true };
  const cover = covers.pool[covers.n++];
  cover.outline = outline;
  cover.x = x;
  cover.y = y;
  cover.from = from;
  cover.to = to;
  cover.due = true;
}

/** A picture's turn has come: it hides nothing that follows. */
export function passCover(outline: Outline | null): void {
  for (let i = 0; i < covers.n; i++) if (covers.pool[i].outline === outline) covers.pool[i].due = false;
}

/** A stretch of y; empty unless `bottom` is the greater. */
interface Rows {
  top: number;
  bottom: number;
}

const solid: Rows = { top: 0, bottom: 0 };
const hidden: Rows = { top: 0, bottom: 0 };

/** Where a cover is opaque all the way between two x, within two y. */
function solidRows({ outline, x, y }: Cover, left: number, right: number, top: number, bottom: number): Rows {
  solid.top = top;
  solid.bottom = bottom;
  for (const block of outline) {
    if (x + block[0] <= left) continue;
    solid.top = Math.max(solid.top, y + block[3]);
    solid.bottom = Math.min(solid.bottom, y + block[4]);
    if (x + block[0] >= right) break;
  }
  return solid;
}

/** The most rows of a rectangle that one cover will hide; without any, both are its `bottom`. Good until the next call. */
export function hiddenRows(left: number, right: number, top: number, bottom: number): Readonly<Rows> {
  hidden.top = hidden.bottom = bottom;
  for (let i = 0; i < covers.n; i++) {
    const cover = covers.pool[i];
    if (!cover.due || cover.from > left || right > cover.to) continue;
    const rows = solidRows(cover, left, right, top, bottom);
    if (rows.bottom - rows.top <= hidden.bottom - hidden.top) continue;
    hidden.top = rows.top;
    hidden.bottom = rows.bottom;
  }
  return hidden;
}

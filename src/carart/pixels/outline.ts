import { finish, type Job } from '../../core/job';
import { clamp } from '../../core/math';
import { findCarRows, mixInto, type Pixels, rowsOf } from './image';
import { borrowMask, returnMask } from './masks';

/** The outline that every cut-out car gets: its width as a share of the picture's and its bounds, colour and opacity. */
const OUTLINE = { share: 0.0028, thinnest: 1, widest: 6, r: 12, g: 14, b: 18, opacity: 0.96 };
const SOLID = 128;

/**
 * Lays a dark outline behind the silhouette and returns how many pixels changed. It is drawn where enough of a wide
 * window is solid, so it runs smoothly past jags and specks.
 */
export const kenarStd = (image: Pixels): number => finish(outlineJob(image));

/** Outlines a car's picture, as work that can be spread over frames. */
export function* outlineJob(whole: Pixels): Job<number> {
  if (whole.width < 16 || whole.height < 16) return 0;
  const thickness = clamp(OUTLINE.share * whole.width, OUTLINE.thinnest, OUTLINE.widest);
  const reach = Math.round(3 * thickness) + 1;
  const image = rowsOf(whole, yield* findCarRows(whole, reach + 1));
  const { width, height } = image;

  // The window slides down the picture. Each row is looked at as it enters, before any of it is inked.
  const solid = borrowMask(width * height);
  const columns = new Uint8Array(width + 2 * reach + 1);
  const ownColumns = columns.subarray(reach + 1);
  let changed = 0;
  for (let y = -reach; y < height; y++) {
    yield;
    if (y + reach < height) enterRow(image, y + reach, solid, ownColumns);
    if (y > reach) leaveRow(width, y - reach - 1, solid, ownColumns);
    if (y >= 0) changed += inkRow(image, y, columns, reach, thickness);
  }
  returnMask(solid);
  return changed;
}

function enterRow({ data, width }: Pixels, y: number, solid: Uint8Array, columns: Uint8Array): void {
  for (let x = 0, index = y * width; x < width; x++, index++) {
    if (data[index * 4 + 3] < SOLID) continue;
    solid[index] = 1;
    columns[x]++;
  }
}

function leaveRow(width: number, y: number, solid: Uint8Array, columns: Uint8Array): void {
  for (let x = 0, index = y * width; x < width; x++, index++) columns[x] -= solid[index];
}

/** `columns` counts the window's solid pixels for each column, with empty ones beyond both sides. */
function inkRow({ data, width }: Pixels, y: number, columns: Uint8Array, reach: number, thickness: number): number {
  const side = 2 * reach + 1;
  const least = (reach - thickness + 0.5) * side;
  let count = 0;
  let changed = 0;
  for (let x = 0; x < side; x++) count += columns[x];
  for (let x = 0, at = y * width * 4; x < width; x++, at += 4) {
    count += columns[x + side] - columns[x];
    if (count <= least || data[at + 3] >= 254) continue;
    const own = data[at + 3] / 255;
    const behind = Math.min((count - least) / side, 1) * OUTLINE.opacity * (1 - own);
    mixInto(data, at, OUTLINE.r, OUTLINE.g, OUTLINE.b, behind / (own + behind));
    data[at + 3] = 255 * (own + behind);
    changed++;
  }
  return changed;
}

/** The bolt cutter. */

import { disc, line, polygon, standAt } from '../../shell/draw/shapes';

/** The pivot, as a share of the length from the hand, and how stout it is. */
const PIVOT = 0.66;
const G = 1.35;

/**
 * Each part is stroked twice, wide and then narrow, so the first colour stays as a rim; the green
 * grip must come after the metal it covers.
 */
function drawHandle(side: 1 | -1, pivot: number, spread: number): void {
  line('#7d8794', 1.5 * G, -2.6, spread * side, pivot, 0.72 * side);
  line('#e9eef4', 0.7 * G, -2.6, spread * side, pivot, 0.72 * side);
  line('#1f6e3f', 2.4 * G, -2.6, spread * side, 3.8, 0.78 * spread * side);
  line('#2fb565', 1.5 * G, -2.6, spread * side, 3.8, 0.78 * spread * side);
}

function drawJaw(side: 1 | -1, pivot: number, length: number, open: number): void {
  // The floor of 0.02 keeps the two jaws from folding onto one line; at 0.6 each swings out by
  // 0.54 radians.
  const angle = 0.9 * Math.max(0.02, open) * side;
  const x = pivot + Math.cos(angle) * length;
  const y = Math.sin(angle) * length;
  const g = G * side;
  polygon('#8c97a6', [pivot, 0.85 * g, x, y + 0.2 * side, x - 0.8, y - 0.95 * g, pivot + 0.5, -0.25 * side]);
  polygon('#eef2f7', [
    ...[pivot + 0.3, 0.45 * g, x - 0.2, y + 0.05 * side],
    ...[x - 0.8, y - 0.45 * g, pivot + 0.6, -0.05 * side],
  ]);
}

/** From the hand to the tip; the jaws are open by 0.02 (shut) to 0.6. */
export function kuEgMakas(hx: number, hy: number, tx: number, ty: number, open: number, k: number): void {
  // Divided by `k` because the drawing below is scaled by it, so the tip still lands on (tx, ty).
  const length = Math.hypot(tx - hx, ty - hy) / k;
  const pivot = PIVOT * length;
  const ctx = standAt(hx, hy, k);
  ctx.rotate(Math.atan2(ty - hy, tx - hx));
  ctx.lineCap = 'round';
  for (const side of [-1, 1] as const) drawHandle(side, pivot, 0.45 + 2.1 * open);
  disc('#5b6675', pivot, 0, 1.25 * G);
  disc('#f2f5f9', pivot, 0, 0.55 * G);
  for (const side of [-1, 1] as const) drawJaw(side, pivot, length - pivot, open);
  // The seam between the jaws fades as they part: at 0.02 `shut` is 0.94, and from a third open it
  // is 0 and no line is drawn.
  const shut = 1 - Math.min(1, 3 * open);
  if (shut > 0) line(`rgba(40,46,56,${0.6 * shut})`, 0.5, pivot + 0.5, 0, length - 0.2, 0);
  ctx.restore();
}

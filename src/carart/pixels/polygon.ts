/*
 * Tells where a point lies against a closed outline, whose last corner joins its first, and scales
 * or boxes that outline.
 */
import { clamp01 } from '../../core/math';
import { type Box, boxIn, type Pixels, type Xy } from './image';

export type Polygon = readonly Xy[];

export const scaled = (polygon: Polygon, scale: number): Polygon => polygon.map(([x, y]) => [x * scale, y * scale]);

export function boxAround(polygon: Polygon, image: Pixels): Box {
  const xs = polygon.map(([x]) => x);
  const ys = polygon.map(([, y]) => y);
  return boxIn(image, Math.min(...xs), Math.min(...ys), Math.max(...xs) + 1, Math.max(...ys) + 1);
}

/** By the even-odd rule. */
export function contains(polygon: Polygon, x: number, y: number): boolean {
  let inside = false;
  for (let i = 0, j = polygon.length - 1; i < polygon.length; j = i++) {
    const a = polygon[i];
    const b = polygon[j];
    // The first test holds only when the edge's ends lie on different sides of row y, so a level
    // edge never reaches the division, which would be by zero.
    if (a[1] > y !== b[1] > y && x < a[0] + ((b[0] - a[0]) * (y - a[1])) / (b[1] - a[1])) inside = !inside;
  }
  return inside;
}

export function distanceToOutline(polygon: Polygon, x: number, y: number): number {
  let nearest = Number.POSITIVE_INFINITY;
  for (let i = 0, j = polygon.length - 1; i < polygon.length; j = i++) {
    const a = polygon[i];
    const dx = polygon[j][0] - a[0];
    const dy = polygon[j][1] - a[1];
    // The clamp keeps the nearest point between the two corners. Equal corners would give 0 / 0;
    // the 1 turns that into 0, the corner itself.
    const along = clamp01(((x - a[0]) * dx + (y - a[1]) * dy) / (dx * dx + dy * dy || 1));
    nearest = Math.min(nearest, (x - a[0] - along * dx) ** 2 + (y - a[1] - along * dy) ** 2);
  }
  return Math.sqrt(nearest);
}

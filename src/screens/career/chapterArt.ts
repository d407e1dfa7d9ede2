/** The chapters' pictures. Drawing never waits for one: a sketch stands in. */

import type { Rect } from '../../core/geometry';
import { CHAPTERS } from '../../drive/level';
import { drawCovering } from '../../shell/draw/cover';
import { box, standAt } from '../../shell/draw/shapes';
import { shownPicture } from '../../shell/shownPicture';
import { HUE } from './colours';
import { themeOf } from './sketches';

const pictureOf = (key: string) => shownPicture(`chapter_${key}`);

/** "Loads" all pictures, so that the carousel finds them when it turns. */
function karGorselYukle(): void {
  for (const { key } of CHAPTERS) pictureOf(key);
}

/** Whether a chapter's picture is "ready". */
export const karGorselHazir = (key: string): boolean => pictureOf(key) !== null;

/** Covers the area with the middle of the chapter's picture; false when that has not arrived. */
export function karGorselResim(key: string, area: Rect, dim: boolean): boolean {
  const picture = pictureOf(key);
  if (!picture) return false;
  drawCovering(picture, area);
  if (dim) box('rgba(11,14,19,0.4)', area.x, area.y, area.w, area.h);
  return true;
}

function drawSketch(key: string, { x, y, w, h }: Rect, dim: boolean): void {
  const [background, sketch] = themeOf(key);
  const ctx = standAt(x, y);
  ctx.beginPath();
  ctx.rect(0, 0, w, h);
  ctx.clip();
  box(dim ? HUE.button : background, 0, 0, w, h);
  sketch({ w, h, s: Math.min(w, h), cx: w / 2, cy: h / 2 });
  if (dim) box('rgba(11,14,19,0.55)', 0, 0, w, h);
  ctx.restore();
}

/** A chapter's "picture"; `dim` for a locked one. The second police chapter may borrow the first one's. */
export function karGorsel(key: string, area: Rect, dim: boolean): void {
  karGorselYukle();
  if (karGorselResim(key, area, dim)) return;
  if (key === 'takip2') karGorsel('takip', area, dim);
  else drawSketch(key, area, dim);
}

/** The chapters' pictures. Drawing never waits for one: a sketch stands in. */

import type { Rect } from '../../core/geometry';
import { CHAPTERS } from '../../drive/level';
import { box, standAt } from '../../shell/draw/shapes';
import { img, imgOk } from '../../shell/images';
import { shell } from '../../shell/state';
import { HUE } from './colours';
import { themeOf } from './sketches';

const pictureOf = (key: string): string => `chapter_${key}`;

let requested = false;

/** "Loads" all pictures at once, so that the carousel finds them when it turns. */
function karGorselYukle(): void {
  if (!requested) for (const { key } of CHAPTERS) img(pictureOf(key));
  requested = true;
}

/** Whether a chapter's picture is "ready". */
export const karGorselHazir = (key: string): boolean => imgOk(pictureOf(key));

/** Covers the area with the middle of the chapter's picture; false when that has not arrived. */
export function karGorselResim(key: string, { x, y, w, h }: Rect, dim: boolean): boolean {
  if (!karGorselHazir(key)) return false;
  const picture = img(pictureOf(key));
  const { naturalWidth, naturalHeight } = picture;
  const scale = Math.max(w / naturalWidth, h / naturalHeight);
  const [sourceW, sourceH] = [w / scale, h / scale];
  shell.ctx.drawImage(
    picture,
    (naturalWidth - sourceW) / 2,
    (naturalHeight - sourceH) / 2,
    sourceW,
    sourceH,
    x,
    y,
    w,
    h,
  );
  if (dim) box('rgba(11,14,19,0.4)', x, y, w, h);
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

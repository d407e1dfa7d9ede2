import type { Rect } from '../core/geometry';
import { shell } from './state';

/** Fills a rectangle with the middle of a picture, keeping its proportions. */
export function drawCovering(picture: HTMLImageElement, { x, y, w, h }: Rect): void {
  const { naturalWidth, naturalHeight } = picture;
  const scale = Math.max(w / naturalWidth, h / naturalHeight);
  const shownW = w / scale;
  const shownH = h / scale;
  shell.ctx.drawImage(picture, (naturalWidth - shownW) / 2, (naturalHeight - shownH) / 2, shownW, shownH, x, y, w, h);
}

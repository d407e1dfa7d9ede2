import type { Rect } from '../../core/geometry';
import { shell } from '../state';

/** Fills a rectangle with the middle of a picture, keeping its proportions. */
export function drawCovering(picture: HTMLImageElement | ImageBitmap, { x, y, w, h }: Rect): void {
  const { width, height } = picture;
  const scale = Math.max(w / width, h / height);
  const shownW = w / scale;
  const shownH = h / scale;
  shell.ctx.drawImage(picture, (width - shownW) / 2, (height - shownH) / 2, shownW, shownH, x, y, w, h);
}

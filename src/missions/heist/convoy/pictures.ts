/** The convoy's pictures, which load with the mission. */

import { img, imgOk } from '../../../shell/images';
import { PictureCache } from '../../../shell/pictures';
import { shell } from '../../../shell/state';
import { KONVOY } from './settings';

/** Tractor, trailer, wheel, the container's side, and the sheet of the turned container. */
const MSN3_ASSETS = {
  tir: 'tir',
  dorse: 'dorse',
  teker: 'teker',
  konteyner: 'konteyner3d',
  yaw: 'konteyner3d_yaw',
};
type ConvoyPicture = keyof typeof MSN3_ASSETS;

export function msn3LoadImgs(): void {
  for (const name of Object.values(MSN3_ASSETS)) img(name);
}

export const convoyPicture = (which: ConvoyPicture): HTMLImageElement | null =>
  imgOk(MSN3_ASSETS[which]) ? img(MSN3_ASSETS[which]) : null;

/** A container measured from now on has the picture's height, once that is there. */
export function useContainerPicture(): void {
  KONVOY.sprite = convoyPicture('konteyner');
}

/** The pictures are several times finer than they show. Copies differ in width by so many design units. */
const SIZED = new PictureCache<string>({ scope: 'drive', limit: 24 });
const SIZE_STEP = 4;

function bake(which: ConvoyPicture, picture: HTMLImageElement, step: number, scale: number) {
  const w = Math.ceil(step * SIZE_STEP * scale);
  const h = Math.ceil((w * picture.naturalHeight) / picture.naturalWidth);
  const copy = (c: CanvasRenderingContext2D) => {
    c.imageSmoothingQuality = 'high';
    c.drawImage(picture, 0, 0, w / scale, h / scale);
  };
  return SIZED.paint(which + step, { x: 0, y: 0, w, h, scale }, copy);
}

/** Fills a rectangle with a picture. False while there is none. */
export function drawConvoyPicture(which: ConvoyPicture, x: number, y: number, w: number, h: number): boolean {
  const picture = convoyPicture(which);
  if (!picture) return false;
  const step = Math.ceil(w / SIZE_STEP);
  const { cv } = SIZED.find(which + step, shell.RSD) ?? bake(which, picture, step, shell.RSD);
  shell.ctx.drawImage(cv, x, y, w, h);
  return true;
}

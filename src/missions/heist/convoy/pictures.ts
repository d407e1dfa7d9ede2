/** The convoy's pictures, which load with the mission. */

import { img, imgOk } from '../../../shell/images';
import { PictureCache } from '../../../shell/pictures';
import { shell } from '../../../shell/state';
import { KONVOY } from './settings';

/** A picture is several times finer than it shows. Its copies are kept by their width in steps. */
const asset = (name: string) => ({ name, copies: new PictureCache<number>({ scope: 'drive', limit: 16 }) });
/** Design units. */
const SIZE_STEP = 4;

/** Tractor, trailer, wheel, the container's side, and the sheet of the turned container. */
const MSN3_ASSETS = {
  tir: asset('tir'),
  dorse: asset('dorse'),
  teker: asset('teker'),
  konteyner: asset('konteyner3d'),
  yaw: asset('konteyner3d_yaw'),
};
type ConvoyPicture = keyof typeof MSN3_ASSETS;

export function msn3LoadImgs(): void {
  for (const { name } of Object.values(MSN3_ASSETS)) img(name);
}

export function convoyPicture(which: ConvoyPicture): HTMLImageElement | null {
  const { name } = MSN3_ASSETS[which];
  return imgOk(name) ? img(name) : null;
}

/** A container measured from now on has the picture's height, once that is there. */
export function useContainerPicture(): void {
  KONVOY.sprite = convoyPicture('konteyner');
}

function copy(which: ConvoyPicture, picture: HTMLImageElement, step: number, scale: number) {
  const w = Math.ceil(step * SIZE_STEP * scale);
  const h = Math.ceil((w * picture.naturalHeight) / picture.naturalWidth);
  return MSN3_ASSETS[which].copies.paint(step, { x: 0, y: 0, w, h, scale }, (c) => {
    c.imageSmoothingQuality = 'high';
    c.drawImage(picture, 0, 0, w / scale, h / scale);
  });
}

/** Fills a rectangle with a picture. False while there is none. */
export function drawConvoyPicture(which: ConvoyPicture, x: number, y: number, w: number, h: number): boolean {
  const picture = convoyPicture(which);
  if (!picture) return false;
  const step = Math.ceil(w / SIZE_STEP);
  const { cv } = MSN3_ASSETS[which].copies.find(step, shell.RSD) ?? copy(which, picture, step, shell.RSD);
  shell.ctx.drawImage(cv, x, y, w, h);
  return true;
}

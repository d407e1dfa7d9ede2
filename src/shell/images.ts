/** Every picture of the game, by name. Asking for one starts its load. */
import { imgArrived } from '../carart/hooks';
import { BOOT, shell } from './state';

interface GameImage extends HTMLImageElement {
  /** Failed loads so far. */
  rt: number;
  /** Given up, until the network comes back. */
  failed: boolean;
}

const IMAGE_ENDING = '.webp';
const RETRY_AFTER_MS = [1500, 4000];

export const IMG = new Map<string, GameImage>();

/** Names whose pictures are decoded as soon as they have loaded, so that their first frame does not stall. */
export const PRE_DECODE = new Set<string>();

/** The address of a file in the folder of pictures and sounds. */
export function assetUrl(file: string): string {
  return shell.AST + file;
}

export function imageUrl(name: string): string {
  return assetUrl(name + IMAGE_ENDING);
}

function imgLoaded(name: string, image: GameImage): void {
  BOOT.img++;
  imgArrived(name);
  if (PRE_DECODE.has(name)) image.decode().catch(() => {});
}

function imgFailed(name: string, image: GameImage): void {
  const wait = RETRY_AFTER_MS[image.rt++];
  if (wait) {
    setTimeout(() => {
      image.src = `${imageUrl(name)}?r=${image.rt}`;
    }, wait);
    return;
  }
  image.failed = true;
  // It counts as done, or whoever waits for the end of the preload would wait for ever.
  BOOT.img++;
}

/** The network is back: what was given up without it is asked for again. */
export function retryFailedImages(): void {
  for (const [name, image] of IMG) {
    if (!image.failed) continue;
    Object.assign(image, { rt: 0, failed: false, src: imageUrl(name) });
    BOOT.img--;
  }
}

function load(name: string): GameImage {
  const image = Object.assign(new Image(), { rt: 0, failed: false });
  image.onload = () => imgLoaded(name, image);
  image.onerror = () => imgFailed(name, image);
  image.src = imageUrl(name);
  IMG.set(name, image);
  return image;
}

export function img(name: string): GameImage {
  return IMG.get(name) ?? load(name);
}

/** Whether a picture can be drawn. */
export function imgOk(name: string): boolean {
  const image = img(name);
  return image.complete && image.naturalWidth > 0;
}

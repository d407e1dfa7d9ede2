/** Every picture of the game, by name. Asking for one starts its load. */
import { hook } from '../core/hook';
import { askAgain, assetUrl, type Load, loadFailed, loadSucceeded } from './assets';
import { BOOT } from './state';

type GameImage = HTMLImageElement & Load;

/** Every picture that has been asked for, by its name. */
export const IMG = new Map<string, GameImage>();

/** Names whose pictures are decoded as soon as they have loaded, so that their first frame does not stall. */
export const PRE_DECODE = new Set<string>();

/** A picture has loaded: cars that were put together without it may be made again. No other room waits for pictures. */
export const imgArrived = hook((_name: string): void => {});

/** A picture's file. Its name is the path inside the asset folder, and has an ending only if that is not ".webp". */
export const imageFile = (name: string): string => (name.includes('.') ? name : `${name}.webp`);

export const imageUrl = (name: string, retry = 0): string => assetUrl(imageFile(name), retry);

function imgLoaded(name: string, image: GameImage): void {
  if (!image.failed) BOOT.img++;
  loadSucceeded(image);
  imgArrived(name);
  if (PRE_DECODE.has(name)) image.decode().catch(() => {});
}

function imgError(image: GameImage): void {
  const counted = image.failed;
  loadFailed(image);
  // Given up counts as done, or whoever waits for the end of the preload would wait for ever.
  if (image.failed && !counted) BOOT.img++;
}

function load(name: string): GameImage {
  const attempt = () => {
    image.src = imageUrl(name, image.rt);
  };
  const image: GameImage = Object.assign(new Image(), { rt: 0, failed: false, attempt });
  image.onload = () => imgLoaded(name, image);
  image.onerror = () => imgError(image);
  attempt();
  IMG.set(name, image);
  return image;
}

/** A picture by its name; the first call starts its load. */
export function img(name: string): GameImage {
  const image = IMG.get(name) ?? load(name);
  if (image.failed) askAgain(image);
  return image;
}

/** Whether a picture can be drawn. */
export function imgOk(name: string): boolean {
  const image = img(name);
  return image.complete && image.naturalWidth > 0 && !image.failed;
}

/** Whether a picture is given up for now. Asking tries it again, but starts no first load. */
export const imgFailed = (name: string): boolean => IMG.has(name) && img(name).failed;

import { monoNow } from '../core/clock';
import { randomBelow } from '../core/random';
import { levelOver } from '../drive/level';
import { ML } from '../drive/loading';
import { downloadPicture } from '../shell/assets';
import { canDecodeAside } from '../shell/decoded';
import { imageFile, img, imgFailed, imgOk } from '../shell/images';
import { BOOT, shell } from '../shell/state';
import { freeSoon } from '../shell/surface';

// The loading screen's six pictures.

const BACKGROUNDS = 6;
/** They are fetched on the menu once the launch has had this long to itself, ms. */
const AFTER_LAUNCH_MS = 8000;

const anyBackground = (): number => 1 + randomBelow(BACKGROUNDS);
const nameOf = (number: number): string => `load_match_${number}`;

/** So many have been asked for, one after another: each that arrives keeps a slow device busy for a while. */
let requested = 0;
/** The number of the next picture, which is chosen ahead so that it can be decoded before it is shown; 0 before. */
let next = 0;

/** The number of the picture that an opening screen shows. */
export function takeBackground(): number {
  const taken = next || anyBackground();
  next = 0;
  return taken;
}

/**
 * A background as large as the screen: to reduce it in each frame takes time that the loading needs. It is let go so long
 * after it was last asked for, ms.
 */
const ready = { number: 0, asked: 0, bitmap: null as ImageBitmap | null, failed: false };
const KEPT_FOR = 1000;

function letGo(): void {
  freeSoon(ready.bitmap);
  Object.assign(ready, { number: 0, bitmap: null, failed: false });
}

/** A length that covers the screen's and lies evenly about it, so that the picture is copied pixel for pixel. */
const about = (screen: number, length: number): number => screen + 2 * Math.ceil((length - screen) / 2);

async function prepare(number: number): Promise<void> {
  letGo();
  ready.number = number;
  const { width, height } = img(nameOf(number));
  const screen = shell.cv;
  const scale = Math.max(screen.width / width, screen.height / height);
  const resizeWidth = about(screen.width, scale * width);
  const resizeHeight = about(screen.height, scale * height);
  const size: ImageBitmapOptions = scale < 1 ? { resizeWidth, resizeHeight, resizeQuality: 'medium' } : {};
  const bitmap = await downloadPicture(imageFile(nameOf(number)), 0, [size]).catch(() => null);
  if (ready.number === number && !ready.bitmap) Object.assign(ready, { bitmap, failed: !bitmap });
  else bitmap?.close();
}

/** A background, 1 to 6, once it has been decoded. */
export function mlImg(number: number): HTMLImageElement | ImageBitmap | null {
  const name = nameOf(number);
  if (!imgOk(name)) return null;
  if (!canDecodeAside()) return img(name);
  if (ready.number !== number) void prepare(number);
  ready.asked = monoNow();
  return ready.failed ? img(name) : ready.bitmap;
}

function requestNext(): void {
  const last = nameOf(requested);
  if (requested === 0 || imgOk(last) || imgFailed(last)) img(nameOf(++requested));
}

/** Fetches the pictures of the race loading screen, once, on the menu; then keeps the next one ready. In each frame. */
export function mlPreload(): void {
  if (ready.number > 0 && monoNow() - ready.asked > KEPT_FOR) letGo();
  const fromMenu = shell.SCREEN === 'menu' && monoNow() - BOOT.t0 >= AFTER_LAUNCH_MS;
  if (requested < BACKGROUNDS && (requested > 0 || ML.on || fromMenu)) requestNext();
  if (requested && !ML.on && (fromMenu || levelOver())) {
    next ||= anyBackground();
    mlImg(next);
  }
}

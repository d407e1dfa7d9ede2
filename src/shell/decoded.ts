/**
 * Pictures decoded beside the game's thread. A canvas decodes an image when it is first drawn, in one step that takes
 * two frames for a car, and an image's own `decode()` does not spare it that. Only a bitmap made from the file does.
 */
import { monoNow } from '../core/clock';
import { comesLater } from './ask';
import { downloadBlob, downloadPicture } from './assets';
import { imageFile, img, imgOk } from './images';
import { freeSoon } from './surface';

/**
 * How long a bitmap is waited for, and how long it is kept after it was last asked for, ms. The wait is long: a
 * screenful of pictures is decoded together, and none must end up being decoded in a frame.
 */
const LONGEST_WAIT = 4000;
const KEPT_FOR = 1000;
/** To ask for a file takes a slow device a millisecond, and a screen asks for a dozen at once: so many at a time. */
const MOST_ASKED = 4;

interface Decoding {
  bitmap: ImageBitmap | null;
  /** Until when it is waited for, and when it was last asked for. */
  due: number;
  asked: number;
}

const DECODED = new Map<string, Decoding>();

export const canDecodeAside = (): boolean =>
  typeof createImageBitmap === 'function' && typeof XMLHttpRequest === 'function';

/** One try at a picture's file. */
export const download = (name: string): Promise<Blob> => downloadBlob(imageFile(name));

function closeWhenUnused(name: string, decoding: Decoding): void {
  const left = decoding.asked + KEPT_FOR - monoNow();
  if (left >= 1) {
    setTimeout(() => closeWhenUnused(name, decoding), left);
    return;
  }
  DECODED.delete(name);
  freeSoon(decoding.bitmap);
}

async function decode(name: string, decoding: Decoding): Promise<void> {
  DECODED.set(name, decoding);
  decoding.bitmap = await downloadPicture(imageFile(name)).catch(() => null);
  decoding.due = 0;
  closeWhenUnused(name, decoding);
}

function begin(name: string, now: number): Decoding {
  const decoding: Decoding = { bitmap: null, due: now + LONGEST_WAIT, asked: now };
  void decode(name, decoding);
  return decoding;
}

/** Whether drawing these pictures is worth no further wait. Asking begins to decode those that have loaded. */
export function decodedAhead(names: readonly string[]): boolean {
  if (!canDecodeAside()) return true;
  let ready = true;
  let asked = 0;
  for (const name of names) {
    if (!imgOk(name)) continue;
    const now = monoNow();
    const decoding = DECODED.get(name) ?? (asked++ < MOST_ASKED ? begin(name, now) : null);
    if (decoding) decoding.asked = now;
    if (!decoding || now < decoding.due) ready = false;
  }
  if (!ready) comesLater();
  return ready;
}

/** Holds the bitmaps of pictures that are drawn several times, with pauses. */
export function keepDecoded(names: readonly string[]): void {
  const now = monoNow();
  for (const name of names) {
    const decoding = DECODED.get(name);
    if (decoding) decoding.asked = now;
  }
}

/** A picture to be drawn now, not to be kept: its bitmap if there is one. */
export const drawable = (name: string): ImageBitmap | HTMLImageElement => DECODED.get(name)?.bitmap ?? img(name);

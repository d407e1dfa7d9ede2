import { monoNow } from '../core/clock';
import type { Rect } from '../core/geometry';
import { randomBelow } from '../core/random';
import { levelOver } from '../drive/level';
import { ML } from '../drive/loading';
import { R } from '../shell/canvas';
import { decodedAhead, drawable } from '../shell/decoded';
import { drawCovering } from '../shell/draw/cover';
import { img, imgOk } from '../shell/images';
import { KEPT, keptPicture } from '../shell/keptPicture';
import { BOOT, shell } from '../shell/state';

// The loading screen's six pictures.

const BACKGROUNDS = 6;
/** They are fetched on the menu once the launch has had this long to itself, ms. */
const AFTER_LAUNCH_MS = 8000;

const anyBackground = (): number => 1 + randomBelow(BACKGROUNDS);
const nameOf = (number: number): string => `load_match_${number}`;

const WHOLE = R((): Rect => ({ x: 0, y: 0, w: shell.DW, h: shell.DH }));

function paintBackground(): void {
  const picture = mlImg(ML.bg);
  if (picture) drawCovering(picture, WHOLE);
}

/** A background is larger than the screen. To reduce it in each frame takes time that the loading needs. */
const drawKept = keptPicture(WHOLE, paintBackground);

/** Fills the screen with the picture of the drive that loads; false while it has not come. */
export function drawBackground(): boolean {
  const picture = mlImg(ML.bg);
  if (picture) drawKept(ML.bg);
  return picture !== null;
}

let requested = false;
/** The number of the next picture, which is chosen ahead so that it can be decoded before it is shown; 0 before. */
let next = 0;

/** The number of the picture that an opening screen shows. */
export function takeBackground(): number {
  const taken = next || anyBackground();
  next = 0;
  return taken;
}

/** A background, 1 to 6, once it has been decoded. */
export function mlImg(number: number): HTMLImageElement | ImageBitmap | null {
  const name = nameOf(number);
  return decodedAhead([name]) && imgOk(name) ? drawable(name) : null;
}

/** Fetches the pictures of the race loading screen, once, on the menu; then keeps the next one ready. In each frame. */
export function mlPreload(): void {
  if (!ML.on) KEPT.delete(paintBackground);
  const fromMenu = shell.SCREEN === 'menu' && monoNow() - BOOT.t0 >= AFTER_LAUNCH_MS;
  if (!requested && (ML.on || fromMenu)) {
    requested = true;
    for (let number = 1; number <= BACKGROUNDS; number++) img(nameOf(number));
  }
  if (requested && !ML.on && (fromMenu || levelOver())) {
    next ||= anyBackground();
    mlImg(next);
  }
}

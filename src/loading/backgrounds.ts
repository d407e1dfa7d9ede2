import { monoNow } from '../core/clock';
import { ML } from '../drive/loading';
import { img, imgOk } from '../shell/images';
import { BOOT, shell } from '../shell/state';

// The loading screen's six pictures.

export const BACKGROUNDS = 6;
/** They are fetched on the menu once the launch has had this long to itself, ms. */
const AFTER_LAUNCH_MS = 8000;

let requested = false;

/** A background, 1 to 6, once it has loaded. */
export function mlImg(number: number): HTMLImageElement | null {
  const name = `load_match_${number}`;
  return imgOk(name) ? img(name) : null;
}

/** Fetches the pictures of the race loading screen, once, on the menu. */
export function mlPreload(): void {
  if (requested || !(ML.on || (shell.SCREEN === 'menu' && monoNow() - BOOT.t0 >= AFTER_LAUNCH_MS))) return;
  requested = true;
  for (let number = 1; number <= BACKGROUNDS; number++) mlImg(number);
}

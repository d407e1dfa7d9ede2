/** Pictures that a screen draws in every frame. They come as bitmaps, decoded beside the game's thread. */
import { comesLater } from './ask';
import { askAgain, downloadPicture, type Load, loadFailed, loadSucceeded } from './assets';
import { cache } from './cache';
import { canDecodeAside } from './decoded';
import { imageFile, img, imgOk } from './images';
import { freeSoon } from './surface';

type Kept = keyof typeof KEPT;

const KEPT = {
  menus: cache<string, ImageBitmap>({ scope: 'menus', free: freeSoon }),
  lasting: cache<string, ImageBitmap>({ scope: 'lasting', free: freeSoon }),
};
/** The pictures that are not there yet. */
const LOADS = new Map<string, Load>();
/** Those that have been there. After a drive they come again within moments, and a screen that opens waits for them. */
const known = new Set<string>();

/** A screen asks for many at once. Begun together, they would all arrive in one frame. */
const MOST_AT_ONCE = 2;
const waiting = new Set<Load>();
let underWay = 0;

/** Begins those that were asked for last: what is in view is asked for in every frame. */
function beginWaiting(): void {
  while (underWay < MOST_AT_ONCE && waiting.size > 0) {
    const load = [...waiting][waiting.size - 1];
    waiting.delete(load);
    load.attempt();
  }
}

function newLoad(name: string, scope: Kept): Load {
  const bring = async () => {
    underWay++;
    try {
      KEPT[scope].set(name, await downloadPicture(imageFile(name), load.rt));
      LOADS.delete(name);
      known.add(name);
      loadSucceeded(load);
    } catch {
      loadFailed(load);
    }
    underWay--;
    beginWaiting();
  };
  const load: Load = { rt: 0, failed: false, attempt: () => void bring() };
  LOADS.set(name, load);
  waiting.add(load);
  return load;
}

/** A picture, or null until it has come. Only small ones are `lasting`: they are there at once when a drive ends. */
export function shownPicture(name: string, scope: Kept = 'menus'): ImageBitmap | HTMLImageElement | null {
  const picture = KEPT[scope].get(name);
  if (picture) return picture;
  if (!canDecodeAside()) return imgOk(name) ? img(name) : null;
  const load = LOADS.get(name) ?? newLoad(name, scope);
  if (load.failed) askAgain(load);
  else if (waiting.delete(load)) waiting.add(load);
  beginWaiting();
  if (known.has(name)) comesLater();
  return null;
}

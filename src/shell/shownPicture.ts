/** Pictures that a screen draws in every frame. They come as bitmaps, decoded beside the game's thread. */
import { askAgain, downloadBlob, type Load, loadFailed, loadSucceeded } from './assets';
import { cache } from './cache';
import { canDecodeAside } from './decoded';
import { imageFile, img, imgOk } from './images';
import { inSpareTime } from './spareTime';

type Kept = keyof typeof KEPT;

const KEPT = {
  menus: cache<string, ImageBitmap>({ scope: 'menus' }),
  lasting: cache<string, ImageBitmap>({ scope: 'lasting' }),
};
const LOADS = new Map<string, Load>();

/** A screen asks for many at once. Begun together, they would all arrive in one frame. */
const waiting: Load[] = [];

function beginNext(): boolean {
  waiting.shift()?.attempt();
  return waiting.length > 0;
}

function begin(name: string, scope: Kept): Load {
  const bring = async () => {
    try {
      KEPT[scope].set(name, await createImageBitmap(await downloadBlob(imageFile(name), load.rt)));
      LOADS.delete(name);
      loadSucceeded(load);
    } catch {
      loadFailed(load);
    }
  };
  const load: Load = { rt: 0, failed: false, attempt: () => void bring() };
  waiting.push(load);
  inSpareTime(beginNext, 'soon');
  return load;
}

/** A picture, or null until it has come. Only small ones are `lasting`: they are there at once when a drive ends. */
export function shownPicture(name: string, scope: Kept = 'menus'): ImageBitmap | HTMLImageElement | null {
  const picture = KEPT[scope].get(name);
  if (picture) return picture;
  if (!canDecodeAside()) return imgOk(name) ? img(name) : null;
  const begun = LOADS.get(name);
  if (!begun) LOADS.set(name, begin(name, scope));
  else if (begun.failed) askAgain(begun);
  return null;
}

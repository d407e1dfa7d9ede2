/*
 * Hands out kit and livery pictures, cleaned where the tables ask for it. A picture is cleaned on
 * first use and its copy kept by name in a small cache, so later calls skip the pixel work until
 * the copy is dropped.
 */
import { type Cache, cache } from '../shell/cache';
import { drawable } from '../shell/decoded';
import { imgOk } from '../shell/images';
import { flattenKit, skinIsaretPx } from './pixels/cleanUp';
import { KIT_DUZ, SKIN_ISARET } from './sources.data';
import { KIT_DUZ_C } from './state';
import { readableCopy, rework, type Surface } from './surfaces';

type Picture = HTMLCanvasElement | HTMLImageElement | ImageBitmap;

const SKIN_ISARET_C = cache<string, HTMLCanvasElement>({ scope: 'menus', limit: 4 });

/** A cleaned copy of a picture; the picture itself while it has not loaded. */
function cleaned(name: string, kept: Cache<string, HTMLCanvasElement>, clean: (copy: Surface) => void): Picture {
  // Nothing is kept in this case, so a later call cleans the picture once it has loaded.
  if (!imgOk(name)) return drawable(name);
  const known = kept.get(name);
  if (known) return known;
  const copy = readableCopy(drawable(name));
  clean(copy);
  return kept.keep(name, copy.canvas);
}

/** A kit's picture, ready to take paint. */
export function kitDuz(name: string, car: string, variant: number): Picture {
  const entries = KIT_DUZ[car]?.[variant];
  return entries
    ? cleaned(name, KIT_DUZ_C, (copy) => rework(copy, (pixels) => flattenKit(pixels, entries)))
    : drawable(name);
}

/** A livery's picture "without marks". */
export function skinIsaretsiz(name: string): Picture {
  const rects = SKIN_ISARET[name];
  if (!rects) return drawable(name);
  return cleaned(name, SKIN_ISARET_C, (copy) => {
    for (const [x, y, w, h] of rects) {
      const block = copy.getImageData(x, y, w, h);
      // The block is a copy of the pixels; it is written back only if the count shows that
      // something changed.
      if (skinIsaretPx(block) > 0) copy.putImageData(block, x, y);
    }
  });
}

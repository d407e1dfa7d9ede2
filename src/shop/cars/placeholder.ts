import { stripCarBg } from '../../carart/background';
import { readableCopy, type Surface } from '../../carart/surfaces';
import { monoNow } from '../../core/clock';
import type { Rect } from '../../core/geometry';
import { guard } from '../../core/guard';
import { cache } from '../../shell/cache';
import { decodedAhead, drawable } from '../../shell/decoded';
import { imgOk } from '../../shell/images';
import { shell } from '../../shell/state';
import { CARS } from '../../vehicle/cars';
import { AS_TC, AS_TH, asTeker } from '../showroom/thumbnails';

// What stands on the stage while a car's big picture is being made. Never the raw base picture.

const SILHOUETTE_W = 240;
const MOST_SILHOUETTES = 12;

/** Null for a car whose silhouette could not be made. */
const silhouettes = cache<string, HTMLCanvasElement | null>({ scope: 'menus', limit: MOST_SILHOUETTES });

/** The card's small picture if there is one: the base picture would have to be decoded, in the midst of the slide. */
function cutOutShape(car: string): Surface | null {
  const C = CARS[car];
  const height = Math.max(1, Math.round((SILHOUETTE_W * C.H) / C.W));
  const card = AS_TH.get(car)?.made;
  if (card) return readableCopy(card.cv, SILHOUETTE_W, height);
  if (!imgOk(C.base) || !decodedAhead([C.base])) return null;
  const g = readableCopy(drawable(C.base), SILHOUETTE_W, height);
  stripCarBg(g, SILHOUETTE_W, height, car);
  asTeker(g, car);
  return g;
}

function darkened(g: Surface): HTMLCanvasElement {
  g.globalCompositeOperation = 'source-in';
  g.fillStyle = '#0d1117';
  g.fillRect(0, 0, g.canvas.width, g.canvas.height);
  return g.canvas;
}

function gySil(car: string, { x, y, w, h }: Rect): boolean {
  if (!silhouettes.has(car)) {
    const shape = guard(cutOutShape, car);
    if (shape === null) return false;
    silhouettes.set(car, shape ? darkened(shape) : null);
  }
  const picture = silhouettes.get(car);
  if (!picture) return false;
  const { ctx } = shell;
  ctx.globalAlpha = 0.5 + 0.12 * Math.sin(monoNow() / 260);
  ctx.drawImage(picture, x, y, w, h);
  ctx.globalAlpha = 1;
  return true;
}

/** Draws the substitute ("yedek"): the car's last picture, shrunk, or else its silhouette. False without either. */
export function gyYedek(car: string, box: Rect): boolean {
  const last = AS_TC.get(car);
  if (!last) return gySil(car, box);
  shell.ctx.drawImage(last.cv, box.x, box.y, box.w, box.h);
  return true;
}

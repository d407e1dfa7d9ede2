/**
 * The clouds at the size at which they show. To stretch them in every frame costs many times more than a copy, so they are put
 * together in one picture, a little wider than the view, which drifts as a whole until the decks have moved against each other.
 * On the top effects level each deck is stretched by itself, further than the view reaches, and then only copied too.
 */

import { monoNow } from '../../../../core/clock';
import { mod } from '../../../../core/math';
import { cache } from '../../../../shell/cache';
import { type Picture, PictureCache } from '../../../../shell/pictures';
import { shell } from '../../../../shell/state';
import { freeSoon, newSurface } from '../../../../shell/surface';
import type { StormSky } from '../../../state';
import type { Deck } from './decks';

/** The drift of the next seconds, in pixels, for which a deck is stretched beyond the view. */
const AHEAD = 128;

/** So many pixels the whole picture may drift. */
const TOGETHER = 32;
/** The decks are put together anew once the nearest is more than a pixel out of place, but not before so many frames and ms. */
const LEAST = { frames: 4, ms: 50 };

/** By the deck's place, from far to near. */
const STRIPS = new PictureCache<number>({ scope: 'drive' });

/** A strip of a deck from a column on. The farthest deck is laid on the open sky behind them all. */
function stretch(layer: number, deck: Deck, column: number, { w, h }: StormSky, openSky: HTMLCanvasElement): Picture {
  const scale = shell.RSD;
  const depth = layer === 0 ? 1 : deck.depth;
  const frame = { x: -column, y: 0, w: Math.ceil(w * scale) + AHEAD, h: Math.round(depth * h * scale), scale };
  const end = (column + frame.w) / scale;
  const paint = (c: CanvasRenderingContext2D) => {
    if (layer === 0) c.drawImage(openSky, 0, 0, end, h);
    for (let x = 0; x < end; x += deckPixels(w) / scale) c.drawImage(deck.picture, x, 0, deckPixels(w) / scale, h);
  };
  return STRIPS.paint(layer, frame, paint, deck);
}

/** A deck is twice as wide as the sky. Its copies must meet on whole pixels. */
const deckPixels = (w: number): number => Math.round(2 * w * shell.RSD);

/** The decks in one picture. The browser copies one that cannot be clear without looking at what it covers. */
const WHOLE = cache<0, CanvasRenderingContext2D>({ scope: 'drive', free: ({ canvas }) => freeSoon(canvas) });
/** What it was put together for, how many frames have shown it, and since when, monotonic ms. */
const whole = { sky: null as HTMLCanvasElement | null, scale: 0, level: 0, drift: 0, frames: 0, laid: 0 };

/** A surface of that size: the old one if it fits. */
function wholeSurface(w: number, h: number): CanvasRenderingContext2D {
  const old = WHOLE.get(0);
  return old?.canvas.width === w && old.canvas.height === h ? old : WHOLE.keep(0, newSurface(w, h, { alpha: false }));
}

/** Lays the decks onto a surface, each stretched ahead of its drift. */
export function layStretched(
  surface: CanvasRenderingContext2D,
  sky: StormSky,
  openSky: HTMLCanvasElement,
  decks: Deck[],
  speeds: readonly number[],
): void {
  const { RSD } = shell;
  for (let layer = 0; layer < decks.length; layer++) {
    const column = Math.floor(mod(sky.drift * speeds[layer] * RSD, deckPixels(sky.w)));
    const kept = STRIPS.find(layer, RSD, decks[layer]);
    const reaches = kept && column + kept.x >= 0 && column + kept.x <= AHEAD - TOGETHER;
    const strip = reaches ? kept : stretch(layer, decks[layer], column, sky, openSky);
    surface.drawImage(strip.cv, -column - strip.x, 0);
  }
}

/**
 * Draws the clouds of a baked `set`, which `lay` puts onto a surface a little wider than the sky. The context may be moved, but
 * not scaled further.
 */
export function drawDrifting<Baked extends { sky: HTMLCanvasElement }>(
  sky: StormSky,
  set: Baked,
  [, middle, nearest]: readonly number[],
  lay: (surface: CanvasRenderingContext2D, sky: StormSky, set: Baked) => void,
): void {
  const { ctx, RSD } = shell;
  const { e, f } = ctx.getTransform();
  const drifted = (sky.drift - whole.drift) * RSD;
  const moved = Math.round(drifted * middle);
  const isDue = whole.frames >= LEAST.frames && monoNow() - whole.laid >= LEAST.ms;
  const outOfPlace = Math.abs(drifted * (nearest - middle)) > 1 && isDue;
  const isSame = whole.sky === set.sky && whole.scale === RSD && whole.level === sky.q;
  const stays = WHOLE.size > 0 && isSame && moved >= 0 && moved <= TOGETHER && !outOfPlace;
  if (!stays) {
    lay(wholeSurface(Math.ceil(sky.w * RSD) + TOGETHER, Math.round(sky.h * RSD)), sky, set);
    Object.assign(whole, { sky: set.sky, scale: RSD, level: sky.q, drift: sky.drift, frames: 0, laid: monoNow() });
  }
  const picture = WHOLE.get(0)?.canvas;
  whole.frames++;
  if (!picture) return;
  ctx.save();
  ctx.resetTransform();
  ctx.drawImage(picture, Math.round(e) - (stays ? moved : 0), Math.round(f + sky.y0 * RSD));
  ctx.restore();
}

/**
 * The clouds of the top effects level. Each deck is stretched to the pixels of the screen only now and then, a little
 * further than the view reaches, and copied from there: to stretch it in every frame costs many times more.
 */

import { mod } from '../../../../core/math';
import { type Picture, PictureCache } from '../../../../shell/pictures';
import { shell } from '../../../../shell/state';
import type { StormSky } from '../../../state';
import type { Deck } from './decks';

/** The drift of the next seconds, in pixels, for which a deck is stretched beyond the view. */
const AHEAD = 128;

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

/** Draws the decks over the open sky, each at its share of the drift. The context may be moved, but not scaled further. */
export function drawEnlarged(
  sky: StormSky,
  openSky: HTMLCanvasElement,
  decks: Deck[],
  speeds: readonly number[],
): void {
  const { ctx, RSD } = shell;
  const { e, f } = ctx.getTransform();
  const left = Math.round(e);
  const top = Math.round(f + sky.y0 * RSD);
  ctx.save();
  ctx.resetTransform();
  for (let layer = 0; layer < decks.length; layer++) {
    const column = Math.floor(mod(sky.drift * speeds[layer] * RSD, deckPixels(sky.w)));
    const kept = STRIPS.find(layer, RSD, decks[layer]);
    const reaches = kept && column + kept.x >= 0 && column + kept.x <= AHEAD;
    const strip = reaches ? kept : stretch(layer, decks[layer], column, sky, openSky);
    ctx.drawImage(strip.cv, left - column - strip.x, top);
  }
  ctx.restore();
}

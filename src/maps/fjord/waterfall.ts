/** The flow ("akış") of the far waterfall: gaps and streaks that slide down its picture. */

import { mod } from '../../core/math';
import { hash } from '../../render/hash';
import { isikPisir, texel } from '../../render/lights/textures';
import { newSurface } from '../../shell/surface';
import type { MapMode } from '../pictures/mode';
import { pictureOf, type Sheet } from '../pictures/sheet';
import { fjordPictures, fjSpr } from './pictures';

const TEXTURE = { w: 32, h: 128 };
/** Only so many of the lowest rows hold water. */
const FALL = 150;
const GAPS = { speed: 60, alpha: 0.35 };
const STREAKS = { speed: 90, alpha: { g: 0.85, d: 0.6, n: 0.4, w: 0.4 } };

/** Columns of soft dashes, each with a rhythm of its own. */
function fjPaintAkis(gaps: boolean): HTMLCanvasElement {
  const { w, h } = TEXTURE;
  const columns = Array.from({ length: w }, (_, x) => {
    const period = 34 + Math.floor(50 * hash(3.1 * x + (gaps ? 17 : 0)));
    const length = period * (gaps ? 0.3 + 0.2 * hash(x + 9.3) : 0.18 + 0.2 * hash(x + 4.7));
    return { period, length, start: Math.floor(h * hash(7.7 * x + (gaps ? 5 : 1))) };
  });
  return isikPisir(w, h, (u, v) => {
    const { period, length, start } = columns[Math.floor(u * w)];
    const along = (Math.floor(((v + 1) / 2) * h) + start) % period;
    const inDash = along < length ? Math.min(1, along / 3, (length - along) / 3) : 0;
    return texel(255, 255, 255, inDash * (gaps ? 1 : 235 / 255));
  });
}

const paintGaps = () => fjPaintAkis(true);
const paintStreaks = () => fjPaintAkis(false);

/** The two textures that slide down the waterfall. */
export const flowGaps = (): HTMLCanvasElement | null => fjSpr('akisAra', paintGaps);
export const flowStreaks = (): HTMLCanvasElement | null => fjSpr('akisCizgi', paintStreaks);

/** The working surface, holding the still water. */
function freshCopy(water: Sheet): CanvasRenderingContext2D {
  const kept = fjordPictures.baked('akisC');
  const surface = (kept?.width === water.width && kept.getContext('2d')) || newSurface(water.width, water.height);
  fjordPictures.keep('akisC', surface.canvas);
  surface.globalAlpha = 1;
  surface.globalCompositeOperation = 'copy';
  surface.drawImage(pictureOf(water), 0, 0);
  return surface;
}

function slide(
  surface: CanvasRenderingContext2D,
  texture: HTMLCanvasElement | null,
  top: number,
  fallen: number,
): void {
  if (!texture) return;
  const { width, height } = surface.canvas;
  for (let y = top + mod(fallen, texture.height) - texture.height; y < height; y += texture.height) {
    for (let x = 0; x < width; x += texture.width) surface.drawImage(texture, x, y);
  }
}

/** The water at the game time `t`. */
export function fjAkis2(water: Sheet, t: number, mode: MapMode): HTMLCanvasElement {
  const surface = freshCopy(water);
  surface.globalCompositeOperation = 'destination-out';
  surface.globalAlpha = GAPS.alpha;
  slide(surface, flowGaps(), water.height - FALL, GAPS.speed * t);
  surface.globalCompositeOperation = 'source-atop';
  surface.globalAlpha = STREAKS.alpha[mode];
  slide(surface, flowStreaks(), water.height - FALL, STREAKS.speed * t);
  return surface.canvas;
}

/** The plainer flow of one given texture, which no layer uses. */
export function fjAkis(water: Sheet, streaks: HTMLCanvasElement, t: number, speed = 150): HTMLCanvasElement {
  const surface = freshCopy(water);
  surface.globalCompositeOperation = 'source-atop';
  surface.globalAlpha = 0.6;
  slide(surface, streaks, 0, speed * t);
  return surface.canvas;
}

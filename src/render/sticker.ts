/** Pictures that are painted once at the device's resolution and then copied onto whole pixels. */

import { hexA } from '../core/color';
import type { Rect } from '../core/geometry';
import { ask, isOnScreen } from '../shell/ask';
import { onRelease } from '../shell/cache';
import { disc, radialGradient } from '../shell/draw/shapes';
import { paintNow } from '../shell/paintNow';
import { frameOf, type Picture, PictureCache } from '../shell/pictures';
import { inSpareTime } from '../shell/spareTime';
import { shell } from '../shell/state';

export interface Sticker {
  /** Draws the picture with its origin at (x, y) of the screen, in a layer that the camera has moved by `shift`. */
  (x: number, y: number, shift?: number): void;
  /** It will soon be drawn: has it painted in the idle time between two frames, if it is not yet. */
  expect(): void;
  isPainted(): boolean;
}

const STICKERS = new PictureCache<symbol>({ scope: 'menus' });
/** Stickers are made and given up at any time, without a word: the picture goes when its sticker is collected. */
const givenUp = new FinalizationRegistry<symbol>((key) => STICKERS.delete(key));
/** The painters of the pictures that are expected, in the order asked. */
const expected = new Set<() => Picture>();
onRelease('menus', () => expected.clear());

function paintExpected(): boolean {
  const [next] = expected;
  if (!next) return false;
  expected.delete(next);
  paintNow(next().cv);
  return true;
}

/**
 * Copies a picture onto a context at the screen's scale, without `save`, whose garbage shows in a frame of so many.
 * Place and shift are rounded apart: so all things of a layer step to the next pixel in the same frame.
 */
export function copyPixels(picture: CanvasImageSource, x: number, y: number, shift: number): void {
  const { ctx, RS } = shell;
  ctx.resetTransform();
  ctx.drawImage(picture, Math.round((x + shift) * RS + 0.001) - Math.round(shift * RS), Math.round(y * RS));
  ctx.setTransform(RS, 0, 0, RS, 0, 0);
}

let panels: readonly Rect[] = [];

/** Draws a backdrop of stickers over which the screen will put these opaque panels. What lies wholly behind one is left out. */
export function drawBehind(opaque: readonly Rect[], draw: () => void): void {
  panels = opaque;
  try {
    draw();
  } finally {
    panels = [];
  }
}

/** A panel's round corners hide nothing. */
const CORNER = 5;

export function isBehindPanel(x: number, y: number, w: number, h: number): boolean {
  // Another picture may be painted meanwhile.
  if (panels.length === 0 || !isOnScreen()) return false;
  for (const panel of panels) {
    const isInside = x > panel.x + CORNER && x + w < panel.x + panel.w - CORNER;
    if (isInside && y > panel.y + CORNER && y + h < panel.y + panel.h - CORNER) return true;
  }
  return false;
}

/** `paint` draws on `shell.ctx` within `area`, around the origin. It runs at first use, and after a change of scale. */
export function sticker(area: Rect, paint: (c: CanvasRenderingContext2D) => void): Sticker {
  const key = Symbol();
  const known = () => STICKERS.find(key, shell.RS);
  const picture = () => known() ?? STICKERS.paint(key, frameOf(area, shell.RS), paint);
  givenUp.register(picture, key);
  const expect = () => {
    if (known()) return;
    expected.add(picture);
    inSpareTime(paintExpected);
  };
  const draw = (x: number, y: number, shift = 0) => {
    const shown = known() ?? ask(picture);
    if (shown && !isBehindPanel(x + area.x, y + area.y, area.w, area.h))
      copyPixels(shown.cv, x + area.x, y + area.y, shift);
  };
  return Object.assign(draw, { expect, isPainted: () => known() !== undefined });
}

/** An oval of light in a six-digit colour. `fall` gives its opacity from the centre (0) to the rim (1). */
export function paintGlow(
  colour: string,
  x: number,
  y: number,
  rx: number,
  ry: number,
  fall: readonly (readonly [at: number, alpha: number])[],
): void {
  const { ctx } = shell;
  const stops = fall.map(([at, alpha]) => [at, hexA(colour, alpha)] as const);
  ctx.save();
  ctx.transform(rx, 0, 0, ry, x, y);
  disc(radialGradient(0, 0, 0, 1, stops), 0, 0, 1);
  ctx.restore();
}

/** The fall of a light that is `alpha` strong at its centre and fades evenly. */
export const evenFall = (alpha: number) =>
  [
    [0, alpha],
    [1, 0],
  ] as const;

export function roundGlow(colour: string, radius: number, alpha: number): Sticker {
  const area = { x: -radius, y: -radius, w: 2 * radius, h: 2 * radius };
  return sticker(area, () => paintGlow(colour, 0, 0, radius, radius, evenFall(alpha)));
}

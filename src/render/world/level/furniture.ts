/** What the levels' objects share: posts, boards, cones, and things that shine through the night. All stand on the origin. */

import type { Rect } from '../../../core/geometry';
import { roundRect } from '../../../shell/canvas';
import { box, plate, polygon, strokePath } from '../../../shell/draw/shapes';
import { darker, down, evenly, fillRounded, lighter } from '../../hud/materials';
import { giSonra } from '../../lights/lampQueue';
import { bakedProp, dayProp, type Extent, sideways } from '../../scenery/props';
import { paintGlow } from '../../sticker';

export const ROAD_PAINT = 'rgba(240,243,248,0.88)';
export const SIGN_WHITE = '#f4f6f9';
export const SIGN_BLUE = '#1f66c1';
export const SIGN_INK = '#14181f';

/** A picture that keeps its colours in the dark, as a lamp or a reflecting sign does. */
export function shining(extent: Extent, paint: () => void): () => void {
  const drawProp = bakedProp(extent, paint);
  const drawHere = () => drawProp(0, 0);
  return () => giSonra(drawHere);
}

/** A soft oval of light, or of shade. */
export function paintSoftGlow(colour: string, alpha: number, x: number, y: number, rx: number, ry: number): void {
  paintGlow(colour, x, y, rx, ry, [
    [0, alpha],
    [0.5, 0.45 * alpha],
    [1, 0],
  ]);
}

export const paintFootShadow = (x: number, y: number, reach: number): void =>
  paintSoftGlow('#04060c', 0.6, x + 0.2 * reach, y, reach, 2 + 0.06 * reach);

const galvanised = (x: number, width: number): CanvasGradient =>
  sideways(x - width / 2, x + width / 2, evenly('#7d8796', '#d5dce5', '#8d97a5', '#39414e'));

/** A steel post with its foot at (x, y). */
export function paintPost(x: number, y: number, height: number, width: number): void {
  paintFootShadow(x, y, 2.6 * width);
  box(galvanised(x, width), x - width / 2, y - height, width, height);
  plate(galvanised(x, 1.7 * width), x - 0.85 * width, y - 7, 1.7 * width, 7, 0.8);
}

/** An enamelled board with a border. */
export function paintBoard(r: Rect, colour: string, border = SIGN_WHITE): void {
  plate('#2a303a', r.x + 0.8, r.y + 0.8, r.w, r.h, 3);
  fillRounded(r, 3, down(r, evenly(lighter(colour, 0.18), colour, darker(colour, 0.2))));
  roundRect(r.x + 1.6, r.y + 1.6, r.w - 3.2, r.h - 3.2, 2);
  strokePath(border, 0.9);
}

/** Black and white squares over a rectangle, `rows` of them from top to bottom. */
export function paintChequers({ x, y, w, h }: Rect, rows: number, light = SIGN_WHITE): void {
  const columns = Math.round((w / h) * rows);
  box(SIGN_INK, x, y, w, h);
  for (let row = 0; row < rows; row++) {
    for (let column = row % 2; column < columns; column += 2) {
      box(light, x + (column * w) / columns, y + (row * h) / rows, w / columns, h / rows);
    }
  }
}

export const drawCone = dayProp([-10, -20, 13, 4], (c) => {
  paintFootShadow(0, 0.5, 10);
  plate('#b8400f', -7, -2, 14, 2.6, 1);
  polygon(sideways(-5, 5, evenly('#ff7a2e', '#ff9a52', '#ee5f14', '#a8380a')), [-5, -2, -1.2, -19, 1.2, -19, 5, -2]);
  c.save();
  c.clip();
  for (const y of [-14.5, -9]) box(sideways(-4, 4, evenly('#e9edf2', '#fff', '#9aa3b0')), -5, y, 10, 3);
  c.restore();
});

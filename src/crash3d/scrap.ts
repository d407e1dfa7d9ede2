/** What crashing cars shed, painted once: strips of bumper and trim in their own colour, and broken headlamps. */

import { bake } from '../render/bake';
import { cache } from '../shell/cache';
import { fillPath, polygon, type Stops, strokePath, trace, withStops } from '../shell/draw/shapes';
import { shell } from '../shell/state';

/** The frames that the shapes are drawn in, and the pixels of their pictures in such a unit. */
const STRIP = { w: 60, h: 24 };
const LAMP = { w: 44, h: 44 };
const FINE = 0.6;

/** Torn at the right, and bowed as it was round the car's corner. */
const TORN = [1, 11, 8, 4, 30, 1, 51, 4, 59, 9, 53, 13, 57, 18, 47, 16, 43, 20, 30, 16, 12, 19, 4, 23];
/** The light on its upper edge, and the shade under it. */
const SHEEN = [3, 10, 9, 5, 30, 2.5, 50, 5.5, 50, 8, 30, 5.5, 11, 8.5];
const SHADE = [4, 23, 12, 19, 30, 16, 43, 20, 47, 16, 30, 12, 10, 15];

function paintStrip(colour: string): void {
  polygon(colour, TORN);
  polygon('rgba(0,0,0,0.4)', SHADE);
  polygon('rgba(255,255,255,0.42)', SHEEN);
}

const HOUSING = [3, 12, 14, 2, 35, 4, 42, 16, 36, 25, 41, 33, 29, 42, 20, 36, 9, 41, 2, 28];
const LENS = [9, 15, 17, 9, 31, 10, 35, 17, 29, 23, 30, 28, 17, 30, 9, 25];
const GLASS: Stops = [
  [0, '#e6f1f7'],
  [0.3, '#8498a5'],
  [1, '#2f3a43'],
];
const INDICATOR = [9, 29, 17, 33, 30, 31, 27, 35, 19, 36];

function paintLamp(): void {
  polygon('#101214', HOUSING);
  polygon('#d98324', INDICATOR);
  trace(LENS);
  shell.ctx.closePath();
  fillPath(withStops(shell.ctx.createRadialGradient(18, 16, 1, 20, 18, 20), GLASS));
  strokePath('rgba(214,230,240,0.5)', 1.2);
}

const PICTURES = cache<string, HTMLCanvasElement>({ scope: 'drive' });

/** Draws a picture about the context's origin, and leaves the context smoothing what it scales. */
function drawPicture(
  key: string,
  { w: across, h: down }: typeof STRIP,
  paint: typeof paintStrip,
  w: number,
  h: number,
) {
  const { ctx } = shell;
  const picture =
    PICTURES.get(key) ??
    PICTURES.keep(
      key,
      bake(across * FINE, down * FINE, FINE, () => paint(key)),
    );
  ctx.imageSmoothingEnabled = true;
  ctx.drawImage(picture, -w / 2, -h / 2, w, h);
}

export const drawStrip = (colour: string, w: number, h: number): void => drawPicture(colour, STRIP, paintStrip, w, h);

export const drawLamp = (size: number): void => drawPicture('lamp', LAMP, paintLamp, size, size);

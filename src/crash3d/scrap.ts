/** What crashing cars shed, painted once: strips of bumper and trim in their own colour, and broken headlamps. */

import { cache } from '../shell/cache';
import { fillPath, polygon, type Stops, strokePath, trace, withStops } from '../shell/draw/shapes';
import { shell } from '../shell/state';
import { newSurface, withContext } from '../shell/surface';

/** Pixels of a picture: twice what the largest piece covers on a dense screen. */
const STRIP = { w: 60, h: 24 };
const LAMP = 44;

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
const LENS = [8, 14, 16, 7, 33, 9, 37, 17, 30, 24, 33, 30, 17, 32, 7, 26];
const GLASS: Stops = [
  [0, '#f4fbff'],
  [0.35, '#b9ccd8'],
  [1, '#4d5b66'],
];
const INDICATOR = [8, 27, 17, 32, 32, 31, 28, 36, 19, 34, 10, 36];

function paintLamp(): void {
  polygon('#101214', HOUSING);
  polygon('#d98324', INDICATOR);
  trace(LENS);
  shell.ctx.closePath();
  fillPath(withStops(shell.ctx.createRadialGradient(18, 16, 1, 20, 18, 20), GLASS));
  strokePath('#e8f3f9', 1.5);
}

const PICTURES = cache<string, HTMLCanvasElement>({ scope: 'drive' });

function picture(key: string, w: number, h: number, paint: (key: string) => void): HTMLCanvasElement {
  const painted = PICTURES.get(key);
  if (painted) return painted;
  const c = newSurface(w, h);
  withContext(c, () => paint(key));
  return PICTURES.keep(key, c.canvas);
}

/** Draws a strip of a colour about the context's origin. */
export function drawStrip(colour: string, w: number, h: number): void {
  shell.ctx.drawImage(picture(colour, STRIP.w, STRIP.h, paintStrip), -w / 2, -h / 2, w, h);
}

/** Draws a headlamp about the context's origin. */
export function drawLamp(size: number): void {
  shell.ctx.drawImage(picture('lamp', LAMP, LAMP, paintLamp), -size / 2, -size / 2, size, size);
}

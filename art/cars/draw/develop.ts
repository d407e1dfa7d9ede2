// From the sheet to the pixels of a picture, within what the game's cut-out and paint shop can handle.
import { lacquered, silver } from '../../../src/carart/pixels/lacquer';
import { countNearby, flood, maskOf } from '../../../src/carart/pixels/masks';
import { lerp, smoothstep } from './curves';
import { FINE, type Sheet } from './sheet';
import { type Rgb, TONE } from './studio';

export const WIDTH = 1408;
export const HEIGHT = 768;
export const BACKGROUND: Rgb = [18, 24, 42];

/** RGBA bytes, row by row. */
export interface Pixels {
  data: Uint8ClampedArray;
  width: number;
  height: number;
}

export interface Developed extends Pixels {
  /** For each pixel, from 0 to 255: how much of it is car, and how much is body paint. */
  cover: Uint8ClampedArray;
  paint: Uint8ClampedArray;
}

export interface Development {
  width?: number;
  height?: number;
  /** Without one the picture is transparent round its subject. */
  background?: Rgb;
  /** The game will paint this picture, so all but the body must look unlike paint; true inside a wheel exempts it. */
  paintable?: (x: number, y: number) => boolean;
  /** The game turns cool colours above this luminance into paint on this picture. */
  coolLimit?: number;
  /** The paint's colour for each pixel, as RGBA; bare grey where that is transparent. */
  livery?: Uint8ClampedArray;
}

const colour = [0, 0, 0];

/** Makes `colour` dark, clearly warm or clearly cool, with room for the file's losses. */
function unlikePaint(coolLimit: number): void {
  const [r, g, b] = colour;
  const most = Math.max(r, g, b);
  const least = Math.min(r, g, b);
  const luminance = 0.299 * r + 0.587 * g + 0.114 * b;
  const limit = lerp(most, Math.min(165, most * 0.8, most - 43 * smoothstep(90, 130, most)), smoothstep(72, 86, most));
  if (luminance > coolLimit && r < b + 14 && (most - least < 104 || coolLimit < 50)) {
    // Bright metal goes champagne; glass goes darker.
    if (luminance > 140 && most - least < 104) colour.splice(0, 3, 212, 186, 138);
    else for (let c = 0; c < 3; c++) colour[c] *= coolLimit / luminance;
  } else if (least > limit) {
    const warm = r > b + 5;
    colour[warm ? 2 : 0] = limit;
    colour[warm ? 0 : 2] = most;
    colour[1] = warm && r > 1.25 * g ? Math.min(g, limit) : lerp(limit, most, warm ? 0.7 : 0.56);
  }
}

/** The tone at which a livery shows its own colours. */
const LIVERY_TONE = 192;
const albedo: [number, number, number] = [0, 0, 0];
const metal = new Uint8ClampedArray(3);

/** The game leaves a livery as it is, so it gets here what the paint shop gives other cars. */
function underLivery(livery: Uint8ClampedArray, at: number, channel: number, tone: number): number {
  for (let c = 0; c < 3; c++) albedo[c] = livery[at + c];
  return lacquered(
    albedo,
    channel,
    tone / LIVERY_TONE,
    Math.max(0, tone - LIVERY_TONE) / (TONE.lightest - LIVERY_TONE),
  );
}

function silvered(): void {
  metal.set(colour);
  silver(metal, 0);
  colour.splice(0, 3, ...metal);
}

function isEmpty(ink: Float32Array, first: number, width: number): boolean {
  for (let row = 0; row < FINE; row++) {
    for (let at = (first + row * width) * 5, end = at + FINE * 5; at < end; at += 5)
      if (ink[at + 3] > 0 || ink[at + 4] > 0) return false;
  }
  return true;
}

export function develop(sheet: Sheet, how: Development): Developed {
  const { width = WIDTH, height = HEIGHT, background, paintable, coolLimit = 255, livery } = how;
  const data = new Uint8ClampedArray(width * height * 4);
  const cover = new Uint8ClampedArray(width * height);
  const paint = new Uint8ClampedArray(width * height);
  if (background) new Uint32Array(data.buffer).fill(new Uint32Array(Uint8Array.of(...background, 255).buffer)[0]);
  const { ink } = sheet;
  const sum = new Float64Array(5);
  for (let y = 0; y < Math.min(height, sheet.h / FINE); y++) {
    for (let x = 0; x < width; x++) {
      const first = y * FINE * sheet.w + x * FINE;
      if (isEmpty(ink, first, sheet.w)) continue;
      let tone = 0;
      for (let c = 0; c < 5; c++) sum[c] = 0;
      for (let j = 0; j < FINE * FINE; j++) {
        const i = first + (j % FINE) + Math.floor(j / FINE) * sheet.w;
        for (let c = 0; c < 5; c++) sum[c] += ink[i * 5 + c] / (FINE * FINE);
        tone += (ink[i * 5 + 4] * sheet.level(sheet.tone[i])) / (FINE * FINE);
      }
      const [other, painted] = [sum[3], sum[4]];
      const all = Math.min(1, other + painted);
      if (all < 0.004) continue;
      const p = y * width + x;
      const ruled = paintable?.(x, y);
      for (let c = 0; c < 3; c++) colour[c] = other > 0 ? sum[c] / other : 0;
      if (ruled && other > 0) unlikePaint(coolLimit);
      if (livery && other > 0) silvered();
      for (let c = 0; c < 3; c++) {
        const coat = livery && painted > 0 ? underLivery(livery, p * 4, c, tone / painted) * painted : tone;
        colour[c] = colour[c] * other + lerp(tone, coat, livery ? livery[p * 4 + 3] / 255 : 0);
      }
      if (ruled && all > 0.6) avoidHalfPaint();
      if (background && all > 0.9) avoidBackground(background);
      for (let c = 0; c < 3; c++)
        data[p * 4 + c] = background ? colour[c] + background[c] * (1 - all) : colour[c] / all;
      if (!background) data[p * 4 + 3] = all * 255;
      cover[p] = all * 255;
      paint[p] = painted * 255;
    }
  }
  if (background) fillPockets(data, cover, width, height);
  return { data, width, height, cover, paint };
}

const POCKET = [14, 14, 16];

/** Background that parts enclose would stay as a blot of the wrong colour; it becomes shadow. */
function fillPockets(data: Uint8ClampedArray, cover: Uint8ClampedArray, width: number, height: number): void {
  // A slit of two or three pixels closes in the file's blur.
  const nearCar = countNearby(
    maskOf(cover.length, (i) => cover[i] > 20),
    width,
    height,
    2,
  );
  const open = flood(
    width,
    height,
    (i) => !nearCar[i],
    (_, y) => y === 0 || y === height - 1,
  );
  const nearOpen = countNearby(open, width, height, 5);
  for (let i = 0; i < cover.length; i++) {
    if (cover[i] < 200 && !nearOpen[i]) data.set(POCKET, i * 4);
  }
}

/** Greys between trim and paint, as on the edge of a gap, would be half painted and sparkle. */
function avoidHalfPaint(): void {
  const most = Math.max(colour[0], colour[1], colour[2]);
  if (most < 76 || most >= 114 || most - Math.min(colour[0], colour[1], colour[2]) >= 0.14 * most) return;
  for (let c = 0; c < 3; c++) colour[c] *= (most < 94 ? 58 : 115) / most;
}

/** A colour this close to the background would be cut away with it; it keeps its hue and changes brightness. */
function avoidBackground([r, g, b]: Rgb): void {
  if (Math.abs(colour[0] - r) > 13 || Math.abs(colour[1] - g) > 13 || Math.abs(colour[2] - b) > 13) return;
  const factor = (colour[2] < b ? b - 14 : b + 14) / colour[2];
  for (let c = 0; c < 3; c++) colour[c] *= factor;
}

import type { Job } from '../core/job';
import { TAU } from '../core/math';
import { newSurface, reuseCanvas, tvkSifirla } from '../shell/surface';
import { carRows, type Pixels, type Rows } from './pixels/image';

export type Surface = CanvasRenderingContext2D;

/** A surface whose pixels will be read back. */
export const readableSurface = (w: number, h: number): Surface => newSurface(w, h, { willReadFrequently: true });

export const pixelsOf = (surface: Surface): ImageData =>
  surface.getImageData(0, 0, surface.canvas.width, surface.canvas.height);

/** A picture's pixels on a surface that can be read, at its own size unless another is given. */
export function readableCopy(
  picture: HTMLCanvasElement | HTMLImageElement | ImageBitmap,
  w = picture.width,
  h = picture.height,
): Surface {
  const surface = readableSurface(w, h);
  surface.imageSmoothingQuality = 'high';
  surface.drawImage(picture, 0, 0, w, h);
  return surface;
}

/** A picture's pixels, read through a copy that is given back. */
export function copiedPixels(picture: HTMLCanvasElement): ImageData {
  const copy = readableCopy(picture);
  const pixels = pixelsOf(copy);
  tvkSifirla(copy.canvas);
  return pixels;
}

/** Runs a pixel pass over a whole surface. */
export function rework<T>(surface: Surface, pass: (pixels: ImageData) => T): T {
  const pixels = pixelsOf(surface);
  const result = pass(pixels);
  surface.putImageData(pixels, 0, 0);
  return result;
}

/** Puts pixels on a surface, as far as they lie in the given rows. */
export function putPixels(
  surface: Surface,
  { data, width, height }: Pixels,
  { top, bottom } = { top: 0, bottom: height },
): void {
  const { buffer, byteOffset, length } = data;
  const bytes = buffer instanceof ArrayBuffer ? new Uint8ClampedArray(buffer, byteOffset, length) : data.slice();
  surface.putImageData(new ImageData(bytes, width, height), 0, 0, 0, top, width, bottom - top);
}

/** The rows that show anything. */
const filledRows = (pixels: Pixels): Rows =>
  pixels.data[3] === 0 ? carRows(pixels) : { top: 0, bottom: pixels.height };

/** Pixels as a picture. */
export function canvasOf(pixels: Pixels): HTMLCanvasElement {
  const surface = newSurface(pixels.width, pixels.height);
  putPixels(surface, pixels, filledRows(pixels));
  return surface.canvas;
}

const BAND_ROWS = 128;

/** The same for a large picture, which would take longer than a frame at once. */
export function* canvasInBands(pixels: Pixels): Job<HTMLCanvasElement> {
  const surface = newSurface(pixels.width, pixels.height);
  const { top, bottom } = filledRows(pixels);
  for (let row = top; row < bottom; row += BAND_ROWS) {
    yield;
    putPixels(surface, pixels, { top: row, bottom: Math.min(bottom, row + BAND_ROWS) });
  }
  return surface.canvas;
}

/** An empty surface of a size: the old one if it has that size, else a new one. */
export function wiped(old: Surface | null | undefined, w: number, h: number, make = newSurface): Surface {
  return old?.canvas.width === w && old.canvas.height === h ? reuseCanvas(old.canvas, w, h) : make(w, h);
}

function circle(g: Surface, x: number, y: number, radius: number): void {
  g.beginPath();
  g.arc(x, y, radius, 0, TAU);
}

export function clipCircle(g: Surface, x: number, y: number, radius: number): void {
  circle(g, x, y, radius);
  g.clip();
}

export function fillCircle(g: Surface, x: number, y: number, radius: number, fill: string | CanvasGradient): void {
  circle(g, x, y, radius);
  g.fillStyle = fill;
  g.fill();
}

export function strokeCircle(g: Surface, x: number, y: number, radius: number, colour: string, width: number): void {
  circle(g, x, y, radius);
  g.strokeStyle = colour;
  g.lineWidth = width;
  g.stroke();
}

/** Draws a square picture around a point. */
export function drawCentred(g: Surface, picture: CanvasImageSource, x: number, y: number, half: number): void {
  g.drawImage(picture, x - half, y - half, 2 * half, 2 * half);
}

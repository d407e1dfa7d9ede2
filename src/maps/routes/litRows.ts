/** How high the light canvas holds anything, strip by strip: the dark sky above need not be added to the picture. */

import type { Outline } from '../pictures/outline';

const STRIPS = 20;
/** What the filter spreads a light by, in pixels of the light canvas. */
const SPREAD = 2;

const tops = new Float32Array(STRIPS);
const frame = { stripWidth: 1, scale: 1 };

/** For a light canvas of that width, which has `scale` pixels to each of the picture's. */
export function beginLitRows(width: number, scale: number): void {
  tops.fill(Number.POSITIVE_INFINITY);
  frame.stripWidth = Math.ceil(width / STRIPS);
  frame.scale = scale;
}

/** Notes a light from `y` down to `bottom` between two x, in the space of the transform `m`. */
export function noteLit(m: DOMMatrix, left: number, right: number, y: number, bottom: number): void {
  const { stripWidth, scale } = frame;
  const from = scale * (m.a * left + Math.min(m.c * y, m.c * bottom) + m.e) - SPREAD;
  const to = scale * (m.a * right + Math.max(m.c * y, m.c * bottom) + m.e) + SPREAD;
  const top = Math.floor(scale * (Math.min(m.b * left, m.b * right) + m.d * y + m.f)) - SPREAD;
  const last = Math.min(STRIPS - 1, Math.floor(to / stripWidth));
  for (let strip = Math.max(0, Math.floor(from / stripWidth)); strip <= last; strip++) {
    tops[strip] = Math.min(tops[strip], top);
  }
}

/** The same for a picture of lights whose upper left corner is at (x, y). */
export function noteLitOutline(m: DOMMatrix, outline: Outline, x: number, y: number): void {
  let left = x;
  for (const block of outline) {
    if (block[2] > block[1]) noteLit(m, left, x + block[0], y + block[1], y + block[2]);
    left = x + block[0];
  }
}

/** Draws what is lit of the light canvas between two of its rows. */
export function drawLitRows(
  ctx: CanvasRenderingContext2D,
  canvas: HTMLCanvasElement,
  first: number,
  end: number,
): void {
  const { stripWidth, scale } = frame;
  for (let strip = 0, x = 0; x < canvas.width; strip++, x += stripWidth) {
    const y = Math.max(first, tops[strip]);
    const w = Math.min(stripWidth, canvas.width - x);
    if (y < end) ctx.drawImage(canvas, x, y, w, end - y, x / scale, y / scale, w / scale, (end - y) / scale);
  }
}

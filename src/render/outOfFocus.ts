/** A picture out of focus and sunk in the night: the backdrop of screens that are made of cards. */
import type { Rect } from '../core/geometry';
import { R } from '../shell/canvas';
import { box, verticalGradient } from '../shell/draw/shapes';
import { keptPicture } from '../shell/keptPicture';
import { shell } from '../shell/state';
import { bake } from './bake';

const SMALL = { w: 192, h: 96 };
const SMEARS = [
  [1, 0],
  [0, 1],
  [-2, 0],
  [0, -2],
  [1, 1],
];
const VEIL = [
  [0, 'rgba(8,11,18,0.84)'],
  [0.22, 'rgba(8,11,18,0.52)'],
  [0.7, 'rgba(8,11,18,0.58)'],
  [1, 'rgba(8,11,18,0.92)'],
] as const;

/** A small blurred picture; `paint` covers the area that it is given with the sharp one. */
export function outOfFocus(paint: (area: Rect) => void): HTMLCanvasElement {
  // Shrunk, laid over itself slightly shifted, and later stretched again: a blur that every browser can make.
  return bake(SMALL.w, SMALL.h, 1, (c) => {
    c.imageSmoothingQuality = 'high';
    paint({ x: -2, y: -2, w: SMALL.w + 4, h: SMALL.h + 4 });
    c.globalAlpha = 0.5;
    for (const [dx, dy] of SMEARS) c.drawImage(c.canvas, dx, dy);
    c.globalAlpha = 1;
    box(verticalGradient(0, SMALL.h, VEIL), 0, 0, SMALL.w, SMALL.h);
  });
}

/** Covers the screen with such a picture, for the few frames of a fade. */
export function stretchBlur(picture: HTMLCanvasElement): void {
  shell.ctx.drawImage(picture, 0, 0, shell.DW + 1, shell.DH + 1);
}

let standing: HTMLCanvasElement | null = null;
const WHOLE_SCREEN = R(() => ({ x: 0, y: 0, w: shell.DW, h: shell.DH }));
const drawStanding = keptPicture(WHOLE_SCREEN, () => standing && stretchBlur(standing));

/** Draws a picture that stays, out of focus. All take turns on one canvas, because making another costs several frames. */
export function drawBlur(picture: HTMLCanvasElement): void {
  standing = picture;
  drawStanding(picture);
}

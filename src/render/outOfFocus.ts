/** A picture out of focus and sunk in the night: the backdrop of screens that are made of cards. */
import type { Rect } from '../core/geometry';
import { box, verticalGradient } from '../shell/draw/shapes';
import { shell } from '../shell/state';
import { bake } from './bake';
import type { Sticker } from './sticker';
import { sticker } from './sticker';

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

/** For the whole screen at its present width; `paint` covers the area that it is given with the sharp picture. */
export function outOfFocus(paint: (area: Rect) => void): Sticker {
  const { DW, DH } = shell;
  return sticker({ x: 0, y: 0, w: DW, h: DH }, (c) => {
    // Shrunk, laid over itself slightly shifted, and stretched again: a blur that every browser can make.
    const small = bake(SMALL.w, SMALL.h, 1, (s) => {
      s.imageSmoothingQuality = 'high';
      paint({ x: -2, y: -2, w: SMALL.w + 4, h: SMALL.h + 4 });
      s.globalAlpha = 0.5;
      for (const [dx, dy] of SMEARS) s.drawImage(s.canvas, dx, dy);
      s.globalAlpha = 1;
      box(verticalGradient(0, SMALL.h, VEIL), 0, 0, SMALL.w, SMALL.h);
    });
    c.drawImage(small, 0, 0, DW + 1, DH + 1);
  });
}

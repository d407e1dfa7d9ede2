/** A picture of two phones, from one of which a car drives to the other. */

import { lerpCol } from '../../core/color';
import type { Rect } from '../../core/geometry';
import { middleOf } from '../../core/geometry';
import { glowing } from '../../online/layout';
import { framed } from '../../shell/draw/panels';
import { disc, polygon, standAt } from '../../shell/draw/shapes';
import { INK } from '../../shell/palette';
import { uiSpr } from '../../shell/uiSprites';

/**
 * Draws two phones, each with a car on its screen, and a row of dots leading from the teal one to
 * the gold one. The shapes are set around the middle of a phone, and standAt moves the origin
 * there before drawPhone uses them.
 */
const PHONE: Rect = { x: -52, y: -32, w: 104, h: 64 };
const SCREEN: Rect = { x: -42, y: -26, w: 84, h: 52 };
const APART = 108;
const DOTS = 5;
/**
 * The outline as x and y in turn, eight points in all.
 */
const CAR = [-31, 9, -31, 0, -23, -4, -13, -14, 8, -14, 20, -4, 30, -1, 32, 9];

function drawPhone(x: number, y: number, colour: string): void {
  const ctx = standAt(x, y);
  glowing(colour, 8, () => framed(PHONE, 11, '#0b111b', colour, 2));
  framed(SCREEN, 5, lerpCol('#0b111b', colour, 0.16));
  polygon(colour, CAR);
  for (const wheel of [-17, 18]) {
    disc('#0b111b', wheel, 9, 7);
    disc(colour, wheel, 9, 4);
  }
  ctx.restore();
}

export function drawHandover(r: Rect): void {
  uiSpr('handover', r, '', () => {
    const { x, y } = middleOf(r);
    drawPhone(x - APART, y, INK.teal);
    drawPhone(x + APART, y, INK.gold);
    for (let i = 0; i < DOTS; i++) {
      // It runs from 0 to 1 in quarters, placing the dots from -36 to 36 around the middle, clear
      // of the phones' inner edges at -56 and 56.
      const way = i / (DOTS - 1);
      disc(lerpCol(INK.teal, INK.gold, way), x + (way - 0.5) * (APART - 36), y, 2.5 + way);
    }
  });
}

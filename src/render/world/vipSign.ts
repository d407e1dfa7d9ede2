/** The sign on the roof while a passenger is carried, with the passenger's comfort. */

import { hexA } from '../../core/color';
import { clamp01 } from '../../core/math';
import { _L } from '../../i18n/text';
import { box, plate, standAt, strokePath, verticalGradient } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { S } from '../../vehicle/state';
import { keptGradient } from '../bake';

/** The sign turns orange this much comfort above the least that the passenger bears. */
const WARNING_MARGIN = 15;

function mood(colour: string) {
  const panel = keptGradient(`vip|${colour}`, () =>
    verticalGradient(-11.5, -1.5, [
      [0, hexA(colour, 0.95)],
      [1, hexA(colour, 0.45)],
    ]),
  );
  return { colour, panel };
}

const CONTENT = mood('#54c47a');
const UNEASY = mood('#ff9f43');
const CRITICAL = mood('#ff5050');

/** Stands on the roof at (x, y) in the own car's frame, so that it pitches with the car. */
export function drawVipSign(x: number, y: number): void {
  if (!S.cargo) return;
  const { hp, min } = S.cargo;
  const look = hp < min ? CRITICAL : hp < min + WARNING_MARGIN ? UNEASY : CONTENT;
  const ctx = standAt(x, y - 3.5);
  if (look === CRITICAL && Math.sin(9 * S.time) <= -0.2) ctx.globalAlpha *= 0.35;
  plate('#10151f', -16, -13, 32, 13, 3);
  strokePath('#5c6b80', 1);
  plate(look.panel(), -14, -11.5, 28, 10, 2);
  label(_L('VIP'), 0, -6.2, boldFont(7), '#0b0e13');
  box('rgba(10,13,19,0.85)', -14, 1, 28, 3);
  box(look.colour, -14, 1, 28 * clamp01(hp / 100), 3);
  ctx.restore();
}

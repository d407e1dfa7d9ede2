/** The sign on the roof while a passenger is carried, with the passenger's comfort. */

import { clamp01 } from '../../../core/math';
import { _L } from '../../../i18n/text';
import { box, plate, polygon, standAt, verticalGradient } from '../../../shell/draw/shapes';
import { label } from '../../../shell/draw/text';
import { boldFont } from '../../../shell/fonts';
import { S } from '../../../vehicle/state';
import { evenly, lighter } from '../../hud/materials';
import { bakedProp } from '../../scenery/props';
import { paintSoftGlow } from './furniture';

/** The sign turns orange this much comfort above the least that the passenger bears. */
const WARNING_MARGIN = 15;

const SHELL = [-17, 0, -14, -14, 14, -14, 17, 0];
const PANEL = [-14, -4.8, -12.3, -12.4, 12.3, -12.4, 14, -4.8];

/** A lit roof sign in a colour, with its feet on the origin. */
function mood(colour: string) {
  const drawSign = bakedProp([-24, -24, 24, 2], (c) => {
    paintSoftGlow(colour, 0.3, 0, -10, 24, 13);
    for (const x of [-13, 8]) plate('#0b0e13', x, -2, 5, 3.4, 1);
    c.translate(0, -1);
    polygon(verticalGradient(-14, 0, evenly('#59616e', '#1d232d', '#10151f')), SHELL);
    polygon(verticalGradient(-12.4, -4.8, evenly(lighter(colour, 0.6), colour)), PANEL);
    box('#05070b', -14, -3.6, 28, 2.4);
  });
  return { colour, drawSign };
}

const CONTENT = mood('#54c47a');
const UNEASY = mood('#ff9f43');
const CRITICAL = mood('#ff5050');

/** Stands on the roof at (x, y) in the own car's frame, so that it pitches with the car. */
export function drawVipSign(x: number, y: number): void {
  if (!S.cargo) return;
  const { hp, min } = S.cargo;
  const look = hp < min ? CRITICAL : hp < min + WARNING_MARGIN ? UNEASY : CONTENT;
  const ctx = standAt(x, y);
  if (look === CRITICAL && Math.sin(9 * S.time) <= -0.2) ctx.globalAlpha *= 0.35;
  look.drawSign(0, 0);
  label(_L('VIP'), 0, -9.2, boldFont(8), '#0b0e13');
  box(look.colour, -14, -4.6, 28 * clamp01(hp / 100), 2.4);
  ctx.restore();
}

/** What the player's patrol car shows besides its picture. */

import { guard } from '../../../core/guard';
import { box } from '../../../shell/draw/shapes';
import { CAR_UNIT, type Car, car } from '../../../vehicle/cars';
import { standOnCar } from '../crash/frame';
import { msnKazaOwn } from '../crash/marks';
import { MSN } from '../state';
import { blink } from '../view';
import { lampGlow, PLAIN_BAR } from './patrol';

/**
 * `lit` also goes to `lampGlow`, so it must stay a six-digit colour; `faint` only fills a box.
 */
const RED = { lit: '#ff3b30', faint: 'rgba(255,59,48,0.25)' };
const BLUE = { lit: '#2f7bff', faint: 'rgba(47,123,255,0.25)' };

function drawLightBar({ bar = PLAIN_BAR, ox, oy }: Car): void {
  const left = (bar.x0 - ox) * CAR_UNIT;
  const top = (bar.y0 - oy) * CAR_UNIT;
  const half = ((bar.x1 - bar.x0) * CAR_UNIT) / 2;
  const height = (bar.y1 - bar.y0) * CAR_UNIT;
  const red = blink(9);
  // One half is lit at a time, red on the left or blue on the right. With `PLAIN_BAR`, 90 picture
  // units wide, each half takes 45 and the glow sits 22.5 into the lit one.
  const litLeft = red ? left : left + half;
  lampGlow(red ? RED.lit : BLUE.lit, litLeft + half / 2, top + height / 2, 13);
  box(red ? RED.lit : RED.faint, left, top, half, height);
  box(red ? BLUE.faint : BLUE.lit, left + half, top, half, height);
  box('rgba(255,255,255,0.55)', litLeft + 1, top + 0.5, half - 2, 1.4);
}

/** After the car, at its anchor. */
export function msnOwnLook(x: number, y: number): void {
  const own = car();
  // This has to leave before `standOnCar`, because the restore at the end belongs to the context
  // which that returns.
  if (!own.msnLoan) return;
  const ctx = standOnCar(own, x, y);
  drawLightBar(own);
  MSN.variant.onPatrolCar?.(own);
  guard(msnKazaOwn, own);
  ctx.restore();
}

/** Flywheel and clutch disc from the side, for a control row that has a slot for them. */

import { TAU } from '../../core/math';
import { _L } from '../../i18n/text';
import { disc, oval, standAt, strokePath } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { S } from '../../vehicle/state';
import { DIM, GREY, OUTLINE } from './style';

const TRAVEL = 16;
/** Engagement from which the disc touches, and from which the drivetrain can lock. */
const TOUCH = 0.03;
const LOCK = 0.92;

/** A turning disc seen edge-on; only the rivets that face the viewer show. */
function drawDisc(x: number, y: number, rx: number, ry: number, turn: number, dark: string, light: string): void {
  oval(dark, x, y, rx, ry);
  strokePath(light, 2);
  for (let rivet = 0; rivet < 3; rivet++) {
    const angle = turn + (TAU * rivet) / 3;
    if (Math.cos(angle) > 0) disc(light, x + 2 * Math.cos(angle), y + (ry - 8) * Math.sin(angle), 2.4);
  }
}

export function drawClutchAssembly(x: number, y: number): void {
  const ctx = standAt(x, y);
  const discX = 56 + TRAVEL * S.clutch;
  label(_L('VOLAN'), 34, -64, font(10), DIM);
  label(_L('DİSK'), discX, 72, font(10), DIM);
  label(_L('KAVRAMA'), 46, 86, font(10), DIM);
  drawDisc(34, 0, 11, 52, S.crank, OUTLINE, GREY);
  drawDisc(discX, 0, 8, 44, S.discAng, '#4a3b2a', '#c9a15e');
  const engagement = 1 - S.clutch;
  if (S.gear !== 'N' && S.running && engagement > TOUCH) {
    if (engagement < LOCK) label(_L('KAYIYOR'), 46, -78, boldFont(10), 'rgba(255,170,60,0.8)');
    // With its blank it is another text than the word on a closed chapter, which other languages don't share.
    else label(_L('KİLİTLİ ').trimEnd(), 46, -78, boldFont(10), 'rgba(78,205,196,0.8)');
  }
  ctx.restore();
}

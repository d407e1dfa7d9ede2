import type { Rect } from '../../core/geometry';
import { airkOwned } from '../../garage/air/ownership';
import { AIRK, garage } from '../../garage/state';
import { framedDisc } from '../../shell/draw/panels';
import { write } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { SIDE_VIEW } from './layout';

const RADIUS = 8;

/**
 * Marks the bellows on the chassis ("şasi") view while the air suspension is selected; returns how many.
 * The tyres are those of the schematic, in shares of the frame.
 */
export function airkSasiDraw(tyres: readonly Rect[]): number {
  if (!AIRK.on || garage.GARAGE_SEL !== 'airk') return 0;
  const pulse = 0.5 + 0.5 * Math.sin(5 * S.time);
  const fill = airkOwned() ? 'rgba(78,205,196,0.30)' : 'rgba(255,209,102,0.22)';
  for (const tyre of tyres) {
    // Each stands just inside its tyre, towards the middle of the car.
    const upper = tyre.y < 0.5;
    const x = SIDE_VIEW.x + (tyre.x + tyre.w / 2) * SIDE_VIEW.w;
    const y = SIDE_VIEW.y + (upper ? tyre.y + tyre.h + 0.05 : tyre.y - 0.05) * SIDE_VIEW.h;
    framedDisc(x, y, RADIUS, fill, INK.gold, 2);
    framedDisc(x, y, 4.4, '', 'rgba(255,209,102,0.55)');
    shell.ctx.globalAlpha = 0.4 + 0.5 * pulse;
    framedDisc(x, y, 10 + 4 * pulse, '', INK.gold, 2);
    shell.ctx.globalAlpha = 1;
    write('AIR', x, y + (upper ? 1 : -1) * (RADIUS + 7), boldFont(8), INK.gold, 'center');
  }
  return tyres.length;
}

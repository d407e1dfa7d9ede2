/** The plates above an opponent, in camera space. */

import { mpName } from '../../../multiplayer/hooks';
import { mpColor } from '../../../multiplayer/racerColour';
import type { Peer } from '../../../multiplayer/state';
import { boldFont, font } from '../../../shell/fonts';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { disc, label, plate, strokePath } from '../../paint';
import { render } from '../../state';
import type { Placed } from './placed';

const LONGEST_NAME = 14;
const PLATE = { rise: 58, w: 96, h: 16, corner: 5 };
/** Seconds for which a bot shows that a speed camera has caught it, and those of the camera's flash. */
const CAUGHT_SHOWS = 1.6;
const FLASH_LASTS = 0.3;

export function drawNameBadge({ x, y }: Placed, uid: string): void {
  plate('rgba(10,13,19,0.78)', x - 4, y - PLATE.rise, PLATE.w, PLATE.h, PLATE.corner);
  label(mpName(uid).slice(0, LONGEST_NAME), x + 44, y - 50, boldFont(10), mpColor(uid), 'center', PLATE.w - 4);
}

/** A bot that slows for a speed camera, or has just been caught by one. */
export function drawRadarBadge(placed: Placed, { rdF = 0, rdS }: Peer): void {
  const age = S.time - rdF;
  const caught = rdF > 0 && age >= 0 && age < CAUGHT_SHOWS;
  if (!caught && !rdS) return;
  const { ctx } = shell;
  const { C, x, y, scale } = placed;
  ctx.save();
  if (caught && age < FLASH_LASTS) {
    ctx.globalAlpha = render.RC_GA * 0.85 * (1 - age / FLASH_LASTS);
    disc('#fff', placed.middleX, y + (C.H / 2 - C.oy) * scale, Math.max(18, 0.6 * C.W * scale));
  }
  ctx.globalAlpha = render.RC_GA * (caught && Math.sin(14 * S.time) <= 0 ? 0.55 : 1);
  plate(caught ? '#c0392b' : 'rgba(10,13,19,0.85)', x + 94, y - PLATE.rise, 18, PLATE.h, PLATE.corner);
  if (!caught) strokePath('#ffd166', 1.2);
  label('📸', x + 103, y - 50, font(10), '#fff');
  ctx.restore();
}
